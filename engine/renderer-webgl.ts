import 'pixi.js/unsafe-eval';
import 'pixi.js/filters';
import 'pixi.js/graphics';
export { WebGLRenderer as Renderer } from 'pixi.js';
