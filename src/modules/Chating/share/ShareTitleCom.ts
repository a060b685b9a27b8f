/*
 * Shows a shared title with its picture, its name and its level symbol. An invisible item cell
 * lies in the card and is given the title's item, so that a tap on it can show the item's tips.
 * Titles from rank lists use another page with an extra picture and a left-aligned name.
 */
import { AlignType, BundleDefine } from '#common/define/Enums'
import type { ChatMessage } from '#models/vo/chat'
import { ShareCard } from '#modules/Chating/share/ShareCard'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { TitleConfig } from '#tables/readers/TitleConfig'
import { TitleLevelConfig } from '#tables/readers/TitleLevelConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { itemCellIn } from '#widgets/features/items/cells'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** `nameRes` of the titles that rank lists give. */
const RANK_TITLE = 'name_rank'

export class ShareTitleCom extends ShareCard {
  private box!: FuiComponent
  private itemBox!: FuiComponent
  private titleRank!: FuiComponent
  private titleName!: FuiComponent
  private txtLvSymbol!: FuiTextField

  declare private cell: ItemBaseBox

  /** The cell only serves to show its tips. */
  override onConstruct(): void {
    super.onConstruct()
    this.cell = itemCellIn(this.itemBox)
    this.cell.alpha = 0
  }

  initData({ titleID = 0, titleLevel = 1 }: ChatMessage): void {
    const title = TitleConfig.inst.getTypeData(titleID, false)
    this.visible = !!title
    if (!title) return
    const isOfRank = title.nameRes === RANK_TITLE
    // Keeps the level a whole number from 1 to the title's maximum. With a maximum of 5, 7.8
    // becomes 5, while 0, -3 and NaN become 1. A maximum of 0 or none counts as 1.
    const level = Math.min(Math.max(Math.trunc(titleLevel) || 1, 1), title.maxLv || 1)
    showPicture(this.box, BundleDefine.TITLE_ICON, `title_${title.id}`).setImageScale(0.7)
    this.cell.initView(ItemConfig.inst.getTypeData(title.itemId))
    selectPage(this, 'rankC', isOfRank)
    if (isOfRank) showPicture(this.titleRank, BundleDefine.TITLE_ICON, 'title_rank')
    showPicture(this.titleName, BundleDefine.TITLE_ICON, `title_name_${title.id}`).setAlign(isOfRank ? AlignType.H_LEFT : AlignType.CENTER)
    // Titles without a material show "0", whatever level the message has.
    this.txtLvSymbol.text = title.materialId ? TitleLevelConfig.inst.getSymbolCombineStr(level) : '0'
  }
}
