/** A request that can't be met; the pupil reads the message. */
export class Refusal extends Error {}
