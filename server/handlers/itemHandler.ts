/*
 * Lets a player use, sell, drop and combine the items he holds, and pushes his gift log at login
 * if it has entries. The requests check what is held first and refuse without touching anything;
 * only then do items leave and rewards arrive. Requests about equipment come from
 * `equipmentAnswers`, spread into the same object.
 */
import { ItemQuality, ItemSubType } from '#common/define/Enums'
import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { amountHeld, findItem, grant, isCount, pay, takeItems } from '#server/belongings'
import type { EventHandler } from '#server/events'
import { consume, equipmentAnswers, isWorn } from '#server/items/equipment'
import { countOf, NOT_ENOUGH, portionOf, portionsOf } from '#server/items/portions'
import { giftLogOf, useOf } from '#server/items/uses'
import { constant, rowOf, rows } from '#server/tables'

const COMPOSED_OF = 3
const PROPS: readonly unknown[] = [ItemSubType.DaoJu, ItemSubType.GuiJu]

export const onEvent: EventHandler = (player, { type }, game) => {
  const log = type === 'login' ? giftLogOf(player) : {}
  if (Object.keys(log).length > 0) game.push(player, 'MSG_ITEM_GIFT_LOG', log)
}

export const WispwoldArea: Answers = {
  ...equipmentAnswers,

  /** The entry `rid` goes first, then others of its kind. */
  costItem(player, request, game) {
    const { rid, id, amount = 1 } = request
    const named = findItem(player, rid)
    // If a `rid` is given, the held entry decides the kind and the `id` of the request is ignored.
    const row = rowOf('item', rid ? named?.id : id)
    if (!row || !isCount(amount) || amountHeld(player, row.id) < amount) return refuse(NOT_ENOUGH)
    const reply = useOf(row)({ player, row, amount, request, game })
    // Items are taken only after the use has succeeded, that is without a code or with code 0. A
    // refused use costs nothing.
    if (!reply?.code) takeItems(player, row.id, amount, game, named)
    return reply
  },

  sellItem(player, request, game) {
    const portion = portionOf(player, request)
    if (!portion) return refuse(NOT_ENOUGH)
    const money = portion.row.sellPrice?.money
    if (!money) return refuse('该物品不能出售')
    if (isWorn(player, portion.item, game)) return refuse('装备使用中，请先卸下')
    consume(player, [portion], game)
    grant(player, { money }, game, portion.amount)
  },

  dropItem(player, { rid }, game) {
    // The amount is read from the entry itself, so the whole stack is dropped, whatever amount the
    // client names.
    const portion = portionOf(player, { rid, amount: findItem(player, rid)?.amount })
    if (!portion) return refuse(NOT_ENOUGH)
    consume(player, [portion], game)
  },

  /** Three plain props of one camp make a green one, another than those if there is one. */
  compoundItem(player, { itemList }, game) {
    const parts = portionsOf(player, itemList)
    if (!parts || countOf(parts) !== COMPOSED_OF) return refuse(NOT_ENOUGH)
    const { subType } = parts[0].row
    // Green parts are let through as well, so the product below has to be compared with the parts.
    if (!PROPS.includes(subType) || parts.some(({ row }) => row.subType !== subType || Number(row.quality) > ItemQuality.Green))
      return refuse('这些物品不能合成')
    // Payment is the last step that can refuse. The parts are consumed after it, so a player who
    // can't pay keeps them.
    const refusal = pay(player, { money: constant('compoundItemNeedNum') }, game)
    if (refusal) return refusal
    const green = rows('item').filter((row) => row.subType === subType && row.quality === ItemQuality.Green)
    // With green props A and B and a part A, B is made. If each green one is among the parts, it
    // is the first. Rows are compared by identity, not by `id`.
    const made = green.find((one) => parts.every(({ row }) => row !== one)) ?? green[0]
    consume(player, parts, game)
    grant(player, { itemList: [{ id: made.id, amount: 1 }] }, game)
  },
}
