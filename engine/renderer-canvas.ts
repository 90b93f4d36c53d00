import 'pixi.js/unsafe-eval';
import 'pixi.js/filters';
import 'pixi.js/graphics';
export { CanvasRenderer as Renderer } from 'pixi.js';
import './canvas-mask';
