import { ActivityId, ChatingType, FUNCTION_SWITCH, GameModeID, LogId, RoleType, RoomMatchMode } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { StringUtil } from '#common/StringUtil'
import { isMe } from '#common/users'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { Debounce } from '#framework/ui/Debounce'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { Toasts } from '#framework/ui/Toasts'
import { UIInputText2 } from '#framework/ui/UIInputText2'
import { AutoPopUpWinMgr } from '#models/AutoPopUpWinMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { ChatMessage } from '#models/vo/chat'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import type { MemberRecord } from '#models/vo/rooms'
import { CustomMapItem } from '#modules/RoomModule/custom/CustomMapItem'
import { CustomRobotLevelCom } from '#modules/RoomModule/custom/CustomRobotLevelCom'
import { RoomCustomItem } from '#modules/RoomModule/custom/RoomCustomItem'
import { RoomCustomItemBox } from '#modules/RoomModule/custom/RoomCustomItemBox'
import { RoomCustomItemEmpty } from '#modules/RoomModule/custom/RoomCustomItemEmpty'
import { RoomCustomUI } from '#modules/RoomModule/custom/RoomCustomUI'
import { RoomBattlegroundSingleUI } from '#modules/RoomModule/panels/RoomBattlegroundSingleUI'
import { RoomBattlegroundTwoUI } from '#modules/RoomModule/panels/RoomBattlegroundTwoUI'
import { RoomBattlegroundUI } from '#modules/RoomModule/panels/RoomBattlegroundUI'
import { RoomGhostUI } from '#modules/RoomModule/panels/RoomGhostUI'
import { RoomHumanUI } from '#modules/RoomModule/panels/RoomHumanUI'
import { RoomHuntingUI } from '#modules/RoomModule/panels/RoomHuntingUI'
import type { RoomPanel } from '#modules/RoomModule/panels/RoomPanel'
import { panelKindOf } from '#modules/RoomModule/panels/RoomPanel'
import { RoomBarrageMgr } from '#modules/RoomModule/RoomBarrageMgr'
import { RoomDefine, TAP_PAUSE_MS } from '#modules/RoomModule/RoomDefine'
import { RoomExitWindow } from '#modules/RoomModule/RoomExitWindow'
import { RoomVoice } from '#modules/RoomModule/RoomVoice'
import { RoomHuntingGhostDbItem } from '#modules/RoomModule/seats/RoomHuntingGhostDbItem'
import { RoomHuntingGhostItem } from '#modules/RoomModule/seats/RoomHuntingGhostItem'
import { RoomItem } from '#modules/RoomModule/seats/RoomItem'
import { RoomItemBox } from '#modules/RoomModule/seats/RoomItemBox'
import { RoomItemEmpty } from '#modules/RoomModule/seats/RoomItemEmpty'
import { RoomItemIcon } from '#modules/RoomModule/seats/RoomItemIcon'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { FuiClass } from '#platform/ui/kinds'
import { tagged } from '#platform/ui/text/Tagged'
import { SkinSoundMgr } from '#services/sound/SkinSoundMgr'
import { SoundMgr } from '#services/sound/SoundMgr'
import { closeIfOpen } from '#session/closeIfOpen'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { activityRecord } from '#tables/activityRecord'
import { ACTIVITY_OPEN, ActivityConfig } from '#tables/readers/ActivityConfig'
import { CreditConfig } from '#tables/readers/CreditConfig'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { StarSeasonConfig } from '#tables/readers/StarSeasonConfig'
import { BarrageMgr } from '#widgets/barrage/BarrageMgr'
import { selectPage } from '#widgets/selectPage'

export interface RoomParams {
  /** true: the player comes back to a paused room. */
  backRoom?: boolean
}

const ITEM_CLASSES: Record<string, FuiClass> = {
  HumanUI: RoomHumanUI,
  GhostUI: RoomGhostUI,
  BattlegroundUI: RoomBattlegroundUI,
  BattlegroundTwoUI: RoomBattlegroundTwoUI,
  BattlegroundSingleUI: RoomBattlegroundSingleUI,
  CustomUI: RoomCustomUI,
  HuntingUI: RoomHuntingUI,
  RoomItemBox: RoomItemBox,
  RoomItem: RoomItem,
  RoomItemEmpty: RoomItemEmpty,
  RoomItemIcon: RoomItemIcon,
  DuoItemBox: RoomItemBox,
  DuoItem: RoomHuntingGhostItem,
  DuoItemEmpty: RoomItemEmpty,
  RoomCustomItemBox: RoomCustomItemBox,
  RoomCustomItem: RoomCustomItem,
  RoomCustomItemEmpty: RoomCustomItemEmpty,
}

