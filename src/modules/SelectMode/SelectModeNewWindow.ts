/*
 * Lets the player pick a game mode and leads on to its room or the training camp. listModes fills
 * the list and passes one mode to showEntry, which stores it in `entry` and redraws everything
 * that depends on it; a tap on a row takes the same path. The buttons then act on `entry`. The `$`
 * members redraw single parts when data changes, and the list is rebuilt when hunting opens or
 * closes. What is open, and for which camp, is decided by modeRules.
 */
import {
  BundleDefine,
  CreateRoomSourceType,
  DISPLAY_TYPE,
  GameModeID,
  GradeType,
  InvitePageType,
  ItemId,
  LogId,
  LogType,
  RoleType,
  SelectModeID,
} from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { fingerSpot } from '#framework/module/fingerSpot'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import { DanModel } from '#models/DanModel'
import { campToEnter, campToRaise, campToTry, hasTwoCamps, OpenState, openStateOf } from '#modules/SelectMode/modeRules'
import { SelectModeBtnItem } from '#modules/SelectMode/SelectModeBtnItem'
import { SelectModeDefine } from '#modules/SelectMode/SelectModeDefine'
import { SelectModeExpItem } from '#modules/SelectMode/SelectModeExpItem'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiList } from '#platform/ui/FuiList'
import { Tagged } from '#platform/ui/text/Tagged'
import { SoundMgr } from '#services/sound/SoundMgr'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import { ATTaskConfig } from '#tables/readers/ATTaskConfig'
import type { SelectModeTypeData } from '#tables/readers/SelectModeConfig'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'
import { Star2Config } from '#tables/readers/Star2Config'
import { openModeRoom } from '#widgets/features/openModeRoom'
import { FingerTip } from '#widgets/marks/FingerTip'
import { ImageLoaderCom, ImageLoaderStatus } from '#widgets/pictures/ImageLoaderCom'
import { showPicture } from '#widgets/pictures/showPicture'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeLittleStar } from '#widgets/ranks/GradeLittleStar'
import { selectPage } from '#widgets/selectPage'

export interface SelectModeParams {
  selectModeId?: number
  /** Sent by callers, but not read here. */
  campType?: number
  fingerTips?: number
}

/**
 * The modes for which the invitation button may appear.
 */
const TEAM_MODES: readonly GameModeID[] = [GameModeID.free, GameModeID.match5v1, GameModeID.hunting, GameModeID.battleground]
const LAST_TEST_INDEX = 7

export class SelectModeNewWindow extends MyModuleWindow {
  override fullScreen = true
  private modeList!: FuiList
  private btnHuman!: FuiButton
  private btnGhost!: FuiButton
  private btnEnter!: FuiButton
  private btnInvite!: FuiButton
  private btnAdvanced!: FuiButton
  private timeLabel!: FuiLabel
  private labelOpen!: FuiComponent
  private curDanLebal!: FuiLabel
  private humanDanCom!: FuiComponent
  private ghostDanCom!: FuiComponent
  private chartBox!: FuiComponent
  private circleBox!: FuiComponent
  private winExp!: SelectModeExpItem
  private doubleExp!: SelectModeExpItem
  /**
   * The mode on show. Undefined until showEntry has run, so the handlers that need it check first.
   */
  private entry: SelectModeTypeData | undefined = undefined
  /**
   * Whether hunting was open when the list was last built; $UPDATE_SERVER_TIME compares against
   * it.
   */
  private huntingWasOpen = false
  /**
   * Created when first needed, then moved between the two camp buttons.
   */
  private finger: FingerTip | undefined = undefined
  /**
   * `declare` emits no field, so constructing the window doesn't set these two to undefined;
   * initView assigns them.
   */
  declare private humanGrade: GradeLittleStar
  declare private ghostGrade: GradeLittleStar

  protected override initComponents(): void {
    this.registerComponent('ModeBtnItem', SelectModeBtnItem)
    this.registerComponent('ModeExpItem', SelectModeExpItem)
  }

