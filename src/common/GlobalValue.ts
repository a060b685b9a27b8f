import type { CallBackVo } from '#common/CallBackVo'
import { ChannelFun } from '#common/ChannelFun'
import type { AUDIENCE_TYPE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { getNetworkNumber } from '#common/networkNumber'
import { getScreenPadding } from '#common/screenPadding'
import type { UserInfo } from '#models/vo/UserInfo'
import type { NetworkType } from '#platform/engine/App'
import { app, ResolutionPolicy } from '#platform/engine/App'
import { Facade } from '#platform/notify/Facade'
import type { Mediator } from '#platform/notify/Mediator'
import type { Size } from '#platform/util/geometry'

const facade = Facade.of('standard')

/** Values of this run that all parts of the client read: player, battle, screen, device. Only the part that a value belongs to writes it. */
export class GlobalValue {
  // --- player

  /** Set by the login. */
  static userInfo: UserInfo
  static isGameManager = false
  /** The app is in the background. */
  static isOutGame = false

  // --- battle

  /** A battle runs or is being entered. */
  static isInBattle = false
  /** Set by the push that starts the battle. */
  static gameStart = false
  static isInSettlement = false
  /** Module ids of the battle loading screens that are loading. */
  static readonly battleLoadFlag = new Set<string>()
  /** The running battle's engine, as far as the tutorial uses it. */
  static guideCreator: object | undefined
  /** The minimap's points, kept for the battle. */
  static pointMap: (number | null)[] | undefined
  /** By camp. */
  static readonly campName = ['', '五行者', '审判者']
  /** By difficulty. */
  static readonly robotName = ['', '简单', '中等', '困难', '修罗']

  static get isInBattleLoading(): boolean {
    return GlobalValue.battleLoadFlag.size > 0
  }

  static get isReconnecting(): boolean | undefined {
    return facade.retrieveMediator<Mediator & { isReconnecting: boolean }>('GameLoginMediator')?.isReconnecting
  }

  // --- leaving a battle

  /** false in a tutorial's own battle, which goes on when the battle connection is lost. */
  static reconnectExitBattle = true
  /** What the instance's row says about leaving the running battle. */
  static csvInstanceLeaveData: { type: number; moduleName: string; showLoading?: boolean; param?: object } | null = null
  /** Called when the battle is left, the newest first. */
  static readonly leaveInstanceCBList: CallBackVo[] = []
  /** The module that opens after a battle in which a role or skin was tried. */
  static exitBattleOpen: { moduleName: string; startUpParams?: object } | null = null

  // --- watching battles and replays

  static isAudience = false
  static audienceType: AUDIENCE_TYPE | undefined
  static watchRecord = false
  /** The combat record that plays, when it was started from a profile. */
  static watchCombatLogId: string | number | undefined
  /** Camp to follow in a debug replay; -1: none. */
  static debugRecord = -1
  private static _watchUserId: string | null = null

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

  // --- screen

  static readonly designScreeWidth = 1280
  static readonly designScreeHeight = 720
  static resolutionPolicy = ResolutionPolicy.FIXED_HEIGHT
  /** Screen size at the start. */
  static oldSize: Size
  /** Width that controls leave free at the left and right edge; 0 until the tables are loaded. */
  static screenPaddingWidth = 0
  /** Screens that switch off the touches of the UI root. */
  static readonly disableGrootFlag = new Set<string>()
  /** Screens that need the touches of the UI root, also in a battle. */
  static readonly enableGrootFlag = new Set<string>()
  static renderScaleDirty = false
  private static _renderScale = 0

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

  static updateScreenPaddingWidth(): void {
    GlobalValue.screenPaddingWidth = getScreenPadding()
    facade.sendNotification(MainNotes.SCREEN_PADDING_INITED)
  }

  // --- device

  static readonly getNetworkType4Collection = getNetworkNumber

  static getNetworkType(): NetworkType {
    return app.getNetworkType()
  }

  static get isWeb(): boolean {
    return app.isBrowser
  }

  /** Phones and tablets, also those whose browser passes for that of a desktop. */
  static get isOnPhone(): boolean {
    return app.isMobile || /Linux|iPad|iPhone/.test(app.ports.page?.platform ?? '')
  }

  /** The partner's web platform on a phone. For it, a Windows tablet is a computer. */
  static get isPhoneWeb(): boolean {
    return !app.isNative && ChannelFun.getPid?.() === '3' && app.os !== 'windows' && GlobalValue.isOnPhone
  }

  /** Begins a new run: phones start the scripts afresh, browsers load the page again. */
  static refreshGame(): void {
    app.restart()
  }

  // --- what has already happened in this run

  /** Errors already reported, by text or digest. */
  static readonly errDic: Record<string, boolean> = {}
  static isActivityTipQueueOpened = false
  static roomBackIsOpenSelectMode = false
  static firstInviteAI = false
  static isGhostGuideEnter = false
  /** Hint for the attack key: 0 not yet, 1 shown, 2 never again. */
  static GhostGuideKeyBoradFlag = 0
  static locationUpdate = false
  static isNightSound = false
  static isPreloaded = false
  /** The game doesn't hear when the page gets or loses the focus. */
  static debugRemovefocus = false
}
