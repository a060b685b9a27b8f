import { BagPage, LogId, LogType, SortType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { EquipModel } from '#models/EquipModel'
import type { OldRoleInfo } from '#models/RoleProxy'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { BagAttachedPicItem } from '#modules/Bag/attach/BagAttachedPicItem'
import { BagAttachedPropItem } from '#modules/Bag/attach/BagAttachedPropItem'
import { BagItemAttachedCom } from '#modules/Bag/attach/BagItemAttachedCom'
import type { BagOpenParams } from '#modules/Bag/BagDefine'
import { actionsOf, entriesOfPage, TAB_NAME_DIC } from '#modules/Bag/BagDefine'
import { bagItemUse } from '#modules/Bag/bagItemUse'
import { ComposeWindow } from '#modules/Bag/ComposeWindow'
import { BagItem } from '#modules/Bag/child/BagItem'
import { ItemDetail } from '#modules/Bag/child/ItemDetail'
import { CMD } from '#net/CMD'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CommConfig } from '#tables/readers/CommConfig'
import { cellsInView } from '#widgets/features/items/cells'
import { ScreenWindow } from '#widgets/features/items/ScreenWindow'
import { HintMgr } from '#widgets/hints/HintMgr'
import { selectPage } from '#widgets/selectPage'

/** Number of cells that are made ahead, over several frames. */
const POOLED_CELLS = 35
/** After a use the buttons pause until another entry is chosen, because the second of two quick taps would use one more, or the next entry. */
const DOUBLE_TAP_MS = 1000

function nextMidnight(): number {
  return ServerTime.instance.getServerDate().setHours(24, 0, 0, 0)
}

function entryToBeginWith({ itemRID, itemID, subTypes }: BagOpenParams): ItemInfo | undefined {
  const bag = MVCMgr.itemProxy
  if (itemRID) return bag.getItemInfoByRid(itemRID)
  const id = itemID || (subTypes && bag.getItemDatasBySubType(subTypes, SortType.INCREASE)[0]?.id)
  return id ? bag.getFirstItemByItemId(id) : undefined
}

/** Everything that the player holds, on four pages. */
export class BagWindow extends ScreenWindow {
  /** It may lie above a room, which needs no lobby. */
  protected override opensLobby = false

  private itemList!: FuiList
  private itemInfoCom!: FuiComponent
  private totalTxt!: FuiObject
  private exchBtn!: FuiComponent

  declare private detail: ItemDetail
  private page: number = BagPage.All
  private entries: readonly ItemInfo[] = []
  private worn: readonly string[] = []
  private selected: ItemInfo | undefined = undefined
  /** The next fill scrolls to the selected entry. */
  private isNewPage = false
  private midnight = 0
  private pausedUntil = 0

  protected override initComponents(): void {
    this.registerComponent('BagItem', BagItem)
    this.registerComponent('ItemAttachedCom', BagItemAttachedCom)
    this.registerComponent('AttachedPropItem', BagAttachedPropItem)
    this.registerComponent('AttachedPicItem', BagAttachedPicItem)
  }

  protected override initView(): void {
    super.initView()
    this.detail = new ItemDetail(this.itemInfoCom, this.exchBtn)
    this.itemList.setVirtual()
    this.itemList.itemRenderer = (index, cell: BagItem) => {
      const item = this.entries[index]
      cell.initView(item)
      cell.setSelected(!!item && item === this.selected)
      cell.setEquipUseState(this.worn)
    }
    this.itemList.onItemClick(({ itemInfo }: BagItem) => {
      SoundMgr.instance.playEffect(SoundEnum.buttonSound)
      if (!itemInfo) return
      this.pausedUntil = 0
      this.switchSelected(itemInfo)
    })
  }

  override onStartUp(params: BagOpenParams = {}): void {
    this.midnight = nextMidnight()
    this.onSetTab(params.gotoPage || BagPage.All, entryToBeginWith(params))
    if (params.openCompose) this.scheduleOnce(() => this.openComposeWin(params.subTypes?.[0] ?? 0))
  }

  override onHide(): void {
    super.onHide()
    this.itemList.numItems = 0
    this.selected = undefined
  }

  override dispose(): void {
    if (!this.isDisposed) this.itemList?.removeChildrenToCommPool()
    super.dispose()
  }

  // --- the list

  private onSetTab(page: number, selected?: ItemInfo): void {
    CMD.instance.operlog(LogId.Log_3002, LogType.OutBattle, [TAB_NAME_DIC[page] ?? '分页名称未配置！'])
    this.page = page
    this.selected = selected
    this.isNewPage = true
    this.pausedUntil = 0
    selectPage(this, 'tab', page)
    selectPage(this, 'info', 0)
    this.onBagUpdate()
  }

