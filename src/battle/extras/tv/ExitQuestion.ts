import { CombatApi } from '#battle/context/CombatApi'
import { MainNotes } from '#common/define/MainNotes'
import { askSure, showAlert } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { ServerLogicMediator } from '#session/ServerLogicMediator'

/** The alert with which a spectator leaves. There is only one at a time. */
export class ExitQuestion {
  private alert: MyAlertWindow | null = null

  constructor() {
    // An answer would skip the results.
    CombatApi.scope.listen(CombatApi.facade, MainNotes.GAME_SETTLEMENT, () => this.dispose())
  }

  ask(): void {
    if (!this.alert?.parent) this.alert = askSure('你确定要退出观战吗？', stopWatching)
  }

  /** Shows an alert with only one button, because there is nothing left to watch. */
  announceEnd(reason: string): void {
    this.dispose()
    this.alert = showAlert(reason, stopWatching)
  }

  dispose(): void {
    this.alert?.dispose()
    this.alert = null
  }
}

/** Leaves the battle. After a replay, the lobby opens the tab of its mode in the combat records. */
function stopWatching(): void {
  const { facade, battleProxy } = CombatApi
  const { isWatchRecord } = RecordPlayer.inst
  if (!isWatchRecord) ServerLogicMediator.instance.battle.stopWatching()
  facade.sendNotification(MainNotes.EXIT_BATTLE, isWatchRecord ? { battleMode: battleProxy.mode } : undefined)
  facade.sendNotification(MainNotes.DISCONNECT_BATTLE)
}
