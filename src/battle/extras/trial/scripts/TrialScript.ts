import { CombatApi } from '#battle/context/CombatApi'
import { ATGuideDefine } from '#battle/define/ATGuideDefine'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { command } from '#battle/extras/trial/commands'
import type { TrialContext } from '#battle/extras/trial/TrialScreen'
import { notify } from '#battle/link/common'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { RoleScript } from '#battle/scripts/roles/RoleScript'

/**
 * A script that a step of a trial adds to a role. Notifications to the trial may remove the script. So the methods that send them return true, with which
 * an update ends at once.
 */
export abstract class TrialScript<Param = unknown> extends RoleScript<Param, TrialContext> {
  protected get player(): BattleRoleInfo | undefined {
    return CombatApi.battleProxy.getRoleInfo(this.m_pEntity.ownerBattleUserId)
  }

  protected win(): true {
    return this.report(ATGuideDefine.AT_GUIDE_WIN)
  }

  protected fail(): true {
    return this.report(ATGuideDefine.AT_GUIDE_FAIL)
  }

  protected nextStep(): true {
    return this.report(ATGuideDefine.AT_GUIDE_NEXT_STEP)
  }

  protected report(note: string, body?: object): true {
    notify(note, body)
    return true
  }

  /** `answered` is also called after a refusal. */
  protected command(oper: string, args: object, answered?: () => void): void {
    command(oper, this.m_pEntity.ownerBattleUserId, args, answered)
  }
}

/** A script with a time limit, in ms of battle time. */
export abstract class TimedScript<Param = unknown> extends TrialScript<Param & { time: number }> {
  private remaining = 0

  protected override start(): boolean {
    this.remaining = this.m_pParam.time
    return false
  }

  /** Returns whether the time is over. */
  protected countDown(sliceMs: number): boolean {
    this.remaining -= sliceMs
    return this.remaining <= 0
  }

  protected showTime(): void {
    this.m_pExData.timeUI?.initData(Math.max(0, Math.floor(this.remaining / 1000)))
  }
}

export interface Area {
  x: number
  y: number
  w: number
  h: number
}

/** Points on an edge are outside. */
export function isInside({ positionComp: at }: CoreEntity, { x, y, w, h }: Area): boolean {
  return !!at && at.sceneX > x && at.sceneX < x + w && at.sceneY > y && at.sceneY < y + h
}

export function isDowned({ attributeComp }: CoreEntity): boolean {
  return !!attributeComp && attributeComp.hp <= 0
}
