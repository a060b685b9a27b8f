/*
 * Turns the bonus table of a ranking into lines of text and shows them in a window under the day,
 * the time and a title. The opener hands the ranking's row and a title id to onStartUp, which
 * fills the heading, empties the list and schedules the lines one after another. bonusLines pads
 * them to one length, highlight then marks places, amounts and the title name, and addLine puts
 * the result into a pooled row. Padding comes first because it measures plain text, without the
 * markup.
 */
import { BonusType } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { RankingTypeData } from '#tables/readers/RankingConfig'
import { TitleConfig } from '#tables/readers/TitleConfig'
import { TitleIcon } from '#widgets/ranks/TitleIcon'
import { selectPageIfThere } from '#widgets/selectPage'

/**
 * Indexed by bonusDate with Sunday at 0, so 3 gives 三 and a row without a date gives 日.
 */
const WEEKDAYS = '日一二三四五六'
const HIGHLIGHT = '#FFC350'
const NUMBER_SIZE = 21
const PLACE_WIDTH = 7
const PLACES = /^第[^名]+/
const CENTRED = 1
const LINE_DELAY_MS = 25
const MEDALS = 3

const titlesFirst = (a: ItemInfo, b: ItemInfo) => Number(!!b.itemTypeData.refTitleId) - Number(!!a.itemTypeData.refTitleId)

/** A line for each range of places, all of the same length. */
function bonusLines({ bonusArg }: RankingTypeData): string[] {
  // reward and list run in parallel: list[i] holds the first and last place for reward[i], counted
  // from 0. [0, 0] becomes "1" and [3, 9] becomes "4-10".
  const lines = (bonusArg?.reward ?? []).map((reward, i) => {
    const [first, last] = bonusArg!.list[i]
    const places = StringUtil.fillSpace(first === last ? `${first + 1}` : `${first + 1}-${last + 1}`, PLACE_WIDTH, CENTRED, true)
    const goods = RewardUtil.toString(reward, [BonusType.TITLE], false, titlesFirst) ?? ''
    return `第${places}名：${goods}`
  })
  // Without rewards this is -Infinity, which does no harm because there is then no line to pad.
  const longest = Math.max(...lines.map((line) => StringUtil.getLength(line)))
  return lines.map((line) => StringUtil.fillSpace(line, longest))
}

function highlight(line: string, titleName: string): Tagged {
  // PLACES matches up to 名, padding included; slice(1) drops the 第 that the template writes again
  // at normal size.
  return Tagged.of(line)
    .replace(PLACES, (places) => tagged`第${StringUtil.toUbb(places.slice(1), null, NUMBER_SIZE)}`)
    .replace(/x\d+/g, (amount) => StringUtil.toUbbHEX(amount, HIGHLIGHT, NUMBER_SIZE))
    .replace(titleName, () => tagged`称号${StringUtil.toUbbHEX(`“${titleName}”`, HIGHLIGHT)}`)
}

/** The rewards for each place, and when they are given. */
export class RankBonusRuleWindow extends MyModuleWindow {
  override _autoSize = false
  protected override frameOptions = { showClose: true }
  private txtTopTip!: FuiTextField
  private lst!: FuiList
  private titleBox?: FuiComponent
  private titleIcon: TitleIcon | undefined = undefined

  override onStartUp(row: RankingTypeData, titleId: number): void {
    const titleName = TitleConfig.inst.getTypeData(titleId)?.name ?? ''
    const time = (row.bonusTime || row.clearTime).slice(0, 5)
    selectPageIfThere(this, 'rankType', row.rankingType)
    if (this.windowFrame) this.windowFrame.title = `${row.note2}奖励规则`
    this.txtTopTip
      .setVar('weekDay', WEEKDAYS[row.bonusDate || 0])
      .setVar('time', time)
      .setVar('titleName', titleName)
      .flushVars()
    if (this.titleBox) this.titleIcon ??= TitleIcon.create(this.titleBox, false)
    this.titleIcon?.setData(titleId)
    this.lst.numItems = 0
    // Lines still waiting from an earlier start would otherwise be added to the list just emptied.
    this.unScheduleAll()
    // The delays grow with the index: the first line comes after 25 ms, the fourth after 100 ms.
    for (const [i, line] of bonusLines(row).entries()) this.scheduleOnce(() => this.addLine(highlight(line, titleName), i + 1), (i + 1) * LINE_DELAY_MS)
  }

  /** `rank`: of its reward, from 1; the best ones have a medal. */
  private addLine(line: Tagged, rank: number): void {
    const label = this.lst.addFromPool() as FuiComponent | null
    if (!label) return
    label.text = line
    selectPageIfThere(label, 'medal', rank <= MEDALS ? rank : 0)
  }
}
