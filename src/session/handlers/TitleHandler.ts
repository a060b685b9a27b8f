/*
 * Sends the player's title operations and distributes the title pushes. Expired and updated titles
 * go to `userProxy`, while newly won ones open a screen through the popup queue. The requests hand
 * their reply to the caller through `withRefusal` and don't change the model here.
 */
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Callback } from '#session/handlers/replies'
import { withRefusal } from '#session/handlers/replies'
import { mayCome, queueKept } from '#session/rules/popups'

export class TitleHandler extends BaseMyHandler {
  static readonly instance = new TitleHandler()
  protected override prefix = 'WispwoldArea.titleHandler.'

  protected override initBroadcast(): void {
    this.m_pClientPomelo?.Broadcast('msgTitleTimeOut', (body) => MVCMgr.userProxy.onTitleExpired(body))
    this.m_pClientPomelo?.Broadcast('msgUpdateTitle', (body) => MVCMgr.userProxy.onTitleUpdate(body))
    this.m_pClientPomelo?.Broadcast('msgBonusTitle', ({ titleList }) => {
      Log.i('获得称号', titleList)
      // Checked when the push arrives, before anything is queued: if it fails, the titles are only
      // logged and their screen isn't kept for later.
      if (!mayCome('rank')) Log.w('获得称号', '正在战斗/匹配中，不显示获奖界面')
      else queueKept((delayCookie) => ModuleMgr.openModule(UIDefine.TitleGain, true, { data: titleList, delayCookie }))
    })
  }

  setTitle(id: number, callback?: Callback): void {
    // The last argument tests whether the title in use is already `id`. A missing `useTitle`
    // counts as 0, so for `id` 0 the test also holds when there is none.
    this.sendClientRequest('setTitle', { id }, withRefusal(callback), () => (GlobalValue.userInfo.useTitle?.id ?? 0) === id)
  }

  unsetTitle(callback?: Callback): void {
    this.setTitle(0, callback)
  }

  /** `amount`: how much of the title's material is used. */
  upgradeTitle(id: number, amount: number, callback?: Callback): void {
    this.sendClientRequest('upLevelTitle', { id, amount }, withRefusal(callback))
  }

  /** Material for a title at its top level becomes money. */
  exchangeMaterial(id: number, rid: string, callback?: Callback): void {
    this.sendClientRequest('exchange', { id, rid }, withRefusal(callback))
  }

  deleteTitleNew(id: number, callback?: Callback): void {
    this.sendClientRequest('deleteTitleNew', { id }, withRefusal(callback))
  }
}
