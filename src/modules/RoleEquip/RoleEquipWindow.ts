/*
 * Runs the equipment screen: two camp lists, the chosen role's slots, score, books and gift
 * button. Opening goes from `onStartUp`, which keeps the parameters and fills both lists, to
 * `onOpen`, which picks camp and role from them. The pick comes back as an event on the shared
 * `RoleEquipDefine.bus`, and `showRole` then fills the panels. `camp` and `roleID` hold what is on
 * screen, and the `$` handlers redraw from them when data changes. Slot and bag work is left to
 * `SlotEditor`, which listens on the same bus.
 */
import { EquipTipsScreen, LogId, RoleType } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { EquipModel } from '#models/EquipModel'
import type { OldRoleInfo } from '#models/RoleProxy'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { RoleEquipDefine } from '#modules/RoleEquip/comm/RoleEquipDefine'
import { RoleEquipEvent } from '#modules/RoleEquip/comm/RoleEquipEvent'
import { UiEquipDescItem } from '#modules/RoleEquip/components/UiEquipDescItem'
import { UiEquipExpBook } from '#modules/RoleEquip/components/UiEquipExpBook'
import { UiEquipFinishDegree } from '#modules/RoleEquip/components/UiEquipFinishDegree'
import { UiEquipsBagPanel } from '#modules/RoleEquip/components/UiEquipsBagPanel'
import { UiEquipsEffectPanel } from '#modules/RoleEquip/components/UiEquipsEffectPanel'
import { UiRoleListContainer } from '#modules/RoleEquip/components/UiRoleListContainer'
import { UiRoleListItem } from '#modules/RoleEquip/components/UiRoleListItem'
import type { SlotKind } from '#modules/RoleEquip/components/UiSlotPanel'
import { UiSlotPanel } from '#modules/RoleEquip/components/UiSlotPanel'
import { SlotEditor } from '#modules/RoleEquip/SlotEditor'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { ItemTipsMgr } from '#widgets/cells/ItemTipsMgr'
import { EquipSlot } from '#widgets/features/items/EquipSlot'
import { ownsGhost } from '#widgets/features/items/equipment'
import { RoleGiftButton } from '#widgets/features/items/giftBags'
import { ScreenWindow } from '#widgets/features/items/ScreenWindow'
import { SLOT_NAMES } from '#widgets/features/items/SlotBoard'
import { showRoleName } from '#widgets/features/items/showRoleName'
import { ownedRoles } from '#widgets/features/roles/roleFacts'
import { HintMgr } from '#widgets/hints/HintMgr'
import { RedPointButton } from '#widgets/marks/RedPointButton'
import { selectPage } from '#widgets/selectPage'

export interface RoleEquipOpenParams {
  /** The camp to show, unless the player owns the role of `gotoRoleId`. */
  gotoPage?: number
  gotoRoleId?: number
  /** Which slot is chosen at first. */
  soltType?: SlotKind
  /** A slot that has just opened. */
  soltTD?: { id: number } | null
  /** 1: opened by the lobby's button. Then the first visit shows the introduction, unless `autoShowTips` is set. */
  openType?: number
  autoShowTips?: number
}

const CHILD_CLASSES = {
  btnHumanPage: RedPointButton,
  btnGhostPage: RedPointButton,
  humanPage: UiRoleListContainer,
  ghostPage: UiRoleListContainer,
  roleList: UiRoleListItem,
  slotPanel: UiSlotPanel,
  expCom: UiEquipExpBook,
  equipBagPanel: UiEquipsBagPanel,
  equipList: UiEquipDescItem,
  equipsEffectPanel: UiEquipsEffectPanel,
}

/** Shows the player's roles with their equipment, and changes it. */
export class RoleEquipWindow extends ScreenWindow {
  private humanPage!: UiRoleListContainer
  private ghostPage!: UiRoleListContainer
  private btnHumanPage!: RedPointButton
  private btnGhostPage!: RedPointButton
  private bgLoader!: FuiLoader
  private roleNameImg!: FuiComponent
  private slotPanel!: UiSlotPanel
  private equipsEffectPanel!: UiEquipsEffectPanel
  private expCom!: UiEquipExpBook
  private btnGift!: FuiComponent

  /**
   * `declare` emits no field, so these three are absent until `initView` sets them. That's why
   * `dispose` calls `score` optionally.
   */
  declare private editor: SlotEditor
  declare private score: UiEquipFinishDegree
  declare private gift: RoleGiftButton
  /**
   * After opening, this is cut down to the camp and the wanted role, so that `onOpen` can run
   * again without repeating one-time effects.
   */
  private params: RoleEquipOpenParams = {}
  private camp = RoleType.HUMAN
  /**
   * 0 until a role has been shown; `role` looks the record up by this id.
   */
  private roleID = 0

