import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { WindowClass } from '#framework/module/WindowOpening'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { Notification } from '#platform/notify/Notification'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { MatchLoadWindow } from '#services/battleLoad/MatchLoadWindow'
import type { BattleLoadOpenParams, LoadInfo } from '#services/battleLoad/records'
import { BattlePreloadMgr } from '#services/preload/BattlePreloadMgr'
import type { BattleData } from '#session/battle/battleRecords'
import { ServerLogicMediator } from '#session/ServerLogicMediator'

export type LoadScreen = [cls: WindowClass<MatchLoadWindow>, item: string]

/** The module of a loading screen. Players and battle may arrive before the screen is built, or after. */
export abstract class LoadModuleMediator extends MyModuleMediator<BattleLoadOpenParams> {
  override staticModule = true

  /** null while it is hidden. */
  private screen: MatchLoadWindow | null = null
  /** The battle that the screen will load as soon as it is built. */
  private loadInfo: LoadInfo | null = null

  protected abstract chooseScreen(battleData: BattleData | null): LoadScreen

  override startModule(params?: BattleLoadOpenParams, isPreload = false): void {
    super.startModule(params, isPreload)
    if (!isPreload) {
      // Before the rewards close, because further ones wait for that.
      GlobalValue.battleLoadFlag.add(this.moduleName)
      for (const id of [UIDefine.RoleBook, UIDefine.RoleSkillVideo, UIDefine.ItemGain]) ModuleMgr.closeModule(id)
      const { mode, battleType } = MVCMgr.roomProxy
      BattlePreloadMgr.getInstance().prepare({ mode, battleType })
    }
    // The next match may need another of the screens.
    if (this.screen) this.hideModuleWindow()
    this.screen = null
    this.loadInfo = loadInfoOf(params) ?? this.loadInfo
    const [cls, item] = this.chooseScreen(this.loadInfo?.battleData ?? ServerLogicMediator.instance.prepareStartBattleData)
    this.openModuleWindow(cls, item, { showLoading: !isPreload, show: !isPreload, ready: (screen) => this.screenBuilt(screen) })
  }

  private screenBuilt(screen: MatchLoadWindow): void {
    if (!this.isPreload) {
      // Above all windows, so that the battle's own windows can open behind it.
      MyLayerMgr.instance.loaderLayer.addChild(screen)
      FuiRoot.inst.adjustWindowLayer()
      this.screen = screen
      this.passLoadData(screen)
    }
    this.dispatchModuleOpenComplete()
  }

  /** Gives the screen what has arrived so far; later data reaches it by notifications. */
  private passLoadData(screen: MatchLoadWindow): void {
    const { loadDataUserData, prepareStartBattleData } = ServerLogicMediator.instance
    if (!this.loadInfo) screen.setData()
    startLoading(screen, this.loadInfo ?? { loadData: loadDataUserData ?? undefined, battleData: prepareStartBattleData ?? undefined })
    this.clearLoadData()
  }

  private clearLoadData(): void {
    this.loadInfo = null
    ServerLogicMediator.instance.clearLoadData()
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.RECONNECT_LOAD_RES, MainNotes.ROOM_CANCLE_MATCH, MainNotes.OTHER_BATTLE_LOAD_PROGRESS]
  }

  override handleNotification({ name, body }: Notification): void {
    if (name === MainNotes.ROOM_CANCLE_MATCH) this.closeModule()
    else if (name === MainNotes.OTHER_BATTLE_LOAD_PROGRESS) this.screen?.setOtherProgress(body)
    else if (this.screen) startLoading(this.screen, body.loadInfo)
    else this.loadInfo = body.loadInfo
  }

  override onClose(): void {
    this.screen = null
    this.clearLoadData()
    GlobalValue.battleLoadFlag.delete(this.moduleName)
    super.onClose()
  }
}

function loadInfoOf({ loadType, loadInfo, usersInfo, battleData }: BattleLoadOpenParams = {}): LoadInfo | undefined {
  if (loadType === 2) return { loadData: { usersInfo }, battleData }
  return loadType === 1 ? loadInfo : undefined
}

function startLoading(screen: MatchLoadWindow, { loadData, battleData }: LoadInfo): void {
  if (loadData?.usersInfo) screen.setInitUserInfo(loadData.usersInfo, true)
  if (battleData) screen.startLoadRes(battleData)
}
