/** Size of one piece of the tunnel. */
export const PIECE = { width: 180, height: 233 };
/** How far two pieces overlap. */
const OVERLAP = 30;
/** The tunnel stops moving when its oldest piece is this far to the left. */
const GONE = -200;

/** The pangolin's way through the earth. Positions are those of the centres. */
export interface Tunnel {
  pangolin: number;
  /** Positions of the pieces in the order of digging. The last one moves with the pangolin. */
  pieces: number[];
  /** Left edges of the two halves of the landscape. */
  lands: [number, number];
  landWidth: number;
}

/** Creates the tunnel. `shift` moves it to the right on wide screens. */
export const startTunnel = (landWidth: number, shift = 0): Tunnel => ({
  pangolin: 90 + shift,
  pieces: [30, 30, -30, 75, 170].map((x) => x + shift),
  lands: [0, landWidth],
  landWidth,
});

/** Adds a piece as soon as the front one leaves a gap behind it. */
function dig({ pieces }: Tunnel, step: number): void {
  const [rear, front] = pieces.slice(-2) as [number, number];
  if (front - rear >= PIECE.width - OVERLAP - step) pieces.push(front);
}

/** Runs one sixtieth of a second. The pangolin crawls up to `end`. After that the landscape moves instead. */
export function crawl(tunnel: Tunnel, step: number, end: number): void {
  const { pieces, lands, landWidth } = tunnel;
  const last = () => pieces.length - 1;
  if (tunnel.pangolin < end) {
    dig(tunnel, step);
    tunnel.pangolin += step;
    pieces[last()]! += step;
    return;
  }
  if (pieces[0]! >= GONE) {
    dig(tunnel, step);
    pieces[last()]! += step;
    pieces.forEach((_, i) => (pieces[i]! -= step));
  }
  lands.forEach((_, i) => (lands[i]! -= step));
  lands.forEach((x, i) => {
    if (x <= -landWidth) lands[i] = lands[1 - i]! + landWidth;
  });
}
