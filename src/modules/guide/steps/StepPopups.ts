import { MainNotes as Note } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { isRunning } from '#modules/guide/steps/facts'
import type { StepParam } from '#modules/guide/steps/Step'
import type { Notification } from '#platform/notify/Notification'
import { isBusy, isRejoining, queueModule } from '#session/rules/popups'

/** The player has gone from the lobby into a room or a match. */
function isAway(): boolean {
  return isRunning(UIDefine.RoomModule) || isBusy()
}

/**
 * The popups that a step waits for. If the player goes into a match instead of answering, they open anew after it. Those of the lobby he has opened himself:
 * they only make way.
 */
export class StepPopups {
  private isSweptAway = false

  /** `param`: of the step that waits at the moment. */
  handleNotification(note: Notification, { popups, inLobby }: StepParam): void {
    if (!popups) return
    const opened = note.name === Note.MODULE_OPEN_COMPLETE && note.body
    if (inLobby) {
      if (opened && isAway()) for (const { module = '' } of popups) if (ModuleMgr.isWanted(module)) ModuleMgr.disposeModule(module)
    } else if (note.name === Note.BATTLE_ALL_START) this.isSweptAway = true
    else if (this.isSweptAway && [UIDefine.HudMain, UIDefine.RoomModule].includes(opened) && !isRejoining()) {
      this.isSweptAway = false
      for (const { module = '', param } of popups) queueModule(module, false, { ...param })
    }
  }
}
