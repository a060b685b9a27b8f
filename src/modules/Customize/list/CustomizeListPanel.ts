/*
 * Lists the entries of one customize kind and runs the actions of the selected one. updateData()
 * rebuilds the list: table rows become CustomizeData, get sorted, fill pooled items, and the first
 * is selected. updateView() only redraws the items that are there. Clicks and selectById() both
 * end in onClickListItem(), which refreshes the detail and then calls onListItemSelected. The
 * kind, camp, role and item are plain state that updateData() reads, so they have to be set before
 * it runs.
 */
import { DebugValue } from '#common/DebugValue'
import { CustomizeType, LogId, RoleType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { Toasts } from '#framework/ui/Toasts'
import type { EntryRow, RoleChoice } from '#modules/Customize/CustomizeData'
import { CustomizeData, compareEntries, isRandomOn, isSlotKind } from '#modules/Customize/CustomizeData'
import type { CustomizeListItem } from '#modules/Customize/list/CustomizeListItem'
import { askToCombine, combine, useCard, useEntry } from '#modules/Customize/list/entryActions'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { FuiTextInput } from '#platform/ui/FuiTextInput'
import { CustomizeHandler } from '#session/handlers/CustomizeHandler'
import { CustomizeConfig } from '#tables/readers/CustomizeConfig'
import { HallwayFxConfig } from '#tables/readers/HallwayFxConfig'
import { HonorTipConfig } from '#tables/readers/HonorTipConfig'
import { ItemFxConfig } from '#tables/readers/ItemFxConfig'
import { KnockoutFxConfig } from '#tables/readers/KnockoutFxConfig'
import { MoveFxConfig } from '#tables/readers/MoveFxConfig'
import { ReviveFxConfig } from '#tables/readers/ReviveFxConfig'
import { SprayPaintConfig } from '#tables/readers/SprayPaintConfig'
import { StickerConfig } from '#tables/readers/StickerConfig'
import { addTypedAmount } from '#widgets/features/profile/debugItems'
import type { WayToGet } from '#widgets/features/profile/goToGet'
import { goToGet } from '#widgets/features/profile/goToGet'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** The role, item or camp whose entries are listed. */
interface Subject {
  roleId: number
  itemId: number
  roleType: RoleType
}

/**
 * Each kind takes from the subject just the key it depends on, and the last three list the same
 * rows for any subject. The Record type is complete, so a new CustomizeType won't compile until it
 * has a source here.
 */
const CANDIDATES: Record<CustomizeType, (subject: Subject) => readonly EntryRow[]> = {
  [CustomizeType.moveFx]: ({ roleId }) => MoveFxConfig.inst.getByRole(roleId),
  [CustomizeType.itemFx]: ({ itemId }) => ItemFxConfig.inst.getByItemSubId(itemId),
  [CustomizeType.hallwayFx]: ({ roleId }) => HallwayFxConfig.inst.getByRole(roleId),
  [CustomizeType.honorTip]: ({ roleId }) => HonorTipConfig.inst.getByRole(roleId),
  [CustomizeType.sticker]: ({ roleType }) => StickerConfig.inst.getCustomizeList(roleType),
  [CustomizeType.reviveFx]: () => ReviveFxConfig.inst.getAll(),
  [CustomizeType.knockoutFx]: () => KnockoutFxConfig.inst.getAll(),
  [CustomizeType.sprayPaint]: () => SprayPaintConfig.inst.getAll(),
}

/** The page of "canCombine" for an entry whose card is in the bag. */
const BY_CARD = 2

/** The actions of an entry exclude each other. */
function requestFor({ customizeType, id, selectedRoleId }: CustomizeData): string {
  // Use, card and combine share this key for the same entry and role. Kind 2, id 301 and role 12
  // give "2/301/12".
  return `${customizeType}/${id}/${selectedRoleId}`
}

/** The entries of the kind that is shown, and the buttons for the selected one. */
export class CustomizeListPanel extends MyFuiComponent {
  customizeType = CustomizeType.moveFx
  /** The camp whose stickers are listed. */
  roleType = RoleType.HUMAN
  /**
   * Null while the list is being rebuilt, and afterwards too if it has no entries.
   */
  selectedItem: CustomizeListItem | null = null
  /** Called when another entry is selected. */
  onListItemSelected: ((item: CustomizeListItem) => void) | null = null

  private lst!: FuiList
  private txtHasNum!: FuiTextField
  private txtName!: FuiTextField
  private btnRandom!: FuiButton
  private dbgTxt!: FuiTextField
  private dbgInput!: FuiTextInput

  private roleId = 0
  private skinId = 0
  private itemId = 0

  override onConstruct(): void {
    super.onConstruct()
    this.lst.onItemClick(this.onClickListItem, this)
  }

  get selectedData(): CustomizeData | undefined {
    return this.selectedItem?.customizeData
  }

  private get items(): readonly CustomizeListItem[] {
    return this.lst.children as CustomizeListItem[]
  }

  onRoleChanged({ roleId, skinId }: RoleChoice): void {
    // A repeated choice keeps the list and the selection. A new skin of the same role does
    // rebuild, though the rows don't depend on it: the selection that follows calls
    // onListItemSelected again.
    if (roleId === this.roleId && skinId === this.skinId) return
    this.roleId = roleId
    this.skinId = skinId
    this.updateData()
  }

  onItemChanged(itemId: number): void {
    if (itemId === this.itemId) return
    this.itemId = itemId
    this.updateData()
  }

  /** Lists anew, and selects the first entry. */
  updateData(): void {
    const { customizeType: kind, roleType, roleId, itemId } = this
    // Only an explicit 0 hides a row; a row without the field is listed.
    const rows = CANDIDATES[kind]({ roleId, itemId, roleType }).filter((row) => row.isShow !== 0)
    // Sorting in place is fine here, as filter and map have already made new arrays and the
    // table's own order stays untouched.
    const entries = rows.map((row) => new CustomizeData(kind, row, roleId)).sort(compareEntries)
    this.btnRandom.selected = isRandomOn(kind)
    selectPage(this, 'allowRandom', !!CustomizeConfig.inst.getTypeData(kind)?.allowRandom)
    selectPage(this, 'debug', DebugValue.isDebugOnUI)
    // Has to be cleared before the items are reused. The pool may hand out the same object for the
    // new first entry, and onClickListItem() would then return early and leave the old detail.
    this.selectedItem = null
    this.lst.clearSelection()
    this.lst.returnAllToPool()
    for (const [position, entry] of entries.entries()) (this.lst.addFromPool() as CustomizeListItem).show(entry, position)
    this.showCount()
    // With no entries nothing is selected, so the detail keeps its last content and
    // onListItemSelected isn't called.
    if (entries.length > 0) this.selectById(entries[0].id)
  }

  /** Updates the entries without changing their order or the selection. */
  updateView(): void {
    for (const item of this.items) item.updateView()
    this.showCount()
    this.updateDetail()
  }

  private showCount(): void {
    const owned = this.items.filter(({ customizeData }) => customizeData.isOwned)
    this.txtHasNum.setVar('count', owned.length).setVar('total', this.items.length).flushVars()
  }

  selectById(id: number): void {
    // The conversion lets an id that arrives as a string at run time match as well. An id that
    // isn't listed leaves the selection alone.
    const index = this.items.findIndex(({ customizeData }) => customizeData.id === Number(id))
    if (index < 0) return
    this.lst.selectedIndex = index
    this.lst.scrollToView(index)
    // Calls the handler directly, so that a selection made in code has the same effects as a
    // click.
    this.onClickListItem(this.items[index])
  }

  onClickListItem(item: CustomizeListItem): void {
    // A second click on the selected item neither replays the detail transition nor restarts
    // anything in the listener.
    if (item === this.selectedItem) return
    // Set before the two calls below, because updateDetail() reads the entry through selectedData.
    this.selectedItem = item
    this.updateDetail()
    this.onListItemSelected?.(item)
  }

  private updateDetail(): void {
    const entry = this.selectedData
    if (!entry) return
    const { id, name, materialId, materialRequire, materialTypeData: material } = entry.typeData
    this.txtName.text = name
    selectPage(this, 'isLocked', !entry.isOwned)
    // Slot kinds take the "isUsing" page whether or not the entry is in use.
    selectPage(this, 'isUsing', entry.isUsing || isSlotKind(this.customizeType))
    selectPageIfThere(this, 'bySlots', isSlotKind(this.customizeType))
    selectPage(this, 'isRandom', this.btnRandom.selected)
    selectPage(this, 'allowCombine', !!materialId)
    // Page 0 means it can't be combined, 1 that it can, and 2 that a card is in the bag. The card
    // wins if both hold.
    selectPage(this, 'canCombine', entry.hasCard ? BY_CARD : Number(entry.canCombine))
    selectPage(this, 'canGo2Get', entry.canGo2Get)
    this.getTransition('showDetail').play()
    // Being selected counts as seen. updateView() comes through here as well, so an entry that
    // turns new while selected loses its dot at once.
    this.selectedItem?.clearRedDotTip()
    this.dbgTxt.text = `${id} ${name}${material ? `\n材料：${material.id} ${material.name}(${entry.materialHeld}/${materialRequire})` : ''}`
  }

  // --- buttons

  private run(action: (entry: CustomizeData) => Promise<unknown>, entry = this.selectedData): void {
    // The default is read at the time of the call. A caller that has waited for the player must
    // pass the entry it started with; without an entry nothing runs.
    if (entry) void this.guarded(requestFor(entry), () => action(entry))
  }

  @Click('btnUse')
  onUse(): void {
    this.run(useEntry)
  }

  @Click('btnUseItem')
  onUseItem(): void {
    this.run(useCard)
  }

  @Click('btnCombine')
  onCombine(): void {
    const entry = this.selectedData
    // Doesn't ask while a request for the same entry is under way. The callback holds on to the
    // entry, so confirming combines the one that was asked about even if the selection has changed
    // meanwhile.
    if (entry && !this.isUnderWay(requestFor(entry))) askToCombine(entry, () => this.run(combine, entry))
  }

  @Click('btnGo2Get')
  onGo2Get(): void {
    if (!this.selectedData) return
    CMD.instance.operlog(LogId.Log_3902)
    goToGet(this.selectedData.typeData.go2GetArgs as WayToGet | null)
  }

  @Click('btnRandom')
  onBtnRandomClick(): void {
    const { btnRandom: toggle } = this
    // Locked until the answer arrives, so a second switch can't be sent while the first is
    // pending.
    toggle.touchable = false
    CMD.instance.operlog(LogId.Log_3904)
    CustomizeHandler.inst.setRandomCustomizes(this.customizeType, toggle.selected, (reply) => {
      // The panel may be gone by the time the answer comes, and its children mustn't be touched
      // then.
      if (this.isDisposed) return
      toggle.touchable = true
      // On refusal the button returns to the stored setting. The redraw below is needed either
      // way, since the items' marks for the entry in use depend on random choice.
      if (!isAccepted(reply)) toggle.selected = isRandomOn(this.customizeType)
      this.updateView()
    })
  }

  // --- for testers

  @Click('dbgBtnAddMaterial')
  dbgAddMaterial(): void {
    const materialId = this.selectedData?.typeData.materialId
    // The toast is for a selected entry without a material; with nothing selected the button does
    // nothing.
    if (materialId) addTypedAmount(materialId, this.dbgInput.text)
    else if (this.selectedData) Toasts.show('未配置对应合成材料')
  }

  @Click('dbgBtnAddCustomize')
  dbgAddCustomize(): void {
    if (this.selectedData) CMD.instance.GMFunc({ methods: 'addCustomize', customizeType: this.customizeType, customizeID: this.selectedData.id })
  }
}
