/** Lengths of time, named with their unit. */
export const DAY_SECONDS = 86_400
export const DAY_MS = 86_400_000
export const WEEK_MS = 7 * DAY_MS
/** How far the servers' local time, UTC+8, is ahead of UTC. */
export const UTC8_SECONDS = 28_800
export const UTC8_MS = 28_800_000
