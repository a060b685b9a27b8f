/** Changes what a player owns, and sends the pushes that tell the client. */

import { ItemId, MoneyName } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import { BOX_PLACES, OWNED_FOR_EVER } from '#models/vo/userRecords'
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { midnightBefore } from '#server/days'
import type { Game } from '#server/Game'
import { newItem, newRole, ownedForEver, withRoles } from '#server/newPlayer'
import type { Player } from '#server/Player'
import { rowOf } from '#server/tables'
import { pickByWeight } from '#server/weighted'
import type { TableRow } from '#tables/tableColumns'

export const CURRENCIES = ['money', 'smoney', 'emoney'] as const
/** How much essence a reward becomes that the player has already, or can't use. */
const ESSENCE = 20

/** Whether a request names an amount that makes sense. */
export function isCount(amount: unknown): amount is number {
  return Number.isSafeInteger(amount) && Number(amount) > 0
}

export function updateUser(player: Player, fields: Body, game: Game): void {
  Object.assign(player.userInfo, fields)
  game.push(player, 'sendObjectUpdate', fields)
  game.rooms.showChanges(player, fields)
}

/** Takes the price, which may be in several currencies, or refuses. */
export function pay(player: Player, price: Partial<Record<keyof typeof MoneyName, number>>, game: Game): Reply | undefined {
  const left = CURRENCIES.filter((one) => price[one] !== undefined).map((one) => [one, player.userInfo[one] - price[one]!] as const)
  const short = left.find(([, amount]) => amount < 0)
  if (short) return refuse(`${MoneyName[short[0]]}不足`)
  updateUser(player, Object.fromEntries(left), game)
  return undefined
}

/** For a role that the player has. */
export function updateRole(player: Player, id: number, fields: Body, game: Game): void {
  Object.assign(player.userInfo.roleData[id], fields)
  game.push(player, 'msgUpdateRole', { id, ...fields })
}

export function findItem(player: Player, rid: unknown): Body | undefined {
  return player.userInfo.packData.find((item: Body) => item.rid === rid)
}

/** An entry that reaches 0 leaves the bag. */
export function changeAmount(player: Player, item: Body, amountChange: number, game: Game): void {
  item.amount += amountChange
  player.userInfo.packData = player.userInfo.packData.filter(({ amount }: Body) => amount > 0)
  game.push(player, 'updateItem', { changeInfo: [{ ...item, amountChange }] })
  if (item.amount <= 0) game.rooms.onItemGone(player, item)
}

/** Of a kind of item, over all entries of the bag. */
export function amountHeld(player: Player, id: number): number {
  return player.userInfo.packData.reduce((sum: number, item: Body) => sum + (item.id === id ? item.amount : 0), 0)
}

/** From as many entries as it takes, beginning with `first`. The caller has seen that there are enough. */
export function takeItems(player: Player, id: number, amount: number, game: Game, first?: Body): void {
  const others: Body[] = player.userInfo.packData.filter((item: Body) => item.id === id && item !== first)
  let left = amount
  for (const item of first ? [first, ...others] : others) {
    const taken = Math.min(left, item.amount)
    if (taken > 0) changeAmount(player, item, -taken, game)
    left -= taken
  }
}

/** Each piece of equipment is raised by itself, and each coupon is chosen by itself, so these have entries of their own. */
export function isPiledUp(row: Partial<TableRow<'item'>> | undefined): boolean {
  return !row?.divDesc && !row?.couponsPrice
}

export function addItem(player: Player, id: number, amount: number, game: Game, entryRoles?: readonly number[]): void {
  const { packData } = player.userInfo
  const stacks = isPiledUp(rowOf('item', id))
  let item = stacks ? packData.find((one: Body) => one.id === id) : undefined
  if (!item) {
    const rids = player.part('rids', () => ({ last: Math.max(0, ...packData.map(({ rid }: Body) => Number(rid))) }))
    item = newItem(++rids.last, id, 0, entryRoles)
    packData.push(item)
  }
  changeAmount(player, item, stacks ? amount : 1, game)
  if (!stacks && amount > 1) addItem(player, id, amount - 1, game, entryRoles)
}

/** For the record of a role, skin, decoration or customization. Roles say it by their days, most others by `forever`. */
export function isOwnedForEver(record: Body | undefined): boolean {
  return !!record?.forever || record?.day === OWNED_FOR_EVER
}

/** For the same records: owned for ever, or for a time that still runs. */
export function isOwned(record: Body | undefined, game: Game): boolean {
  return isOwnedForEver(record) || record?.endTime > game.seconds
}