/** By the name of the child in the panels. */
const CHILD_CLASSES: Record<string, FuiClass> = {
  inputTxt: UIInputText2,
  dbItem1: RoomHuntingGhostDbItem,
  dbItem2: RoomHuntingGhostDbItem,
  mapCom: CustomMapItem,
  robotLevelCom: CustomRobotLevelCom,
}

/** Modules that close together with the room's screen. */
const OPENED_FROM_HERE = [
  UIDefine.ChangeRole,
  UIDefine.ItemSelect,
  UIDefine.Convene,
  UIDefine.Complain,
  UIDefine.Chating,
  UIDefine.Store,
  UIDefine.PersonalInfo,
  UIDefine.BuyGiftBag,
  UIDefine.Commentator,
  UIDefine.GameRuleModule,
  UIDefine.ModeBgStory,
  UIDefine.Invite,
]
const OWNER_COLOR = '#DBA527'
/** Lines that fly by when the player comes back to his room. */
const MISSED_LINES = 5
/** The robots' chat stops when the player returns to a room that is older than this. */
const SCRIPT_MAX_AGE_SECONDS = 240

const room = () => MVCMgr.roomProxy

/** The frame of every room. The seats are shown by a panel that depends on the kind of room; the window tells it what has changed. */
export class RoomMainWindow extends MyModuleWindow {
  override fullScreen = true
  override adaptScreen = true
  override centerDisplay = false
  private panelLoader!: FuiLoader
  private barragePos!: FuiComponent
  private txtTitle?: FuiTextField
  private txtRoomId?: FuiTextField
  private ruleBtn!: FuiButton
  private btnSeasonReward!: FuiButton
  private radioBoxBtn!: FuiButton
  private microBoxBtn!: FuiButton
  declare private voice: RoomVoice
  private panel: RoomPanel | null = null
  private exitWindow: MyAlertWindow | undefined = undefined
  private readonly pauseTaps = new Debounce(TAP_PAUSE_MS)
  /** The room that was shown last, and the last line that has flown by there. */
  private shownRoomId = 0
  private lastLine: ChatMessage | undefined = undefined

  protected override initComponents(): void {
    for (const [item, type] of Object.entries(ITEM_CLASSES)) this.registerComponent(item, type)
    for (const [child, type] of Object.entries(CHILD_CLASSES)) this.registerChild(child, type)
  }

  protected override initView(): void {
    super.initView()
    this.panelLoader.fit = 'stretch'
    this.voice = new RoomVoice(this.radioBoxBtn, this.microBoxBtn)
    this.onClick((event: FuiEvent) => BarrageMgr.instance.onClickStage(event))
    RoomDefine.bus.addEventListener(RoomDefine.CUSTOM_EVENT_CONVENE, this.onOpenConvene, this)
    ModuleMgr.openModule(UIDefine.SelectMode, false, undefined, true)
  }

  override onStartUp(params?: RoomParams): void {
    RoomDefine.backRoom = !!params?.backRoom
    SoundMgr.instance.playLobbyMusic()
    this.voice.reset()
    if (RoomDefine.backRoom) void this.voice.rejoin()
    this.updateActivityTip()
    if (!GlobalValue.firstInviteAI) MVCMgr.userProxy.newPlayerAiInvite()
  }

  override show(): void {
    // It would stay open below, where it keeps back the hints of private lines.
    if (!this.isShowing) closeIfOpen(UIDefine.Chating)
    super.show()
    closeIfOpen(UIDefine.SelectMode)
  }

  initRoomPanel(): void {
    const { mode, roomId, isHumanNewPlayerAIRoom } = room()
    const kind = panelKindOf(room())
    if (kind) selectPage(this, 'c1', kind)
    this.panel = kind ? (this.panelLoader.component as RoomPanel | null) : null
    this.panel?.setData()
    if (this.txtTitle) this.txtTitle.text = ModeConfig.inst.getTypeData(mode)?.name
    if (this.txtRoomId) this.txtRoomId.text = `房间号 ${roomId}`
    this.setRuleRed()
    BarrageMgr.instance.initBarrage(this.barragePos)
    this.showMissedLines()
    this.voice.updateMicroRadioStatus(true)
    this.voice.visible = kind !== RoomMatchMode.ghostMatch
    if (isHumanNewPlayerAIRoom) RoomBarrageMgr.instance.initRoomData()
  }

