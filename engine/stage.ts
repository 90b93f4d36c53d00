import '../protocol/browser/polyfills';
import {
  Container,
  isWebGLSupported,
  RendererType,
  type Renderer,
  type RenderGroup,
  type WebGLRenderer,
} from 'pixi.js';
import { isHandheld, watchFingers } from '../protocol/browser/fingers';
import { notchOf, onNotchMoved } from '../protocol/browser/notch';
import { testSetup } from './test-setup';
import { hasChanged } from './changes';
import { clock } from './clock';
import { lasting } from './events';
import { endTyping, isTyping, typing } from './input';
import { Node, refreshCached, type Point } from './node';
import { nodeAt, Pointer } from './pointer';
import { screen } from './screen';
import { forgetWidths, loadFonts, renewTexts, repaintTexts } from './text';
import type { Touch } from './touch';
import { Box } from './view';

export interface StageOptions {
  /** The design size. The side that isn't fixed adapts to the screen. */
  width?: number;
  height?: number;
  fixed?: 'height' | 'width';
  background?: string;
  /** Default: WebGL if it is available. */
  renderer?: 'webgl' | 'canvas';
}

/** Aspect ratios that the stage can fill, from 4:3 to 20:9. On other screens the background is visible on two sides. */
const RATIOS = { least: 4 / 3, most: 20 / 9 };

/** Milliseconds after which a lost graphics context counts as lost for good, and between the reports of it. */
const BLIND = 2000;

const isCheapPhone = () => ((navigator as { deviceMemory?: number }).deviceMemory ?? 4) <= 2;
/** Largest number of canvas pixels that leaves enough memory for the pictures. */
const maxPixels = () => (isCheapPhone() ? 2_100_000 : 4_200_000);

/** Milliseconds after which the phone's keyboard has closed. */
const CLOSING = 500;

/** Canvas pixels per CSS pixel. */
const density = () => Math.min(devicePixelRatio || 1, Math.sqrt(maxPixels() / (innerWidth * innerHeight)));

/** Tests and screenshots request the canvas renderer, because it is three times as fast without a graphics card. */
const wantedRenderer = () => (new URLSearchParams(location.search).get('renderer') === 'canvas' ? 'canvas' : 'webgl');

/** Whether WebGL uses a graphics card rather than the processor. */
function hasCard(): boolean {
  const gl = document.createElement('canvas').getContext('webgl', { failIfMajorPerformanceCaveat: true });
  gl?.getExtension('WEBGL_lose_context')?.loseContext();
  return Boolean(gl);
}

/**
 * Whether edges of drawn shapes are smoothed. With very small pixels nobody sees the steps, and smoothing many pixels
 * needs a graphics card.
 */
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

  /** Returns the topmost child that passes the test, including hidden ones. */
  topmost<T extends Node = Node>(test: (node: Node) => boolean = () => true): T | undefined {
    return [...this.drawn].reverse().find(test) as T | undefined;
  }
}

export class Stage extends Node {
  /** Layers from bottom to top. Only views react to back, pause and resume. */
  readonly scenes = new Layer();
  readonly packages = new Layer();
  readonly views = new Layer();
  readonly effects = new Layer();
  renderer?: Renderer;
  #drawAgain = 0;
  /** Whether the window has changed its size while the pupil was typing. */
  #isOutdated = false;
  /**
   * The root that is rendered. The scale is set one level below, because the canvas renderer ignores the root's scale
   * for cached nodes.
   */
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

  /** When a finger or key last pressed something, also if that was ignored. */
  get touchedAt(): number {
    return this.#pointer.touchedAt;
  }

  /** For tests: whether a touch at this point would be ignored because it came too soon. */
  isTooSoon(at: Point): boolean {
    return this.#pointer.isTooSoon(nodeAt(this, at), at);
  }

  /** Presses a node for a key of the keyboard, until the key is released. With `isClick` it is released immediately. */
  pressByKey(node: Node, isClick = false): void {
    this.#pointer.pressByKey(node);
    if (isClick) this.#pointer.releaseKey();
  }

  /** Completes the taps of all other fingers, so that what they have pressed counts before this touch. */
  completeTaps(touch: Touch): void {
    this.#pointer.completeTaps(touch);
  }

