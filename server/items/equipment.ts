/** Wearing equipment and raising it. */
import { RoleType } from '#common/define/Enums'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { changeAmount, findItem, isOwned, pay, updateRole } from '#server/belongings'
import type { Game } from '#server/Game'
import { campOfEquipment, withEntries } from '#server/items/entries'
import type { Portion } from '#server/items/portions'
import { countOf, NOT_ENOUGH, portionsOf } from '#server/items/portions'
import { equipmentScore } from '#server/items/score'
import type { Player } from '#server/Player'
import type { Row } from '#server/tables'
import { constant, rowOf } from '#server/tables'

const MAX_ALIKE = 2
const NO_ROLE = '尚未拥有该角色'

function rolesOf(player: Player): Body[] {
  return Object.values(player.userInfo.roleData)
}

/**
 * Compares each role's stored equipsValue with a fresh score from the bag, and stores and sends
 * only those that differ. It reads packData and equipList as they are now, so it has to run after
 * both have been changed.
 */
function sendScores(player: Player, game: Game): void {
  const scoreOf = (role: Body) => equipmentScore(role, player.userInfo.packData)
  const changed = rolesOf(player).filter((role) => role.equipsValue !== scoreOf(role))
  for (const role of changed) role.equipsValue = scoreOf(role)
  if (changed.length === 0) return
  game.push(player, 'MSG_ROLE_FIGHTING', Object.fromEntries(changed.map(({ id, equipsValue }) => [id, equipsValue])))
  game.rooms.showRoles(player, changed)
}

/**
 * isGone gets the slot as text, because the keys of equipList are strings. A role for which
 * nothing matches isn't updated at all.
 */
function takeOff(player: Player, role: Body, isGone: (pos: string, rid: string) => boolean, game: Game): void {
  const worn = Object.entries<string>(role.equipList)
  const kept = worn.filter(([pos, rid]) => !isGone(pos, rid))
  if (kept.length < worn.length) updateRole(player, role.id, { equipList: Object.fromEntries(kept) }, game)
}

/** By any of the player's roles. One on trial that has run out doesn't count, because its page is gone, where one could take the piece off. */
export function isWorn(player: Player, { rid }: Body, game: Game): boolean {
  return rolesOf(player).some((role) => isOwned(role, game) && Object.values(role.equipList).includes(rid))
}

/** Takes items out of the bag, and off the roles that wear them. */
export function consume(player: Player, portions: readonly Portion[], game: Game): void {
  // Only a stack that is used up comes off the roles: 1 of 1 does, 1 of 3 doesn't. This is worked
  // out from the amounts as they stand before changeAmount runs.
  const gone = portions.filter(({ item, amount }) => amount === item.amount).map(({ item }) => item.rid)
  // All roles are gone through, because loadEquip looks at one role's list only and so lets two
  // roles wear the same piece.
  for (const role of rolesOf(player)) takeOff(player, role, (_pos, rid) => gone.includes(rid), game)
  for (const { item, amount } of portions) changeAmount(player, item, -amount, game)
  sendScores(player, game)
}

/** Experience beyond the last level is lost. */
function raised(from: Row<'item'>, exp: number): { row: Row<'item'>; feedExp: number } {
  const next = rowOf('item', from.nextID)
  if (!next) return { row: from, feedExp: 0 }
  // The key joins kind and level: subType 7 at level 3 would be row 703. Without such a row the
  // need is 0, and the piece moves on to the next level at no cost.
  const need = rowOf('equipLevelUpExp', 100 * Number(from.subType) + Number(from.level))?.levelUpExp ?? 0
  // Climbs one level per call and carries the rest along. With 250 experience and needs of 100 and
  // then 200, the piece rises once and keeps 150.
  return exp < need ? { row: from, feedExp: exp } : raised(next, exp - need)
}

/**
 * The checks of each answer come before its first change, so a refused request leaves roles and
 * bag as they were.
 */
