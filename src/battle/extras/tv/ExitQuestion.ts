import { CombatApi } from '#battle/context/CombatApi'
import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { askSure } from '#session/askSure'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'

/** The alert through which a spectator leaves. One at a time. */
export class ExitQuestion {
  private alert: MyAlertWindow | null = null

  ask(): void {
    if (!this.alert?.parent) this.alert = askSure('你确定要退出观战吗？', stopWatching)
  }

  /** There is nothing left to watch, so the alert has one button. */
  insist(reason: string): void {
    this.dispose()
    this.alert = GameTextTipsMgr.getInstance().createAlert(reason, AlertBtnType.SURE, new CallBackVo(stopWatching))
  }

  dispose(): void {
    this.alert?.dispose()
    this.alert = null
  }
}

/** A replay has no audience room; its mode tells the lobby which tab of the combat records to open. */
function stopWatching(): void {
  const { facade, battleProxy } = CombatApi
  const { isWatchRecord } = RecordPlayer.inst
  if (!isWatchRecord) AudienceTvHandler.instance.exitAudience()
  facade.sendNotification(MainNotes.EXIT_BATTLE, isWatchRecord ? { battleMode: battleProxy.mode } : undefined)
  facade.sendNotification(MainNotes.DISCONNECT_BATTLE)
}
