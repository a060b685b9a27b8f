import { ItemSubType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { EquipModel } from '#models/EquipModel'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { ItemPortion } from '#session/handlers/ItemHandler'
import { itemInfoOf } from '#widgets/features/items/cells'

const { Dao, ShuFive, Gui, ShuJudge, ShuFiveUpgradeCard, ShuJudgeUpgradeCard } = ItemSubType
/** Sub-types whose pieces can be used as material for one another. */
const SUB_TYPE_GROUPS: readonly number[][] = [
  [ShuFiveUpgradeCard, Dao, ShuFive],
  [ShuJudgeUpgradeCard, Gui, ShuJudge],
]

/** The possible materials for the target. Cards come first, then pieces that no role wears, each sorted by quality. `level` 0: any. */
function candidatesFor(target: ItemInfo, level: number): ItemInfo[] {
  const { subType } = target.itemTypeData
  const worn = new Set(EquipModel.inst.getEquippedRidList())
  const family = MVCMgr.itemProxy.getItemDatasBySubType(SUB_TYPE_GROUPS.find((subTypes) => subTypes.includes(subType)) ?? [subType])
  return family
    .filter(({ rid, itemTypeData: row }) => rid !== target.rid && !row.noFeed && (!level || row.level === level))
    .filter((item, i, all) => !item.itemTypeData.combine || all.findIndex(({ id }) => id === item.id) === i)
    .sort(
      (a, b) =>
        b.itemTypeData.sortUpCardId - a.itemTypeData.sortUpCardId ||
        Number(worn.has(a.rid)) - Number(worn.has(b.rid)) ||
        b.itemTypeData.quality - a.itemTypeData.quality ||
        b.feedExp - a.feedExp,
    )
}

/**
 * The possible materials for a piece, and the chosen ones. A stack of cards is one cell: each tap moves a card into a new
 * cell, which has no `rid`. The last card is chosen in the stack's cell.
 */
export class Materials {
  readonly candidates: ItemInfo[]
  readonly chosen: ItemInfo[] = []

  constructor(target: ItemInfo | undefined, level = 0) {
    this.candidates = target ? candidatesFor(target, level) : []
  }

  has(item: ItemInfo): boolean {
    return this.chosen.includes(item)
  }

  /** The number that its cell shows. */
  countOf(item: ItemInfo): number {
    return item.rid && item.itemTypeData.equipUpgradeCard ? this.cardsLeft(item) : 1
  }

  toggle(item: ItemInfo): void {
    if (!item.rid) this.putBack(item)
    else if (this.countOf(item) > 1) this.takeCard(item)
    else if (this.has(item)) remove(this.chosen, item)
    else this.chosen.push(item)
  }

  /** For the request. Cards are taken from several stacks if necessary, from the smallest first. */
  get portions(): ItemPortion[] {
    const cards = this.chosen.filter(({ itemTypeData }) => itemTypeData.equipUpgradeCard)
    const pieces = this.chosen.filter((item) => !cards.includes(item)).map(({ rid }) => ({ rid, amount: 1 }))
    const ids = [...new Set(cards.map(({ id }) => id))]
    return [...ids.flatMap((id) => fromStacks(id, cards.filter((card) => card.id === id).length)), ...pieces]
  }

  private cardsLeft({ id }: ItemInfo): number {
    return MVCMgr.itemProxy.getCanItemTotalAmount(id) - this.chosen.filter((item) => item.id === id).length
  }

  private takeCard(stack: ItemInfo): void {
    const card = itemInfoOf(stack.itemTypeData, 1)
    this.candidates.splice(this.candidates.indexOf(stack) + 1, 0, card)
    this.chosen.push(card)
  }

  /** When all cards of a stack are chosen, the one in the stack's own cell is put back first. */
  private putBack(card: ItemInfo): void {
    const stack = this.chosen.find(({ rid, id }) => rid && id === card.id)
    remove(this.chosen, stack ?? card)
    if (!stack) remove(this.candidates, card)
  }
}

function fromStacks(id: number, count: number): ItemPortion[] {
  let left = count
  return MVCMgr.itemProxy.getUsableItemList(id).flatMap(({ rid, amount: held }) => {
    const amount = Math.min(left, held)
    left -= amount
    return amount > 0 ? [{ rid, amount }] : []
  })
}

function remove(list: ItemInfo[], item: ItemInfo): void {
  list.splice(list.indexOf(item), 1)
}