/**
 * How long something is owned after a bonus was added: for ever, unless the bonus names a number of days. `day` is 0 then, because the client
 * counts it on top of the days until `endTime`.
 */
function ownedAfter(before: Body | undefined, { id, day }: Body, game: Game): Body {
  if (!(day > 0) || isOwnedForEver(before)) return ownedForEver(id)
  const endTime = Math.max(before?.endTime ?? 0, game.seconds) + day * DAY_SECONDS
  return { id, day: 0, endTime, forever: 0 }
}

/** Below 0 for what is owned for ever. */
const daysLeft = ({ endTime }: Body, game: Game) => Math.ceil((endTime - game.seconds) / DAY_SECONDS)

/** What the client shows for a role or skin that the player got for some days. `isTip`: he had it still. */
function daysWon(owned: Body, isTip: boolean, game: Game): Body {
  return owned.forever ? {} : { day: daysLeft(owned, game), isTip }
}

function addRole(player: Player, entry: Body, game: Game): void {
  const row = rowOf('role', entry.id)
  const before = player.userInfo.roleData[entry.id]
  if (!row) return
  const wasOwned = isOwned(before, game)
  const owned = ownedAfter(before, entry, game)
  const { id, day, endTime } = owned
  if (before) updateRole(player, id, { day, endTime, canUse: 1 }, game)
  else {
    player.userInfo.roleData[id] = { ...newRole(row), day, endTime }
    game.push(player, 'msgAddRole', player.userInfo.roleData[id])
    // The player's first role of a camp is put into use at once.
    updateUser(player, { useRole: { ...withRoles([newRole(row)]).useRole, ...player.userInfo.useRole } }, game)
  }
  game.push(player, 'msgBonusRole', { roleID: id, ...daysWon(owned, wasOwned, game) })
}

/** The player's record of the role that a skin belongs to. */
export function roleOfSkin(player: Player, skinID: number): Body | undefined {
  return player.userInfo.roleData[rowOf('skin', skinID)?.roleID ?? 0]
}

function addSkin(player: Player, entry: Body, game: Game): void {
  const role = roleOfSkin(player, entry.id)!
  const before = role.skins[entry.id]
  const skin = ownedAfter(before, entry, game)
  updateRole(player, role.id, { skins: { ...role.skins, [skin.id]: skin } }, game)
  game.push(player, 'msgBonusSkin', { skinID: skin.id, ...daysWon(skin, isOwned(before, game), game) })
}

function addTitle(player: Player, entry: Body, game: Game): void {
  const { titles } = player.userInfo
  const owned = ownedAfter(titles[entry.id], entry, game)
  // On its last day the client says that it ends tomorrow, so that day is a whole one.
  if (!owned.forever) owned.endTime = midnightBefore(owned.endTime + DAY_SECONDS - 1)
  // For titles the client reads only `day`.
  titles[entry.id] = { lv: 1, exp: 0, time: game.seconds, ...titles[entry.id], ...owned, day: owned.day || daysLeft(owned, game), new: 1 }
  game.push(player, 'msgUpdateTitle', { id: entry.id, updata: titles[entry.id] })
}

function addFrame(player: Player, entry: Body, game: Game): void {
  const { frames } = player.userInfo
  frames[entry.id] = { ...ownedAfter(frames[entry.id], entry, game), new: 1 }
  game.push(player, 'msgUpdateFrame', { id: entry.id, updata: frames[entry.id] })
}

function lookHeld({ userInfo }: Player, { id, type, customizeType = type }: Body): Body | undefined {
  return userInfo.haveCustomize[customizeType]?.[id]
}

function addCustomize(player: Player, entry: Body, game: Game): void {
  const { id: customizeID, customizeType = entry.type } = entry
  const { haveCustomize } = player.userInfo
  const updata = { ...ownedAfter(lookHeld(player, entry), entry, game), new: 1 }
  haveCustomize[customizeType] = { ...haveCustomize[customizeType], [customizeID]: updata }
  game.push(player, 'msgUpdateHaveCustomize', { customizeType, customizeID, updata })
}

export function freeBoxSlot(player: Player): number | undefined {
  return BOX_PLACES.find((pos) => !player.userInfo.boxList[pos])
}

