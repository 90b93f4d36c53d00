/** Right answers that bring the baton on. */
export const legNeeds = 2;
