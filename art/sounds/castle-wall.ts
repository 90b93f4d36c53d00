export default {
  /** A monster runs against the stone wall. */
  thud: {
    notes: [
      { at: 0, on: 'bass', pitch: 62, ms: 260, level: 1 },
      { at: 24, on: 'wood', pitch: 190, ms: 80, level: 0.5 },
      { at: 150, on: 'wood', pitch: 320, ms: 60, level: 0.22 },
      { at: 230, on: 'wood', pitch: 270, ms: 60, level: 0.16 },
    ],
  },
};
