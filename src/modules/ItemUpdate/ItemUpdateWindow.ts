import { anyOf } from '#common/ArrayUtil'
import { ItemQuality, LogId } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askWithTick } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { EquipModel } from '#models/EquipModel'
import type { OldRoleInfo } from '#models/RoleProxy'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { canAfford, offerMore } from '#models/wallet'
import { ItemUpdateFinishDegree } from '#modules/ItemUpdate/child/ItemUpdateFinishDegree'
import { ItemUpdatePanel } from '#modules/ItemUpdate/child/ItemUpdatePanel'
import { previewOf, segmentsOf } from '#modules/ItemUpdate/levels'
import { Materials } from '#modules/ItemUpdate/Materials'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { EquipLeveUp } from '#session/handlers/ItemHandler'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { isHumanEquip } from '#widgets/cells/equipShapes'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { cellsInView } from '#widgets/features/items/cells'
import { campOfEquip } from '#widgets/features/items/equipment'
import { RoleGiftButton } from '#widgets/features/items/giftBags'
import { ScreenWindow } from '#widgets/features/items/ScreenWindow'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export interface ItemUpdateOpenParams {
  rid: string
  /** The role whose slot has opened the window. */
  roleID?: number
}

/** From this level on a piece has entries. A window announces the level, and the player has to confirm before he uses up such a piece. */
const ENTRY_LEVEL = 4

/** The package decides which levels have a tab. "btn0" is for all. */
const LEVEL_TAB = /^btn\d$/

/** Upgrades a piece of equipment by using up other pieces and cards. */
export class ItemUpdateWindow extends ScreenWindow {
  /** Opened from the bag or from a role's equipment, which are still there. */
  protected override opensLobby = false

  private itemList!: FuiList
  private itemUpdateCom!: ItemUpdatePanel
  private degreeBox!: FuiComponent
  private btnGift!: FuiComponent

  declare private gift: RoleGiftButton
  private degree: ItemUpdateFinishDegree | undefined = undefined
  /** The `rid` of the last piece that was fed, by the row that it had then. A report tells only this row, and can come when another piece is shown. */
  private readonly fedPieces = new Map<number, string>()
  private params: Partial<ItemUpdateOpenParams> = {}
  private levelFilter = 0
  private materials = new Materials(undefined)
  private worn: readonly string[] = []
  /** A worn piece that the player has tapped, but has not yet confirmed as material. */
  private awaitsConfirmation: ItemInfo | undefined = undefined

  protected override initComponents(): void {
    this.registerChild('itemUpdateCom', ItemUpdatePanel)
    this.registerComponent('finishDegree', ItemUpdateFinishDegree)
  }

  protected override initView(): void {
    super.initView()
    this.gift = new RoleGiftButton(this.btnGift)
    for (const button of this.controls.children) {
      if (LEVEL_TAB.test(button.name)) button.onClick(() => this.showMaterials(Number(button.name.slice(3))))
    }
    this.degreeBox.touchable = false
    this.itemList.setVirtual()
    if (this.itemList.scrollPane) this.itemList.scrollPane.bounceBack = false
    this.itemList.defaultItem = MVCMgr.itemProxy.itemResUrl
    this.itemList.itemRenderer = (index, box: ItemBox) => this.renderCell(box, this.materials.candidates[index])
    this.itemList.onItemClick(({ itemInfo }: ItemBox) => {
      SoundMgr.instance.playEffect(SoundEnum.buttonSound)
      if (itemInfo) this.onMaterialTap(itemInfo)
    })
  }

  override onStartUp(params?: ItemUpdateOpenParams): void {
    this.params = params ?? {}
    this.degree?.reset()
    this.itemUpdateCom.unScheduleAll()
    this.controls.touchable = true
    // Later the tabs turn the page themselves; only the package knows which page has which level.
    selectPage(this.controls, 'btnSelectC', 0)
    this.showMaterials(0)
  }

  /** Some packages have a part of this name inside the screen. */
  protected override get controls(): FuiComponent {
    return this.findChildRecursive('uiCom') ?? super.controls
  }

  private get item(): ItemInfo | undefined {
    return MVCMgr.itemProxy.getItemInfoByRid(this.params.rid ?? '')
  }

  private get cost(): number {
    return Number(CommConfig.inst.getTypeData('feedOneEuipNeedNum')?.value) * this.materials.chosen.length
  }

  // --- showing

  private showMaterials(level: number): void {
    this.levelFilter = level
    this.refresh(false)
  }

  /** Clears the chosen materials. `keepsBar`: doesn't change the bar and "state", because an animation follows. */
  private refresh(keepsBar: boolean): void {
    const item = this.item
    if (!item) return
    const { subType, quality, owner } = item.itemTypeData
    this.materials = new Materials(item, this.levelFilter)
    this.worn = EquipModel.inst.getEquippedRidList()
    selectPageIfThere(this.controls, 'tab', subType)
    if (!keepsBar) selectPage(this.controls, 'state', quality === ItemQuality.Orange)
    selectPage(this.btnGift, 'ctrlPage', campOfEquip(subType))
    this.gift.offer(this.params.roleID || owner || lastRoleFor(item))
    this.itemUpdateCom.showItem(item, keepsBar)
    this.itemList.scrollPane?.scrollToTop()
    this.showChoice()
  }

