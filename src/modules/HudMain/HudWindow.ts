/*
 * Runs the lobby screen: it sets up the parts, feeds them with user data and turns clicks into
 * opened windows or rooms. Notifications take one path: a static table maps each name to a
 * reaction, `handleNotification` looks it up and passes the window and the body, and the reaction
 * calls the part concerned. `initResource` has to run before the parts are used. Changes of user
 * data meet in `updateUserData`, which `refresh` uses too. `dispose` first takes out what outlives
 * the window and then leaves the rest to the base class.
 */
import {
  ActivityId,
  ChatContentType,
  ChatingType,
  CreateRoomSourceType,
  GameModeID,
  LogId,
  RoleType,
  SelectModeID,
  TrainingStateInHud,
} from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { AutoPopUpWinMgr } from '#models/AutoPopUpWinMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { UserInfo } from '#models/vo/UserInfo'
import { HudBoxButton } from '#modules/HudMain/boxes/HudBoxButton'
import { HudBottomBtn } from '#modules/HudMain/child/HudBottomBtn'
import { HudBottomCom } from '#modules/HudMain/child/HudBottomCom'
import { HudChatCom } from '#modules/HudMain/child/HudChatCom'
import { HudCtrlCom } from '#modules/HudMain/child/HudCtrlCom'
import { HudCustomizeRedButton } from '#modules/HudMain/child/HudCustomizeRedButton'
import { HudExpCom } from '#modules/HudMain/child/HudExpCom'
import { HudHintCom } from '#modules/HudMain/child/HudHintCom'
import { HudLeftCom } from '#modules/HudMain/child/HudLeftCom'
import { HudMsgItemCom } from '#modules/HudMain/child/HudMsgItemCom'
import { HudRedButton } from '#modules/HudMain/child/HudRedButton'
import { PlayerInfoCom } from '#modules/HudMain/child/PlayerInfoCom'
import { HudBgManage } from '#modules/HudMain/HudBgManage'
import { HudStage } from '#modules/HudMain/HudStage'
import { canMeasurePing, checkOpenVideo, collectPings, loadTrainingCamp, preloadWindows, unlockTouches } from '#modules/HudMain/lobbyStart'
import { logAndOpen } from '#modules/HudMain/openers'
import { StartFingers } from '#modules/HudMain/StartFingers'
import { CMD } from '#net/CMD'
import { timers } from '#platform/engine/time'
import type { Notification } from '#platform/notify/Notification'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { SoundMgr } from '#services/sound/SoundMgr'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { CommConfig } from '#tables/readers/CommConfig'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'
import type { GiftAnnounceHintCom } from '#widgets/hints/GiftAnnounceHintCom'
import { HintMgr } from '#widgets/hints/HintMgr'
import { HintType } from '#widgets/hints/HintType'
import { MoneyCom } from '#widgets/money/MoneyCom'

/**
 * Item names with the classes that are registered for them. `partOf` searches by class, so a part
 * that it looks for has to be listed here.
 */
const components = {
  PlayerCom: PlayerInfoCom,
  HudCtrlCom,
  HudChatCom,
  HudMsgItemCom,
  HudLeftCom,
  HintCom: HudHintCom,
  HudBottomCom,
  btn_bottom_shop: HudBottomBtn,
  btn_bottom_char: HudRedButton,
  btn_bottom_customize: HudCustomizeRedButton,
  btn_bottom_box: HudBoxButton,
  HudExpCom,
}

/**
 * The result is ignored, so a reaction may be a plain expression, whatever its call returns.
 */
type Reaction = (hud: HudWindow, body: Notification['body']) => unknown

/**
 * Gives several names the same reaction: `on([A, B], r)` becomes `[[A, r], [B, r]]`, which are
 * entries for a `Map`.
 */
const on = (names: string[], reaction: Reaction) => names.map((name): [string, Reaction] => [name, reaction])

