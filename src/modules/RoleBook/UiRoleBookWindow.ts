/*
 * Keeps one selected role with its skin and spreads it over the lists, panels, figure, background
 * and buttons. The panels answer over the bus; onSelectRoleChange and onChangeRoleSkin are the
 * only methods that set the selection, and both end in showSelection. Server updates arrive on the
 * same bus and mostly redraw what is already selected. onStartUp fills the lists before it selects
 * a role, and then opens the tab. onClose frees what the visit used, while the window object stays
 * for the next onStartUp.
 */
import { anyOf } from '#common/ArrayUtil'
import { Config } from '#common/Config'
import { LogId, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { RoleChange } from '#models/RoleProxy'
import { RolePropsPanel } from '#modules/RoleBook/child/RolePropsPanel'
import { SkillListPanel } from '#modules/RoleBook/child/SkillListPanel'
import { UiRoleExpBook } from '#modules/RoleBook/child/UiRoleExpBook'
import { UiRoleGrowUpAttribItem } from '#modules/RoleBook/child/UiRoleGrowUpAttribItem'
import { UiRoleGrowUpCom } from '#modules/RoleBook/child/UiRoleGrowUpCom'
import { UiRoleGrowUpItem } from '#modules/RoleBook/child/UiRoleGrowUpItem'
import { UiRoleGrowUpPanel } from '#modules/RoleBook/child/UiRoleGrowUpPanel'
import { UiRoleInformationCom } from '#modules/RoleBook/child/UiRoleInformationCom'
import { UiRoleListContainerRoleBook } from '#modules/RoleBook/child/UiRoleListContainerRoleBook'
import { UiRoleListItemRoleBook } from '#modules/RoleBook/child/UiRoleListItemRoleBook'
import { UiRoleSkillIconItem } from '#modules/RoleBook/child/UiRoleSkillIconItem'
import { UiRoleSkinItem } from '#modules/RoleBook/child/UiRoleSkinItem'
import { UiRoleSkinPanel } from '#modules/RoleBook/child/UiRoleSkinPanel'
import { UiRoleStoryDescitem } from '#modules/RoleBook/child/UiRoleStoryDescitem'
import { UiRoleStoryPanel } from '#modules/RoleBook/child/UiRoleStoryPanel'
import { RoleBookDefine } from '#modules/RoleBook/RoleBookDefine'
import type { RoleAndSkin, RoleBookOpenParams } from '#modules/RoleBook/RoleBookEvent'
import { RoleBookEvent, RoleBookSelectType } from '#modules/RoleBook/RoleBookEvent'
import { RoleButtonBar } from '#modules/RoleBook/RoleButtonBar'
import { getAllRoleList } from '#modules/RoleBook/roleOrder'
import { getRoleTypeRed, markPageSeen } from '#modules/RoleBook/seenMarks'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiClass } from '#platform/ui/kinds'
import { SkinSoundMgr } from '#services/sound/SkinSoundMgr'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { RoleStoryConfig } from '#tables/readers/RoleStoryConfig'
import { AT_ORIGIN, RoleFigure } from '#widgets/features/roles/RoleFigure'
import { defaultSkinOf } from '#widgets/features/roles/roleFacts'
import { showSkinBonus } from '#widgets/features/roles/roleLooks'
import { SeletRoleType } from '#widgets/features/roles/SeletRoleType'
import { SkinBackgroundMgr } from '#widgets/frames/SkinBackgroundMgr'
import { HintMgr } from '#widgets/hints/HintMgr'
import { RedPointButton } from '#widgets/marks/RedPointButton'
import { MoneyCom } from '#widgets/money/MoneyCom'
import { PriceCom } from '#widgets/money/PriceCom'
import { selectPage } from '#widgets/selectPage'

/**
 * The values double as page numbers of ctrlPage, which selectPage sets and onClickPage reads back.
 */
const CAMPS = [RoleType.HUMAN, RoleType.GHOST] as const
/** A skin speaks after this time, so that a player who taps through the list hears only the last one. */
const VOICE_DELAY_MS = 500

/**
 * Keys are component names; initComponents registers the class that gives each one its behaviour.
 */