  protected override initComponents(): void {
    for (const [child, type] of Object.entries(CHILD_CLASSES)) this.registerChild(child, type)
    // The slots lie inside `slotPanel`, so they are registered by path and not through the table
    // above.
    for (const slot of SLOT_NAMES) this.registerChild(`slotPanel/${slot}`, EquipSlot)
  }

  protected override initView(): void {
    super.initView()
    this.editor = new SlotEditor(this.contentPane!)
    this.gift = new RoleGiftButton(this.btnGift)
    // Not bound by its name, which its inner loader has too.
    this.score = new UiEquipFinishDegree(this.getComponent('finishDegree'))
    RoleEquipDefine.bus.addEventListener(RoleEquipEvent.ON_SELECT_ROLE_CHANGED, this.showRole, this)
    RoleEquipDefine.bus.addEventListener(RoleEquipEvent.ON_ROLE_LIST_ANIM_END, this.onPageAnimEnd, this)
    // Receives the taps that bubble up to the window. The editor's own buttons stop theirs,
    // otherwise a tap on them would also count as a tap elsewhere.
    this.onClick((event: FuiEvent) => this.editor.onUnhandledTap(event.initiator))
  }

  protected override AdaptAfter(): void {
    this.humanPage.adjustLeftBtnadapt()
    this.ghostPage.adjustLeftBtnadapt()
    this.bgLoader.component?.setSize(this.width, this.height)
  }

  override onStartUp(params?: RoleEquipOpenParams): void {
    // Copied, so a missing argument becomes an empty object and the caller's object isn't kept.
    this.params = { ...params }
    // The lists must be filled before `onOpen`, because `showCamp` searches them for the wanted
    // role.
    this.listRoles()
  }

  override show(): void {
    super.show()
    const { openType, autoShowTips } = this.params
    if (openType === 1 && !autoShowTips && !GlobalDefine.getFrontFlag(FrontIndexDefine.firstOpenEquipIndex)) ModuleMgr.openModule(UIDefine.EquipTips)
  }

  /** Shows the requested role, or the last played one. */
  onOpen(): void {
    const { gotoPage, gotoRoleId, soltTD } = this.params
    // A role id wins. A page without a role gives 0, which leads to the first role of that camp,
    // and with neither the last played role is taken.
    const wanted = gotoRoleId || (gotoPage ? 0 : GlobalValue.userInfo.lastRoleId?.roleID) || 0
    const role = MVCMgr.roleProxy.getRoleInfo(wanted)
    // An owned role decides the camp itself: with a human page requested but the id of an owned
    // ghost, the ghosts are shown.
    const camp = role?.hasRole ? role.type : gotoPage
    // `checkGhost` runs just when ghosts are wanted, so its notice doesn't appear on other
    // openings. If no ghost is owned, the human page is shown instead.
    this.showCamp(camp === RoleType.GHOST && this.checkGhost() ? RoleType.GHOST : RoleType.HUMAN, wanted)
    if (soltTD) this.slotPanel.playUnLockAni(soltTD.id)
    // Drops the slot choice, the unlocked slot and the open type. Roles selected from here on get
    // no preset slot, and a second `onOpen` doesn't replay the unlock animation.
    this.params = { gotoPage: this.camp, gotoRoleId: wanted }
  }

  override onHide(): void {
    super.onHide()
    // The tips belong to a shared manager and not to this window, so they are hidden explicitly.
    ItemTipsMgr.getInstance().hideItemTips()
    this.slotPanel.endUnLockAni()
  }

  // --- camps and roles

  private get role(): RoleInfo | undefined {
    // Looked up at each read, so handlers work on the proxy's current record and not on one
    // remembered from the selection.
    return MVCMgr.roleProxy.getRoleInfo(this.roleID)
  }

  private listRoles(): void {
    this.humanPage.setData(ownedRoles(RoleType.HUMAN))
    this.ghostPage.setData(ownedRoles(RoleType.GHOST))
    // Comes last because the dots are worked out from the lists just set.
    this.showRedDots()
  }

  private showRedDots(): void {
    for (const [button, list] of [
      [this.btnHumanPage, this.humanPage],
      [this.btnGhostPage, this.ghostPage],
    ] as const) {
      // A camp's button is marked as soon as one of its listed roles has a new slot.
      button.redDot = list.dataList.some((role) => role.useNewSlot)
      list.updateRoleRed()
    }
  }

  /**
   * Not a pure check: without a ghost it also opens the notice.
   */
  private checkGhost(): boolean {
    if (!ownsGhost()) ModuleMgr.openModule(UIDefine.NoGhost)
    return ownsGhost()
  }

  private showCamp(camp: RoleType, roleID?: number): void {
    this.camp = camp
    selectPage(this, 'ctrlPage', camp)
    selectPage(this.btnGift, 'ctrlPage', camp)
    const list = camp === RoleType.HUMAN ? this.humanPage : this.ghostPage
    const index = list.dataList.findIndex(({ id }) => id === roleID)
    // An id that is missing from the list gives index -1, which becomes 0, the first role.
    // Switching camps passes no id and so lands there too.
    list.selectRole(Math.max(0, index), true)
  }

