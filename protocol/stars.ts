/** Right answers in percent; nearly all isn't all. */
export const rateOf = (right: number, all: number) => (all ? Math.floor((100 * right) / all) : 0);

/** Stars of a paper: three only when everything is right. */
export const starsOf = (rate: number) => (rate >= 100 ? 3 : rate >= 80 ? 2 : rate >= 60 ? 1 : 0);
