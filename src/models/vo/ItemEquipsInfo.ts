import { ItemQuality } from '#common/define/Enums'
import type { ItemInfo } from '#models/vo/ItemInfo'

/** Equipment of one kind, shown as one card. */
export class ItemEquipsInfo {
  id = ''
  /** The bonus that every item of this kind gives. */
  sameId = 0
  /** The role for which the card is shown. */
  selectRoleID: number | string | undefined
  private readonly _equips: ItemInfo[] = []
  /** Items with extra properties for that role. */
  private readonly special: ItemInfo[] = []

  setEquip(item: ItemInfo): void {
    this._equips.push(item)
    if (item.entryRoles.includes(Number(this.selectRoleID))) this.special.push(item)
  }

  get equips(): ItemInfo[] {
    return this._equips
  }

  /** The best first. */
  private get ranked(): ItemInfo[] {
    return [...this._equips].sort(byRank)
  }

  /** The best. */
  get itemInfo(): ItemInfo | undefined {
    return this.ranked[0]
  }

  get specialItemInfo(): ItemInfo | undefined {
    return [...this.special].sort(byRank)[0]
  }

  /** How many are like the best. */
  get amount(): number {
    const { ranked } = this
    const next = ranked.findIndex(({ id }) => id !== ranked[0].id)
    return next < 0 ? ranked.length : next
  }

  /** How many are like the best for that role. Good ones count whether they have entries for it or not. */
  getAmount(roleID: number | string): number {
    const suits = (item: ItemInfo) => item.entryRoles.includes(Number(roleID))
    const { ranked } = this
    const best = ranked.find(suits) ?? ranked.at(-1)
    return ranked.filter((item) => item.id === best?.id && (item.itemTypeData.quality > ItemQuality.Blue || suits(item))).length
  }
}

function byRank(a: ItemInfo, b: ItemInfo): number {
  return b.itemTypeData.quality - a.itemTypeData.quality || b.feedExp - a.feedExp
}
