/*
 * Registers the masks, texture sources, filters and shape drawing with Pixi, then passes on its
 * WebGL renderer as `Renderer`.
 */
import 'pixi.js/unsafe-eval';
import {
  AlphaMask,
  BufferImageSource,
  CanvasSource,
  ColorMask,
  extensions,
  FilterPipe,
  FilterSystem,
  GraphicsContextSystem,
  GraphicsPipe,
  ImageSource,
  StencilMask,
} from 'pixi.js';

extensions.add(AlphaMask, ColorMask, StencilMask, ImageSource, CanvasSource, BufferImageSource);
extensions.add(FilterSystem, FilterPipe, GraphicsPipe, GraphicsContextSystem);
export { WebGLRenderer as Renderer } from 'pixi.js';
