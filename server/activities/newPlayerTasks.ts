import type { ActivityRules } from '#server/PlayerActivity'

export default { id: 5, first: () => ({ finish: {}, task: {}, index: 0 }) } satisfies ActivityRules
