/** What using an item does, by its id or else by its kind. A feature adds its lines to the two tables at the end. */

import { anyOf } from '#common/ArrayUtil'
import { ItemId, ItemSubType } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { addItem, CURRENCIES, grant, isOwnedForEver, pay, roleOfSkin, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import { campOfEquipment } from '#server/items/entries'
import { copyLevel, giveExp } from '#server/items/roleUses'
import type { Player } from '#server/Player'
import { addPassExp } from '#server/pass'
import type { Request } from '#server/requests'
import type { Row } from '#server/tables'
import { rowOf, rows } from '#server/tables'

export interface Usage {
  player: Player
  row: Row<'item'>
  /** The player has this many. */
  amount: number
  /** The request, with `roleID`, `selectRoleIDs` and other fields that the screen has sent. */
  request: Request
  game: Game
}

/** What using an item does. It has to refuse before it changes anything; if it doesn't refuse, the items are taken afterwards. */
// biome-ignore lint/suspicious/noConfusingVoidType: a use may simply end
export type ItemUse = (usage: Usage) => Reply | void

const NO_USE = '该物品不能直接使用'
const DOUBLED_WINS = 3
const DOUBLED_SECONDS = 1800

/** `exData` is the bonus that one of them holds. */
const open: ItemUse = ({ player, row, amount, game }) => {
  const { roleID: _forWhom, ...bonus } = row.exData ?? {}
  if (Object.keys(bonus).length === 0) return refuse(NO_USE)
  for (const list of ['roleList', 'skinList', 'customizeList']) {
    if (bonus[list]) bonus[list] = bonus[list].map((entry: Body) => (entry.day > 0 ? { ...entry, day: entry.day * amount } : entry))
  }
  grant(player, bonus, game, amount)
}

const openCounted: ItemUse = (usage) => {
  const { player, row, amount, game } = usage
  const reply = open(usage)
  if (reply?.code) return reply
  const log = giftLogOf(player)
  log[row.id] = { openCnt: (log[row.id]?.openCnt ?? 0) + amount }
  game.push(player, 'MSG_UPDATE_ITEM_GIFT_LOG', { itemId: row.id, ...log[row.id] })
  return reply
}

/** How often the player has opened each of the bags whose openings are counted. */
export function giftLogOf(player: Player): Record<number, { openCnt: number }> {
  return player.part('itemGiftLog', () => ({}))
}

/** The time is added to what is left of the boost. It begins a second early, because a client whose clock lags would otherwise count a day more. */
const boost =
  (field: string, seconds: number): ItemUse =>
  ({ player, amount, game }) =>
    updateUser(player, { [field]: Math.max(player.userInfo[field] ?? 0, game.seconds - 1) + seconds * amount }, game)

function ownsForEver(player: Player, { roleID, skinID }: Body): boolean {
  return isOwnedForEver(skinID ? roleOfSkin(player, skinID)?.skins[skinID] : player.userInfo.roleData[roleID])
}

function objectionToLook(player: Player, look: Body): Reply | undefined {
  if (look.skinID && !roleOfSkin(player, look.skinID)) return refuse('尚未拥有该角色')
  return ownsForEver(player, look) ? refuse('你已永久拥有，无需使用') : undefined
}

const tryOut: ItemUse = (usage) => {
  const objection = objectionToLook(usage.player, usage.row.clientArg ?? {})
  if (objection) return objection
  return open(usage)
}

/** Pieces become the role or skin, and missing ones are paid for. Once it is owned, they are exchanged for money. */
const joinPieces: ItemUse = ({ player, row, amount, game }) => {
  const { roleID, skinID, amount: whole, make, pro = 0 } = row.useArg
  if (ownsForEver(player, row.useArg)) {
    grant(player, row.exchangeMoney ? { money: row.exchangeMoney } : { smoney: row.exchangeSmoney }, game, amount)
    return
  }
  const objection = amount > whole ? refuse('参数错误') : objectionToLook(player, row.useArg)
  if (objection) return objection
  if (amount < whole) {
    const currency = CURRENCIES.find((one) => make?.[one])
    const refusal = currency ? pay(player, { [currency]: (whole - amount) * pro }, game) : refuse('碎片不足，无法合成')
    if (refusal) return refusal
  }
  grant(player, skinID ? { skinList: [{ id: skinID }] } : { roleList: [{ id: roleID }] }, game)
}

const decorate: ItemUse = ({ player, row, game }) => {
  const frame = rows('frame').find(({ itemID }) => itemID === row.id)
  if (!frame) return refuse(NO_USE)
  if (isOwnedForEver(player.userInfo.frames[frame.id])) return refuse('你已永久拥有，无需使用')
  grant(player, { frameList: [{ id: frame.id, day: row.exData?.day }], isTip: true }, game)
}

/** Each gives a piece of equipment whose entries can only fall to the chosen roles. */
const forgeForRoles: ItemUse = ({ player, row, amount, request, game }) => {
  const { roles: count, subType, level } = row.useArg
  const roles = [...new Set(request.selectEntryRole)]
  if (roles.length !== count || roles.some((id) => rowOf('role', id)?.type !== campOfEquipment(subType))) return refuse(`需要选择${count}位角色`)
  const pieces = rows('item').filter((piece) => piece.subType === subType && piece.level === level)
  const itemList = Array.from({ length: amount }, () => ({ id: anyOf(pieces)!.id, amount: 1 }))
  for (const { id } of itemList) addItem(player, id, 1, game, roles)
  game.push(player, 'msgBonus', { itemList })
}

/** Each is the first of three. */
const EXP_ITEMS = [ItemId.EXP_CARD, ItemId.JUNIOR_EXP_BLESS_BAG, ItemId.DAO_SHU_2, ItemId.GUI_SHU_2].flatMap((id) => [id, id + 1, id + 2])

const byId: Partial<Record<number, ItemUse>> = {
  ...Object.fromEntries(EXP_ITEMS.map((id) => [id, giveExp])),
  [ItemId.DOUBLE_EXP_COUNT]: ({ player, amount, game }) => updateUser(player, { douExpCnt: (player.userInfo.douExpCnt ?? 0) + DOUBLED_WINS * amount }, game),
  [ItemId.DOUBLE_EXP_TIME]: boost('douExpTime', DOUBLED_SECONDS),
  [ItemId.PASS_CHECK_EXP_CARD]: ({ player, row, amount, game }) => addPassExp(player, row.judgeArg.exp * amount, game),
  [ItemId.SCREEN_EYE]: boost('muYanTime', DAY_SECONDS),
  [ItemId.SIX_SQUARE]: forgeForRoles,
  [ItemId.FIVE_SQUARE]: forgeForRoles,
  [ItemId.FOUR_SQUARE]: forgeForRoles,
  [ItemId.THREE_SQUARE]: forgeForRoles,
}

const bySubType: Partial<Record<number, ItemUse>> = {
  [ItemSubType.Other]: open,
  [ItemSubType.ExclusiveExpBook]: giveExp,
  [ItemSubType.DjfzCard]: copyLevel,
  [ItemSubType.MoneyBag]: open,
  [ItemSubType.LimitCntBag]: openCounted,
  [ItemSubType.Customize]: (usage) => (usage.row.exData?.customizeList ? open(usage) : refuse(NO_USE)),
  [ItemSubType.RoleExperienceCard]: tryOut,
  [ItemSubType.SkinExperienceCard]: tryOut,
  [ItemSubType.RolePiece]: joinPieces,
  [ItemSubType.SkinPiece]: joinPieces,
  [ItemSubType.HeadFrame]: decorate,
  [ItemSubType.ChatBubble]: decorate,
  [ItemSubType.FlowView]: decorate,
}

export function useOf({ id, subType = 0 }: Row<'item'>): ItemUse {
  return byId[id] ?? bySubType[subType] ?? (() => refuse(NO_USE))
}
