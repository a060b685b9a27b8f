import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { enableRootTouches, restoreRootTouches } from '#framework/ui/rootTouches'
import { Toasts } from '#framework/ui/Toasts'
import { DelayNoticeProxy } from '#models/DelayNoticeProxy'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { BattleLoad } from '#services/battleLoad/BattleLoad'
import { BattleLoadTypeDefine } from '#services/battleLoad/BattleLoadTypeDefine'
import type { LoadProgress, LoadUser } from '#services/battleLoad/records'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { BattleData } from '#session/battle/battleRecords'

const TOUCH_REASON = 'battleLoad'

/** A screen that covers the loading of a battle, until the battle closes it. Each time it is shown it has one `BattleLoad`. */
export abstract class BallteLoadBaseMainWindow extends MyModuleWindow {
  override adaptScreen = true
  override showModal = false

  /** Whether popups that were due after the login are dropped; else they come after the battle. */
  protected readonly dropsLoginPopups: boolean = true
  /** null while the screen is hidden. */
  protected load: BattleLoad | null = null
  /** Offers to restart the game when the bar stands still. */
  private refreshCom?: FuiComponent
  private musicTimer = 0

  /** `total`: 0 to 100. */
  protected abstract updateProgress(total: number): void

  /** Seats the members of the room, while the match is being made. */
  setData(): void {}

  /** Seats the battle's players. `haveLoaded`: the others have reported their progress before this client came, so they count as loaded. */
  setInitUserInfo(_users: readonly LoadUser[], _haveLoaded: boolean): void {}

  setOtherProgress(_progress: LoadProgress): void {}

  /** Called when the screen is hidden or disposed. */
  protected onClose(): void {}

  protected override initView(): void {
    super.initView()
    this.refreshCom?.getChild('btn').onClick(restartGame)
  }

  override onStartUp(): void {
    this.endLoad()
    this.load = new BattleLoad({ onProgress: (total) => this.updateProgress(total), onStall: () => this.offerRefresh() })
    if (this.refreshCom) this.refreshCom.visible = false
    SoundMgr.instance.stopMusic()
    this.musicTimer = timers.once(() => SoundMgr.instance.playMusic(SoundEnum.Matching))
  }

  startLoadRes(battleData: BattleData): void {
    this.load?.start(battleData)
  }

  $MESH_MAP_PROGRESS(share: number): void {
    this.load?.advance(BattleLoadTypeDefine.TASK_MESH_INIT, 100 * share)
  }

  $MESH_MAP_INITED(): void {
    this.load?.finish(BattleLoadTypeDefine.TASK_MESH_INIT)
  }

  $MODULE_OPEN_COMPLETE(id: string): void {
    if (id === UIDefine.BattleModule) this.load?.finish(BattleLoadTypeDefine.TASK_BATTLE_DATA_INIT)
  }

  $USER_ALL_LOAD_OK(): void {
    if (this.dropsLoginPopups) MVCMgr.delayProxy.delDelayNoticeByState(DelayNoticeProxy.STATE_LOGIN)
    closeAllButBattle()
  }

  /** The battle goes on without waiting for a player who was cut off, so the loading screen closes. */
  $RECONNECT_GET_BATTLE_DATA(): void {
    closeAllButBattle()
  }

  /** Returns whether the offer is new. */
  private offerRefresh(): boolean {
    if (!this.refreshCom) return true
    const isNew = !this.refreshCom.visible
    // The battle's window may be open already, and takes them.
    enableRootTouches(TOUCH_REASON)
    this.refreshCom.visible = true
    return isNew
  }

  private endLoad(): void {
    const { load } = this
    if (!load) return
    this.load = null
    load.stop()
    restoreRootTouches(TOUCH_REASON)
    timers.clear(this.musicTimer)
    // The match may have been cancelled, and then the lobby is shown again.
    if (!ModuleMgr.moduleIsOpen(UIDefine.BattleModule)) SoundMgr.instance.playLobbyMusic()
    this.onClose()
  }

  override onHide(): void {
    this.endLoad()
    super.onHide()
  }

  override dispose(): void {
    if (this.isDisposed) return
    this.endLoad()
    SoundMgr.instance.resumeMusic()
    super.dispose()
  }
}

/** Disposes all modules but the battle, the loading screen included. */
function closeAllButBattle(): void {
  ModuleMgr.disposeAllModule([UIDefine.BattleModule])
}

function restartGame(): void {
  Toasts.show('成功刷新')
  GlobalValue.refreshGame()
}
