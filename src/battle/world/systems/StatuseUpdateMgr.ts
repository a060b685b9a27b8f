import type { RoleMoveComp } from '#battle/comps/RoleMoveComp'
import type { StatusInfo } from '#battle/comps/StatusInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { showWhetherDown } from '#battle/context/downedLook'
import { checkIsMyControlHero } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { LightMgr } from '#battle/light/LightMgr'
import { MovePathType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { listOf } from '#tables/listOf'

/** `isOn`: whether the status begins or ends. `holds`: whether the rule is in force now, by this status or by another one. */
type Rule = (role: RoleEntity, change: { status: StatusInfo; isOn: boolean; holds: boolean }) => void

const NO_HARM_ALPHA = 0.5

const moveBySkill: Rule = ({ roleMoveComp: move }, { status, isOn }) => move.isAutoMove.setFlagValue(status.id, isOn)

/** The role is half transparent for those who can still see it. */
const hide: Rule = ({ displayComp: { alphaInt } }, { status, isOn }) => {
  if (isOn) alphaInt.setFlagValue(status.id, status.statusTypeData?.visableAlpha ?? 1)
  else alphaInt.unflag(status.id)
}

/** The rules that change a role's components. Others are only checked where they matter; `StatusComp` itself forbids moving. */
const RULES: Readonly<Record<string, Rule | undefined>> = {
  [StatusDefine.STATUS_TYPE_FORBID_SEND_MOVE](role, { holds }) {
    role.roleMoveComp.isForbidSendMove = holds
  },
  [StatusDefine.STATUS_TYPE_ACCOSS_OBSTACLE](role, { holds }) {
    role.roleMoveComp.ignoreHinder = holds
  },
  [StatusDefine.STATUS_MOVE_BY_SKILL]: moveBySkill,
  [StatusDefine.STATUS_TYPE_ROLL]: moveBySkill,
  [StatusDefine.STATUS_NO_ANGLE]({ displayComp: display }, { holds }) {
    if (holds) display.flagAngleBool(StatusDefine.STATUS_NO_ANGLE)
    else display.unflagAngleBool(StatusDefine.STATUS_NO_ANGLE)
  },
  [StatusDefine.STATUS_NO_HARM]({ displayComp: { alphaInt } }, { holds }) {
    if (holds) alphaInt.setFlagValue(CombatDefine.ALPHA_TYPE_NO_HARM, NO_HARM_ALPHA)
    else alphaInt.unflag(CombatDefine.ALPHA_TYPE_NO_HARM)
  },
  [StatusDefine.STATUS_TYPE_VISIBLE]: hide,
  [StatusDefine.STATUS_TYPE_VISIBLE_CAMP]: hide,
  [StatusDefine.STATUS_TYPE_NO_USE_SKILL]({ skillComp }, { status, isOn }) {
    const only = status.statusTypeData?.forBidSkillList
    for (const skill of skillComp.skillDic.values()) if (!only || listOf(only).includes(skill.skillId)) skill.isForbided.setFlagValue(status.id, isOn)
  },
  [StatusDefine.STATUS_SHOW_IN_SCENE_PAIR]({ statusComp: statuses }, { status, isOn }) {
    const pair = status.statusTypeData?.pairVisible
    const others = statuses.statusPairVisivle.filter(({ myStatusId }) => myStatusId !== status.id)
    statuses.statusPairVisivle = isOn && pair ? [...others, { ...pair, myStatusId: status.id }] : others
  },
  [StatusDefine.STATUS_SHOW_IN_SMALLMAP_BY_ADDHERO](role, { status, isOn }) {
    const adder = CombatApi.creator.getEntity(status.addHeroUid)
    if (isOn && adder) markOnMinimap(role, adder.ownerBattleUserId, status, true)
    // Several players may have added it, one after the other.
    if (!isOn) for (const { userID } of CombatApi.battleProxy.roles) markOnMinimap(role, userID, status, false)
  },
  [StatusDefine.STATUS_SAME_CAMP_POS_IN_SMALLMAP](role, { status, isOn }) {
    for (const mate of CombatApi.creator.getRoleEntitysByCamp(role.camp)) markOnMinimap(mate, role.ownerBattleUserId, status, isOn)
  },
  [StatusDefine.STATUS_TYPE_AWAYS_SEEN]({ viewVisibleComp: view }, { holds }) {
    view.enable = !holds
    if (holds) view.viewerList.add(StatusDefine.STATUS_TYPE_AWAYS_SEEN)
    else view.viewerList.delete(StatusDefine.STATUS_TYPE_AWAYS_SEEN)
  },
  // His fall has made him a shadow.
  [StatusDefine.STATUS_TYPE_GHOST_STATE]: (role) => showWhetherDown(role),
  [StatusDefine.STATUS_TYPE_VIEW](role, { holds }) {
    if (role !== CombatApi.viewEntity) return
    if (holds) LightMgr.inst.offLight()
    else if (!role.attributeComp.isDie) LightMgr.inst.onLight()
  },
}

/** Rules that change how a role can walk: whether it may go on, or may go through something. */
const WALKING_RULES: readonly string[] = [
  StatusDefine.STATUS_TYPE_NO_MOVE,
  StatusDefine.STATUS_TYPE_FORBID_SEND_MOVE,
  StatusDefine.STATUS_TYPE_ACCOSS_OBSTACLE,
  StatusDefine.STATUS_TYPE_CORSS_DOOR,
  StatusDefine.STATUS_TYPE_CORSS_LOCK_DOOR,
]

/** Applies the client rules of statuses, and reverts them. */
export class StatuseUpdateMgr {
  static apply(role: RoleEntity, status: StatusInfo): void {
    change(role, status, true)
  }

  static revert(role: RoleEntity, status: StatusInfo): void {
    change(role, status, false)
  }

  /** Called when the screen begins to show this role's view. */
  static viewed(role: RoleEntity): void {
    if (role.statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_VIEW)) LightMgr.inst.offLight()
  }
}

function change(role: RoleEntity, status: StatusInfo, isOn: boolean): void {
  for (const rule of status.rules) RULES[rule]?.(role, { status, isOn, holds: role.statusComp.hasClientRuleType(rule) })
  if (role === CombatApi.controlEntity && status.rules.some((rule) => WALKING_RULES.includes(rule))) updateWalk(role.roleMoveComp)
}

/** Requests the walk again if the player still holds the stick, and stops it if he has released the stick meanwhile. */
function updateWalk(move: RoleMoveComp): void {
  if (!move.moveTypeBoo.value || move.isForbidSendMove || !checkIsMyControlHero(move.entity.key)) return
  if (move.userHandle) {
    move.afterAdjust = true
    move.moveStraight()
  } else if (move.isMove && move.movePathType !== MovePathType.GUIDE_PATH) move.stopJoyStickMove()
}

function markOnMinimap({ visibleComp: marked }: RoleEntity, userId: string, { id }: StatusInfo, isOn: boolean): void {
  const reason = `${id}${CombatDefine.MINMAP_SHOW_BY_STATUS}`
  if (isOn) marked.addShowInSmallMap(userId, reason)
  else marked.delShowInSmallMap(userId, reason)
}
