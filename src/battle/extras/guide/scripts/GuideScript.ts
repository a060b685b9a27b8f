import { CombatApi } from '#battle/context/CombatApi'
import type { GuideOverlay } from '#battle/hud/panel/HudOverlays'
import { RoleScript } from '#battle/scripts/roles/RoleScript'
import { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { tutorialNameOf } from '#session/guide/tutorials'

/** Body of `GUIDE_JUMP_STEP`. */
export interface GuideJump {
  step: number
  /** What the steps in between would have taken off the screen goes. */
  removeUI?: unknown
}

/** A script that a tutorial puts on a role, to hear from it or to have it act. */
export abstract class GuideScript<Param = unknown, ExData = unknown> extends RoleScript<Param, ExData> {
  /** Sends the notification and returns true, so that a `step` can end with it. */
  protected tell(note: string, body?: unknown): true {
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
    if (hint) this.tell(isShown ? MainNotes.GUIDE_CREATE_GUI : MainNotes.GUIDE_REMOVE_GUI, hint)
  }

  /** The larger of the distances along the two axes. */
  protected offFrom(x: number, y: number): number {
    const { sceneX, sceneY } = this.m_pEntity.positionComp
    return Math.max(Math.abs(sceneX - x), Math.abs(sceneY - y))
  }
}

/** Units within which a role stands on a point. */
export const ON_POINT = 10
