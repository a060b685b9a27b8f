import { EcsDefine } from '#battle/define/EcsDefine'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import { RoleType } from '#common/define/Enums'
import type { GhostActionTypeData } from '#tables/readers/GhostActionConfig'
import { GhostActionConfig } from '#tables/readers/GhostActionConfig'
import type { HumanActionTypeData } from '#tables/readers/HumanActionConfig'
import { HumanActionConfig } from '#tables/readers/HumanActionConfig'
import type { RoleActionTypeData } from '#tables/readers/RoleActionConfig'
import { RoleActionConfig } from '#tables/readers/RoleActionConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import type { SceneSprite } from '#widgets/skins/SceneSprite'

export enum ActionPhase {
  START,
  LOOP,
  END,
}

/** An action in three phases, such as a rescue. */
export interface TimedAction {
  /** Battle ms. Without a finite time, the middle phase is repeated until another action replaces this one. */
  finishTime: number
  /** Length of the last phase, in ms. */
  endLength: number
  /** For each phase, its row of the role action table. */
  actionIds: readonly [start: number, loop: number, end: number]
  /** For each phase, its row of the effect table. */
  effectIds?: readonly [start: number, loop: number, end: number]
}

export interface OtherActionInfo extends TimedAction {
  phase: ActionPhase
  /** Whether the figure has been given the action of the phase. */
  isBegun: boolean
}

/** The action that a role's figure shows. Without one, `RoleActionSystem` shows the role standing or moving. */
export class RoleActionComp extends BaseComponent {
  static override readonly field = 'roleActionComp'

  humanTypeData: HumanActionTypeData | null = null
  ghostTypeData: GhostActionTypeData | null = null
  actionTypeData: RoleActionTypeData | null = null
  otherActionInfo: OtherActionInfo | null = null

  // --- kept by the system
  /** Whether the skin has begun to play `actionTypeData`. */
  isPlayed = false
  /** The action row of standing or moving that the skin shows; 0: none. */
  postureId = 0
  /** ms since the action or posture began. */
  age = 0
  /** The age at which a posture gives way to a casual animation; 0: never. */
  casualAge = 0
  isCasual = false
  /** The skin that all this was played on. */
  skin: SceneSprite | null = null

  /** Whether the role is busy. The casual animation of one that just stands or walks doesn't count. */
  get isActing(): boolean {
    return !!this.actionTypeData && !this.isCasual
  }

  /** With 0 or nothing, the figure stands or moves again. */
  setAction(id?: number | null, dropOther = true): void {
    if (dropOther) this.dropOtherAction()
    this.actionTypeData = id ? RoleActionConfig.inst.getTypeData(id) : null
    this.isPlayed = this.isCasual = false
  }

  /** `resume`: the action is under way already, as after a reconnect, so its first phase is left out. */
  setOtherActionInfo(action: TimedAction, resume = false): void {
    const running = this.otherActionInfo
    const isResumed = resume && (!running || running.actionIds[ActionPhase.LOOP] === action.actionIds[ActionPhase.LOOP])
    if (isResumed && running && running.phase !== ActionPhase.END) {
      running.finishTime = action.finishTime
      running.endLength = action.endLength
      return
    }
    this.dropOtherAction()
    this.otherActionInfo = { ...action, phase: isResumed ? ActionPhase.LOOP : ActionPhase.START, isBegun: false }
  }

  /** The key of the effect that belongs to the present phase of `otherActionInfo`. */
  get phaseEffectKey(): string {
    return `${this.entity.key}${EcsDefine.SUB_SPLITE}action`
  }

  /** Looks up the actions that belong to a skin. Only ghosts have a table of their own. */
  useSkin({ actionId, roleTypeData }: RoleSkinTypeData): void {
    const isGhost = roleTypeData?.type === RoleType.GHOST
    this.ghostTypeData = isGhost ? GhostActionConfig.inst.getTypeData(actionId) : null
    this.humanTypeData = isGhost ? null : HumanActionConfig.inst.getTypeData(actionId)
  }

  private dropOtherAction(): void {
    if (this.otherActionInfo) this.engine.removeEntityByGroup(this.phaseEffectKey)
    this.otherActionInfo = null
  }
}
