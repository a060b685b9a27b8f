/*
 * Sends the season pass operations to the server and stores the pushed pass and task data in
 * `userProxy`. The commands share `sendShowingRefusal` and don't write to the model themselves, so
 * a caller's callback isn't the place where new data is stored. Two popups are queued from here:
 * one after an accepted level purchase, the other for a pushed bonus.
 */
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Callback } from '#session/handlers/replies'
import { passReply, withRefusal } from '#session/handlers/replies'
import { queueInLobby, queuePassCheckUp } from '#session/rules/popups'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'

/** The season pass. Refusals are shown as toasts. Changes come as pushes. */
export class PassCheckHandler extends BaseMyHandler {
  static readonly instance = new PassCheckHandler()
  protected override prefix = 'WispwoldArea.passCheckHandler.'

  protected override initBroadcast(): void {
    this.m_pClientPomelo?.Broadcast('msgUpdatePassCheckChallengeTask', (task) => MVCMgr.userProxy.setChallengeTask(task))
    this.m_pClientPomelo?.Broadcast('msgUpdatePassCheckWeekTask', (task) => MVCMgr.userProxy.setWeekTask(task))
    this.m_pClientPomelo?.Broadcast('msgUpdatePassCheck', (pass) => MVCMgr.userProxy.setPassCheckData(pass))
    this.m_pClientPomelo?.Broadcast('msgUpdatePassCheckBonus', showBonus)
  }

  cmdWeekSign(callback?: Callback): void {
    this.sendShowingRefusal('weekSign', null, callback)
  }

  /** `level`: the new level. */
  cmdBuyLevel(oldLevel: number, level: number, callback?: Callback): void {
    // Only `level` is sent; `oldLevel` is kept for the popup. From 3 to 5, the request carries
    // level 5 and the popup gets `oldLevel` 3 and `level` 5. The reply is passed on before the
    // code is checked, so a refusal ends only the toast and the popup.
    this.sendShowingRefusal('buyLevel', { level }, (reply) => {
      passReply(callback, reply)
      if (reply.code) return
      Toasts.show(`恭喜你，通行证升到${level}级`)
      queuePassCheckUp(() => ({ type: 0, oldLevel, level }))
    })
  }

  cmdGetChallengeTaskReward(taskID: number, callback?: Callback): void {
    this.sendShowingRefusal('getChallengeTaskReward', { taskID }, callback)
  }

  cmdGetLevelReward(level: number, callback?: Callback): void {
    this.sendShowingRefusal('getLevelReward', { level }, callback)
  }

  cmdOneKeyGetLevelReward(callback?: Callback): void {
    this.sendShowingRefusal('oneKeyGetLevelReward', null, callback)
  }

  cmdRefreshWeekTask(taskID: number, callback?: Callback): void {
    this.sendShowingRefusal('refreshWeekTask', { taskID }, callback)
  }

  cmdResetData(flag: number, callback?: Callback): void {
    this.sendShowingRefusal('resetData', { flag }, callback)
  }

  cmdExchange(id: number, amount: number, callback?: Callback): void {
    this.sendShowingRefusal('exchange', { id, amount }, callback)
  }

  /**
   * `body` is null for operations without parameters.
   */
  private sendShowingRefusal(operation: string, body: object | null, callback?: Callback): void {
    this.sendClientRequest(operation, body, withRefusal(callback))
  }
}

function showBonus(data: { bonus?: Bonus }): void {
  // A missing bonus and one that yields no items both end here, so no empty screen is queued.
  if (!RewardUtil.analysisBonusForItemGain(data.bonus)?.length) return
  queueInLobby((delayCookie) => ModuleMgr.openModule(UIDefine.ItemPassCheckGain, true, { delayCookie, data }), {
    // A missed screen is only logged, not queued again.
    missed: () => Log.w('获得奖励', `正在${GlobalValue.isInBattle ? '战斗' : '匹配'}中，不显示获奖界面`),
  })
}
