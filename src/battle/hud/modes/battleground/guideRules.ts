/** When each hint of the first battleground begins and ends. */

import { RoleNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { hasSafeRooms, isFogActive, isInSafeRoom, standsInFog } from '#battle/hud/pieces/fog'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { CommConfig } from '#tables/readers/CommConfig'
import type { ItemTypeData } from '#tables/readers/ItemConfig'

/** All but the last are pages of the card. */
export enum Hint {
  None = -1,
  SafeRoom,
  Rescue,
  Attack,
  ItemBox,
  LeaveFog,
  Heal,
}

export const ATTACK_RANGE = 400
/** With an enemy nearer than this, nobody is told to stand still and heal. */
const UNSAFE_RANGE = 600

type RoleTest = (hero: RoleEntity) => boolean
type MateTest = (mate: RoleEntity, hero: RoleEntity) => boolean

export const isDown = (role: RoleEntity): boolean => role.attributeComp.hp <= 0
export const isAttackItem = (row: ItemTypeData | null): boolean => row?.aiType === 1

const isSummoned = (role: RoleEntity) => !!role.attributeComp.onwerHeroUid
const isOut: MateTest = ({ attributeComp }) => attributeComp.isOver
const wasRescued: MateTest = ({ attributeComp }) => attributeComp.beRescueCount !== 0
const isBeingHelped: MateTest = (mate, hero) => hero.attributeComp.rescueUserId === mate.ownerBattleUserId
const hasOpenedBox = () => (CombatApi.battleProxy.getMyRoleInfo()?.openItemBoxCnt ?? 0) > 0

/** In the order in which they are tried; a later hint replaces an earlier one. Each also ends when the player is down. */
export const RULES: readonly { hint: Hint; begins: RoleTest; ends: RoleTest }[] = [
  { hint: Hint.SafeRoom, begins: () => CombatApi.sceneProxy.roundNum === 1 && hasSafeRooms() && !isFogActive(), ends: isInSafeRoom },
  {
    hint: Hint.Rescue,
    begins: (hero) => anyMate(hero, isDown),
    ends: (hero) => anyMate(hero, isBeingHelped) || anyMate(hero, isOut) || !anyMate(hero, isDown),
  },
  { hint: Hint.Attack, begins: (hero) => hasAttackItem() && isEnemyWithin(hero, ATTACK_RANGE, true), ends: () => false },
  { hint: Hint.ItemBox, begins: () => !hasOpenedBox(), ends: hasOpenedBox },
  { hint: Hint.LeaveFog, begins: standsInFog, ends: (hero) => !isFogActive() || isInSafeRoom(hero) },
]

/** Whether a teammate was rescued or eliminated before the hint was given, which makes the hint pointless. */
export function hasSeenRescueResult(hero: RoleEntity): boolean {
  return anyMate(hero, isOut) || anyMate(hero, wasRescued)
}

export function mayHeal(hero: RoleEntity): boolean {
  const { hp, maxHp } = hero.attributeComp
  return hp > 0 && hp <= maxHp / 2 && !isEnemyWithin(hero, UNSAFE_RANGE, false)
}

export function healItem(): BagItemInfo | undefined {
  for (const id of CommConfig.inst.battleGroundGuideItemList) {
    for (const item of bag()) if (item.bag === CombatDefine.BAG_TYPE_ITEM && item.typeData?.id === id) return item
  }
  return undefined
}

/** `onlyTargets`: downed enemies and summoned copies don't count. */
export function isEnemyWithin(hero: RoleEntity, range: number, onlyTargets: boolean): boolean {
  for (let node = firstRole(); node; node = node.next) {
    const role: CoreEntity = node.entity
    if (!role.isRole() || !role.camp || role.camp === hero.camp || (onlyTargets && (isDown(role) || isSummoned(role)))) continue
    if (CombatMath.getDistance(hero.positionComp, role.positionComp) <= range ** 2) return true
  }
  return false
}

function anyMate(hero: RoleEntity, test: MateTest): boolean {
  for (let node = firstRole(); node; node = node.next) {
    const role: CoreEntity = node.entity
    if (!role.isRole() || role.camp !== hero.camp || role.ownerBattleUserId === hero.ownerBattleUserId || isSummoned(role)) continue
    if (test(role, hero)) return true
  }
  return false
}

function hasAttackItem(): boolean {
  for (const item of bag()) if (item.bag === CombatDefine.BAG_TYPE_ITEM && isAttackItem(item.typeData)) return true
  return false
}

function firstRole() {
  return CombatApi.creator.getNodeList(RoleNode).head
}

function bag(): Iterable<BagItemInfo> {
  return CombatApi.battleProxy.getMyRoleInfo()?.bagDic.values() ?? []
}