/** The lobby. It receives all notifications and updates the components that they concern. */
export class HudWindow extends MyModuleWindow {
  /**
   * Built once for the class, so reactions get the window as an argument and must not keep one.
   * Each name may occur only once: a `Map` keeps the last entry for a key, and an earlier reaction
   * would be dropped silently.
   */
  private static readonly reactions = new Map([
    ...on([MainNotes.MODULE_OPEN_COMPLETE], (hud, module) => {
      // Other modules can announce themselves by the same notification; only the lobby's own
      // opening leads to the check.
      if (module === UIDefine.HudMain) hud.checkTopWindow()
    }),
    ...on([MainNotes.ON_WINDOW_REMOVED], (hud) => {
      // The lobby may have become the top window by this removal.
      hud.checkTopWindow()
      hud.chatCom.updateUnreadNum()
    }),
    ...on([MainNotes.UPDATE_SERVER_TIME], (hud) => {
      // The stage chooses by server time. A repeated call is cheap, because the figure is only
      // created anew when its path has changed.
      hud.stage.switchRoleAndBg()
      hud.playerCom.updateExpCom()
    }),
    // Closing a battle releases its skeletons. If the lobby's figure uses the same one, it has to be created again.
    ...on([MainNotes.EXIT_BATTLE, MainNotes.MODULE_CLOSED, MainNotes.MODULE_DISPOSED], (hud) => hud.stage.createDbSkin()),
    ...on([MainNotes.UPDATE_TRAINING_STATE_IN_HUD], (hud, state) => hud.showTrainingState(state)),

    ...on([MainNotes.USER_DATA_UPDATE], (hud, { data }) => hud.updateUserData(data)),
    ...on([MainNotes.USER_DATA_MONEY, MainNotes.USER_DATA_EMONEY, MainNotes.USER_DATA_SMONEY], (hud) => hud.moneyCom.updateMoney()),
    ...on([MainNotes.USER_DATA_DOUBLE_EXP_CNT, MainNotes.USER_DATA_DOUBLE_EXP_TIME, MainNotes.USER_DATA_UPDATE_MU_YAN], (hud) => {
      hud.playerCom.updateDoubleExp()
      hud.playerCom.updateVipCardRed()
    }),
    ...on([MainNotes.UPDATE_OPEN_MONTH_WEEK_WIN], (hud) => hud.playerCom.updateVipCardRed()),
    ...on([MainNotes.USER_RECEIVE_GIFT_REDDOT, MainNotes.USER_RECEIVE_ACHIEVE_REDDOT, MainNotes.USER_RECEIVE_DECOR_REDDOT], (hud) => hud.playerCom.setRedDot()),

    ...on([MainNotes.GM_FUNCTION_SWITCH, MainNotes.CHATING_WORLD_CHAT, MainNotes.FRIEND_NEW_WIN], (hud) => hud.chatCom.initView()),
    ...on([MainNotes.CHATING_UNREADNUM_CHANGE], (hud) => hud.chatCom.updateUnreadNum()),
    ...on([MainNotes.CHATING_DEL_ALL], (hud) => hud.chatCom.initView()),
    ...on([MainNotes.CHATING_GIFT_CHAT], (hud, gift) => {
      // The body may be empty. Then nothing is announced, but the unread number is still brought
      // up to date.
      if (gift) hud.announceGift(gift)
      hud.chatCom.updateUnreadNum()
    }),

    ...on([MainNotes.SHOP_DAY_GIFT], (hud) => hud.bottomCom.updateUserData()),
    ...on([MainNotes.UPDATE_ROLE_STORY, MainNotes.ROLE_DATA_UPDATE, MainNotes.UPDATE_ROLE_BOOK_CUSTOM_DATA], (hud) => hud.bottomCom.updateRoleStoryData()),
    ...on([MainNotes.GUIDE_SET_OPEN_EQUIP_ARGS], (hud, args) => hud.bottomCom.setOpenEquipArg(args)),

    ...on([MainNotes.ON_CANCEL_ENTER_AT_GUIDE], (hud) => hud.startFingers.showGuideTip()),
    ...on([MainNotes.HUDWINDOW_FINGERTIP_VISIBLE], (hud, { visible }) => hud.startFingers.setTipVisible(visible)),
    ...on([MainNotes.HUMAIN_BTN_HAND_MC], (hud) => hud.startFingers.showTip()),
  ])

  override fullScreen = true
  override adaptScreen = true
  override showModal = false

