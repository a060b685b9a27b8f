/** For pushes and models that show screens: whether the player is free, and queued popups. */
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { DelayState } from '#models/DelayNoticeProxy'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'

/** Whether the player is in a battle, its settlement included, or looking for one. */
export function isBusy(): boolean {
  return GlobalValue.isInBattle || !!MVCMgr.roomProxy?.isMatching
}

/** Like `isBusy`, but false during a settlement, which may show what the battle has brought. */
export function isPlaying(): boolean {
  return (GlobalValue.isInBattle && !GlobalValue.isInSettlement) || !!MVCMgr.roomProxy?.isMatching
}

/** The player has lost the connection to a battle that still runs, and hasn't decided yet whether to return. */
export function isRejoining(): boolean {
  return !!MVCMgr.facade.retrieveMediator<ServerLogicMediator>('GameLoginMediator')?.beReconnect
}

/** Opens the module when its turn in the queue comes. Closing it starts the next popup. */
export function queueModule(id: string, showLoading: boolean, params: object, queue?: DelayState): void {
  MVCMgr.delayProxy.addDelayHandler((delayCookie) => ModuleMgr.openModule(id, showLoading, { ...params, delayCookie }), null, queue)
}

/** What waits until the lobby is on top again. */
const waiting: (() => void)[] = []

/** The lobby is on top. */
export function endWaitForLobby(): void {
  for (const act of waiting.splice(0)) act()
}

/** For popups that mustn't be lost: `queue` is called at once, or, if the player is busy, when he is back in the lobby. */
export function queueWhenFree(queue: () => void, isBusyNow = isBusy): void {
  if (isBusyNow()) waiting.push(() => queueWhenFree(queue, isBusyNow))
  else queue()
}

/** For popups that are only shown in the lobby. If the player is busy when its turn comes, the popup is dropped and `onLost` called. */
export function queueInLobby(show: (delayCookie: number) => void, onLost?: () => void, isBusyNow = isBusy): void {
  MVCMgr.delayProxy.addDelayHandler((delayCookie) => {
    if (!isBusyNow()) return show(delayCookie)
    onLost?.()
    MVCMgr.delayProxy.delDelayNotice(delayCookie)
  })
}

/** For news that mustn't be lost. If a match runs when their turn comes, they wait for the lobby. */
export function queueNews(show: (delayCookie: number) => void): void {
  const isAway = () => isPlaying() || GlobalValue.isInBattleLoading
  queueInLobby(show, () => queueWhenFree(() => queueNews(show), isAway), isAway)
}

/** The season pass has reached a level (`type` 0) or become the advanced one (1). `params` is called when the popup's turn comes. */
export function queuePassCheckUp(params: () => { type: 0 | 1; oldLevel?: number; level?: number; showLockAni?: boolean }): void {
  queueInLobby((delayCookie) => ModuleMgr.openModule(UIDefine.UiPassCheckUpLevel, true, { delayCookie, ...params() }))
}