  private showChoice(): void {
    this.itemList.numItems = Math.max(cellsInView(this.itemList), this.materials.candidates.length)
    if (this.item) this.itemUpdateCom.showPreview(previewOf(this.item, this.materials.chosen), this.cost)
  }

  private renderCell(box: ItemBox, item: ItemInfo | undefined): void {
    box.initView(item, 1)
    box.setShowTips(true, 1)
    box.setEquipUseState(this.worn)
    if (!item) return
    box.setNum(this.materials.countOf(item))
    box.setSelected(this.materials.has(item))
  }

  $ITEM_DATA_UPDATE(): void {
    this.refresh(true)
  }

  $CLIENT_POMELO_RECONET_SUCCESS(): void {
    this.refresh(false)
  }

  override $USER_DATA_UPDATE(): void {
    super.$USER_DATA_UPDATE()
    this.showChoice()
  }

  // --- choosing

  private onMaterialTap(item: ItemInfo): void {
    const isNew = !this.materials.has(item)
    if (isNew && this.item && previewOf(this.item, this.materials.chosen).full) Toasts.show('升级所需经验已达上限')
    else if (isNew && this.worn.includes(item.rid) && !GlobalDefine.equipUpdateRedPoint()) {
      this.awaitsConfirmation = item
      ModuleMgr.openModule(UIDefine.HasEquipTips, false, { itemInfo: item })
    } else this.toggle(item)
  }

  $HAS_EQUIP_TIPS(): void {
    if (this.awaitsConfirmation && this.materials.candidates.includes(this.awaitsConfirmation)) this.toggle(this.awaitsConfirmation)
    this.awaitsConfirmation = undefined
  }

  private toggle(item: ItemInfo): void {
    this.materials.toggle(item)
    this.showChoice()
  }

  @Click('backBtn')
  onBack(): void {
    this.closeWindow()
  }

  @Click('updateBtn')
  onUpgrade(): void {
    CMD.instance.operlog(LogId.Log_3008)
    const { chosen } = this.materials
    const isPrecious = chosen.some(({ itemTypeData: row }) => !row.equipUpgradeCard && row.level >= ENTRY_LEVEL)
    if (chosen.length === 0) Toasts.show('请选择升级材料')
    else if (!canAfford('money', this.cost)) offerMore('money')
    else if (!isPrecious || GlobalDefine.getFrontDayFlag(FrontIndexDefine.itemUpdateIndex)) this.feed()
    else {
      askWithTick('有升级材料的等级≥4级\n是否消耗并继续升级？', '今日不再提示', (isTicked) => {
        if (isTicked) PlayerHandler.instance.setFrontDayIndex(FrontIndexDefine.itemUpdateIndex, 1)
        this.feed()
      })
    }
  }

  private feed(): void {
    const { portions } = this.materials
    const target = this.item
    if (!target || portions.length === 0) return
    const { rid, id } = target
    void this.guarded(`feed ${rid}`, () => {
      this.fedPieces.set(id, rid)
      return ItemHandler.instance.feedEquip(portions, rid)
    })
  }

  // --- the result

  async $EQUIP_LEVEL_UP(data: EquipLeveUp): Promise<void> {
    // Some servers send the id as text.
    const isAboutAnother = this.fedPieces.size > 0 && this.fedPieces.get(Number(data.oldItemID)) !== this.params.rid
    if (isAboutAnother) return
    const itemInfo = this.item
    const segments = segmentsOf(data)
    SoundMgr.instance.playEffect(SoundEnum.Item_Up)
    if (itemInfo && data.newLevel >= ENTRY_LEVEL && data.newLevel > data.oldLevel) ModuleMgr.openModule(UIDefine.EquipUp, false, { data, itemInfo })
    this.controls.touchable = false
    await this.itemUpdateCom.playSegments(segments)
    this.controls.touchable = true
    const last = segments.at(-1)
    if (last?.level === ItemQuality.Purple && last.to === last.max) selectPage(this.controls, 'state', 1)
  }

  /** Shows the new score of a role that wears the piece: the role whose slot has opened the window, else the last played one, else any. */
  $ROLE_EQUIP_FIGHTING(changes?: Record<number, { info?: RoleInfo; oldInfo?: OldRoleInfo } | undefined>): void {
    const item = this.item
    const wearers = item ? EquipModel.inst.filterRolesByItemRid(item.rid).map(({ id }) => id) : []
    if (!item || wearers.length === 0) return
    const roleID = this.params.roleID || wearers.find((id) => id === lastRoleFor(item)) || anyOf(wearers)!
    const { info, oldInfo } = changes?.[roleID] ?? {}
    if (!info || !oldInfo || info.equipsValue <= oldInfo.equipsValue) return
    this.degree ??= this.degreeBox.addChild(this.createObject<ItemUpdateFinishDegree>('finishDegree')!)
    this.degree.setData(info, oldInfo)
  }

  override dispose(): void {
    if (!this.isDisposed) this.itemList?.removeChildrenToCommPool()
    super.dispose()
  }
}

/** The role of the piece's camp that the player has played last. */
function lastRoleFor({ itemTypeData }: ItemInfo): number | undefined {
  const { lastHumanId, lastGhostId } = GlobalValue.userInfo
  return (isHumanEquip(itemTypeData.subType) ? lastHumanId : lastGhostId)?.roleID
}
