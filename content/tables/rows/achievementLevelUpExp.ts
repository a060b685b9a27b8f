/*
 * Builds one row for each level from 0 to 15, with the same small reward in each and a big one at
 * the four levels listed by number.
 */
import { ItemId } from '#common/define/Enums'
import { sample } from '../sample'

const TOP = 15

/** They raise 点灯人 and 夜巡使 to the top. */
const WICKS = { id: 6011, amount: 10 }
const INCENSE = { id: 6012, amount: 10 }
const BIG_REWARDS: Record<number, object | undefined> = {
  3: { money: 2000, itemList: [{ id: ItemId.EXP_CARD, amount: 3 }] },
  6: { smoney: 200, itemList: [{ id: ItemId.BOX_TICKET, amount: 3 }, WICKS] },
  10: { emoney: 60, itemList: [INCENSE] },
  15: { emoney: 200, itemList: [{ id: ItemId.RENAME_CARD, amount: 1 }] },
}

/**
 * The need grows by 2 a level, from 20 at level 0 to 48 at level 14. The top has 0, as nothing
 * follows it.
 */
export default sample(
  'achievementLevelUpExp',
  Array.from({ length: TOP + 1 }, (_, level) => ({
    level,
    levelUpExp: level < TOP ? 20 + 2 * level : 0,
    bonus: { smoney: 20 },
    bonusLevel: BIG_REWARDS[level],
  })),
)