  /**
   * Returns the topmost node in front of one of these children, or `undefined` if a finger reaches all of them. Other
   * nodes of the same parent don't count.
   */
  coverOf(parent: Node, children: readonly Node[]): Node | undefined {
    return this.#pointer.coverOf(parent, children);
  }

  /** Last position of the finger or mouse. */
  get pointerAt(): Point {
    return { ...this.#lastPlace };
  }

  /** The mouse cursor, by its CSS name. 'none' if the game draws its own. */
  set cursor(name: string) {
    if (this.renderer) this.renderer.canvas.style.cursor = name;
  }

  /** Whether the canvas renderer draws the stage. Large scaled pictures are slow then. */
  get isSoftware(): boolean {
    return this.renderer?.type === RendererType.CANVAS;
  }

  /** Whether the page is visible. */
  override get visible(): boolean {
    return !document.hidden;
  }

  /** Puts the stage on the page. Once this resolves, sizes are final and fonts can be measured. */
  async start(options: StageOptions = {}): Promise<void> {
    const { renderer = testSetup?.renderer ?? wantedRenderer(), ...rest } = options;
    if (import.meta.env.MODE === 'test' && testSetup) await import('./testing');
    Object.assign(this.#options, rest);
    // Tests without a browser provide a renderer that draws nothing.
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

  /** Advances the clock and draws. While nothing changes, it only draws twice a second, to save power. */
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
      // The final size from the start, because resizing the renderer later would set it up a second time.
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
        console.warn('WebGL could not be started, so the stage is drawn without it.', error);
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

  /** Adapts the stage to the window's size. */
  #fit(): void {
    const { innerWidth, innerHeight } = window;
    if (!this.renderer || !innerWidth || !innerHeight) return;
    this.#isOutdated = false;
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
    // When the browser's page is zoomed, the canvas keeps its number of pixels. PixiJS then doesn't update its CSS size.
    const { canvas } = this.renderer;
    canvas.style.width = `${canvas.width / density()}px`;
    canvas.style.height = `${canvas.height / density()}px`;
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
        this.#pointer.press(id, x, y, undefined, clock.delayOf(at));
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
    let patience: ReturnType<typeof setInterval> | undefined;
    // Phones take the graphics context away from hidden pages and return it later, so this only counts while the page
    // is visible. It is reported repeatedly, because the shell ignores a page while another one covers it.
    const watchCard = () => {
      clearInterval(patience);
      if (isBlack && this.visible) patience = setInterval(() => this.emit('blind'), BLIND);
    };
    canvas.addEventListener('webglcontextlost', () => {
      isBlack = true;
      watchCard();
      this.emit('sight', false);
    });
    canvas.addEventListener('webglcontextrestored', () => {
      isBlack = false;
      watchCard();
      // The renderer still believes that its textures are loaded.
      (this.renderer as WebGLRenderer).texture.resetState();
      refreshCached();
      this.#drawAgain = 0;
      this.emit('sight', true);
    });
    canvas.addEventListener('contextmenu', (event) => event.preventDefault());
    addEventListener('blur', () => this.#pointer.releaseAll());
    addEventListener('keydown', (event) => this.emit('keydown', event));
    addEventListener('keyup', () => this.#pointer.releaseKey());
    addEventListener('resize', () => {
      if (!isHandheld()) endTyping();
      // The phone's keyboard shrinks the window, but the stage keeps its size.
      this.#isOutdated = isTyping();
      if (!this.#isOutdated) this.#fit();
    });
    // The address bar may have moved, too. If the keyboard was already closed, no further 'resize' follows.
    typing.ended = () =>
      void setTimeout(() => {
        if (this.#isOutdated && !isTyping()) this.#fit();
      }, CLOSING);
    onNotchMoved(() => this.#fit());
    document.addEventListener('visibilitychange', () => {
      watchCard();
      if (document.hidden) this.#pointer.releaseAll();
      this.emit('visibility', !document.hidden);
    });
    // Fonts load in parts, when a text first needs them.
    document.fonts.addEventListener('loadingdone', renewTexts);
  }
}

export const stage = new Stage();

export const startStage = (options?: StageOptions): Promise<void> => stage.start(options);
