/*
 * Turns the keyframes of a timeline into poses that can be drawn. `tracksOf` sorts the keys of
 * each part by property and keeps the result, and `poseAt` then calculates the appearance of one
 * such track at a given time.
 */
import type { Timeline, TimelineKey, TimelinePart } from '../art/types';
import { ease } from './steps';

const numbers = ['x', 'y', 'scale', 'scaleX', 'scaleY', 'rotation', 'alpha'] as const;
type Value = (typeof numbers)[number];

/** Appearance of an animation's part at one moment. */
export type Pose = Record<Value, number> & { picture: string };

interface Point {
  at: number;
  value: number;
  /**
   * Describes the movement that ends at this point, not the one that begins here.
   */
  ease: NonNullable<TimelineKey['ease']>;
}

export interface Track {
  start: Pose;
  values: [Value, Point[]][];
  pictures: { at: number; picture: string }[];
}

function track({ keys }: TimelinePart, { width, height }: Timeline): Track {
  const start = { x: width / 2, y: height / 2, scale: 1, scaleX: 1, scaleY: 1, rotation: 0, alpha: 1, picture: '' };
  const sorted = [...keys].sort((a, b) => a.at - b.at);
  const values = numbers.flatMap((name): [Value, Point[]][] => {
    const points = sorted.flatMap((key) => {
      const value = key[name];
      return value === undefined ? [] : [{ at: key.at, value, ease: key.ease ?? 'linear' }];
    });
    // The added point at 0 gives the first key something to start from. Properties without keys
    // are left out and keep their start value.
    return points.length ? [[name, [{ at: 0, value: start[name], ease: 'step' }, ...points]]] : [];
  });
  const pictures = sorted.flatMap(({ at, picture }) => (picture === undefined ? [] : [{ at, picture }]));
  return { start, values, pictures };
}

const known = new WeakMap<Timeline, Track[]>();

/** Returns the keyframes of each part, sorted by property. They are calculated once for each timeline. */
export function tracksOf(timeline: Timeline): Track[] {
  let tracks = known.get(timeline);
  if (!tracks) known.set(timeline, (tracks = timeline.parts.map((part) => track(part, timeline))));
  return tracks;
}

/**
 * `time` must not be negative, so that a point lies before it. With `x` 100 at 0 and a linear key
 * of 300 at 100, time 50 gives 200. After the last point its value stays.
 */
function valueAt(points: Point[], time: number): number {
  const next = points.findIndex((point) => point.at > time);
  const from = points.at(next < 0 ? -1 : next - 1)!;
  const to = points[next];
  if (!to || to.ease === 'step') return from.value;
  return from.value + (to.value - from.value) * ease(to.ease, (time - from.at) / (to.at - from.at));
}

export function poseAt({ start, values, pictures }: Track, time: number): Pose {
  // The track is kept for later calls, so its start pose must not be changed.
  const pose = { ...start };
  for (const [name, points] of values) pose[name] = valueAt(points, time);
  for (const { at, picture } of pictures) if (at <= time) pose.picture = picture;
  return pose;
}
