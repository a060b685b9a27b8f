import { BundleDefine, ItemSubType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { bindToCommUi } from '#framework/load/uiClasses'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { PictureSlot } from '#widgets/pictures/PictureSlot'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** The badge of each sub-type of equipment, by the common sub-type that it belongs to; others have none. */
const BADGES: Readonly<Record<number, ItemSubType>> = {
  [ItemSubType.Dao]: ItemSubType.Dao,
  [ItemSubType.ShuFive]: ItemSubType.Dao,
  [ItemSubType.Gui]: ItemSubType.Gui,
  [ItemSubType.ShuJudge]: ItemSubType.Gui,
  [ItemSubType.DaoJu]: ItemSubType.DaoJu,
  [ItemSubType.GuiJu]: ItemSubType.GuiJu,
}

/** Width and height of the mark for the chosen cell. */
const SELECT_MARK = 122

/** The cell of grids and lists: an item with marks for "new", "chosen" and the kind of item. */
export class ItemBox extends FuiComponent {
  itemBaseBox!: ItemBaseBox
  itemInfo: ItemInfo | null = null
  /** The page of the mark for the chosen cell. */
  selType = 0

  private badge!: PictureSlot
  private selectMark?: FuiComponent
  private newMark?: FuiComponent

  override onConstruct(): void {
    super.onConstruct()
    this.itemBaseBox = this.getChild('itemBaseBox')
    this.badge = new PictureSlot(this.getChild('typeCom'))
  }

  /** Shows the item. It is not chosen, and its tips are shown without delay. */
  initView(itemInfo?: ItemInfo | null, selType = 0): void {
    this.selType = selType
    this.itemInfo = itemInfo ?? null
    const badge = itemInfo ? badgeOf(itemInfo) : undefined
    this.badge.visible = !!badge
    if (badge) this.badge.load(BundleDefine.ITEM_ICON, `type_${badge}`)
    this.setNum(itemInfo?.amount)
    this.setNewState(itemInfo?.isNew)
    this.itemBaseBox.initView(itemInfo)
    this.itemBaseBox.setDay()
    this.itemBaseBox.setForever(itemInfo?.foreverLight ?? 0)
    selectPageIfThere(this, 'qualityLight', itemInfo?.qualityLight ?? 0)
    this.setSelected(false)
    this.setShowTips(true)
  }

  // --- marks

  setShowTypeCom(on: boolean): void {
    this.badge.visible = on
  }

  get btnSelected(): boolean {
    return this.selectMark?.visible ?? false
  }

  setSelected(on: number | boolean): void {
    if (on) this.selectMark ??= this.makeSelectMark()
    if (this.selectMark) this.selectMark.visible = !!on
    selectPage(this.selectMark, 'c1', this.selType)
  }

  private makeSelectMark(): FuiComponent {
    const mark = this.addMark('ItemSelectPic', 2, 2, this.newMark ? this.getChildIndex(this.newMark) : this.numChildren)
    mark.setSize(SELECT_MARK, SELECT_MARK)
    return mark
  }

  onClickObj(): void {
    this.setSelected(true)
  }

  setNewState(on?: number | boolean): void {
    if (on) this.newMark ??= this.addMark('ItemNewPic', -2, 0, this.numChildren)
    if (this.newMark) this.newMark.visible = !!on
  }

  private addMark(item: string, x: number, y: number, index: number): FuiComponent {
    const mark = this.addChildAt(FuiPackage.create<FuiComponent>(UIDefine.commui, item)!, index)
    mark.setPosition(x, y)
    mark.touchable = false
    return mark
  }

  // --- methods of the inner cell

  /** With a delay the tips are shown only after a long press. */
  setShowTips(on: boolean, delay?: number): void {
    this.itemBaseBox.isShowTips = on
    this.itemBaseBox.showTipsDelay = delay
  }

  setShowExp(on: boolean): void {
    this.itemBaseBox.isShowExp = on
  }

  setNum(count?: number | null): void {
    this.itemBaseBox.setNum(count)
  }

  setZhe(rate: number): void {
    this.itemBaseBox.setZhe(rate)
  }

  setShowQualityLight(on: boolean): void {
    this.itemBaseBox.setShowQualityLight(on)
  }

  showBg(on: boolean): void {
    this.itemBaseBox.showBg(on)
  }

  setEquipUseState(ridList: readonly string[]): void {
    this.itemBaseBox.setEquipUseState(ridList)
  }
}

function badgeOf(item: ItemInfo): string | number | undefined {
  if (item.gift) return 'gift'
  return item.expried ? 'expire' : BADGES[item.itemTypeData.subType]
}

bindToCommUi(ItemBox, 'ItemBox')
