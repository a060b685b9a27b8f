/*
 * Records which customizations a player has chosen, builds them out of materials, and exchanges
 * such materials once the entry is owned for ever. The 'customize' table describes each kind, and
 * a table named after the kind holds its entries, which `entryOf` looks up. What is owned lives in
 * `haveCustomize` by kind and id; what is chosen lives in `useCustomize` by kind, on the player or
 * on one of his roles. `mayUse` joins the two: a choice has to be owned, a default or 0.
 */
import { CustomizeType, CustomizeUseSubType, CustomizeUseType } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import { givenId } from '#content/tables/customizations'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { amountHeld, findItem, grant, isOwned, isOwnedForEver, takeItems, updateRole, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { GuestKind } from '#server/guestKinds'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import { exchangeForMoney } from '#server/spareMaterial'
import { rowOf, rows } from '#server/tables'

const { ITEM, POS, ROLE_TYPE } = CustomizeUseSubType

/**
 * The enum's reverse mapping turns the number of a kind into its name, which is also the name of
 * its table. Ids are compared strictly, so the string '5' doesn't find row 5.
 */
function entryOf(type: CustomizeType, id: unknown) {
  return rows(CustomizeType[type] as keyof typeof CustomizeType).find((row) => row.id === id)
}

/** A seasoned guest owns one entry of each kind: half of them for ever, the others for some days. */
export function userInfo(kind: GuestKind, seconds: number): Body {
  if (!isSeasoned(kind)) return {}
  // Odd kinds are owned for ever, even ones for as many days as their number: kind 3 gets
  // `forever`, kind 4 ends four days after `seconds`.
  const owned = (type: number) => (type % 2 ? { forever: 1 } : { endTime: seconds + type * DAY_SECONDS, new: Number(type === CustomizeType.honorTip) })
  return { haveCustomize: Object.fromEntries(rows('customize').map(({ id = 0 }) => [id, { [givenId(id)]: owned(id) }])) }
}

/** 0 means that nothing is chosen. */
function mayUse(player: Player, type: CustomizeType, id: unknown, game: Game): boolean {
  const entry = entryOf(type, id)
  return id === 0 || (!!entry && (!!entry.default || isOwned(player.userInfo.haveCustomize[type]?.[Number(id)], game)))
}

export const WispwoldArea: Answers = {
  useCustomize(player, { customizeType = 0, customizeID = 0, customizeData = {}, roleID = 0, roleType = 0 }, game) {
    const { useType, useSubType } = rowOf('customize', customizeType) ?? {}
    const isAllowed = (id: unknown) => mayUse(player, customizeType, id, game)
    // For these two the choice is the map in `customizeData`, whose ids are checked one by one
    // below, so `customizeID` plays no part in the refusal.
    const isInSlots = useSubType === POS || useSubType === ROLE_TYPE
    if (!useType || !(isInSlots || isAllowed(customizeID))) return refuse('尚未拥有该定制')
    // What has run out since the player filled its slot doesn't keep the others from being saved.
    const choice = isInSlots ? Object.fromEntries(Object.entries(customizeData).filter(([, id]) => isAllowed(id))) : customizeID
    const ofRole = useType === CustomizeUseType.ROLE
    const owner = ofRole ? player.userInfo.roleData[roleID] : player.userInfo
    if (!owner) return refuse('尚未拥有该角色')
    // Some kinds have a choice for each item, others for each camp.
    const item = useSubType === ITEM ? entryOf(customizeType, customizeID)?.subId : undefined
    const place = useSubType === ROLE_TYPE ? roleType : item
    // Without a place the choice replaces the kind's whole value. With one it is merged, so that
    // other items or camps keep theirs: { 1: 10, 2: 20 } with place 2 and choice 25 becomes { 1:
    // 10, 2: 25 }.
    const updata = place === undefined ? choice : { ...owner.useCustomize?.[customizeType], [place]: choice }
    const useCustomize = { ...owner.useCustomize, [customizeType]: updata }
    if (ofRole) {
      updateRole(player, owner.id, { useCustomize }, game)
      return
    }
    // The whole map is stored, but the client is sent only the kind that changed.
    owner.useCustomize = useCustomize
    game.push(player, 'msgUpdateUseCustomize', { customizeType, updata })
  },

  compoundCustomize(player, { customizeType = 0, customizeID = 0 }, game) {
    const { materialId, materialRequire = 0 } = entryOf(customizeType, customizeID) ?? {}
    if (!materialId) return refuse('该定制无法合成')
    // Only permanent ownership refuses, so an entry held for some days can still be built.
    if (isOwnedForEver(player.userInfo.haveCustomize[customizeType]?.[customizeID])) return refuse('已经永久拥有该定制')
    if (amountHeld(player, materialId) < materialRequire) return refuse('碎片不足')
    // Taken only when every refusal is past, because nothing here gives materials back.
    takeItems(player, materialId, materialRequire, game)
    grant(player, { customizeList: [{ customizeType, id: customizeID }] }, game)
  },

  exchange(player, { customizeType = 0, customizeID = 0, rid }, game) {
    const stack = findItem(player, rid)
    // The stack is named by the request, so it has to be the material of this very entry.
    // Otherwise one entry owned for ever would open the exchange to unrelated items.
    if (!stack || stack.id !== entryOf(customizeType, customizeID)?.materialId) return refuse('没有可以兑换的碎片')
    if (!isOwnedForEver(player.userInfo.haveCustomize[customizeType]?.[customizeID])) return refuse('永久拥有该定制后才能兑换')
    return exchangeForMoney(player, stack, game)
  },

  setRandomCustomizes(player, { customizeType = 0, value }, game) {
    if (!rowOf('customize', customizeType)?.allowRandom) return refuse('该定制不能随机使用')
    updateUser(player, { randomCustomize: { ...player.userInfo.randomCustomize, [customizeType]: value ? 1 : 0 } }, game)
  },

  clearCustomizesNew(player, { customizeType = 0, customizeID = 0 }, game) {
    const updata = entryOf(customizeType, customizeID) && player.userInfo.haveCustomize[customizeType]?.[customizeID]
    if (!updata) return refuse('尚未拥有该定制')
    // `updata` is the stored record itself, so this changes what the player holds as well as what
    // is pushed.
    updata.new = 0
    game.push(player, 'msgUpdateHaveCustomize', { customizeType, customizeID, updata })
  },
}
