/** The shared click of everything that is tapped. */
export function click() {}