  /**
   * `declare` creates no field at run time. These five are unset until `initResource` finds them
   * by class.
   */
  declare private playerCom: PlayerInfoCom
  declare private ctrlCom: HudCtrlCom
  declare private chatCom: HudChatCom
  declare private leftCom: HudLeftCom
  declare private bottomCom: HudBottomCom
  private moneyCom!: MoneyCom
  /**
   * This class never assigns the button, nor `bgComp` and `dbComp`. All three have to be in place
   * when `initResource` runs, because it reads them without a check.
   */
  private trainingGymState!: FuiButton
  private btnHunting!: FuiButton
  private btnTeam!: FuiButton
  private m_pIconPanel!: FuiComponent
  private stage!: HudStage
  private startFingers!: StartFingers
  private labUserId!: FuiTextField
  private bgComp!: FuiLoader
  private dbComp!: FuiLoader

  // --- opening

  protected override initComponents(): void {
    // After this the items are created as instances of their own classes, which is what lets
    // `partOf` find them.
    for (const [item, type] of Object.entries(components)) this.registerComponent(item, type)
  }

  protected override initView(): void {
    super.initView()
    TypeDefine.logicSucAndOpenHud = true
    OpenTarnApi.restforceSendRequest()
    // Has to come before the lines below: they use the parts, the stage and the fingers that it
    // sets.
    this.initResource()
    for (const part of [this.playerCom, this.ctrlCom, this.chatCom, this.leftCom, this.bottomCom]) part.initView()
    this.bottomCom.updateUserData()
    this.bottomCom.updateRoleStoryData()
    this.labUserId.text = `userID:${GlobalValue.userInfo.userID}`
    FriendHandler.instance.getUnreadMsgNum()
    // The first step of the tutorial has music of its own.
    if (GlobalValue.userInfo.guideId !== 1) SoundMgr.instance.playLobbyMusic()
    this.stage.switchRoleAndBg()
    preloadWindows()
    if (canMeasurePing()) collectPings()
    unlockTouches()
    loadTrainingCamp()
    this.startFingers.checkFingerTip()
    this.updateHunting()
    // The table's value is scaled by 1000 for the timer, so 30 in the table becomes 30000.
    this.schedule(() => ChatHandler.instance.friendWinningStreak(true), Number(CommConfig.inst.getTypeData('friendWinRefresh')?.value) * 1000)
    // Offers the empty panel to whoever creates the icons. They are only guests in it, which is
    // why `dispose` takes them out again.
    MVCMgr.facade.sendNotification(MainNotes.ICON_PANEL_CREATE, { box: this.m_pIconPanel })
    checkOpenVideo()
  }

  private initResource(): void {
    this.playerCom = this.partOf(PlayerInfoCom)
    this.ctrlCom = this.partOf(HudCtrlCom)
    this.chatCom = this.partOf(HudChatCom)
    this.leftCom = this.partOf(HudLeftCom)
    this.bottomCom = this.partOf(HudBottomCom)
    this.m_pIconPanel = this.getComponent('iconPanel')!
    this.moneyCom = MoneyCom.create(this.getComponent('moneyBox'))
    this.trainingGymState.visible = false
    this.startFingers = new StartFingers(this.getComponent('btnStartGame'))
    // The figure goes into a child of one loader's component, and the scenery is switched by a
    // controller of the other's. Both loaders must have their component by now.
    this.stage = new HudStage(this.dbComp.component!.getChild('dbBoxComp'), this.bgComp.component!.getController('bgC'))
  }

  /** These parts are known by their items; their names in the content are the package's own. */
  private partOf<T extends FuiComponent>(type: new () => T): T {
    // The `!` only silences the compiler. A class that isn't in the content would show up as an
    // error at the first use of the part.
    return FuiUtil.findChildOfClass(this.contentPane!, type)!
  }

  protected override initEvent(): void {
    this.chatCom.onClick(this.onChat, this)
    // Listens on the whole window and passes the position on, so the player's part can judge
    // clicks outside itself too.
    this.onClick((event: FuiEvent) => this.playerCom.checkClickExpCom(event.pos))
  }

  /** Updates what may have changed while the window was closed, because it receives no notifications then. Doesn't repeat the requests of the first opening. */
  refresh(): void {
    this.moneyCom.updateMoney()
    this.playerCom.updateDoubleExp()
    this.chatCom.initView()
    this.bottomCom.updateRoleStoryData()
    // The empty object stands for "no particular field": the name and the role's figure are left
    // alone, and everything else is updated.
    this.updateUserData({})
  }