const ITEM_CLASSES: Record<string, FuiClass> = {
  RoleListItem: UiRoleListItemRoleBook,
  RoleListContainer: UiRoleListContainerRoleBook,
  InformationCom: UiRoleInformationCom,
  SkillListPanel,
  RolePropsPanel,
  RoleSkillIconItem: UiRoleSkillIconItem,
  ExpBook: UiRoleExpBook,
  RoleSkinPanel: UiRoleSkinPanel,
  RoleSkinItem: UiRoleSkinItem,
  RoleStoryPanel: UiRoleStoryPanel,
  StoryDescitem: UiRoleStoryDescitem,
  RoleGrowUpPanel: UiRoleGrowUpPanel,
  RoleGrowUpCom: UiRoleGrowUpCom,
  RoleGrowUpItem: UiRoleGrowUpItem,
  RoleGrowUpAttribItem: UiRoleGrowUpAttribItem,
  PriceCom,
  BtnPage: RedPointButton,
  BtnStory: RedPointButton,
}

/** Roles on the left, the chosen skin in the middle, one of four tabs on the right. It listens only to the module's bus. */
export class UiRoleBookWindow extends MyModuleWindow {
  private btnHumanPage!: RedPointButton
  private btnGhostPage!: RedPointButton
  private humanPage!: UiRoleListContainerRoleBook
  private ghostPage!: UiRoleListContainerRoleBook
  private informationCom!: UiRoleInformationCom
  private skillListPanel!: SkillListPanel
  private rolePropsPanel!: RolePropsPanel
  private roleSkinPanel!: UiRoleSkinPanel
  private roleStoryPanel!: UiRoleStoryPanel
  private roleGrowUpPanel!: UiRoleGrowUpPanel
  private skinBgCom!: FuiComponent
  private attribLabel!: FuiObject
  private money!: MoneyCom
  private bar!: RoleButtonBar
  private figure!: RoleFigure
  private selection: RoleAndSkin | null = null
  /**
   * The skin whose voice was last asked for. It is 0 after opening, so the same skin speaks again
   * on the next visit.
   */
  private voicedSkinId = 0
  private newUnLockTalent = false
  override fullScreen = true

  protected override initComponents(): void {
    for (const [item, type] of Object.entries(ITEM_CLASSES)) this.registerComponent(item, type)
  }

  protected override initView(): void {
    super.initView()
    RoleConfig.inst.parseAll()
    selectPage(this, 'isIOS', Config.iosGameReview)
    this.btnHumanPage.link(this.getController('ctrlPage'), 'human')
    this.btnGhostPage.link(this.getController('ctrlPage'), 'ghost')
    this.money = MoneyCom.create(this.getComponent('moneyBox'))
    this.bar = new RoleButtonBar(this.getComponent('btnCom'), this.contentPane!, (name, request) => this.guarded(name, request))
    this.figure = new RoleFigure(this.getComponent('roleSkinCom'), AT_ORIGIN)
  }

  /**
   * One table serves both adding and removing. Each read builds a new array, but the methods in it
   * are the same functions, so removal names what was added.
   */
  private get listeners() {
    return Object.entries({
      [RoleBookEvent.ON_SELECT_ROLE_CHANGED]: this.onSelectRoleChange,
      [RoleBookEvent.ON_ROLE_LIST_ANIM_END]: this.onPageAnimEnd,
      [RoleBookEvent.OPEN_ROLE_PROP_EVENT]: this.onOpenRolePropEvent,
      [RoleBookEvent.CHANGE_ROLE_SKIN_EVENT]: this.onChangeRoleSkin,
      [MainNotes.ROLE_DATA_UPDATE]: this.onRoleDataUpdate,
      [MainNotes.USER_DATA_UPDATE]: this.onUserDataUpdate,
      [MainNotes.ITEM_DATA_UPDATE]: this.onUserDataUpdate,
      [MainNotes.ROLE_DATA_OUTLINE]: this.onRoleDataOutline,
      [MainNotes.ROLE_DATA_ADD]: this.onRoleDataOutline,
      [MainNotes.UPDATE_ROLE_UP_TALENT]: this.onUpdateRoleUpTalent,
      [MainNotes.UPDATE_ROLE_STORY]: this.onUpdateRoleStory,
      [MainNotes.MODULE_CLOSED]: this.OnExitBattle,
      [MainNotes.MODULE_DISPOSED]: this.OnExitBattle,
    })
  }