  /** What was said while the player was away from his room. In another one, nothing of the last room goes on. */
  private showMissedLines(): void {
    const { roomDataList } = MVCMgr.chatingProxy
    const missed = roomDataList.slice(roomDataList.lastIndexOf(this.lastLine!) + 1).filter(({ hide }) => !hide)
    if (room().roomId !== this.shownRoomId) RoomBarrageMgr.instance.removeBarrage()
    else for (const line of missed.slice(-MISSED_LINES)) BarrageMgr.instance.addBullet(line)
    this.shownRoomId = room().roomId
    this.lastLine = roomDataList.at(-1)
  }

  resetUi(): void {
    this.panel?.resetUi()
    RoomDefine.backRoom = false
    RoomDefine.resetDataEquipValue()
    GlobalDefine.noGhostGuideHand = false
    SkinSoundMgr.inst.stopSound()
    RoomBarrageMgr.instance.removeBarrage()
    closeIfOpen(...OPENED_FROM_HERE)
    GameTextTipsMgr.getInstance().clearAllAlert()
  }

  private get ruleFlag(): number {
    return room().camp === RoleType.HUMAN ? FrontIndexDefine.roomHumanRuleRedPoint : FrontIndexDefine.roomGhostRuleRedPoint
  }

  private setRuleRed(): void {
    selectPage(this.ruleBtn, 'redC', !GlobalDefine.getFrontFlag(this.ruleFlag))
  }

  private updateActivityTip(): void {
    const isRunning = room().mode === GameModeID.match5v1 && ActivityConfig.inst.getTypeData(ActivityId.SeasonSkin, false)?.IsOpen === ACTIVITY_OPEN
    const record = isRunning ? activityRecord(ActivityId.SeasonSkin) : undefined
    selectPage(this, 'showSeasonRewardAct', !!(record && record.flag !== 1))
    selectPage(this.btnSeasonReward, 'anim', LocalStorageMgr.instance.roomSeasonRewardEntranceClicked !== StarSeasonConfig.inst.curSeason?.id)
  }

  /** Checked later, when opening and closing windows have finished. */
  private checkRoomTopWindow(): void {
    this.scheduleOnce(() => {
      void MVCMgr.inviteProxy.tellOfMissed()
      MVCMgr.chatingProxy.tellOfLine()
      if (this.isTop) AutoPopUpWinMgr.getInstance().autoOpenRoom()
    })
  }

  // --- notifications: changes in the room

  $ROOM_OWNER_CHANGE(ownerID: string): void {
    this.panel?.owerChange?.()
    const owner = room().getRoomInfoByUserID(ownerID)
    if (isMe(ownerID)) Toasts.show('你已成为新房主')
    else if (owner) Toasts.show(tagged`${StringUtil.toUbbHEX(owner.userName, OWNER_COLOR)}成为新房主！`)
  }

  $ROOM_MEMBER_STATS_CHANGE(member: RoomMemberVo): void {
    this.panel?.stateChange?.(member)
  }

  $ROOM_ENTER_GAME_SEATS({ info, changePos }: { info: RoomMemberVo; changePos: number }): void {
    this.panel?.userEnterSeat?.(info, changePos)
  }

  $ROOM_LEAVE_GAME_SEATS(member?: RoomMemberVo): void {
    if (member) this.panel?.userLeaveSeat?.(member)
  }

  $ROOM_USER_LEAVE_ROOM = this.$ROOM_LEAVE_GAME_SEATS

  $ROOM_UPDATE_SELECT_ITEMS({ userID, itemList }: MemberRecord): void {
    this.panel?.updateSelectItems(userID, itemList)
  }

  $ITEM_DATA_UPDATE(): void {
    const own = room().myRoomMemberVo
    if (own) this.$ROOM_UPDATE_SELECT_ITEMS(own)
  }

  $ROOM_ROLE_SKIN_CHANGE(member: RoomMemberVo): void {
    if (isMe(member.userID) && member.skinID) SkinSoundMgr.inst.playSound(member.skinID)
    this.panel?.updateSelectRole(member)
  }

