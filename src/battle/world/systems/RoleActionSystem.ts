import { RoleNode } from '#battle/comps/nodes'
import type { OtherActionInfo } from '#battle/comps/RoleActionComp'
import { ActionPhase } from '#battle/comps/RoleActionComp'
import { CombatApi } from '#battle/context/CombatApi'
import { playSound } from '#battle/context/sounds'
import { MoveState } from '#battle/define/BattleEnums'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { createEffect } from '#battle/world/create/effects'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { anyOf } from '#common/ArrayUtil'
import { passedTime } from '#common/BattleTime'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { listOf } from '#tables/listOf'
import type { RoleActionTypeData } from '#tables/readers/RoleActionConfig'
import { RoleActionConfig } from '#tables/readers/RoleActionConfig'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'
import type { SceneSprite } from '#widgets/skins/SceneSprite'

/** Plays each role's action on its figure. Without one, the figure shows its posture: standing, moving, lying or eliminated. */
export class RoleActionSystem extends NodeSystem<RoleNode> {
  protected readonly nodeClass = RoleNode

  protected updateNode({ entity: role }: RoleNode, elapsedMs: number): void {
    const { roleActionComp: action } = role
    const skin = role.displayComp.content
    if (action.skin !== skin) {
      action.skin = skin
      action.isPlayed = false
      action.postureId = 0
    }
    action.age += elapsedMs
    if (action.actionTypeData && action.isPlayed && isOver(role, action.actionTypeData, skin)) action.setAction(0, false)
    if (action.otherActionInfo) playTimedAction(role, action.otherActionInfo)
    if (!action.actionTypeData) showPosture(role, skin)
    else if (!action.isPlayed) {
      action.isPlayed = true
      action.age = 0
      if (!action.isCasual) action.postureId = 0
      play(skin, action.actionTypeData)
    }
  }
}

function play(skin: SceneSprite, { name, loopTimes }: RoleActionTypeData): void {
  skin.play(name, loopTimes)
}

function isOver(role: RoleEntity, { name, loopTimes }: RoleActionTypeData, skin: SceneSprite): boolean {
  const { roleActionComp: action } = role
  if (action.isCasual && postureOf(role) !== action.postureId) return true
  // The figure may have no such animation, and hidden figures don't play.
  if (skin instanceof AniDbSkin && skin.isValidate() && skin.curretnAnimationName !== name) return true
  return skin.playComplete() || (!skin.visible && loopTimes !== 0 && action.age >= skin.getTotalTime() * Math.max(loopTimes, 1))
}

function playTimedAction(role: RoleEntity, timed: OtherActionInfo): void {
  const { roleActionComp: action } = role
  const isPhaseOver = timed.isBegun && !action.actionTypeData
  if (timed.phase !== ActionPhase.END && passedTime() >= timed.finishTime - timed.endLength) enterPhase(role, timed, ActionPhase.END)
  else if (!timed.isBegun) enterPhase(role, timed, timed.phase)
  else if (isPhaseOver && timed.phase === ActionPhase.START) enterPhase(role, timed, ActionPhase.LOOP)
  else if (isPhaseOver && timed.phase === ActionPhase.LOOP) action.setAction(timed.actionIds[ActionPhase.LOOP], false)
  else if (isPhaseOver) action.setAction(0)
}

function enterPhase(role: RoleEntity, timed: OtherActionInfo, phase: ActionPhase): void {
  const { roleActionComp: action } = role
  timed.phase = phase
  timed.isBegun = true
  action.setAction(timed.actionIds[phase], false)
  CombatApi.creator.removeEntityByGroup(action.phaseEffectKey)
  createEffect(timed.effectIds?.[phase], { source: role, key: action.phaseEffectKey })
}

function showPosture(role: RoleEntity, skin: SceneSprite): void {
  const { roleActionComp: action } = role
  const id = postureOf(role)
  if (id === action.postureId && action.age < action.casualAge) return
  if (id === action.postureId && playCasual(role)) return
  action.postureId = id
  action.age = 0
  action.casualAge = casualPause(role)
  const row = id ? RoleActionConfig.inst.getTypeData(id) : null
  if (row) play(skin, row)
}

function postureOf({ roleActionComp, roleMoveComp: move, attributeComp: attributes, statusComp }: RoleEntity): number {
  const { humanTypeData: human, ghostTypeData: ghost } = roleActionComp
  const isMoving = (move.isMove && move.moveTypeBoo.value) || move.isAutoMove.value
  const isDashing = isMoving && statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_CHANGE_ROLE_RUN_ACTION)
  if (ghost) return (isDashing && ghost.runStatusAnid) || (isMoving ? ghost.moveAniId : ghost.standAniId)
  if (!human) return 0
  const isBattleground = CombatApi.battleProxy.battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND
  if (attributes.isDie) return (isBattleground && human.escapeDieAni) || human.dieAni || human.standAni
  const isDown = attributes.hp <= 0 && attributes.maxHp > 0 && !statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_GHOST_STATE)
  if (isDown) return (isMoving ? human.injuredClimbAni : human.injuredStandAni) || human.standAni
  if (isDashing || (isMoving && move.moveState === MoveState.Running)) return human.runAni || human.moveAni
  return isMoving ? human.moveAni : human.standAni
}

/** ms until a figure that stands or moves plays a casual animation. */
function casualPause({ attributeComp: attributes, roleMoveComp: move }: RoleEntity): number {
  const skin = attributes.roleSkinTypeData
  const range = move.isMove ? skin.moveAniRandomTimeList : skin.standAniRandomTimeList
  const choice = listOf(move.isMove ? skin.moveAniIdList : skin.standAniIdList)
  return range && choice.length > 0 && !attributes.hurtInfloor ? range[0] + Math.random() * (range[1] - range[0]) : Number.POSITIVE_INFINITY
}

/** Returns false if it has just been played. Then the posture is shown again. */
function playCasual(role: RoleEntity): boolean {
  const { roleActionComp: action, roleMoveComp: move } = role
  const skin = role.attributeComp.roleSkinTypeData
  if (action.casualAge === 0) return false
  const choice = listOf(move.isMove ? skin.moveAniIdList : skin.standAniIdList)
  const sound = move.isMove ? skin.moveSomeTimeSoundId : skin.standSomeTimeSoundId
  action.setAction(anyOf(choice), false)
  action.isCasual = true
  action.casualAge = 0
  if (sound) playSound(sound, { source: role, checkHidden: true })
  return true
}
