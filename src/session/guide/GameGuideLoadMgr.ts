/*
 * Starts a due tutorial behind a full-screen loading view. `load` picks the tutorial, shows the
 * view and has the bundle retried until it is there; then `tutorials` takes over and calls back
 * just before its first step. That callback and `hudWindowOpen` share the flags that decide which
 * of them closes the view. Session code reaches the single instance through `sessionHooks`.
 */
import { ChannelFun } from '#common/ChannelFun'
import { BundleDefine } from '#common/define/Enums'
import { GuideDefine } from '#common/define/GuideDefine'
import { QLLogCustomEventEnum } from '#common/define/QLLogCustomEventEnum'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { FullViewLoading, LoadingViewType } from '#framework/load/FullViewLoading'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { retryUntilBundleLoaded } from '#session/guide/retryLoading'
import type { DueTutorial } from '#session/guide/tutorials'
import { dueTutorial } from '#session/guide/tutorials'
import type { GuideLoader } from '#session/sessionHooks'
import { sessionHooks } from '#session/sessionHooks'

/** Implemented by the code of the bundle "guide". */
export interface Tutorials {
  /** Loads what the tutorial needs, and calls `loaded` just before its first step. */
  begin(due: DueTutorial, loaded: () => void): void
  replaceFirst(): void
}

// biome-ignore lint/suspicious/noTemplateCurlyInString: the loading view fills it in
export const LOADING_LABEL = '加载中${progressTxt}'

/** Decides after the login whether a tutorial runs, and loads its bundle and code only then. */
export class GameGuideLoadMgr implements GuideLoader {
  static readonly instance = new GameGuideLoadMgr()

  needOpenHumMediator = true
  isLoading = false
  enterLoadFlag = false
  tutorials: Tutorials | undefined
  private m_pInited = false
  private m_pHudWindowOpen = false

  load(): void {
    const due = !this.m_pInited && dueTutorial()
    // Set even when no tutorial is due, so a later call can't start one.
    this.m_pInited = true
    if (!due) return
    ChannelFun.vqStatLogCustomEvent?.(QLLogCustomEventEnum.load_resources)
    this.isLoading = true
    this.needOpenHumMediator = due.start === 'lobby' || due.start === 'match'
    const description = due.isFirst && due.start === 'lesson' ? TypeDefine.FIRST_LOAD_PROMPT : '正在加载中'
    FullViewLoading.showLoading(GuideDefine.LOAD_NAME, LOADING_LABEL, LoadingViewType.PRIME, description)
    retryUntilBundleLoaded(BundleDefine.GUIDE, () => this.tutorials?.begin(due, () => this.loaded()))
  }

  /**
   * While a tutorial loads, this only records that the lobby is open, and `loaded` closes the
   * view.
   */
  hudWindowOpen(): void {
    this.m_pHudWindowOpen = true
    if (!this.isLoading) FullViewLoading.closeLoading(GuideDefine.LOAD_NAME)
  }

  overFirstGuide(): void {
    this.tutorials?.replaceFirst()
  }

  private loaded(): void {
    this.isLoading = false
    ModuleMgr.closeModule(UIDefine.Agreement)
    // With start 'lobby' and neither lobby nor battle open, the view stays until `hudWindowOpen`
    // closes it, which works because `isLoading` is already false. With 'lesson' it closes here.
    const waitsForLobby = this.needOpenHumMediator && !this.m_pHudWindowOpen && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule)
    if (!waitsForLobby) FullViewLoading.closeLoading(GuideDefine.LOAD_NAME)
  }
}

sessionHooks.GameGuideLoadMgr = GameGuideLoadMgr.instance
