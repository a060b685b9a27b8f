/*
 * Fills the shop tab from the pass model each time it is updated. The goods go into a list whose
 * cells are PassCheckExchItem, the chart comes from ChartTab, and the label shows how many
 * PASS_CHECK_QUAN items the player holds. Nothing is kept between updates.
 */
import { BundleDefine, ItemId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { ChartTab } from '#modules/UiPassCheck/ChartTab'
import type { PassCheckChartTips } from '#modules/UiPassCheck/PassCheckChartTips'
import type { PassCheckExchItem } from '#modules/UiPassCheck/PassCheckExchItem'
import { showItemPicture } from '#modules/UiPassCheck/PassCheckExchItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'

/** The pass's shop, where the player pays with the pass's tickets. */
export class PassCheckExchUI extends ChartTab {
  private itemList!: FuiList
  private chartBox!: FuiComponent
  private tipsCom!: PassCheckChartTips
  private quanLabel!: FuiComponent

  override updateData(): void {
    super.updateData(false)
    const { exchangeList: goods } = PassCheckModel.inst
    this.showSeasonTime()
    // The renderer captures the goods of this call, so it is replaced before the count is set. A
    // longer list with the old renderer would read entries from the former array.
    this.itemList.itemRenderer = (index, cell: PassCheckExchItem) => cell.setExchItem(goods[index])
    this.itemList.numItems = goods.length
    this.showChart(this.chartBox, this.tipsCom, 'exchImg')
    this.quanLabel.text = MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.PASS_CHECK_QUAN)
    showItemPicture(this.quanLabel.getChild('box'), BundleDefine.ITEM_ICON, ItemId.PASS_CHECK_QUAN, 0.4)
  }
}