  protected override initView(): void {
    super.initView()
    this.modeList.onItemClick((row) => this.onModeTap(row as SelectModeBtnItem))
    this.humanGrade = CommHelper.setGradeLittleStar(this.humanDanCom.getChild('pos'))
    this.ghostGrade = CommHelper.setGradeLittleStar(this.ghostDanCom.getChild('pos'))
  }

  override onStartUp(params?: SelectModeParams): void {
    this.showCards()
    this.listModes(params?.selectModeId)
    this.showAdvancedTest()
  }

  /**
   * Stops the countdowns of both cards, which would otherwise tick on behind a closed window.
   * showCards starts them again at the next opening.
   */
  onClose(): void {
    this.winExp.resetData()
    this.doubleExp.resetData()
  }

  // --- showing

  private listModes(wantedId?: number): void {
    const entries = SelectModeConfig.inst.getModeList()
    // Rows are reused, so the selection is dropped before they go back to the pool.
    this.modeList.clearSelection()
    this.modeList.returnAllToPool()
    for (const entry of entries) (this.modeList.addFromPool() as SelectModeBtnItem).setModeItem(entry)
    // Noted before the early return, so that an empty list isn't rebuilt at every time update.
    this.huntingWasOpen = huntingIsOpen()
    if (entries.length === 0) return
    // A missing or unknown id gives -1 from findIndex, which becomes the first mode.
    const index = Math.max(
      0,
      entries.findIndex(({ id }) => id === wantedId),
    )
    this.modeList.scrollToView(index)
    this.modeList.selectedIndex = index
    // Called directly, as onModeTap answers taps on rows.
    this.showEntry(entries[index])
  }

  private showEntry(entry: SelectModeTypeData): void {
    // Comes first, because showChart and showInvitations read the field and not the parameter.
    this.entry = entry
    this.winExp.setModeTD(entry)
    this.doubleExp.setModeTD(entry)
    const state = openStateOf(entry)
    const isOpen = state === OpenState.Open
    selectPage(this, 'btnC', hasTwoCamps(entry) ? 1 : 2)
    // The state itself is the page index, so the values of OpenState have to match the pages of
    // 'openC'.
    selectPage(this, 'openC', state)
    selectPage(this, 'showCurDan', state === OpenState.Locked)
    selectPage(this, 'showExpC', !!(isOpen && entry.doubleExp))
    selectPage(this.btnEnter, 'stateC', !isOpen)
    // All three are set, whichever of them the page for this mode shows, so none keeps the state
    // of the previous mode.
    for (const button of [this.btnHuman, this.btnGhost, this.btnEnter]) button.enabled = isOpen
    this.timeLabel.title = Tagged.of(entry.timeDesc)
    if (state === OpenState.Locked) this.showLock(entry)
    this.showChart()
    SelectModeDefine.putInto(this.circleBox, `modeAni${entry.id}`)
    if (hasTwoCamps(entry)) this.showCamps(entry)
    this.showInvitations()
  }

  /** A loader asks only once for the same picture, which may have failed without a line. */
  private showChart(): void {
    const loader = ImageLoaderCom.inside(this.chartBox)
    // A picture that is loaded or still on its way is left alone; only a failed one is cleared, so
    // that it can be asked for again.
    if (loader.loadStatus === ImageLoaderStatus.ERROR) loader.clear()
    if (this.entry) showPicture(this.chartBox, BundleDefine.SELECT_MODE_IMAGE, `chartImg${this.entry.id}`)
  }

  private showLock(entry: SelectModeTypeData): void {
    const [condition, times] = [this.labelOpen.getChild('danLabel'), this.labelOpen.getChild('txtTime')]
    condition.text = Tagged.of(entry.conditionDesc)
    times.text = Tagged.of(entry.timeDesc)
    selectPage(this.labelOpen, 'unLock', !!entry.timeDesc)
    // The background fits the wider of the two texts, each with its own margin: widths of 100 and
    // 120 give max(134, 164) = 164. The texts must be set before this, as the widths follow from
    // them.
    if (entry.timeDesc) this.labelOpen.getChild('openTimeBg').width = Math.max(times.width + 34, condition.width + 44)
    const camp = campToRaise(entry)
    // The stars come from the free mode, whichever mode is locked, since that is where
    // onRaiseGrade sends the player.
    const { humanStar, ghostStar } = GlobalValue.userInfo.getModeData(GameModeID.free)
    // onRaiseGrade reads the camp back from this page, so the page index has to equal the
    // RoleType.
    selectPage(this.curDanLebal, 'roleType', camp)
    this.curDanLebal.title = Star2Config.inst.getInfoByStar(camp === RoleType.HUMAN ? humanStar : ghostStar)?.typeData.name ?? ''
  }