export const equipmentAnswers: Answers = {
  loadEquip(player, { rid, roleID = 0, pos }, game) {
    const role = player.userInfo.roleData[roleID]
    const row = rowOf('item', findItem(player, rid)?.id)
    if (!role) return refuse(NO_ROLE)
    const slot = rowOf(rowOf('role', role.id)?.type === RoleType.HUMAN ? 'equipSlotHuman' : 'equipSlotGhost', Number(pos))
    if (!slot || role.level < Number(slot.roleLevel)) return refuse('该装备槽尚未开启')
    if (!row || row.subType !== slot.subType || (row.owner && row.owner !== role.id)) return refuse('不能装备该物品')
    // Leaves out the piece that is now in the slot, which gets replaced, and the new piece itself
    // if the role wears it elsewhere. So a piece worn in slot 1 and loaded into slot 3 moves there
    // instead of appearing twice.
    const others = Object.entries<string>(role.equipList).filter(([place, worn]) => Number(place) !== slot.id && worn !== rid)
    // Counted without the replaced piece, so swapping one of two alike for another of the same
    // subID is still possible.
    const alike = others.filter(([, worn]) => rowOf('item', findItem(player, worn)?.id)?.subID === row.subID)
    if (alike.length >= MAX_ALIKE) return refuse('相同的装备只能携带两件哦')
    updateRole(player, role.id, { equipList: { ...Object.fromEntries(others), [slot.id]: rid } }, game)
    return sendScores(player, game)
  },

  unloadEquip(player, { roleID = 0, pos }, game) {
    const role = player.userInfo.roleData[roleID]
    if (!role?.equipList[Number(pos)]) return refuse('该装备槽没有装备')
    takeOff(player, role, (place) => place === String(pos), game)
    return sendScores(player, game)
  },

  resetNewSlot(player, { roleID = 0 }, game) {
    if (!player.userInfo.roleData[roleID]) return refuse(NO_ROLE)
    updateRole(player, roleID, { newSlot: 0 }, game)
  },

  feedEquip(player, { itemList, targetRid }, game) {
    const target = findItem(player, targetRid)
    const old = rowOf('item', target?.id)
    if (!target || !old?.nextID) return refuse('该装备无法升级')
    const food = portionsOf(player, itemList)
    if (!food) return refuse(NOT_ENOUGH)
    // Food has to give experience, have a level, be of the target's camp and not be barred by
    // noFeed. The target can't be fed to itself.
    const fits = ({ item, row }: Portion) =>
      item !== target && row.exp && row.level && !row.exData?.noFeed && campOfEquipment(row.subType) === campOfEquipment(old.subType)
    if (!food.every(fits)) return refuse('不能用作升级材料')
    // The price is per piece, not per entry: portions of 3 and 1 cost four times the constant.
    const refusal = pay(player, { money: constant('feedOneEuipNeedNum') * countOf(food) }, game)
    if (refusal) return refusal

    const oldFeedExp = target.misc?.feedExp ?? 0
    // Experience that was fed into the food earlier is passed on: a piece worth 50 that holds 30
    // gives 80.
    const gain = food.reduce((sum, { item, row, amount }) => sum + (Number(row.exp) + (item.misc?.feedExp ?? 0)) * amount, 0)
    const { row, feedExp } = raised(old, oldFeedExp + gain)
    const [oldLevel, newLevel] = [Number(old.level), Number(row.level)]
    // The rid stays while the id changes to the row of the new level, so roles that wear the piece
    // keep it. A rise from level 3 to 5 in one go brings the entries of both 4 and 5.
    Object.assign(target, { id: row.id, misc: withEntries({ ...target.misc, feedExp }, newLevel, Number(target.rid)) })
    changeAmount(player, target, 0, game)
    // Has to follow the change of the target, because the scores sent at its end would otherwise
    // still count the old level.
    consume(player, food, game)
    game.push(player, 'msgEquipLeveUp', { oldItemID: old.id, oldFeedExp, oldLevel, newLevel, newFeedExp: feedExp })
    // The count is 1 however many levels were gained, and 0 if the experience wasn't enough for
    // one.
    game.emit(player, { type: 'levelUpEquip', count: Number(newLevel > oldLevel), subType: old.subType, oldLevel, newLevel })
  },
}
