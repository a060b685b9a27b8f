import { BundleDefine, ItemQuality, RewardType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { bindToCommUi } from '#framework/load/uiClasses'
import { BindFuiNameToMember } from '#framework/module/bindings'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { assets } from '#platform/engine/assets/assets'
import { BitmapFont } from '#platform/engine/assets/BitmapFont'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiTextField } from '#platform/ui/FuiTextField'
import { EquipLevelUpExpConfig } from '#tables/readers/EquipLevelUpExpConfig'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import type { CellData } from '#widgets/cells/cellItem'
import { itemIn, rowIn } from '#widgets/cells/cellItem'
import { equipGround, shapeOf } from '#widgets/cells/equipShapes'
import { calculateDay, calculateExpired } from '#widgets/cells/itemDays'
import { TipsPress } from '#widgets/cells/TipsPress'
import { PictureSlot } from '#widgets/pictures/PictureSlot'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

const ICONS = BundleDefine.ITEM_ICON
/** Pages of "tagC". */
const TAGS: Readonly<Record<number, number>> = { [RewardType.role]: 1, [RewardType.skin]: 2, [RewardType.head]: 3 }
/** Up to this number of days, the time that is left of an item is shown in place of the time that it grants. */
const FEW_DAYS_LEFT = 5
/** The rate, in tenths, of goods without a discount. */
const NO_DISCOUNT = 10

/**
 * The square picture of an item. While it is pressed, it shows tips about the item. A cell can be filled again with another
 * item. Some designs have only a few of its parts.
 */
export class ItemBaseBox extends FuiComponent {
  itemInfo: ItemInfo | null = null
  itemTypeData: ItemTypeData | null = null
  isShowTips = true
  /** In ms. 0: the tips are shown at once. Otherwise only after a long press, so that the cell can also be tapped. */
  showTipsDelay: number | undefined = 0

  private ground!: PictureSlot
  private frame!: PictureSlot
  private picture!: PictureSlot
  private shape!: PictureSlot
  private ring!: PictureSlot
  private showsExp = true
  private count: FuiTextField | undefined = undefined
  private dayBadge: FuiComponent | undefined = undefined
  private usedMark: FuiObject | undefined = undefined
  private readonly press = new TipsPress(this)

  override onConstruct(): void {
    super.onConstruct()
    BindFuiNameToMember(this, this)
    this.ground = new PictureSlot(this.findChild('itemBgCom'))
    this.frame = new PictureSlot(this.findChild('frameCom'))
    this.picture = new PictureSlot(this.findChild('itemIcon'))
    this.shape = new PictureSlot(this.findChild('equipCom'))
    this.ring = new PictureSlot(this.findChild('equipExpBar'), undefined, this)
    this.on(FuiEvents.TOUCH_BEGIN, (event: FuiEvent) => this.onItemDown(event))
    for (const end of [FuiEvents.TOUCH_END, FuiEvents.TOUCH_CANCEL]) this.on(end, (event: FuiEvent) => this.onItemUp(event))
  }

  get isEquip(): boolean {
    return !!shapeOf(this.itemTypeData)
  }

  /** Shows an item. Count, days, permanence, glow and discount aren't changed, because each has its own method. */
  initView(data?: CellData): void {
    this.itemInfo = itemIn(data)
    this.itemTypeData = rowIn(data)
    const { itemInfo, itemTypeData: row, isEquip } = this
    selectPageIfThere(this, 'itemType', isEquip)
    if (isEquip) this.shape.load(ICONS, equipGround(row))
    this.setQuality()
    if (row) this.picture.load(ICONS, isEquip ? `${row.icon}_e` : row.icon)
    else this.picture.clear()
    this.showRing()
    this.setUseState()
    selectPageIfThere(this, 'tagC', TAGS[itemInfo?.type ?? 0] ?? 0)
  }

  // --- pictures

  setQuality(): void {
    const quality = this.itemTypeData?.quality ?? 0
    this.ground.load(ICONS, `quality_${quality}`)
    this.frame.load(ICONS, `frame_${quality}`)
  }

  get bgCom(): FuiComponent | null {
    return this.ground.container
  }

  showBg(on: boolean): void {
    this.ground.visible = on
  }

  set ImgIcon(on: boolean) {
    if (this.picture.loader) this.picture.loader.visible = on
  }

  /** The ring that shows the experience of equipment. */
  set isShowExp(on: boolean) {
    this.showsExp = on
    this.showRing()
  }

