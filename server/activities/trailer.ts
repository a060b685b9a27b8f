/** Announces a new role, for the first days of each account. */
import { ActivityId } from '#common/define/Enums'
import type { ActivityRules } from '#server/PlayerActivity'

export default { id: ActivityId.Trailer, createRecord: ({ game }) => ({ startTime: game.seconds }) } satisfies ActivityRules<{ startTime: number }>