/** Does nothing if all slots are taken. */
function addBox(player: Player, id: number, game: Game): void {
  const pos = freeBoxSlot(player)
  const cd = rowOf('box', id)?.cd
  if (pos) updateUser(player, { boxList: { ...player.userInfo.boxList, [pos]: { id, pos, cd, cTime: game.seconds } } }, game)
}

/** Draws one of the drop's items, by their weights. */
function draw(dropID: number): { id: number; amount: number } {
  const items: [id: number, amount: number, weight: number][] = rowOf('drop', dropID)?.dropItems
  const [id, amount] = pickByWeight(items, ([, , weight]) => weight)
  return { id, amount }
}

/** The lists of a bonus record whose entries a player has or lacks. Roles come first, because a skin may come together with its role. */
const LISTS: Record<string, { held(player: Player, entry: Body): Body | undefined; add(player: Player, entry: Body, game: Game): void }> = {
  roleList: { held: ({ userInfo }, { id }) => userInfo.roleData[id], add: addRole },
  skinList: { held: (player, { id }) => roleOfSkin(player, id)?.skins[id], add: addSkin },
  frameList: { held: ({ userInfo }, { id }) => userInfo.frames[id], add: addFrame },
  customizeList: { held: lookHeld, add: addCustomize },
  titleList: { held: ({ userInfo }, { id }) => userInfo.titles[id], add: addTitle },
}

/** Whether a skin of a bonus record can't be given yet, because the player lacks its role, and the record doesn't bring it either. */
export function waitsForRole(player: Player, { skinList = [], roleList = [] }: Body): boolean {
  return skinList.some(({ id }: Body) => !roleOfSkin(player, id) && !roleList.some((role: Body) => role.id === rowOf('skin', id)?.roleID))
}

/** Why something in a bonus record would be of no use to the player. Empty: nothing is. */
export function reasonNotToGive(player: Player, bonus: Body): string {
  if (waitsForRole(player, bonus)) return '请先获得该角色'
  const isSpare = Object.entries(LISTS).some(([list, { held }]) => bonus[list]?.some((entry: Body) => isOwnedForEver(held(player, entry))))
  return isSpare ? '你已拥有该奖品' : ''
}

/** Gives the content of a bonus record this many times; what is of no use becomes essence. Returns what the player got, so that it can be shown. */
export function give(player: Player, bonus: Body, game: Game, times = 1): Body {
  const { dropIDList = [], itemList = [], ...rest } = bonus
  const drawn = Array.from({ length: times }, () => dropIDList.map(draw)).flat()
  const gain: Body = { ...rest, itemList: [...itemList.map((item: Body) => ({ ...item, amount: item.amount * times })), ...drawn] }
  for (const currency of CURRENCIES.filter((one) => bonus[one])) {
    gain[currency] = bonus[currency] * times
    updateUser(player, { [currency]: player.userInfo[currency] + gain[currency] }, game)
  }
  let spare = 0
  for (const [list, { add }] of Object.entries(LISTS)) {
    gain[list] &&= gain[list].filter((entry: Body) => {
      const isOfUse = !reasonNotToGive(player, { [list]: [entry] })
      if (isOfUse) add(player, entry, game)
      // What is for ever is of use only once.
      spare += isOfUse ? (entry.day > 0 ? 0 : times - 1) : times
      return isOfUse
    })
  }
  if (spare > 0) gain.itemList.push({ id: ItemId.JING_CUI, amount: spare * ESSENCE })
  for (const { id, amount } of gain.itemList) addItem(player, id, amount, game)
  if (gain.titleList?.length) game.push(player, 'msgBonusTitle', { titleList: gain.titleList })
  for (const { id } of gain.boxs ?? []) addBox(player, id, game)
  return gain
}

/** Several bonus records as one, so that the player sees them in one popup. */
export function mergeBonuses(bonuses: readonly Body[]): Body {
  const sum: Body = {}
  for (const [kind, value] of bonuses.flatMap((bonus) => Object.entries(bonus))) {
    sum[kind] = Array.isArray(value) ? [...(sum[kind] ?? []), ...value] : (sum[kind] ?? 0) + value
  }
  const amounts = new Map<number, number>()
  for (const { id, amount } of sum.itemList ?? []) amounts.set(id, (amounts.get(id) ?? 0) + amount)
  return amounts.size > 0 ? { ...sum, itemList: [...amounts].map(([id, amount]) => ({ id, amount })) } : sum
}

/** Like `give`, and the client shows a popup. */
export function grant(player: Player, bonus: Body, game: Game, times = 1): void {
  game.push(player, 'msgBonus', give(player, bonus, game, times))
}
