import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import { DelayNoticeProxy } from '#models/DelayNoticeProxy'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { BattleLoad, LoadTask } from '#services/battleLoad/BattleLoad'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { BattleData } from '#session/battle/battleRecords'

/** A screen behind which a battle loads. Each showing has one load, and ends when the battle takes over. */
export abstract class BallteLoadBaseMainWindow extends MyModuleWindow {
  override adaptScreen = true
  override showModal = false

  /** Popups that were due after the login don't come after the battle. */
  protected readonly dropsLoginPopups: boolean = true
  /** null between showings. */
  protected load: BattleLoad | null = null
  /** Offers to restart the game when the bar stands still. */
  private refreshCom?: FuiComponent
  private musicTimer = 0

  /** The weighted total, 0 to 100. */
  protected abstract updateProgress(total: number): void

  /** The showing is over. */
  protected onClose(): void {}

  protected override initView(): void {
    super.initView()
    this.refreshCom?.getChild('btn').onClick(refreshClick)
  }

  override onStartUp(): void {
    this.endShowing()
    this.load = new BattleLoad({ progressed: (total) => this.updateProgress(total), stalled: () => this.offerRefresh() })
    if (this.refreshCom) this.refreshCom.visible = false
    SoundMgr.instance.stopMusic()
    this.musicTimer = timers.once(() => SoundMgr.instance.playMusic(SoundEnum.Matching))
  }

  startLoadRes(battleData: BattleData): void {
    this.load?.start(battleData)
  }

  $MESH_MAP_PROGRESS(share: number): void {
    this.load?.advance(LoadTask.MESH, 100 * share)
  }

  $MESH_MAP_INITED(): void {
    this.load?.finish(LoadTask.MESH)
  }

  $MODULE_OPEN_COMPLETE(id: string): void {
    if (id === UIDefine.BattleModule) this.load?.finish(LoadTask.BATTLE_DATA)
  }

  $USER_ALL_LOAD_OK(): void {
    if (this.dropsLoginPopups) MVCMgr.delayProxy.delDelayNoticeByState(DelayNoticeProxy.STATE_LOGIN)
    handOver()
  }

  /** The battle goes on without waiting for a player who was cut off, so the loading screen closes. */
  $RECONNECT_GET_BATTLE_DATA(): void {
    handOver()
  }

  private offerRefresh(): boolean {
    if (!this.refreshCom) return true
    const isNews = !this.refreshCom.visible
    this.refreshCom.visible = true
    return isNews
  }

  private endShowing(): void {
    const { load } = this
    if (!load) return
    this.load = null
    load.stop()
    timers.clear(this.musicTimer)
    // Called off by somebody else, perhaps.
    if (!ModuleMgr.moduleIsOpen(UIDefine.BattleModule)) SoundMgr.instance.playLobbyMusic()
    this.onClose()
  }

  override onHide(): void {
    this.endShowing()
    super.onHide()
  }

  override dispose(): void {
    if (this.isDisposed) return
    this.endShowing()
    SoundMgr.instance.resumeMusic()
    super.dispose()
  }
}

/** Disposes all modules but the battle, the loading screen included. */
function handOver(): void {
  ModuleMgr.disposeAllModule([UIDefine.BattleModule])
}

function refreshClick(): void {
  Toasts.show('成功刷新')
  GlobalValue.refreshGame()
}