  protected override initEvent(): void {
    for (const [event, listener] of this.listeners) RoleBookDefine.bus.addEventListener(event, listener, this)
  }

  protected override removeEvent(): void {
    for (const [event, listener] of this.listeners) RoleBookDefine.bus.removeEventListener(event, listener, this)
  }

  /**
   * The order counts: initSetRole takes the first role from the lists that setLeftRoleList fills,
   * and the tab is drawn from the selection and from newUnLockTalent, so both must be set before
   * it.
   */
  override onStartUp(params: RoleBookOpenParams = {}): void {
    this.voicedSkinId = 0
    this.newUnLockTalent = !!params.newUnLockTalent
    this.money.updateMoney()
    this.setLeftRoleList()
    this.initSetRole(params)
    this.onOpenRolePropEvent({ type: params.selectType })
    // Scheduled rather than called at once; if the module closes first, unScheduleAll in onClose
    // drops it.
    if (params.openStory) this.scheduleOnce(() => this.openStoryVote(params))
  }

  override onResize(): void {
    super.onResize()
    for (const list of [this.humanPage, this.ghostPage]) list?.adjustLeftBtnadapt()
  }

  /** The module closes; the window stays for the next time. */
  onClose(): void {
    // RoleBookMediator calls this method when the module is left. Pending callbacks go first, so
    // none of them works on panels that have been reset.
    this.unScheduleAll()
    SkinBackgroundMgr.inst.createSkinBgRes(this.skinBgCom)
    this.figure.free()
    this.roleSkinPanel.resetUI()
    this.roleGrowUpPanel.resetUI()
    SkinSoundMgr.inst.stopSound()
    RoleBookDefine.clearAllLockAni()
  }

  // --- pages and roles

  private listOf(camp: RoleType): UiRoleListContainerRoleBook {
    return camp === RoleType.GHOST ? this.ghostPage : this.humanPage
  }

  private buttonOf(camp: RoleType): RedPointButton {
    return camp === RoleType.GHOST ? this.btnGhostPage : this.btnHumanPage
  }

  private setLeftRoleList(): void {
    for (const camp of CAMPS) this.listOf(camp).setData(getAllRoleList(camp))
  }

  /**
   * A named role brings its skin from the parameters. Without one, the first role in the list of
   * roleType is taken, with the skin the player uses for it. If no role is found, the human page
   * opens and nothing is selected here.
   */
  private initSetRole({ roleID, skinID, roleType = RoleType.HUMAN }: RoleBookOpenParams): void {
    const role = roleID ? RoleConfig.inst.getTypeData(roleID) : this.listOf(roleType).firstItemData
    const skinId = roleID ? skinID : role && MVCMgr.roleProxy.getRoleInfo(role.id)?.useSkinID
    const camp = role?.type ?? RoleType.HUMAN
    selectPage(this, 'ctrlPage', camp)
    if (role) this.listOf(camp).simulateSelect(role, skinId ? RoleSkinConfig.inst.getTypeData(skinId, false) : null)
    // Both dots are computed first; pageShown then clears the one of the page in view.
    for (const each of CAMPS) this.buttonOf(each).redDot = getRoleTypeRed(each)
    this.pageShown(camp)
  }

  /**
   * Showing a page counts as having seen it: its dot goes out at once and markPageSeen is told.
   * The other camp's dot stays as it is.
   */
  private pageShown(camp: RoleType): void {
    this.buttonOf(camp).redDot = false
    markPageSeen(camp)
    CMD.instance.operlog(camp === RoleType.HUMAN ? LogId.Log_2902 : LogId.Log_2903)
  }

