import '../protocol/stand-ins';
import {
  Container,
  isWebGLSupported,
  RendererType,
  type Renderer,
  type RenderGroup,
  type WebGLRenderer,
} from 'pixi.js';
import { watchFingers } from '../protocol/fingers';
import { notchOf, onNotchMoved } from '../protocol/notch';
import { testSetup } from './test-setup';
import { hasChanged } from './changes';
import { clock } from './clock';
import { lasting } from './events';
import { endTyping, isTyping } from './input';
import { Node, refreshCached, type Point } from './node';
import { nodeAt, Pointer } from './pointer';
import { screen } from './screen';
import { forgetWidths, loadFonts, renewTexts, repaintTexts } from './text';
import type { Touch } from './touch';
import { Box } from './view';

export interface StageOptions {
  /** The design size; the side that isn't fixed follows the screen. */
  width?: number;
  height?: number;
  fixed?: 'height' | 'width';
  background?: string;
  /** Else WebGL where it exists. */
  renderer?: 'webgl' | 'canvas';
}

/** Screens between 4:3 and 20:9 are filled; beyond that the background shows at two sides. */
const RATIOS = { least: 4 / 3, most: 20 / 9 };

/** A graphics card that doesn't come back within so many milliseconds won't. */
const BLIND = 2000;

const isCheapPhone = () => ((navigator as { deviceMemory?: number }).deviceMemory ?? 4) <= 2;
/** What a canvas can hold beside the pictures. */
const maxPixels = () => (isCheapPhone() ? 2_100_000 : 4_200_000);

/** The canvas's pixels to one of the window. */
const density = () => Math.min(devicePixelRatio || 1, Math.sqrt(maxPixels() / (innerWidth * innerHeight)));

/** Tests and screenshots ask for the canvas renderer: without a graphics card it is three times as fast. */
const wantedRenderer = () => (new URLSearchParams(location.search).get('renderer') === 'canvas' ? 'canvas' : 'webgl');

/** Whether WebGL is drawn by a graphics card, not by the processor. */
function hasCard(): boolean {
  const gl = document.createElement('canvas').getContext('webgl', { failIfMajorPerformanceCaveat: true });
  gl?.getExtension('WEBGL_lose_context')?.loseContext();
  return Boolean(gl);
}

/** Where pixels are small, nobody sees the steps at the edges of drawn shapes. Smoothing many pixels takes a card. */
const isSmoothed = () => devicePixelRatio < 2 || (devicePixelRatio < 2.5 && !isCheapPhone() && hasCard());

class Layer extends Box {
  constructor() {
    super();
    this.mouseThrough = true;
    this.left = this.right = this.top = this.bottom = 0;
  }

  override get isLayer(): boolean {
    return true;
  }

  /** The top-most child that passes the test, hidden ones included. */
  topmost<T extends Node = Node>(test: (node: Node) => boolean = () => true): T | undefined {
    return [...this.drawn].reverse().find(test) as T | undefined;
  }
}

