import type { ActivityRules } from '#server/PlayerActivity'

export default { id: 1, first: () => ({ value: 0, flag: 0, time: 0 }) } satisfies ActivityRules