  private showRing(): void {
    const shape = this.itemInfo && this.showsExp ? shapeOf(this.itemTypeData) : undefined
    this.ring.visible = !!shape
    if (!shape) return
    this.ring.load(ICONS, `${shape.name}Progress`)
    const { subType, level } = this.itemTypeData!
    const need = EquipLevelUpExpConfig.inst.getLvUpExp(subType, level)
    const share = need ? Math.min(1, Math.floor((100 * (this.itemInfo?.feedExp ?? 0)) / need) / 100) : 1
    // Clockwise from the top.
    const sprite = this.ring.loader?.sprite
    if (!sprite) return
    sprite.type = 'filled'
    sprite.fillType = 'radial'
    sprite.fillStart = 0.25
    sprite.fillRange = -share
  }

  // --- count and marks

  get numTxt(): FuiTextField {
    this.count ??= this.addChild(makeCount())
    return this.count
  }

  /** A single item shows no number. */
  setNum(count?: number | null): void {
    this.numTxt.text = count ?? 0
    this.numTxt.visible = (count ?? 0) > 1
  }

  /** Shows for how many days the item can be used, or how many are left if there are only a few. */
  setDay(): void {
    const left = this.itemInfo ? calculateExpired(this.itemInfo) : 0
    const isUrgent = left >= 1 && left <= FEW_DAYS_LEFT
    const days = this.itemInfo?.expried ? 0 : isUrgent ? left : calculateDay(this.itemTypeData)
    if (days) this.dayBadge ??= this.addMark('DayCom', 93, 5)
    if (!this.dayBadge) return
    this.dayBadge.visible = days !== 0
    selectPage(this.dayBadge, 'bgC', isUrgent)
    const label = this.dayBadge.findChild<FuiTextField>('dayTxt')
    if (!label) return
    label.text = days
    label.fontSize = days >= 10 ? 23 : 25
  }

  /** Without `page` the item's table row decides. */
  setForever(page = -1): void {
    selectPageIfThere(this, 'foreverC', page >= 0 ? page : (this.itemTypeData?.forever ?? 0))
  }

  /** The better qualities glow. */
  showItemAni(on = true): void {
    const quality = this.itemTypeData?.quality ?? ItemQuality.White
    selectPageIfThere(this, 'qualityAniC', on && quality >= ItemQuality.Blue ? quality : 0)
  }

  /** In tenths of the full price. The label's font draws "z" as the word for it. */
  setZhe(rate: number): void {
    selectPageIfThere(this, 'zheC', rate !== NO_DISCOUNT)
    const label = this.findChild('txtZhe')
    if (label) label.text = `${rate.toFixed(1)}z`
  }

  setShowQualityLight(on: boolean): void {
    const light = this.findChild('ldrLight')
    if (light) light.visible = on
  }

  /** `ridList`: the pieces that the role wears. */
  setEquipUseState(ridList: readonly string[]): void {
    this.setUseState(this.isEquip && !!this.itemInfo && ridList.includes(this.itemInfo.rid))
  }

  setUseState(isUsed: number | boolean = 0): void {
    if (isUsed) this.usedMark ??= this.addMark('ItemEquipedPic', 19, 94)
    if (this.usedMark) this.usedMark.visible = !!isUsed
  }

  private addMark(item: string, x: number, y: number): FuiComponent {
    const mark = this.addChild(FuiPackage.create<FuiComponent>(UIDefine.commui, item)!)
    mark.setPosition(x, y)
    return mark
  }

  // --- tips

  onItemDown(event: FuiEvent): void {
    if (this.itemTypeData && this.isShowTips) this.press.begin(event, !!this.showTipsDelay)
  }

  onItemUp(event: FuiEvent): void {
    this.press.end(event)
  }

  override dispose(): void {
    this.press.end()
    super.dispose()
  }
}

function makeCount(): FuiTextField {
  const label = new FuiTextField()
  const font = assets.getBundle('BMFont')?.get('simHei', BitmapFont)
  if (font) {
    font.tint = true
    font.scaleWithSize = true
    label.font = font
  }
  label.fontSize = 19
  label.autoSize = 'none'
  label.align = 'right'
  // The text field is higher than its line, so that the digits don't touch the frame.
  label.setSize(110, 37)
  label.setPivot(1, 1, true)
  label.setPosition(116, 125)
  return label
}

bindToCommUi(ItemBaseBox, 'ItemBaseBox', 'ItemBaseBoxIconOnly')
