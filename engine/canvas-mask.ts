/*
 * Replaces PixiJS's alpha mask pipe with one that works on 2D canvases. `push` and `pop` add a
 * step before and after the masked content. When `execute` runs them, the first redirects drawing
 * to a sheet, and the second cuts the sheet by the mask and copies it back. Both share the stack
 * `below`, so the steps must come in pairs.
 */
import {
  AlphaMaskPipe,
  ExtensionType,
  extensions,
  type CanvasRenderer,
  type InstructionSet,
  type Sprite,
} from 'pixi.js';

type Context = CanvasRenderer['canvasContext']['activeContext'] & CanvasRenderingContext2D;

interface Step {
  renderPipeId: 'alphaMask';
  canBundle: false;
  /** Set in the step that ends the masked content. */
  mask?: Sprite;
}

/**
 * Masks by a picture's opaque parts, which the canvas renderer can't do. The masked content is first drawn on a
 * separate canvas.
 */
class PictureMaskPipe {
  static readonly extension = { type: ExtensionType.CanvasPipes, name: 'alphaMask' };
  private readonly below: Context[] = [];
  /**
   * One sheet per nesting depth, reused by later masks at that depth.
   */
  private readonly sheets: Context[] = [];

  constructor(private readonly renderer: CanvasRenderer) {}

  push(_effect: unknown, _node: unknown, steps: InstructionSet): void {
    this.add(steps, {});
  }

  pop(effect: { mask: Sprite }, _node: unknown, steps: InstructionSet): void {
    this.add(steps, { mask: effect.mask });
  }

  execute({ mask }: Step): void {
    const system = this.renderer.canvasContext;
    if (!mask) {
      const below = system.activeContext as Context;
      const { width, height } = below.canvas;
      const sheet = (this.sheets[this.below.length] ??= document.createElement('canvas').getContext('2d') as Context);
      // Setting a canvas's size also clears it and resets its state, so nothing remains of the
      // last use, such as 'destination-in'.
      sheet.canvas.width = width;
      sheet.canvas.height = height;
      this.below.push(below);
      system.activeContext = sheet;
      return;
    }
    const sheet = system.activeContext as Context;
    const { texture } = mask;
    const { x, y, width, height } = texture.frame;
    system.setContextTransform(mask.groupTransform);
    sheet.globalAlpha = 1;
    sheet.globalCompositeOperation = 'destination-in';
    const { resolution, resource } = texture.source;
    // The frame is in logical units, but the source is read in its own pixels: at resolution 2, a
    // width of 50 reads 100.
    const from = [x, y, width, height].map((part) => part * resolution) as [number, number, number, number];
    if (resource) sheet.drawImage(resource as CanvasImageSource, ...from, 0, 0, width, height);
    const below = this.below.pop()!;
    system.activeContext = below;
    below.save();
    // Both canvases have the same size in pixels, so the copy needs no transform.
    below.resetTransform();
    below.globalAlpha = 1;
    below.drawImage(sheet.canvas, 0, 0);
    below.restore();
  }

  destroy(): void {}

  private add(steps: InstructionSet, step: Pick<Step, 'mask'>): void {
    // Ends the current batch, so that sprites collected before this step are drawn before the
    // target changes.
    this.renderer.renderPipes.batch.break(steps);
    steps.add({ renderPipeId: 'alphaMask', canBundle: false, ...step });
  }
}

extensions.remove(AlphaMaskPipe);
extensions.add(PictureMaskPipe);
