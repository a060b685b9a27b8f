/*
 * Fills a fixed set of level items, plus three texts, from the pass model. The two buttons change
 * nothing here: they send events over the pass's bus, and PassCheckWindow answers them.
 */
import { LogId, PassCheckTabType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import type { PassCheckLevelItem } from '#modules/UiPassCheck/PassCheckLevelItem'
import { PassTab } from '#modules/UiPassCheck/PassTab'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'

/** Shows with which level the player will start into the next season. */
export class PassCheckGrowUpUI extends PassTab {
  override updateData(): void {
    const model = PassCheckModel.inst
    const { level } = model.pass
    this.showLevel(false)
    this.showSeasonTime()
    // Row 0 has no predecessor, so item0 gets undefined and hides its bar. A row for which the
    // page has no item is skipped.
    for (const [i, row] of model.inheritLevelList.entries()) this.findChild<PassCheckLevelItem>(`item${i}`)?.setRewardItem(model.inheritLevelList[i - 1], row)
    this.getChild('txtNextSeasonLevel').text = `下赛季进阶后可继承${model.passCheckLevelTD(level)?.inheritLevel ?? 0}级`
    this.getChild('txtMaxLevel').text = model.inheritMaxLevel
    this.getChild('txtLevel').text = level
  }

  @Click('btnGetExp')
  onGetExp(): void {
    this.sendRequest(LogId.Log_3630, 'ON_SKIP_SET_TAB', { type: PassCheckTabType.task })
  }

  @Click('btnBuyLevel')
  onBuyLevel(): void {
    this.sendRequest(LogId.Log_3631, 'ON_BUY_LEVEL')
  }
}