  @Click('btnHumanPage')
  @Click('btnGhostPage')
  onClickPage(): void {
    // Relies on the controller having turned to the clicked page already; its index is read as the
    // camp.
    const camp: RoleType = this.getController('ctrlPage').selectedIndex
    this.listOf(camp).selectRole(0)
    this.pageShown(camp)
  }

  /** A package may lock the buttons while its lists move. */
  private onPageAnimEnd(): void {
    for (const camp of CAMPS) this.buttonOf(camp).touchable = true
  }

  /**
   * A role can arrive without a skin, in which case its default skin is selected. The selection is
   * set before the panels are filled, because onChangeRoleSkin compares against it if the skin
   * panel picks another skin.
   */
  private onSelectRoleChange({ roleTD, skinTD }: Omit<RoleAndSkin, 'skinTD'> & { skinTD?: RoleSkinTypeData | null }): void {
    this.selection = { roleTD, skinTD: skinTD ?? defaultSkinOf(roleTD) }
    this.skillListPanel.setRoleData(roleTD)
    this.informationCom.setData(roleTD)
    // The panel may select the worn skin instead; the window's selection follows it.
    this.roleSkinPanel.setSkinData(roleTD, this.selection.skinTD)
    // Reads the field again, since it may have been replaced meanwhile. If onChangeRoleSkin has
    // already shown that skin, this second pass asks for no second voice.
    this.showSelection(this.selection)
  }

  private onChangeRoleSkin(changed: RoleAndSkin): void {
    // Stops here when the panel reports the skin the window already has, which would only repeat
    // the drawing.
    if (changed.skinTD.id === this.selection?.skinTD.id) return
    this.selection = changed
    this.showSelection(changed)
  }

  private showSelection(selection: RoleAndSkin): void {
    const { roleTD, skinTD } = selection
    selectPage(this, 'isSkinShowC', skinTD.id === roleTD.defaultSkin ? 0 : roleTD.type)
    showSkinBonus(this.attribLabel, skinTD)
    this.onSelectSkinChange(skinTD)
    this.bar.show(selection)
    // selectAgain can bring the same skin here after a server update, and it must not speak each
    // time. With 101 voiced last, another 101 is silent and 102 speaks.
    if (this.voicedSkinId !== skinTD.id) SkinSoundMgr.inst.playSound(skinTD.id, VOICE_DELAY_MS)
    this.voicedSkinId = skinTD.id
  }

  private onSelectSkinChange({ id, bigBgRes }: RoleSkinTypeData): void {
    SkinBackgroundMgr.inst.createSkinBgRes(this.skinBgCom, bigBgRes, bigBgRes)
    this.figure.show(id)
  }

  // --- tabs

  private onOpenRolePropEvent({ type }: { type?: SeletRoleType }): void {
    // The type is one higher than the page: type 3 becomes page 2, the story. A missing type or 0
    // opens the skin tab.
    selectPage(this, 'selectC', (type || SeletRoleType.ROLE_SKIN) - 1)
    this.updateRightArea(true)
  }

  private get tab(): RoleBookSelectType {
    return this.getController('selectC').selectedIndex
  }

  /**
   * first is true only when a tab is opened, not when its data is refreshed, and only the talent
   * panel gets it. The skin tab has no branch, because onSelectRoleChange and onUserDataUpdate
   * fill its panel.
   */
  private updateRightArea(first = false): void {
    const tab = this.tab
    // Any tab but the talents disposes of the unlock animations, even when no role is selected.
    if (tab !== RoleBookSelectType.roleTalent) RoleBookDefine.clearAllLockAni()
    if (!this.selection) return
    const { roleTD, skinTD } = this.selection
    if (tab === RoleBookSelectType.roleAttrib) this.rolePropsPanel.showPropValues(roleTD, skinTD)
    else if (tab === RoleBookSelectType.roleStory) {
      // The votes are asked for here, and what is known already is shown at once; the answer
      // redraws the story through onUpdateRoleStory.
      PlayerHandler.instance.getRolePlotVotes(roleTD.id)
      this.roleStoryPanel.showStoryData(roleTD)
    } else if (tab === RoleBookSelectType.roleTalent) {
      this.roleGrowUpPanel.showGrowUpData(roleTD, first, this.newUnLockTalent)
      // Used up after one showing, so later refreshes pass false.
      this.newUnLockTalent = false
    }
  }

