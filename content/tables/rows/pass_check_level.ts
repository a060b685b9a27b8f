import { ItemId } from '#common/define/enums/ItemId'
import { bonusLinks } from '../bonusLinks'
import { sample } from '../sample'

const TOP = 100
const usual = [{ money: 200 }, { smoney: 10 }, { itemList: [{ id: ItemId.PASS_CHECK_QUAN, amount: 5 }] }]

function rewardOf(level: number) {
  if (level === TOP) return { bonus: { skinList: [{ id: 10102, forever: 1 }] }, bigReward: true, dbShow: true, inheritLevel: 20 }
  return level % 10 === 0 ? { bonus: { emoney: 30 }, bigReward: true } : { bonus: usual[level % usual.length] }
}

export default sample(
  'pass_check_level',
  Array.from({ length: TOP }, (_, i) => i + 1).map((level) => ({ level, levelUpExp: level < TOP ? 1000 : 0, advance: level % 2 === 0, ...rewardOf(level) })),
  bonusLinks((row) => row.bonus),
)
