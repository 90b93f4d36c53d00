import 'pixi.js/unsafe-eval';
import {
  AlphaMask,
  CanvasFilterSystem,
  CanvasGraphicsContextSystem,
  CanvasGraphicsPipe,
  CanvasSource,
  canvasUtils,
  ColorMask,
  extensions,
  FilterPipe,
  ImageSource,
  StencilMask,
} from 'pixi.js';
import './canvas-mask';

extensions.add(AlphaMask, ColorMask, StencilMask, ImageSource, CanvasSource);
extensions.add(FilterPipe, CanvasFilterSystem, CanvasGraphicsPipe, CanvasGraphicsContextSystem);

// Skips a step of the renderer that would remove the alpha of decoded pictures a second time, which leaves light edges.
const { getCanvasSource } = canvasUtils;
canvasUtils.getCanvasSource = (texture) => {
  const resource: unknown = texture.source?.resource;
  return resource instanceof ImageBitmap ? resource : getCanvasSource(texture);
};

export { CanvasRenderer as Renderer } from 'pixi.js';