  override onResize(): void {
    super.onResize()
    // Until `initResource` has run these parts are unset; a resize is then handled by the base
    // class alone.
    this.ctrlCom?.onResize()
    this.leftCom?.onResize()
  }

  /** The layout only moves the icon panel out of the way of a notch. Its width has to shrink by the padding on both sides. */
  protected override AdaptAfter(): void {
    const { contentPane: content, m_pIconPanel: place } = this
    // Works from the initial widths, so repeated calls don't add up. Example: a panel of 800 in
    // content that grew from 1280 to 1500, with a padding of 40, becomes 800 + 1500 - 1280 - 80 =
    // 940.
    if (content) place.width = place.initWidth + content.width - content.initWidth - 2 * GlobalValue.screenPaddingWidth
  }

  // --- notifications

  override listNotificationInterests(): string[] {
    // The names come from the table itself, so a new entry there is all that a further reaction
    // needs.
    return [...HudWindow.reactions.keys(), ...super.listNotificationInterests()]
  }

  override handleNotification(note: Notification): void {
    // Names that only the base class asked for have no entry here and are skipped. The base class
    // gets every notification, including those handled here.
    HudWindow.reactions.get(note.name)?.(this, note.body)
    super.handleNotification(note)
  }

  /**
   * `data` holds the fields that changed. The checks with `in` ask whether a field is there and
   * not what it holds, so an empty name or a 0 counts as a change too.
   */
  private updateUserData(data: Partial<UserInfo>): void {
    this.updateHunting()
    this.startFingers.checkFingerTip()
    if ('userName' in data) this.playerCom.initView()
    if ('useRole' in data) this.stage.switchRoleAndBg()
    this.ctrlCom.checkNewMail()
    this.leftCom.updateUserData(data)
    this.playerCom.updateUserData()
    this.ctrlCom.checkNewFaq()
    this.bottomCom.updateUserData()
  }

  /** Popups open only while the lobby is the top window. Checked with a delay, so that windows which open or close at the same time are considered too. */
  private checkTopWindow(): void {
    timers.once(() => {
      // The callback runs later, and the lobby may have been closed by then.
      if (this.isDisposed) return
      // Invitations also come above other windows.
      void MVCMgr.inviteProxy.tellOfMissed()
      MVCMgr.chatingProxy.tellOfLine()
      // Asked only now, after the delay, so the answer reflects windows that opened in the
      // meantime.
      if (this.isTop) AutoPopUpWinMgr.getInstance().autoOpenHud()
    })
  }

  private showTrainingState(state: TrainingStateInHud): void {
    this.trainingGymState.visible = state !== TrainingStateInHud.IDLE
    // One page is for `TRAINING`, the other for all other states. For `IDLE` the page doesn't
    // matter, because the button is hidden.
    this.trainingGymState.getControllerAt(0)!.selectedIndex = state === TrainingStateInHud.TRAINING
  }

  /** Only one of the buttons for hunting and for the team-up activity is shown, because they are at the same position. */
  private updateHunting(): void {
    const hunting = SelectModeConfig.inst.getTypeData(SelectModeID.hunting)
    // Without a table row for hunting both buttons stay as they are.
    if (!hunting) return
    // The mode has to be open and the current time has to suit it; if either fails, the place is
    // free for the team button.
    const isOpen = hunting.checkModeIsOpen() && hunting.checkOpenTime()
    this.btnHunting.visible = isOpen
    // The comparison with `false` matters: for an activity without a row the value is `undefined`,
    // and the button stays hidden. If hunting is closed and the activity has expired, neither
    // button is shown.
    this.btnTeam.visible = !isOpen && ActivityConfig.inst.getTypeData(ActivityId.Companions, false)?.isExpired === false
  }

  /** The hint is added to the lobby's window, so that it doesn't cover other screens. */
  private async announceGift(gift: Parameters<GiftAnnounceHintCom['initData']>[0]): Promise<void> {
    const hints = HintMgr.instance
    // The lobby can be closed while the package is awaited, so `isDisposed` is checked after the
    // wait. Otherwise the hint would be added to a disposed window.
    if (!(await hints.checkPkgAdded()) || this.isDisposed) return
    const hint = hints.getHint(HintType.GiftAnnounce)
    hint.initData(gift)
    // The hint gets the window's size first; the relation then keeps it in step when the window is
    // resized.
    this.addChild(hint).setSize(this.width, this.height)
    hint.addRelation(this, 'size')
  }

