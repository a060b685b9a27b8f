import { ItemSubType } from '#common/define/Enums'
import { sample } from '../sample'

/** From level 1 on; the fifth is the highest. */
const NEEDS = [100, 200, 400, 800, 0]
const KINDS = [ItemSubType.Dao, ItemSubType.ShuFive, ItemSubType.Gui, ItemSubType.ShuJudge]

export default sample(
  'equipLevelUpExp',
  KINDS.flatMap((kind) => NEEDS.map((levelUpExp, i) => ({ class_id: 100 * kind + i + 1, levelUpExp }))),
)
