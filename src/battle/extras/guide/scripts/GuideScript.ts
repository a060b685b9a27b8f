import { CombatApi } from '#battle/context/CombatApi'
import type { GuideOverlay } from '#battle/hud/panel/HudOverlays'
import { RoleScript } from '#battle/scripts/roles/RoleScript'
import { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { tutorialNameOf } from '#session/guide/tutorials'

/** Body of `GUIDE_JUMP_STEP`. */
export interface GuideJump {
  step: number
  /** Whether everything is removed from the screen that the skipped steps would have removed. */
  removeUI?: unknown
}

/** A script that a tutorial adds to a role, to observe or to control it. */
export abstract class GuideScript<Param = unknown, ExData = unknown> extends RoleScript<Param, ExData> {
  /** Sends the notification and returns true, so that a `step` can end with it. */
  protected notify(note: string, body?: unknown): true {
    CombatApi.facade.sendNotification(note, body)
    return true
  }

  /** Only the ghost's tutorial jumps. */
  protected jump(to: GuideJump | undefined): true {
    CombatApi.facade.sendNotification(MainNotes.GUIDE_JUMP_STEP, to, tutorialNameOf(RoleType.GHOST))
    return true
  }

  protected endStepOf(camp: RoleType): true {
    CombatApi.facade.sendNotification(MainNotes.GUIDE_DO_NEXT_STEP, undefined, tutorialNameOf(camp))
    return true
  }

  protected showHint(hint: GuideOverlay | undefined, isShown = true): void {
    if (hint) this.notify(isShown ? MainNotes.GUIDE_CREATE_GUI : MainNotes.GUIDE_REMOVE_GUI, hint)
  }

  /** The distance from a point, along the axis on which it is larger. */
  protected distanceFrom(x: number, y: number): number {
    const { sceneX, sceneY } = this.m_pEntity.positionComp
    return Math.max(Math.abs(sceneX - x), Math.abs(sceneY - y))
  }
}

/** A role within this distance from a point has reached it. */
export const ARRIVAL_RADIUS = 10
