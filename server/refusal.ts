/** A request that can't be met. The pupil reads the message. */
export class Refusal extends Error {}
