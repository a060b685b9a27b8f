/*
 * Joins four lists of activities into one table and marks each row with the module of the list it
 * came from.
 */
import { ActivityModuleType } from '#common/define/Enums'
import { discounts } from '../activities/discounts'
import { everyday } from '../activities/everyday'
import { alone, newYear } from '../activities/occasional'
import type { Activity } from '../activities/row'
import { sample } from '../sample'

/**
 * `index` starts again at 1 in each list, so moving a row within its list changes its place. Both
 * fields come after the spread and win over the row's own.
 */
const placed = (moduleType: ActivityModuleType, rows: Activity[]) => rows.map((row, i) => ({ ...row, moduleType, index: i + 1 }))

export default sample(
  'activity',
  [
    ...placed(ActivityModuleType.ACTIVITY_CENTER, everyday),
    ...placed(ActivityModuleType.DISCOUNT_CENTER, discounts),
    ...placed(ActivityModuleType.NEWYEAR_CENTER, newYear),
    ...placed(ActivityModuleType.STANDALONE, alone),
  ],
  {
    // The argument comes in two spellings, so both are read, and an absent one gives undefined.
    role: ({ activityRuleArg: arg }) => [arg?.roleID, arg?.roleId],
    skill: ({ activityRuleArg: arg }) => [arg?.skillID, arg?.skillId],
    shop: ({ activityRuleArg: arg }) => [arg?.shopId],
  },
)
