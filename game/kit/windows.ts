// Windows that are opened by name. They are part of the kit's public interface and meant for external pages. This app's
// own pages use views and `showScreen` of `game/ui/screens.ts`.
import type { Node } from '../../engine/node';
import { platform } from './platform';

/** A window that exists once and is opened and closed by its name. */
export interface WindowBase {
  readonly mainWindow: Node;
  readonly windowName: string;
  Open(args?: unknown): void;
  Close(): void;
}

export const windowSortingOrder = {
  Normal: 0,
  PopWindow: 10,
  FloatTipsWindow: 20,
  GuideWindow: 30,
  OthersWindow: 40,
} as const;

export const WindowName = {
  MainWindow: 'MainWindow',
  WelcomeWindow: 'WelcomeWindow',
  GameWindow: 'GameWindow',
  GameWindowOther: 'GameWindowOther',
  BoxWindow: 'BoxWindow',
  GameMemory: 'GameMemory',
  GameShop: 'GameShop',
  GamePayView: 'GamePayView',
  GameResultView: 'GameResultView',
} as const;

interface WindowItem {
  window: WindowBase;
  active: boolean;
}

/** The page's windows by name. */
export class WindowFactory {
  static readonly s_instance = new WindowFactory();
  private readonly items = new Map<string, WindowItem>();

  /** Registers a window. If the name is already taken, the first window stays. */
  registWnd(name: string, window: WindowBase, sortingOrder: number = windowSortingOrder.Normal): void {
    if (this.items.has(name)) return;
    this.items.set(name, { window, active: false });
    window.mainWindow.zOrder = sortingOrder;
  }

  openWindow(name: string, args?: unknown): void {
    const item = this.items.get(name);
    if (!item) return console.warn(`No window is registered as ${name}`);
    platform.windows().add(item.window.mainWindow);
    item.window.Open(args);
    item.active = true;
  }

  closeWindow(name: string): void {
    const item = this.items.get(name);
    if (!item) return console.warn(`No window is registered as ${name}`);
    item.window.Close();
    item.active = false;
  }

  closeAll(): void {
    for (const { window } of this.items.values()) window.Close();
  }

  isExistWnd = (name: string): boolean => this.items.has(name);
  getWnd = (name: string): WindowBase | undefined => this.items.get(name)?.window;
  getWindowItemInfoActive = (name: string): boolean => this.items.get(name)?.active ?? false;
}