  private showCamps(entry: SelectModeTypeData): void {
    const displayType = entry.modeId === GameModeID.free ? DISPLAY_TYPE.free : DISPLAY_TYPE.dan
    const { humanStar, ghostStar } = GlobalValue.userInfo.getModeData(entry.modeId)
    // Stars without a table entry give an empty name.
    const gradeName = (stars: number) => DanModel.inst.getStarConfig(displayType).getDataByStar(stars)?.name ?? ''
    this.humanGrade.setData(GradeType.FiveEle, humanStar, displayType)
    this.ghostGrade.setData(GradeType.Judge, ghostStar, displayType)
    this.humanDanCom.getChild('txtDan').text = gradeName(humanStar)
    this.ghostDanCom.getChild('txtDan').text = gradeName(ghostStar)
    const camp = campToTry(entry)
    if (camp) {
      const button = camp === RoleType.HUMAN ? this.btnHuman : this.btnGhost
      // One finger serves both buttons: adding it to a button takes it from the other. Its
      // position is set anew each time, as it depends on the button.
      this.finger ??= FingerTip.create()
      const { x, y } = fingerSpot(button)
      button.addChild(this.finger).setPosition(x, y)
    }
    // Hides a finger left from an earlier mode if this one has no camp to try.
    if (this.finger) this.finger.visible = !!camp
  }

  /**
   * The button needs an invitation or a valid call in the chat, and a shown mode that is open and
   * in `TEAM_MODES`. It is checked again for each new mode and each change of the invitations.
   */
  private showInvitations(): void {
    const { entry } = this
    const isInvited = MVCMgr.inviteProxy.getInviteList().length > 0 || MVCMgr.chatingProxy.getValidConveneList().length > 0
    this.btnInvite.visible = !!entry && isInvited && TEAM_MODES.includes(entry.modeId) && openStateOf(entry) === OpenState.Open
  }

  private showAdvancedTest(): void {
    // Without any test data the player counts as having finished nothing, so the button shows 0 of
    // the total.
    const { finishTask = [], waitAward = [], index = 0 } = GlobalValue.userInfo.advancedTest ?? {}
    const total = ATTaskConfig.inst.dicList.length
    // Hidden when there are no tasks, or when all are finished, no award waits and the index is
    // the last one. With 8 of 8 finished, an award still waiting keeps it visible.
    this.btnAdvanced.visible = total > 0 && (finishTask.length < total || waitAward.length > 0 || index !== LAST_TEST_INDEX)
    this.btnAdvanced.getChild('valueLab').text = finishTask.length
    this.btnAdvanced.getChild('maxLab').text = `/${total}`
    // `total &&` gives 0 for an empty table, where the division would give NaN. With 2 of 8
    // finished the bar is filled to 0.25.
    this.btnAdvanced.getChild<FuiImage>('img').fillAmount = total && finishTask.length / total
  }

  /**
   * Draws both cards through the same handlers that later updates use.
   */
  private showCards(): void {
    this.$USER_DATA_douExpCnt()
    this.$USER_DATA_douExpTime()
  }

  // --- notifications

  $UPDATE_SERVER_TIME(): void {
    // Server time arrives repeatedly, but the list is rebuilt only when hunting has opened or
    // closed. Passing the current id keeps the player's mode selected.
    if (huntingIsOpen() !== this.huntingWasOpen) this.listModes(this.entry?.id)
  }

  /**
   * Refreshes the stock on the cards and the ticket counts in the rows, without rebuilding the
   * list or touching the selection.
   */
  $ITEM_DATA_UPDATE(): void {
    this.showCards()
    for (const row of this.modeList.children) (row as SelectModeBtnItem).updateData()
  }

