/**
 * Managers that floors below them call too, by their class names. Each puts itself here at the end of its file:
 *
 *     declare module '#common/above' {
 *       interface Above {
 *         SoundMgr: typeof SoundMgr
 *       }
 *     }
 *     above.SoundMgr = SoundMgr
 */
// biome-ignore lint/suspicious/noEmptyInterface: the managers add their own members
export interface Above {}

/** Managers that aren't loaded are absent; callers go on without them. */
export const above: Partial<Above> = {}