  onBagUpdate(): void {
    this.entries = entriesOfPage(this.page)
    this.worn = EquipModel.inst.getEquippedRidList()
    this.showTotal()
    const cells = Math.max(cellsInView(this.itemList, Math.ceil), this.entries.length)
    this.itemList.asyncNumItems(cells, POOLED_CELLS, () => this.setSelectedItem())
  }

  $ITEM_DATA_UPDATE = this.onBagUpdate
  $ROOM_UPDATE_SELECT_ITEMS = this.onBagUpdate

  private showTotal(): void {
    this.totalTxt.text = `${MVCMgr.itemProxy.itemList.length}/${CommConfig.inst.bagMaxSize}`
  }

  /** A recharge, to which the bag's money bar leads, may have brought a VIP level with more room. */
  override $USER_DATA_UPDATE(): void {
    super.$USER_DATA_UPDATE()
    this.showTotal()
  }

  /** By its record id: after a reconnect the bag has new objects. */
  private setSelectedItem(): void {
    let index = this.entries.findIndex(({ rid }) => rid === this.selected?.rid)
    if (this.isNewPage) this.itemList.scrollToView(Math.max(0, index))
    else if (index < 0) index = this.itemList.firstInView
    this.isNewPage = false
    this.switchSelected(this.entries[index] ?? this.entries[0])
  }

  private switchSelected(item: ItemInfo | undefined): void {
    this.selected = item
    for (const cell of this.itemList.children as BagItem[]) cell.setSelected(!!item && cell.itemInfo === item)
    selectPage(this, 'info', !!item)
    if (!item) return
    selectPage(this, 'op', actionsOf(item))
    this.detail.show(item)
  }

  onRoleChanged(change?: { info?: RoleInfo; oldInfo?: OldRoleInfo }): void {
    this.onBagUpdate()
    const isShownElsewhere = ModuleMgr.moduleIsOpen(UIDefine.ExpCard) || ModuleMgr.moduleIsOpen(UIDefine.RoleLevelImprovement)
    if (!isShownElsewhere) HintMgr.instance.showExpDiff(change?.oldInfo, change?.info)
  }

  $ROLE_DATA_ADD = this.onRoleChanged
  $ROLE_DATA_UPDATE = this.onRoleChanged

  /** Things expire with the day. */
  $UPDATE_SERVER_TIME(): void {
    if (ServerTime.instance.getServerDateValue() < this.midnight) return
    this.midnight = nextMidnight()
    this.onBagUpdate()
  }

  // --- buttons

  @Click('backBtn')
  onBack(): void {
    this.closeWindow()
  }

  @Click('tabAllBtn')
  onAllTab(): void {
    this.onSetTab(BagPage.All)
  }

  @Click('tabFiveEleBtn')
  onHumanTab(): void {
    this.onSetTab(2)
  }

  @Click('tabJudgeBtn')
  onGhostTab(): void {
    this.onSetTab(3)
  }

  @Click('tabOtherBtn')
  onOtherTab(): void {
    this.onSetTab(4)
  }

  @Click('composeBtn')
  onCompose(): void {
    if (this.actionItem) this.openComposeWin(this.actionItem.itemTypeData.subType)
  }

  @Click('sellBtn')
  onSell(): void {
    if (this.actionItem) ModuleMgr.openModule(UIDefine.ItemSell, false, this.actionItem)
  }

  @Click('updateBtn')
  onUpgrade(): void {
    const item = this.actionItem
    if (!item) return
    CMD.instance.operlog(LogId.Log_3007)
    ModuleMgr.openModule(UIDefine.ItemUpdate, false, { rid: item.rid })
  }

  @Click('useBtn')
  @Click('useBtn2')
  @Click('useBtn3')
  @Click('exchBtn')
  onUse(): void {
    const item = this.actionItem
    if (!item || CMD.instance.isSpending()) return
    CMD.instance.operlog(LogId.Log_3006)
    void this.guarded('use', () => bagItemUse(item))
    // Not if that has only opened a screen or a question.
    if (CMD.instance.isSpending()) this.pausedUntil = now() + DOUBLE_TAP_MS
  }

  /** What the buttons act on; nothing while an item is being used, or just after that. */
  private get actionItem(): ItemInfo | undefined {
    if (this.isUnderWay('use') || now() < this.pausedUntil) return undefined
    return this.selected && MVCMgr.itemProxy.getItemInfoByRid(this.selected.rid)
  }

  private openComposeWin(subType: number): void {
    CMD.instance.operlog(LogId.Log_3011)
    const itemInfo = this.selected?.itemTypeData.subType === subType ? this.selected : undefined
    this.moduleMediator.openModuleWindow(ComposeWindow, 'ComposeUI', { showLoading: true, startArgs: [{ itemInfo, subType }] })
  }
}
