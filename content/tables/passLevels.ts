/** The levels of the season pass. Seasons take turns between two sets of tables. */
import { ItemId } from '#common/define/Enums'
import type { Sample } from './sample'
import { sample } from './sample'

const TOP = 100
/** The advanced pass's price, which the discount center promises back. */
const CASH_BACK = { level: 80, emoney: 680 }
const SCROLL = { level: 50, bonus: { frameList: [{ id: 12_002, day: 30 }] } }
const INHERITING = [20, 40, 60, 80, TOP]
const items = (id: number, amount: number) => ({ itemList: [{ id, amount }] })
const skin = (id: number) => ({ skinList: [{ id, forever: 1 }] })
const title = (id: number) => ({ titleList: [{ id, forever: 1 }] })

const FREE = [{ money: 200 }, items(ItemId.EXP_CARD, 2), { smoney: 10 }, items(ItemId.PASS_CHECK_QUAN, 5), items(ItemId.BOX_TICKET, 1)]
const ADVANCED = [items(ItemId.PASS_CHECK_QUAN, 10), items(ItemId.EXP_CARD2, 2), { money: 800 }, items(ItemId.TREASURE_TICKET, 1)]

/** A season's best rewards. Its skin is given away nowhere else. `sign` is their sign in the season's picture. */
export type Showcase = readonly { level: number; sign: string; bonus: object }[]

export const FIRST_SHOWCASE: Showcase = [
  { level: TOP, sign: 'customize', bonus: skin(10102) },
  { level: 60, sign: 'stone', bonus: items(ItemId.STONE, 1) },
  { level: 40, sign: 'title', bonus: title(4) },
  { level: 20, sign: 'stone', bonus: items(ItemId.STONE, 2) },
]

export const SECOND_SHOWCASE: Showcase = [
  { level: TOP, sign: 'role', bonus: skin(10803) },
  { level: 60, sign: 'stone', bonus: items(ItemId.STONE, 1) },
  { level: 40, sign: 'title', bonus: title(6) },
  { level: 20, sign: 'stone', bonus: items(ItemId.STONE, 2) },
]

function rewardOf(level: number, showcase: Showcase) {
  const shown = showcase.find((one) => one.level === level)
  if (shown) return { bonus: shown.bonus, bigReward: true, showLabel: true, showGetRole: true, showStage: 1 }
  if (level === SCROLL.level) return { bonus: SCROLL.bonus, bigReward: true }
  const emoney = level === CASH_BACK.level ? CASH_BACK.emoney : 60
  if (level % 10 === 0) return { bonus: { emoney }, emoney, bigReward: true }
  const usual = level % 2 ? FREE : ADVANCED
  return { bonus: usual[(level >> 1) % usual.length] }
}

/** `inherited`: by how much each step of the grow-up track raises the first level of the next season. */
export function passLevels(table: 'pass_check_level' | 'pass_check_level_1', showcase: Showcase, levelUpExp: number, inherited: number): Sample {
  return sample(
    table,
    Array.from({ length: TOP }, (_, i) => i + 1).map((level) => ({
      level,
      levelUpExp: level < TOP ? levelUpExp : 0,
      advance: level % 2 === 0,
      ...rewardOf(level, showcase),
      inheritFlag: INHERITING.includes(level),
      inheritLevel: inherited * INHERITING.filter((step) => step <= level).length,
    })),
  )
}
