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

/** An action that takes a while, such as a rescue. Its lists go by `ActionPhase`. */
export interface OtherActionInfo {
  /** Battle ms; the end phase begins `endLength` before. */
  finishTime: number
  endLength: number
  actionIds: readonly number[]
  effectIds: readonly number[]
  phase: ActionPhase
  /** The action of the phase has been set. */
  isBegun: boolean
}

/** What a role's figure is acting out. Without an action, `RoleActionSystem` shows it standing or moving. */
export class RoleActionComp extends BaseComponent {
  static override readonly field = 'roleActionComp'

  humanTypeData: HumanActionTypeData | null = null
  ghostTypeData: GhostActionTypeData | null = null
  actionTypeData: RoleActionTypeData | null = null
  otherActionInfo: OtherActionInfo | null = null

  // --- kept by the system
  /** `actionTypeData` has been started on the skin. */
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

  /** 0 or nothing: back to standing or moving. */
  setAction(id?: number | null, dropOther = true): void {
    if (dropOther) this.dropOtherAction()
    this.actionTypeData = id ? RoleActionConfig.inst.getTypeData(id) : null
    this.isPlayed = this.isCasual = false
  }

  /** `resume`: it is under way already, so its start is left out. Without a finite `finishTime` it loops until it is replaced. */
  setOtherActionInfo(
    resume: boolean,
    finishTime: number,
    endLength: number,
    startId: number,
    loopId: number,
    endId: number,
    startEffect = 0,
    loopEffect = 0,
    endEffect = 0,
  ): void {
    const running = this.otherActionInfo
    const isResumed = resume && (!running || running.actionIds[ActionPhase.LOOP] === loopId)
    if (isResumed && running && running.phase !== ActionPhase.END) {
      running.finishTime = finishTime
      running.endLength = endLength
      return
    }
    this.dropOtherAction()
    const phase = isResumed ? ActionPhase.LOOP : ActionPhase.START
    this.otherActionInfo = {
      finishTime,
      endLength,
      actionIds: [startId, loopId, endId],
      effectIds: [startEffect, loopEffect, endEffect],
      phase,
      isBegun: false,
    }
  }

  /** The key of the effect of the timed action's present phase. */
  get phaseEffectKey(): string {
    return `${this.entity.key}${EcsDefine.SUB_SPLITE}action`
  }

  /** The rows of the actions that go with a skin. Looks that are no ghost's use the humans' table. */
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
