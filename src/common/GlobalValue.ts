import type { CallBackVo } from '#common/CallBackVo'
import { ChannelFun } from '#common/ChannelFun'
import { commonHooks } from '#common/commonHooks'
import type { AUDIENCE_TYPE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { hostBridge } from '#common/hostBridge'
import type { UserInfo } from '#models/vo/UserInfo'
import { app, NetworkType, ResolutionPolicy } from '#platform/engine/App'
import { storage } from '#platform/engine/storage'
import { Facade } from '#platform/notify/Facade'
import type { Mediator } from '#platform/notify/Mediator'
import type { Size } from '#platform/util/geometry'

/** What login and statistics records call a desktop's network. */
export const DESKTOP_NETWORK = 3

const facade = Facade.of('standard')

/** The player's present state and screen, and what this run has already done. Each member is written only by its owner. */
export class GlobalValue {
  // --- player and battle

  /** From the login on. */
  static userInfo: UserInfo
  static isGameManager = false
  /** A battle runs or is being entered. */
  static isInBattle = false
  /** From the battle's start push on. */
  static gameStart = false
  static isInSettlement = false
  /** The app is in the background. */
  static isOutGame = false
  /** Module ids of the battle loading screens that are loading. */
  static readonly battleLoadFlag = new Set<string>()
  static isAudience = false
  static audienceType: AUDIENCE_TYPE | undefined
  static watchRecord = false
  /** The combat record that plays, when it was started from a profile. */
  static watchCombatLogId: string | number | undefined
  /** Camp to follow in a debug replay; -1: none. */
  static debugRecord = -1
  /** false in a tutorial's own battle, which goes on when the battle connection is lost. */
  static reconnectExitBattle = true
  /** What the instance's row says about leaving the running battle. */
  static csvInstanceLeaveData: { type: number; moduleName: string; showLoading?: boolean; param?: object } | null = null
  /** Run when the battle is left, the newest first. */
  static readonly leaveInstanceCBList: CallBackVo[] = []
  /** Opened when a try-to-play battle ends. */
  static exitBattleOpen: { moduleName: string; startUpParams?: object } | null = null
  /** The running battle's engine, as far as the tutorial uses it. */
  static guideCreator: object | undefined
  /** The minimap's points, kept for the battle. */
  static pointMap: (number | null)[] | undefined

  // --- screen

  static readonly designScreeWidth = 1280
  static readonly designScreeHeight = 720
  static resolutionPolicy = ResolutionPolicy.FIXED_HEIGHT
  static renderScaleDirty = false
  /** Width kept free of controls on either side; 0 until the tables are there. */
  static screenPaddingWidth = 0
  /** Screen size at the start. */
  static oldSize: Size

  // --- done once in a run, and other small state

  /** Errors already reported, by text or digest. */
  static readonly errDic: Record<string, boolean> = {}
  /** Screens that want the UI root to take no touches. */
  static readonly disableGrootFlag = new Set<string>()
  /** Screens that need it to take them, also in a battle. */
  static readonly enableGrootFlag = new Set<string>()
  static isActivityTipQueueOpened = false
  static roomBackIsOpenSelectMode = false
  static firstInviteAI = false
  static isGhostGuideEnter = false
  /** Hint for the attack key: 0 not yet, 1 shown, 2 never again. */
  static GhostGuideKeyBoradFlag = 0
  static locationUpdate = false
  static isNightSound = false
  static isPreloaded = false
  /** Focus of the page is kept from the game. */
  static debugRemovefocus = false

  /** By camp. */
  static readonly campName = ['', '五行者', '审判者']
  /** By difficulty. */
  static readonly robotName = ['', '简单', '中等', '困难', '修罗']

  private static _watchUserId: string | null = null
  private static _renderScale = 0

  /** User id of the player who is being watched. */
  static get watchUserId(): string | null {
    return GlobalValue._watchUserId
  }

  static set watchUserId(id: string | number | null | undefined) {
    GlobalValue._watchUserId = id === null || id === undefined ? null : String(id)
  }

  static setAudienceData(userId: string | number | null): void {
    GlobalValue.watchUserId = userId
    GlobalValue.isAudience = true
  }

  static clearAudienceData(): void {
    GlobalValue.isAudience = false
    GlobalValue.watchUserId = null
  }

  static get isReconnecting(): boolean | undefined {
    return facade.retrieveMediator<Mediator & { isReconnecting: boolean }>('GameLoginMediator')?.isReconnecting
  }

  static get isInBattleLoading(): boolean {
    return GlobalValue.battleLoadFlag.size > 0
  }

  static get isWeb(): boolean {
    return app.isBrowser
  }

  /** The partner's web platform on a phone. */
  static get isPhoneWeb(): boolean {
    if (app.isNative || ChannelFun.getPid?.() !== '3') return false
    return app.isMobile || /Linux|iPad|iPhone/.test(app.ports.page?.platform ?? '')
  }

  /** Design units. */
  static getScreenSize(): Size {
    return app.getScreenSize()
  }

  /** Device pixels. */
  static getRenderScreenSize(): Size {
    return app.getCanvasSize()
  }

  /** Device pixels for each design unit. */
  static get renderScale(): number {
    if (GlobalValue._renderScale === 0 || GlobalValue.renderScaleDirty) {
      const canvas = app.getCanvasSize()
      const screen = app.getScreenSize()
      const fixedHeight = GlobalValue.resolutionPolicy === ResolutionPolicy.FIXED_HEIGHT
      GlobalValue._renderScale = fixedHeight ? canvas.height / screen.height : canvas.width / screen.width
      GlobalValue.renderScaleDirty = false
    }
    return GlobalValue._renderScale
  }

  static getNetworkType(): NetworkType {
    return app.getNetworkType()
  }

  /** The network type in the numbers of login and statistics records. */
  static getNetworkType4Collection(): number {
    if (app.isNative) return app.isMobile ? app.getNetworkType() : DESKTOP_NETWORK
    if (!app.isMobile) return DESKTOP_NETWORK
    // The statistics count a phone on a cable with the mobile networks.
    return app.ports.page?.connection?.type === 'ethernet' ? NetworkType.WWAN : NetworkType.LAN
  }

  /** Begins a new run: phones start the scripts afresh, browsers load the page again. */
  static refreshGame(): void {
    app.restart()
  }

  static updateScreenPaddingWidth(): void {
    const chosen = storage.getItem('debugScreenPadding') === '1'
    GlobalValue.screenPaddingWidth = chosen ? Number(storage.getItem('debugScreenPaddingWidth') ?? 0) : screenPadding()
    facade.sendNotification(MainNotes.SCREEN_PADDING_INITED)
  }
}

/** The most that a wide screen adds to the margins of the packages. */
const WIDE_MARGIN = 32

/** The same on both sides, so that the middle stays the middle. Wide screens have some air there, with or without a notch. */
function screenPadding(): number {
  const air = (app.getScreenSize().width - GlobalValue.designScreeWidth) / 4
  return Math.max(notch(), Math.min(WIDE_MARGIN, Math.max(0, air)))
}

function notch(): number {
  const area = app.getSafeArea()
  const width = Math.max(area.x, app.getScreenSize().width - area.width - area.x)
  return width === 0 && app.isNative && app.os === 'android' ? androidNotch() : width
}

/** Many Android phones don't report their notch; a table has the heights for some of them. */
function androidNotch(): number {
  const ask = (method: string): number => Number(app.ports.host?.call('NotchModule', method, 'int') ?? 0)
  const height = commonHooks.notchHeight(hostBridge()?.getEquipmentInfo().MODEL ?? '')
  return height > 0 ? height - ask('getPaddingHeight') : ask('getNotchHeight')
}
