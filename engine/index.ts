/*
 * Gives the engine a single entry point. Loading it first runs the modules it imports, then passes
 * the node classes to `register` under their names, and everything else is re-exported. Helpers
 * that only the engine needs, such as `isHeld` and `glyphsOf`, are left out.
 */
import { Animation } from './animation';
import { Button } from './button';
import { Clip } from './clip';
import { Drawing } from './drawing';
import { Image } from './image';
import { Input } from './input';
import { Label } from './label';
import { List } from './list';
import { NumberLabel } from './number-label';
import { Panel } from './panel';
import { ProgressBar } from './progress-bar';
import { register, type Kinds } from './tree';
import { Box, View } from './view';

/**
 * The mapped type ties this table to `Kinds`: a missing or extra name, or a class whose
 * constructor needs arguments, fails type checking.
 */
const kinds: { [K in keyof Kinds]: new () => Kinds[K] } = {
  Animation,
  Box,
  Button,
  Clip,
  Drawing,
  Image,
  Input,
  Label,
  List,
  NumberLabel,
  Panel,
  ProgressBar,
  View,
};
// Names come from the table's keys, not from `kind.name`, so they survive a bundler that shortens
// class names.
for (const [name, kind] of Object.entries(kinds)) register(name, kind);

export { isCalm } from './calm';
export { clock } from './clock';
export { Controller, Transition } from './component';
export { ColorFilter, type Colouring } from './color-filter';
export { Emitter, type Events, type Method } from './events';
export { Drag, type DragOptions } from './drag';
export { addFont, type Look } from './glyphs';
export { hold, keepAwake } from './hold';
export { nth } from '../art/nth';
export { oneFinger } from './one-finger';
export { loader } from './loader';
export { Node, type Point } from './node';
export { follow, Path } from './path';
export { Photo } from './photo';
export { arc, land } from './pose';
export { pool } from './pool';
export { pick, random, randomInt, seedRandom, shuffle } from './random';
export { sounds } from './sounds';
export { stage, startStage, type Stage, type StageOptions } from './stage';
export { measureText, type TextSize, type TextStyle } from './text';
export { timers } from './timers';
export { SLIP, type Touch } from './touch';
export { build, register, registered, type Kinds, type Props, type Tree } from './tree';
export { call, inTurn, repeat, to, together, wait, type Ease, type Step } from './steps';
export { animate, finishTweens, stopTweens, tween, type Tween } from './tween';
export type { Align, Valign } from './label';
export { BEYOND, type Pen } from './drawing';
export type { Ani, Picture, Sound } from '../art/addresses';
/**
 * These are exported from the imports above because `kinds` also needs them as local values, which
 * `export … from` wouldn't provide.
 */
export { Animation, Box, Button, Clip, Drawing, Image, Input, Label, List, NumberLabel, Panel, ProgressBar, View };
