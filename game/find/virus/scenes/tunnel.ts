import { animate, call, stage, together, to, wait, type Image } from '../../../../engine';
import { isCalm, popIn } from '../../../ui';
import { LOOK, Place } from './place';
import { TunnelView } from './tunnel-view';

const QUESTIONS = 12;
const MIDDLE = 950;
/** A position above the screen. */
const AWAY = -760;

/** The pangolin digs on after each right answer. The nets that are thrown at it slide off its scales. */
export class TunnelPlace extends Place {
  override readonly needs = { width: 1, zoom: 1 };
  private view!: TunnelView;
  private from = 0;
  private net!: Image;
  private ball!: Image;
  /** The baby waits at the end of the tunnel. */
  private baby!: Image;
  private home!: Image;

  protected start(): void {
    this.view = new TunnelView(1, 0, true);
    this.view.y = -540;
    this.add(this.view);
    this.from = this.view.at;
    this.home = this.place('virus/tunnel', 0, 35, { scaleX: 1.15 });
    this.baby = this.place('virus/pangolin-still', 0, 84, { scaleX: -0.5, scaleY: 0.5 });
    this.lay();
    stage.on('resize', this, this.lay);
    this.breathe(this.baby);
    this.breathe(this.view.pangolin);
    this.ball = this.place('virus/pangolin-ball', 0, 40, { visible: false });
    this.net = this.place('virus/net', 0, AWAY, { visible: false });
    this.goTo(0);
  }

  /** The tunnel begins at the left edge of the screen. */
  private lay(): void {
    const { view, home, baby } = this;
    view.x = -stage.width / 2;
    home.x = baby.x = MIDDLE + 336 + view.x;
  }

  /** Lets the pangolin move on. It has always completed one step more than there were right answers. */
  private goTo(right: number): void {
    const { view, from } = this;
    view.end = from + ((MIDDLE - from) * (right + 1)) / (QUESTIONS + 1);
    view.step = 1;
  }

  goOn(p: number): number {
    this.rise('virus/dig', p);
    this.goTo(Math.round(p * QUESTIONS));
    return 1100 + LOOK;
  }

  mishap(): number {
    const { view, net, ball } = this;
    const x = view.pangolin.x - stage.width / 2;
    view.step = 0;
    this.sound('virus/net');
    net.set({ x, y: isCalm() ? -30 : AWAY, rotation: 0, visible: true });
    ball.set({ x, visible: false, rotation: 0 });
    const curled = (isCurled: boolean) => {
      ball.visible = isCurled;
      view.pangolin.visible = !isCurled;
    };
    animate(
      net,
      to(net, { y: -30 }, 400, 'cubicIn'),
      call(() => curled(true)),
      together(
        to(net, { x: x + 150, y: 70, rotation: 34 }, 260, 'sineOut'),
        to(ball, { rotation: -20 }, 260, 'sineOut'),
      ),
      wait(240),
      together(to(net, { y: AWAY, rotation: 0 }, 400, 'cubicIn'), to(ball, { rotation: 0 }, 300, 'sineInOut')),
      wait(200),
      call(() => {
        curled(false);
        net.visible = false;
      }),
    );
    return 1500 + LOOK;
  }

  /** The pangolin has reached its baby. */
  won(): number {
    const { baby } = this;
    const heart = this.place('common/heart-on', baby.x - 60, -90);
    this.sound('virus/giggle');
    popIn(heart);
    this.hop(baby, 30, 4);
    this.hop(this.view.pangolin, 20, 3);
    return 1800;
  }

  override lost(): number {
    const { view, ball } = this;
    view.pangolin.visible = false;
    ball.set({ x: view.pangolin.x - stage.width / 2, visible: true });
    return 600;
  }
}
