/** Times in milliseconds, with -1 for no timer. Reading speeds are from 1 (slow) to 4. */
export const TemplateTiming = {
  level: {
    /** How long a number or its beads are visible. Longer numbers get more time. */
    timeMFast: 1000,
    timeFast: 2000,
    timeMedium: 3000,
    timeSlow: 4000,
    timeXSlow: 6000,
    /** How long a written calculation takes to cross the screen. */
    timeWatchMedium: 4000,
    timeWatchXSlow: 11000,
    /** Pause after each number read aloud. */
    timeListenFast: 300,
    timeListenMedium: 600,
    /** How long each flashed term is visible. */
    timeLightMedium: 1000,
  },
  timeCancel: -1,
  timeFast: 2000,
  timeMedium: 3000,
  timeSlow: 2000,
  timeBeadMedium: 5000,
  timeBeadSlow: 8000,
  timeWatchSlow: 7000,
  timeSpaceMedium: 800,
  timeSpaceSlow: 1200,
  speedFast: 3,
  speedMedium: 2,
  speedSlow: 1,
};