export class Stage extends Node {
  /** From the bottom to the top. Only views answer to back, pause and resume. */
  readonly scenes = new Layer();
  readonly packages = new Layer();
  readonly views = new Layer();
  readonly effects = new Layer();
  renderer?: Renderer;
  #drawAgain = 0;
  /** What is rendered. The scale lies one level below: the canvas renderer leaves the root's out for cached parts. */
  readonly #root = new Container();
  readonly #world = this.#root.addChild(new Container());
  readonly #pointer = new Pointer(this, this);
  #lastPlace: Point = { x: 0, y: 0 };
  #options: Required<Omit<StageOptions, 'renderer'>> = {
    width: 1920,
    height: 1080,
    fixed: 'height',
    background: '#000000',
  };

  constructor() {
    super();
    lasting.add(this);
    this.width = 1920;
    this.height = 1080;
    this.#world.addChild(this.pixi);
    this.add(this.scenes, this.packages, this.views, this.effects);
    screen.root = this.pixi;
  }

  override get onStage(): boolean {
    return true;
  }

  /** The fingers on the screen. */
  get touches(): readonly Touch[] {
    return this.#pointer.touches;
  }

  /** For the tests: whether a finger at this place would come too soon for what lies there. */
  isTooSoon(at: Point): boolean {
    return this.#pointer.isTooSoon(nodeAt(this, at), at);
  }

  /** Where the finger or the mouse was last. */
  get pointerAt(): Point {
    return { ...this.#lastPlace };
  }

  /** The mouse's pointer, by its CSS name: 'none' where a picture of the game stands for it. */
  set cursor(name: string) {
    if (this.renderer) this.renderer.canvas.style.cursor = name;
  }

  /** Drawn without a graphics card: large pictures that are scaled cost much in each frame. */
  get isSoftware(): boolean {
    return this.renderer?.type === RendererType.CANVAS;
  }

  /** Whether the page can be seen. */
  override get visible(): boolean {
    return !document.hidden;
  }

  /** Puts the stage on the page. When it resolves, sizes are final and fonts can be measured. */
  async start(options: StageOptions = {}): Promise<void> {
    const { renderer = testSetup?.renderer ?? wantedRenderer(), ...rest } = options;
    if (import.meta.env.MODE === 'test' && testSetup) await import('./testing');
    Object.assign(this.#options, rest);
    // Tests without a browser bring a renderer that draws nothing.
    await Promise.all([this.renderer ?? this.#createRenderer(renderer), loadFonts()]);
    forgetWidths();
    this.#fit();
    this.#watch();
    const frame = () => {
      requestAnimationFrame(frame);
      this.draw();
    };
    frame();
  }

  /** Lets the time go on and draws, unless nothing has changed: a still screen costs a phone no power. */
  draw(): void {
    clock.tick();
    const now = performance.now();
    const group = this.#root.renderGroup as RenderGroup | null;
    if (group && now < this.#drawAgain && !hasChanged(group)) return;
    this.#drawAgain = now + 500;
    this.renderer?.render(this.#root);
  }

  async #createRenderer(wanted?: 'webgl' | 'canvas'): Promise<void> {
    const settings = {
      // Graphics that change their size start twice.
      width: innerWidth || 1,
      height: innerHeight || 1,
      resolution: density(),
      background: this.#options.background,
      antialias: wanted !== 'canvas' && isSmoothed(),
      autoDensity: true,
      skipExtensionImports: true,
    };
    if ((wanted ?? 'webgl') === 'webgl' && isWebGLSupported(false)) {
      try {
        const { Renderer } = await import('./renderer-webgl');
        const renderer = new Renderer();
        await renderer.init(settings);
        this.renderer = renderer;
      } catch (error) {
        console.warn('WebGL does not start; drawing without it.', error);
      }
    }
    if (!this.renderer) {
      const { Renderer } = await import('./renderer-canvas');
      const renderer = new Renderer();
      await renderer.init(settings);
      this.renderer = renderer;
    }
    document.body.append(this.renderer.canvas);
  }

  /** Takes the window's size. */
  #fit(): void {
    const { innerWidth, innerHeight } = window;
    if (!this.renderer || !innerWidth || !innerHeight) return;
    const notch = notchOf();
    const [freeWidth, freeHeight] = [innerWidth - notch.left - notch.right, innerHeight - notch.top];
    const { fixed, width, height } = this.#options;
    const upright = fixed === 'width';
    const ratio = upright ? freeHeight / freeWidth : freeWidth / freeHeight;
    const side = upright ? width : height;
    const length = Math.round(side * Math.min(RATIOS.most, Math.max(RATIOS.least, ratio)));
    const [stageWidth, stageHeight] = upright ? [side, length] : [length, side];

    const scale = Math.min(freeWidth / stageWidth, freeHeight / stageHeight);
    const resolution = scale * density();
    this.renderer.resize(innerWidth, innerHeight, density());
    screen.scale = scale;
    screen.x = notch.left + (freeWidth - stageWidth * scale) / 2;
    screen.y = notch.top + (freeHeight - stageHeight * scale) / 2;
    this.#drawAgain = 0;
    this.#world.scale.set(scale);
    this.#world.position.set(screen.x, screen.y);
    if (screen.resolution !== resolution) {
      screen.resolution = resolution;
      repaintTexts();
      refreshCached();
    }
    this.width = stageWidth;
    this.height = stageHeight;
  }

  #watch(): void {
    const canvas = this.renderer!.canvas;
    const place = (event: Pick<MouseEvent, 'clientX' | 'clientY'>) =>
      (this.#lastPlace = screen.fromPage(event.clientX, event.clientY));
    watchFingers(canvas, {
      press: (id, at) => {
        const { x, y } = place(at);
        endTyping();
        this.#pointer.press(id, x, y);
      },
      move: (id, at) => {
        const { x, y } = place(at);
        this.#pointer.move(id, x, y);
      },
      release: (id, at, isCancelled) => {
        const { x, y } = place(at);
        this.#pointer.release(id, x, y, isCancelled);
      },
    });
    document.documentElement.addEventListener('pointerleave', (event) => {
      const { x, y } = place(event);
      this.#pointer.release(event.pointerId, x, y, true);
    });
    canvas.addEventListener('wheel', (event) => {
      const { x, y } = place(event);
      this.#pointer.useWheel(x, y, (event.deltaY || event.deltaX) / screen.scale);
    });
    let isBlack = false;
    let patience: ReturnType<typeof setTimeout> | undefined;
    // Phones take the card from pages that nobody sees, and give it back afterwards.
    const watchCard = () => {
      clearTimeout(patience);
      if (isBlack && this.visible) patience = setTimeout(() => this.emit('blind'), BLIND);
    };
    canvas.addEventListener('webglcontextlost', () => {
      isBlack = true;
      watchCard();
      this.emit('sight', false);
    });
    canvas.addEventListener('webglcontextrestored', () => {
      isBlack = false;
      watchCard();
      // It believes that its textures are still there.
      (this.renderer as WebGLRenderer).texture.resetState();
      refreshCached();
      this.#drawAgain = 0;
      this.emit('sight', true);
    });
    canvas.addEventListener('contextmenu', (event) => event.preventDefault());
    addEventListener('blur', () => this.#pointer.releaseAll());
    addEventListener('keydown', (event) => this.emit('keydown', event.key));
    // The phone's keyboard takes half of the window, but not of the stage.
    addEventListener('resize', () => isTyping() || this.#fit());
    onNotchMoved(() => this.#fit());
    document.addEventListener('visibilitychange', () => {
      watchCard();
      if (document.hidden) this.#pointer.releaseAll();
      this.emit('visibility', !document.hidden);
    });
    // Fonts come in parts, when a text first needs them.
    document.fonts.addEventListener('loadingdone', renewTexts);
  }
}

export const stage = new Stage();

export const startStage = (options?: StageOptions): Promise<void> => stage.start(options);