  /** Both buttons switch to the other camp. */
  @Click('btnHumanPage')
  @Click('btnGhostPage')
  onSwitchCamp(): void {
    const toGhosts = this.camp === RoleType.HUMAN
    if (toGhosts && !this.checkGhost()) {
      // `camp` is still HUMAN after a refused switch; setting the controller again keeps both in
      // agreement.
      selectPage(this, 'ctrlPage', RoleType.HUMAN)
      return
    }
    // Logged after the check, so refused switches leave no entry.
    CMD.instance.operlog(toGhosts ? LogId.Log_3102 : LogId.Log_3101)
    this.showCamp(toGhosts ? RoleType.GHOST : RoleType.HUMAN)
  }

  /** A package may lock the buttons while its lists move. */
  private onPageAnimEnd(): void {
    for (const button of [this.btnHumanPage, this.btnGhostPage]) button.touchable = true
  }

  private showRole(role: RoleInfo): void {
    const row = role.typeData
    // Leaves before `roleID` changes, so a role without a name image doesn't replace the one on
    // screen.
    if (!row?.nameRes) return
    this.roleID = role.id
    selectPage(this, 'ctrlRoleType', row.type)
    showRoleName(this.roleNameImg, row)
    this.showScore(role)
    this.editor.showRole(role, this.params.soltType)
    this.gift.offer(role.id)
    this.expCom.setExpBookData(role)
    // The same flag lights the camp button's dot, so showing the role is what clears the mark.
    if (role.useNewSlot) ItemHandler.instance.resetNewSlot(row.id)
  }

  private showScore(role: RoleInfo, before?: OldRoleInfo): void {
    // The effect panel is hidden while the bag is open. That state, or an open upgrade window, is
    // passed on to the score as not visible.
    const isVisible = this.equipsEffectPanel.visible && !ModuleMgr.moduleIsOpen(UIDefine.ItemUpdate)
    this.equipsEffectPanel.setData(EquipModel.inst.getAllDivDescByRole(role.id, true))
    // With the earlier state the score is updated from old to new; without it the value is simply
    // set.
    if (before) this.score.updateFinishDegreeData(role, before, isVisible)
    else this.score.setFinishDegreeData(role)
  }

  // --- changes

  $ITEM_DATA_UPDATE(): void {
    const role = this.role
    // The dots concern all listed roles, so they are refreshed even if no role is shown yet.
    this.showRedDots()
    if (!role) return
    this.expCom.setExpBookData(role)
    this.editor.refresh(role)
    this.showScore(role)
  }

  $ROLE_DATA_UPDATE(change?: { info?: RoleInfo; oldInfo?: OldRoleInfo }): void {
    const { info, oldInfo } = change ?? {}
    // Both states are needed to compare. Going from 120 to 150 experience at the same level counts
    // as growth, a change of other fields doesn't.
    const hasGrown = !!info && !!oldInfo && (info.level !== oldInfo.level || info.exp !== oldInfo.exp)
    // Done before the general refresh, which reads the dots from these lists.
    if (hasGrown) this.listRoles()
    this.$ITEM_DATA_UPDATE()
    // The hint is left out while the experience card window is open.
    if (hasGrown && !ModuleMgr.moduleIsOpen(UIDefine.ExpCard)) HintMgr.instance.showExpDiff(oldInfo, info)
  }

  $ROLE_EQUIP_FIGHTING(changes?: Record<number, { oldInfo: OldRoleInfo } | undefined>): void {
    // `changes` is keyed by role id. If the shown role has no entry, its score is set without a
    // comparison.
    if (this.role) this.showScore(this.role, changes?.[this.roleID]?.oldInfo)
  }

  /** Called when the player has lost a role that he had for a limited time. */
  $ROLE_DATA_OUTLINE(): void {
    this.listRoles()
    // Works from the reduced parameters. If the wanted role is the lost one, `hasRole` no longer
    // holds, so the stored camp decides and its first remaining role is selected.
    this.onOpen()
  }

  @Click('btnClose')
  onCloseClick(): void {
    this.closeWindow()
  }

  @Click('btnRule')
  onRule(): void {
    ModuleMgr.openModule(UIDefine.EquipTips, true, { type: EquipTipsScreen.RULES })
  }

  @Click('btnSkill')
  onSkill(): void {
    const roleTD = this.role?.typeData
    if (roleTD) ModuleMgr.openModule(UIDefine.RoleSkillDesc, true, { roleTD })
  }

  override dispose(): void {
    this.score?.stop()
    RoleEquipDefine.resetData()
    // The module can outlive this window and make a new one.
    RoleEquipDefine.bus.removeAll()
    // `removeAll` also drops the listeners of `SlotEditor`, which has no clean-up of its own.
    super.dispose()
  }
}
