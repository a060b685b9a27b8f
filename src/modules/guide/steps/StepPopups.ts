import { MainNotes as Note } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { isBackInLobby, isRunning } from '#modules/guide/steps/facts'
import type { StepParam } from '#modules/guide/steps/Step'
import type { Notification } from '#platform/notify/Notification'
import { isBusy, isRejoining, queueModule } from '#session/rules/popups'

/** The player has gone from the lobby into a room or a match. */
function isAway(): boolean {
  return isRunning(UIDefine.RoomModule) || isBusy()
}

/** The popups that a step waits for. If the player goes into a match instead of answering, they open anew after it. */
export class StepPopups {
  private isSweptAway = false

  /** When the step begins. */
  begin(param: StepParam): void {
    if (isAway()) this.makeWay(param)
  }

  /** `param`: of the step that waits at the moment. */
  handleNotification(note: Notification, param: StepParam): void {
    const { popups, inLobby } = param
    if (!popups) return
    const opened = note.name === Note.MODULE_OPEN_COMPLETE && note.body
    if (note.name === Note.BATTLE_ALL_START) this.isSweptAway = true
    else if (opened && inLobby && isAway()) this.makeWay(param)
    else if (this.isSweptAway && (inLobby ? isBackInLobby(note) : [UIDefine.HudMain, UIDefine.RoomModule].includes(opened)) && !isRejoining()) {
      this.isSweptAway = false
      for (const { module = '', param } of popups) queueModule(module, false, { ...param })
    }
  }

  /** Popups that still wait behind others are closed when their turn comes. */
  private makeWay({ popups = [], inLobby }: StepParam): void {
    for (const { module = '' } of inLobby ? popups : []) {
      if (!isRunning(module) && !ModuleMgr.moduleWillOpen(module)) continue
      this.isSweptAway = true
      ModuleMgr.disposeModule(module)
    }
  }
}