  $ROOM_ROLE_UPDATE(member?: RoomMemberVo): void {
    if (member) this.panel?.updateRoleData(member)
  }

  $AUDIENCE_COMMENTATOR_COUNT_CHANGE(): void {
    this.panel?.updateAudienceCommentartorCount?.()
  }

  $APPLY_COMMENTATOR_COUNT_CHANGE(body?: { totalNum?: number }): void {
    this.panel?.updateApplyCommentartorCount?.(body)
  }

  $UPDATE_ROOM_INFO(): void {
    this.panel?.updateRoomInfo?.()
  }

  $ROOM_OWNER_KICK_USER({ roomMemberVo }: { roomMemberVo?: RoomMemberVo }): void {
    if (!roomMemberVo) return
    if (this.exitWindow?.isDisposed === false) this.exitWindow.hide()
    this.exitWindow = RoomExitWindow.create(roomMemberVo)
  }

  $RESET_ROOM_DATA(): void {
    this.resetUi()
    MatchHandler.instance.getTeamRoomInfo()
  }

  // --- other notifications

  $USER_DATA_UPDATE = this.setRuleRed
  $UPDATE_USER_ACTIVITY_INFO = this.updateActivityTip
  $ON_WINDOW_REMOVED = this.checkRoomTopWindow

  $MODULE_OPEN_COMPLETE(id: string): void {
    if (id === UIDefine.RoomModule) this.checkRoomTopWindow()
  }

  $AGORA_STATUS_CHANGE(): void {
    this.voice.updateMicroRadioStatus()
  }

  $GM_FUNCTION_SWITCH({ ids, type }: { ids: number[]; type: number }): void {
    if (ids.includes(FUNCTION_SWITCH.ROOM_VOICE)) void this.voice.switched(!!type)
  }

  $USER_GAG(): void {
    this.voice.gagged()
  }

  /** Without `line`: a manager has hidden some lines. */
  $CHATING_ROOM_CHAT(line?: ChatMessage): void {
    if (!line) return
    this.lastLine = line
    BarrageMgr.instance.addBullet(line)
  }

  $EVENT_BACK_GAME(): void {
    if (Math.ceil(ServerTime.instance.getTimeStamp() / 1000) - room().createTime >= SCRIPT_MAX_AGE_SECONDS) RoomBarrageMgr.instance.removeBarrage()
  }

  $TIP_OFF_RESULT(): void {
    BarrageMgr.instance.clearBarragePause()
  }

  $CLOSE_COMPLAIN_WIN(): void {
    BarrageMgr.instance.closeComplainResumeMove()
  }

  // --- taps

  @Click('exitBtn')
  onExit(): void {
    if (room().isMatching) Toasts.show('房主已开始游戏，无法退出')
    else if (RoomDefine.acceptStartOrExit()) MatchHandler.instance.exitTeamRoom()
  }

  @Click('ruleBtn')
  onRule(): void {
    if (!GlobalDefine.getFrontFlag(this.ruleFlag)) PlayerHandler.instance.setFrontIndex(this.ruleFlag, 1)
    ModuleMgr.openModule(UIDefine.GameRuleModule, true, { showBg: 1, roleType: room().camp })
  }

  @Click('inviteBtn')
  onOpenConvene(): void {
    const limit = CreditConfig.inst.matchLimit
    if (GlobalValue.userInfo.creditScore < limit) Toasts.show(`你的信誉分<${limit}分，无法召集`)
    else ModuleMgr.openModule(UIDefine.Convene)
  }

  @Click('msgRecordBtn')
  onChatRecord(): void {
    CMD.instance.operlog(LogId.Log_2219)
    ModuleMgr.openModule(UIDefine.Chating, true, { type: ChatingType.RoomChannel })
  }

  @Click('btnLeave')
  onPause(): void {
    if (this.pauseTaps.accepts()) MatchHandler.instance.pauseRoom(() => this.closeWindow())
  }

  @Click('btnSeasonReward')
  onSeasonReward(): void {
    if (!this.pauseTaps.accepts()) return
    LocalStorageMgr.instance.roomSeasonRewardEntranceClicked = StarSeasonConfig.inst.curSeason?.id ?? 0
    this.updateActivityTip()
    MatchHandler.instance.pauseRoom(() => {
      ActivityMgr.openActivity(ActivityId.SeasonSkin, null, true)
      ModuleMgr.syncCloseModule(UIDefine.RoomModule)
    })
  }
}