  private openStoryVote({ roleID, showFinger, getReward, canVote }: RoleBookOpenParams): void {
    if (!roleID) return
    const chapters = RoleStoryConfig.inst.getHasOpenStoryList(roleID)
    // firstStoryId counts from 1 and the list from 0, so 3 gives index 2. Without getReward, or
    // when 0 gives -1, anyOf chooses the chapter instead.
    const rewarded = getReward ? this.roleStoryPanel.firstStoryId - 1 : -1
    const chapter = rewarded >= 0 ? chapters[rewarded] : anyOf(chapters)
    // An index past the end yields no chapter, and then nothing opens. With canVote the storyId is
    // 1 whichever chapter was picked, but one must still have been found.
    if (chapter) ModuleMgr.openModule(UIDefine.RoleStory, false, { roleID, storyId: canVote ? 1 : chapter.storyId, showFinger, getReward, canVote })
  }

  // --- changes by the server

  private onRoleDataUpdate(change?: RoleChange): void {
    // The experience screen shows the gain itself, so nothing is shown over it.
    if (change && !ModuleMgr.moduleIsOpen(UIDefine.ExpCard)) void HintMgr.instance.showExpDiff(change.oldInfo, change.info)
    this.selectAgain()
    this.updateRightArea()
  }

  private onRoleDataOutline(): void {
    // selectAgain selects in the list of the role's camp, so the page must show that list.
    selectPage(this, 'ctrlPage', this.selection?.roleTD.type ?? RoleType.HUMAN)
    this.selectAgain()
  }

  /**
   * setData gives the lists new contents, after which the role and skin selected before are
   * selected again. With no selection the lists are only refilled.
   */
  private selectAgain(): void {
    this.setLeftRoleList()
    const shown = this.selection
    if (shown) this.listOf(shown.roleTD.type).simulateSelect(shown.roleTD, shown.skinTD)
  }

  private onUserDataUpdate(): void {
    this.money.updateMoney()
    if (!this.selection) return
    this.bar.show(this.selection)
    this.roleSkinPanel.setSkinData(this.selection.roleTD, this.selection.skinTD)
    // What a talent costs is an item too, and so is the equipment that counts among the attributes. The stories would ask for their votes each time.
    if (this.tab !== RoleBookSelectType.roleStory) this.updateRightArea()
  }

  private onUpdateRoleUpTalent(): void {
    this.updateRightArea()
  }

  /** Doesn't request the votes, because their answer causes this update again. */
  private onUpdateRoleStory(): void {
    // The skin panel is refreshed on every tab, the story panel only while its tab is open.
    this.roleSkinPanel.setRoleStoryData()
    if (this.selection && this.tab === RoleBookSelectType.roleStory) this.roleStoryPanel.showStoryData(this.selection.roleTD)
  }

  /** The figure is shown again, because a battle releases the skeletons of the lobby. */
  private OnExitBattle(moduleId: string): void {
    // MODULE_CLOSED and MODULE_DISPOSED both end up here with a module's id, so modules other than
    // the battle are passed over.
    if (moduleId === UIDefine.BattleModule && this.selection) this.onSelectSkinChange(this.selection.skinTD)
  }

  // --- buttons

  @Click('btnClose')
  onClickClose(): void {
    CMD.instance.operlog(LogId.Log_2901)
    // If HudMain isn't open, it is opened before the book closes, so the player has a screen to
    // return to.
    if (ModuleMgr.moduleIsOpen(UIDefine.HudMain)) ModuleMgr.closeModule(UIDefine.RoleBook)
    else ModuleMgr.syncOpenModule(UIDefine.HudMain).syncCloseModule(UIDefine.RoleBook)
  }

  @Click('btnOpenEquip')
  onOpenEquip(): void {
    const role = this.selection?.roleTD
    if (!role) return
    CMD.instance.operlog(LogId.Log_2906)
    ModuleMgr.openModule(UIDefine.RoleEquip, true, { gotoPage: role.type, gotoRoleId: role.id })
  }
}
