/*
 * Takes the client out of a battle when `EXIT_BATTLE` is sent. It resets the global flags and
 * touches, runs what was stored for the moment of leaving, tidies the sounds and hands over to
 * `leaveBattle`. It also listens for disposed modules, so that a mail and missed invitations held
 * back by the battle are shown once its window is gone.
 */
import { above } from '#common/above'
import { INSTANCE_EXIT_TYPE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { resetRootTouches } from '#framework/ui/rootTouches'
import { CMD } from '#net/CMD'
import { guard } from '#platform/engine/current'
import { Mediator } from '#platform/notify/Mediator'
import type { Notification } from '#platform/notify/Notification'
import { worldClock } from '#platform/skeleton/worldClock'
import type { BattleExit } from '#session/battle/leaveBattle'
import { leaveBattle } from '#session/battle/leaveBattle'
import { closeOverBattle } from '#session/battle/overBattle'
import { ServerLogicMediator } from '#session/ServerLogicMediator'
import { MusicConfig } from '#tables/readers/MusicConfig'

/** Decides what follows a battle. Code that ends a battle sends `EXIT_BATTLE`. */
export class MyGameMediator extends Mediator {
  static override readonly NAME = 'MyGameMediator'

  override listNotificationInterests(): string[] {
    return [MainNotes.EXIT_BATTLE, MainNotes.MODULE_DISPOSED]
  }

  override handleNotification({ name, body }: Notification): void {
    if (name === MainNotes.MODULE_DISPOSED) {
      this.openServerMail(body)
      if (body === UIDefine.BattleModule) void MVCMgr.inviteProxy.tellOfMissed()
      return
    }
    // Without a connection the reconnect display stays, as it is still needed.
    if (CMD.instance.clientPomelo?.isConnected()) ServerLogicMediator.instance.removeReconnectUI()
    this.exitBattle(body ?? {})
  }

  exitBattle(exit: BattleExit): void {
    // Has to come before the flags are cleared, since it depends on them. In a settlement the
    // battle is not closed here.
    if (GlobalValue.isInBattle && !GlobalValue.isInSettlement) closeOverBattle()
    GlobalValue.gameStart = GlobalValue.isInBattle = false
    resetRootTouches()
    if (ModuleMgr.moduleIsOpen(UIDefine.BattleModule)) worldClock.clear()
    this.doLeaveData()
    this.norExitBattle(exit)
  }

  norExitBattle(exit: BattleExit): void {
    const sounds = above.SoundMgr?.instance
    const music = sounds?.getBgItem()
    // The cache is kept only while lobby music is playing. With no music, stopped music or a
    // battle's track it is emptied.
    if (!music || music.getStopFlag() || !MusicConfig.inst.isLobbyBgm(music.soundUrl)) sounds?.uncacheAll()
    leaveBattle(exit)
  }

  /** Calls the callbacks that are stored in `leaveInstanceCBList`, and opens what the instance's row asks for. */
  doLeaveData(): void {
    const callbacks = GlobalValue.leaveInstanceCBList
    // Takes from the end, so the callback stored last runs first. Each one is removed before it is
    // called, so it can't run twice, and one that is added meanwhile still gets its turn.
    for (let callback = callbacks.pop(); callback; callback = callbacks.pop()) {
      Log.i('MyGameMediator/doLeaveData执行离开副本回调')
      // `apply` is handed over as a bare function, so the callback must be passed along as its
      // `this`. It is freed only after the call, because its argument is read here.
      guard(callback.apply, callback, callback.arg)
      callback.free()
    }
    const leaveData = GlobalValue.csvInstanceLeaveData
    // Cleared before the module opens, so the next exit doesn't open it again.
    GlobalValue.csvInstanceLeaveData = null
    // Only an explicit false turns the loading display off; a missing value counts as true.
    if (leaveData?.type === INSTANCE_EXIT_TYPE.OPEN_MODULE) ModuleMgr.openModule(leaveData.moduleName, leaveData.showLoading !== false, leaveData.param)
  }

  /** Opens a mail that the server wanted to show during the battle. */
  openServerMail(disposedId: string): void {
    const { mailProxy } = MVCMgr
    // Other modules are disposed too, and the mail has to wait for the battle's own. The ID is
    // cleared afterwards, so the mail opens once.
    if (disposedId !== UIDefine.BattleModule || !mailProxy.serverOpenMailRid) return
    ModuleMgr.openModule(UIDefine.Mail, false, { openRid: mailProxy.serverOpenMailRid })
    mailProxy.serverOpenMailRid = ''
  }
}

// Runs when the module is imported, so the import alone enters the mediator.
MVCMgr.enter('MyGameMediator', MyGameMediator)