  $USER_DATA_douExpCnt(): void {
    this.winExp.setExpData(ItemId.DOUBLE_EXP_COUNT)
  }

  $USER_DATA_douExpTime(): void {
    this.doubleExp.setExpData(ItemId.DOUBLE_EXP_TIME)
  }

  /**
   * After a reconnection a chart that failed to load is asked for again. Like the four fields
   * below, this holds the method unbound, so it must be called on the window.
   */
  $CLIENT_POMELO_RECONET_SUCCESS = this.showChart

  $INVITE_ADD = this.showInvitations
  $INVITE_REMOVE = this.showInvitations
  $INVITE_REMOVE_ALL = this.showInvitations
  $CHATING_WORLD_CHAT = this.showInvitations

  // --- taps

  private onModeTap({ selectModeTd: entry }: SelectModeBtnItem): void {
    // A tap on the mode already on show plays no sound and redraws nothing.
    if (!entry || entry === this.entry) return
    SoundMgr.instance.playEffect(SoundEnum.SELECT_MODE)
    this.showEntry(entry)
  }

  @Click('btnHuman')
  onHuman(): void {
    CMD.instance.operlog(LogId.Log_2107)
    this.openRoom(RoleType.HUMAN)
  }

  @Click('btnGhost')
  onGhost(): void {
    CMD.instance.operlog(LogId.Log_2106)
    this.openRoom(RoleType.GHOST)
  }

  @Click('btnEnter')
  onEnter(): void {
    if (!this.entry) return
    CMD.instance.operlog(LogId.Log_2108, LogType.OutBattle, [this.entry.name])
    // Set here as well as in openRoom, because the training camp branch doesn't pass through
    // there.
    GlobalValue.roomBackIsOpenSelectMode = true
    const camp = campToEnter(this.entry)
    // A mode for which campToEnter names no camp leads to the training camp instead of a room.
    if (camp) this.openRoom(camp)
    else TrainingCampHandler.instance.openTrainingCamp()
  }

  private openRoom(camp: RoleType): void {
    if (!this.entry) return
    GlobalValue.roomBackIsOpenSelectMode = true
    openModeRoom(camp, this.entry)
  }

  @Click('btnUpDan')
  onRaiseGrade(): void {
    // The camp that showLock put on the label. Page 0 stands for no camp, and then nothing opens.
    const camp = this.curDanLebal.getController('roleType').selectedIndex
    if (!camp) return
    GlobalValue.roomBackIsOpenSelectMode = true
    CreateRoomRule.inst.openRoomWin(camp, GameModeID.free, -1, -1, {
      createRoomSourceID: CreateRoomSourceType.ZiYouSai,
      battleType: TypeDefine.BATTLE_TYPE_NORMAL,
    })
  }

  @Click('btnRule')
  onRule(event: FuiEvent): void {
    // Keeps the tap from also reaching the components that contain the button.
    event.stopPropagation()
    // Without a rule the player just gets a message, and nothing is logged.
    if (!this.entry?.rule) {
      Toasts.show('未配置玩法说明')
      return
    }
    CMD.instance.operlog(LogId.Log_2111, LogType.OutBattle, [this.entry.name])
    RecommendRuleParser.parseRule(this.entry.rule)
  }

  @Click('btnInvite')
  onInvitations(): void {
    ModuleMgr.openModule(UIDefine.Invite, true, { type: InvitePageType.Recv })
  }

  @Click('btnAdvanced')
  onAdvancedTest(): void {
    ModuleMgr.openModule(UIDefine.AdvancedTest)
  }

  @Click('btnClose')
  onBack(): void {
    CMD.instance.operlog(LogId.Log_2201)
    this.closeWindow()
  }
}

/**
 * Also false if the table has no row for hunting. listModes and $UPDATE_SERVER_TIME must both use
 * this test, or their comparison would be wrong.
 */
function huntingIsOpen(): boolean {
  const hunting = SelectModeConfig.inst.getTypeData(SelectModeID.hunting)
  return !!hunting && openStateOf(hunting) === OpenState.Open
}
