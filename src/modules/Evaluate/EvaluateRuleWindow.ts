/*
 * Lists the scoring rules that apply to a mode, a side and a role. `onStartUp` only empties the
 * list and queues the table rows; `onFrame` then takes one from the queue and fills a list item
 * with it, which spreads the cost of building them.
 */
import type { RoleType } from '#common/define/Enums'
import { BundleDefine, GameModeID } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import type { EvaluateTypeData } from '#tables/readers/EvaluateConfig'
import { EvaluateConfig } from '#tables/readers/EvaluateConfig'
import { showPicture } from '#widgets/pictures/showPicture'

const highlighted = (words: string | number) => StringUtil.toUbbHEX(words, '#F09030', 26)

class EvaluateRuleListItem extends FuiLabel {
  setData({ url, desc, ruleDesc, condition, score, limit }: EvaluateTypeData): void {
    showPicture(this.getChild('iconContainer'), BundleDefine.EVALUATE, url)
    this.title = tagged`${Tagged.of(desc)}：`
    const rule = this.getChild<FuiTextField>('txtDesc')
    // With a score of 5 and a limit of 3 the text gets "+5" and 15. A negative score brings its
    // own sign. `score` and `max` come last, so they win over conditions of the same name.
    const values = { ...condition, score: highlighted(score > 0 ? `+${score}` : score), max: highlighted(score * limit) }
    rule.text = Tagged.of(ruleDesc)
    for (const [name, value] of Object.entries(values)) rule.setVar(name, value)
    // One flush after the loop puts all the values in together.
    rule.flushVars()
  }
}

/** How a battle is scored. */
export class EvaluateRuleWindow extends MyModuleWindow {
  override _autoSize = false
  protected override framePlace = 'uiCom'
  protected override frameOptions = { title: '评分规则', showClose: true }
  private lst!: FuiList

  /** Rows that still have to be added, one in each frame. */
  private remainingRows: EvaluateTypeData[] = []

  protected override initComponents(): void {
    // The cast in `onFrame` relies on this registration.
    this.registerComponent('RuleListItem', EvaluateRuleListItem)
  }

  override onStartUp({ mode, roleType, roleId }: { mode: GameModeID; roleType: RoleType; roleId: number }): void {
    // Hunters and hiders change sides, so both lists are shown.
    this.remainingRows = EvaluateConfig.inst.getDataListByCamp(mode, roleType, roleId, mode === GameModeID.hunting)
    // Removes the rows of an earlier start, which would otherwise stay above the new ones.
    this.lst.numItems = 0
  }

  override onFrame(): void {
    const row = this.remainingRows.shift()
    // An empty queue gives undefined, and the frame adds nothing.
    if (row) (this.lst.addFromPool() as EvaluateRuleListItem).setData(row)
  }
}
