/** Announces a new role, for the first days of each account. */
import type { ActivityRules } from '#server/PlayerActivity'

export default { id: 26, createRecord: ({ game }) => ({ startTime: game.seconds }) } satisfies ActivityRules<{ startTime: number }>
