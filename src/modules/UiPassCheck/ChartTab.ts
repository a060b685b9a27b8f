/*
 * Holds what the tabs with a reward chart have in common. A subclass passes its own holder, tips
 * and picture to showChart, while updateData brings the level and the "upC" page in line with the
 * pass. The buttons change nothing themselves: each sends a request with its log ID and leaves the
 * action to whoever receives it.
 */
import type { AlignType } from '#common/define/Enums'
import { BundleDefine, LogId, PassCheckTabType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import type { PassCheckChartTips } from '#modules/UiPassCheck/PassCheckChartTips'
import { PassTab } from '#modules/UiPassCheck/PassTab'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** Base of the two tabs that show the season's best rewards, with buttons for buying the pass and levels. */
export abstract class ChartTab extends PassTab {
  protected showChart(holder: FuiComponent, tips: PassCheckChartTips, picture: string | undefined, align?: AlignType): void {
    // Without a picture the holder is left as it is, but the tips are still filled from the
    // current season.
    if (picture) showPicture(holder, BundleDefine.PASS_CHECK, picture, align)
    tips.setChartReward()
  }

  override updateData(_isUnlocking: boolean): void {
    this.showLevel()
    selectPage(this, 'upC', !!PassCheckModel.inst.pass.adv)
  }

  @Click('btnBuyCheck')
  onBuyCheck(): void {
    this.sendRequest(LogId.Log_3607, 'ON_BUY_UP_PASS_CHECK')
  }

  @Click('btnGetExp')
  onGetExp(): void {
    this.sendRequest(LogId.Log_3616, 'ON_SKIP_SET_TAB', { type: PassCheckTabType.task })
  }

  @Click('btnBuyLevel')
  onBuyLevel(): void {
    this.sendRequest(LogId.Log_3617, 'ON_BUY_LEVEL')
  }
}