  // --- buttons

  private onChat(): void {
    // Opens the channel that the last message belongs to. Without a last message it is the world
    // channel.
    const type = this.chatCom.lastMsg?.chatType === ChatContentType.FRIENDWIN ? ChatingType.WinChannel : ChatingType.WorldChannel
    logAndOpen(LogId.Log_2031, UIDefine.Chating, { type }, false)
  }

  /**
   * Passes no camp, unlike the two camp buttons, which hand theirs to the same window through
   * `enterCamp`.
   */
  @Click('btnStartGame')
  onStartGame(): void {
    logAndOpen(LogId.Log_2047, UIDefine.SelectMode)
    collectPings()
  }

  /**
   * A new player who follows the finger no longer needs it, so it is removed before the room
   * opens. Others go to the choice of mode.
   */
  @Click('fiveElementBtn')
  onHumans(): void {
    const isNew = GlobalValue.userInfo.isNewPlayer()
    if (isNew) this.startFingers.removeGuideTip()
    enterCamp(LogId.Log_2001, RoleType.HUMAN, isNew)
  }

  /**
   * Has its own tutorial check, so a player can be past the human tutorial and still get a room at
   * once here.
   */
  @Click('adjudicatorBtn')
  onGhost(): void {
    enterCamp(LogId.Log_2002, RoleType.GHOST, GlobalValue.userInfo.isGhostGuide())
  }

  /**
   * Skips the choice of mode and asks for a room directly, with the ghost camp and the hunting
   * mode fixed.
   */
  @Click('btnHunting')
  onHunting(): void {
    CMD.instance.operlog(LogId.Log_2049)
    CreateRoomRule.inst.openRoomWin(RoleType.GHOST, GameModeID.hunting, -1, -1, {
      createRoomSourceID: CreateRoomSourceType.YouFen,
      battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING,
    })
  }

  @Click('btnTeam')
  onTeam(): void {
    ActivityMgr.openActivity(ActivityId.Companions)
  }

  @Click('neiceBtn')
  onTestGift(): void {
    CMD.instance.operlog(LogId.Log_2035)
    ActivityMgr.openActivity(ActivityId.TestPhases)
  }

  /**
   * Two buttons share this handler; each decorator binds one of them.
   */
  @Click('shiLianBtn')
  @Click('shiLianBtn2')
  onTrials(): void {
    logAndOpen(LogId.Log_2029, UIDefine.AdvancedTest, undefined, false)
  }

  @Click('trainingGymState')
  onTrainingGym(): void {
    CMD.instance.operlog(LogId.Log_2039)
    TrainingCampHandler.instance.openTrainingCamp()
  }

  @Click('exitBtn')
  onExit(): void {
    this.dispose()
  }

  override dispose(): void {
    // Keeps a second call from detaching parts and stopping the music again, which by then could
    // belong to the next lobby.
    if (this.isDisposed) return
    // Without content none of these parts exist.
    if (this.contentPane) {
      this.stage.dispose()
      // The background manager is shared and outlives the window, so its figure has to be freed
      // explicitly. If none was created, this does nothing.
      HudBgManage.inst.dispose()
      // The icons and the gift's hint are used again by the next lobby window, so they mustn't be disposed with this one.
      this.m_pIconPanel.removeChildren()
      const announcement = HintMgr.instance._curHintObj[HintType.GiftAnnounce]
      if (announcement) this.removeChild(announcement)
      SoundMgr.instance.stopMusic()
    }
    // Comes last, because the icons and the hint have to be out of the window before the base
    // class disposes it.
    super.dispose()
  }
}

/** During this camp's tutorial a room is created at once, without choosing a mode. */
function enterCamp(log: LogId, campType: RoleType, isInTutorial: boolean): void {
  // The log id goes to `logAndOpen` here and to `operlog` below, so each branch passes it on once.
  // Pings are collected only in the branch that asks for a room directly.
  if (!isInTutorial) {
    logAndOpen(log, UIDefine.SelectMode, { campType })
    return
  }
  CMD.instance.operlog(log)
  CreateRoomRule.inst.openRoomWin(campType, GameModeID.free)
  collectPings()
}
