/** Size of one piece of the tunnel. */
export const PIECE = { width: 180, height: 233 };
/** Pieces lie this far over each other. */
const OVERLAP = 30;
/** The tunnel stands still once its oldest piece is this far out of sight. */
const GONE = -200;

/** The pangolin's way through the earth; all places are middles, from left to right. */
export interface Tunnel {
  pangolin: number;
  /** In the order in which they were dug. The last one travels with the pangolin. */
  pieces: number[];
  /** Left edges of the two halves of the landscape. */
  lands: [number, number];
  landWidth: number;
}

/** `shift` moves all to the right, on wide screens. */
export const startTunnel = (landWidth: number, shift = 0): Tunnel => ({
  pangolin: 90 + shift,
  pieces: [30, 30, -30, 75, 170].map((x) => x + shift),
  lands: [0, landWidth],
  landWidth,
});

/** Lays a new piece where the front one is, as soon as that leaves a gap behind it. */
function dig({ pieces }: Tunnel, step: number): void {
  const [rear, front] = pieces.slice(-2) as [number, number];
  if (front - rear >= PIECE.width - OVERLAP - step) pieces.push(front);
}

/** A sixtieth of a second: the pangolin crawls on to `end`; from there on the land comes to meet it. */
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
