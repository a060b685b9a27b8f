import { ItemId } from '#common/define/enums/ItemId'
import { bonusLinks } from '../bonusLinks'
import { sample } from '../sample'

const TOP = 100
/** The advanced pass's price, which the discount center promises back. */
const CASH_BACK = { level: 80, emoney: 680 }
const INHERITING = [20, 40, 60, 80, TOP]
const items = (id: number, amount: number) => ({ itemList: [{ id, amount }] })
const skin = (id: number) => ({ skinList: [{ id, forever: 1 }] })

/** The season's best rewards, with the signs that their picture gives them. */
export const SHOWCASE = [
  { level: TOP, sign: 'customize', bonus: skin(10102) },
  { level: 60, sign: 'lantern', bonus: { frameList: [{ id: 102, forever: 1 }] } },
  { level: 40, sign: 'title', bonus: { titleList: [{ id: 4, forever: 1 }] } },
  { level: 20, sign: 'role', bonus: skin(10302) },
]
const FREE = [{ money: 200 }, items(ItemId.EXP_CARD, 2), { smoney: 10 }, items(ItemId.PASS_CHECK_QUAN, 5), items(ItemId.BOX_TICKET, 1)]
const ADVANCED = [items(ItemId.PASS_CHECK_QUAN, 10), items(ItemId.EXP_CARD2, 2), { money: 800 }, items(ItemId.TREASURE_TICKET, 1)]

function rewardOf(level: number) {
  const shown = SHOWCASE.find((one) => one.level === level)
  if (shown) return { bonus: shown.bonus, bigReward: true, showLabel: true, showGetRole: true, showStage: 1 }
  const emoney = level === CASH_BACK.level ? CASH_BACK.emoney : 60
  if (level % 10 === 0) return { bonus: { emoney }, emoney, bigReward: true }
  const usual = level % 2 ? FREE : ADVANCED
  return { bonus: usual[(level >> 1) % usual.length] }
}

export default sample(
  'pass_check_level',
  Array.from({ length: TOP }, (_, i) => i + 1).map((level) => ({
    ...{ level, levelUpExp: level < TOP ? 1000 : 0, advance: level % 2 === 0, ...rewardOf(level) },
    ...{ inheritFlag: INHERITING.includes(level), inheritLevel: 4 * INHERITING.filter((step) => step <= level).length },
  })),
  bonusLinks((row) => row.bonus),
)
