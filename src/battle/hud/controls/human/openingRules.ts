/*
 * Splits the question of whether a box may be opened in two. isAbleToOpen looks at the role and
 * its reach and says nothing to the player, while checkBoxIsFree looks at the box and explains a
 * refusal. The remaining exports are silent queries, fit for repeated use by the button and the
 * hints.
 */
import type { BoxComp } from '#battle/comps/BoxComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { allCoffers, hasRule, refuse } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntityType } from '#battle/define/EntityType'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { sealSourceOf } from '#battle/link/topics/Boxes'
import { passedTime } from '#common/BattleTime'
import { FuiBMF } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { CommConfig } from '#tables/readers/CommConfig'

/** Added to the squared reach, because the role may have moved since the contact was found. */
const REACH_TOLERANCE = 100

export function isAbleToOpen(role: RoleEntity, box: CoreEntity, testReach: boolean): boolean {
  if (role.attributeComp.hurtInfloor && !hasRule(role, StatusDefine.STATUS_TYPE_INFLOOR_OPEN_BOX)) return false
  // The tolerance is small because it is added to a square: a reach of 100 units gives 10000 +
  // 100, or about 100.5 units.
  if (testReach && CombatMath.getDistance(role.positionComp, box.positionComp) > CommConfig.inst.pickDistance + REACH_TOLERANCE) return false
  return !hasRule(role, StatusDefine.STATUS_TYPE_NO_OPEN_ACTION)
}

/** Whether others are opening a box that only one player can open at a time. */
export function isTakenByOther({ ownerBattleUserId }: RoleEntity, box: BoxComp): boolean {
  return isTaken(box) && !box.checkInOpenList(ownerBattleUserId)
}

function isTaken(box: BoxComp): boolean {
  // With any other openType a box never counts as taken, however many are opening it.
  return box.boxTypeData.openType === 0 && box.isOpening
}

/** Whether the box's own state lets it be opened; the player is told why not. */
export function checkBoxIsFree(role: RoleEntity, box: BoxComp, ignoreFull: boolean): boolean {
  if (box.type !== EntityType.CofferBox) return !isTaken(box) || refuse('箱子正在被开启中！')
  if (!ignoreFull && box.openCount >= box.maxOpenCount) return refuse('无法使用，该玄关已被完全开启')
  if (box.isLock) return refuse(sealMessage(box), FuiBMF.HighlightFiveFnt)
  const lesson = role.guideComp?.openCofferData
  // With a num of 2, one coffer being opened leads to a refusal and two let the role go on.
  if (lesson && lesson.num > allCoffers().filter(({ boxComp }) => boxComp.isOpening).length) return refuse(lesson.desc)
  if (!isTaken(box)) return true
  if (box.checkInOpenList(role.ownerBattleUserId)) return refuse('该玄关正被你开启中')
  return refuse(box.isUseItemOpen ? '该玄关正被远程开启中，请更换其它玄关' : '该玄关正被开启中，请更换其它玄关')
}

export function hasKeyFor({ color }: BoxComp): boolean {
  // Missing role info counts as having no key.
  return !!CombatApi.battleProxy.getMyRoleInfo()?.hasKeyColor(color)
}

function sealMessage(coffer: BoxComp): string | undefined {
  const source = sealSourceOf(coffer)
  const seconds = Math.floor((coffer.blockEndTime - passedTime()) / 1000)
  // Without a known source the refusal carries no text. Seconds are rounded down, so 3900 ms reads
  // as 3.
  return source ? `${CombatDefine.FIVE_NAME[coffer.color]}玄关已被${source.name}封闭，${seconds}秒后才能开启` : undefined
}
