/**
 * Colours of a team: areas, the lower half of its things, hard edges, light signs on a dark background, soft
 * backgrounds, and text.
 */
export interface TeamLook {
  face: string;
  shade: string;
  edge: string;
  light: string;
  tint: string;
  text: string;
}

/** The teams in order, beginning with team 1. */
export const teams = {
  blue: { face: '#2196F3', shade: '#1A84DA', edge: '#1565C0', light: '#9ED3FB', tint: '#DDEFFC', text: '#1565C0' },
  red: { face: '#F44336', shade: '#DF3429', edge: '#A82417', light: '#FFB3A6', tint: '#FDE3DD', text: '#C62828' },
  green: { face: '#3DBE7B', shade: '#2BAA69', edge: '#187446', light: '#B5EFCF', tint: '#D9F4E8', text: '#0B5A40' },
  purple: { face: '#8E6BE0', shade: '#7B57D0', edge: '#4B2E99', light: '#D5C6F7', tint: '#EAE5FA', text: '#5B3DB0' },
} as const satisfies Record<string, TeamLook>;

/** Areas in which two teams wait: the upper one from `top` to `beam`, the lower one from `low` to `foot`. */
export const teamBands = { top: 150, beam: 476, low: 590, foot: 892 } as const;

export type TeamName = keyof typeof teams;
export const teamOrder = ['blue', 'red', 'green', 'purple'] as const satisfies readonly TeamName[];

/** Returns the team with this number. If there are more teams than colours, the colours repeat. */
export const teamOf = (group: number): TeamName => teamOrder[(Math.max(1, group) - 1) % teamOrder.length]!;

/**
 * Default pictures for players without their own. There are several, so that not everybody in a class looks the same.
 */
export const faces = [
  'cat-face',
  'dog-face',
  'mouse-face',
  'hamster',
  'cow-face',
  'pig-face',
  'monkey-face',
  'wolf',
] as const;
export const faceOf = (id: number) => (Math.abs(id) % faces.length) as 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7;

/** Colours of the titles that pupils earn with their points, beginning with the lowest title. */
export const titleColors = [
  '#4A7F22',
  '#2270B5',
  '#6C54B8',
  '#C4502A',
  '#8A6100',
  '#0F6E73',
  '#A3306B',
  '#7A2E1F',
] as const;
