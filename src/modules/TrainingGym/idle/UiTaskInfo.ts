/*
 * Shows one training task with its text, rewards, progress and button. `setData` stores the entry
 * together with the time of its progress, and everything drawn later is worked out from these two.
 * A timer redraws the progress each second, so that timed tasks run on between the server's
 * updates. What the button does follows from the stored state: it collects a completed task or
 * leads to where an undone one can be done.
 */
import { LogId, TrainingCampTaskProgressStyle, TrainingCampTaskState } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { TrainingCampTaskEntry } from '#models/vo/trainingCamp'
import { CMD } from '#net/CMD'
import { now } from '#platform/engine/time'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import { RewardUtil } from '#session/rules/RewardUtil'
import { RewardRow } from '#widgets/features/RewardRow'
import { selectPage } from '#widgets/selectPage'

const { UNDONE, COMPLETED, OVER } = TrainingCampTaskState
const { NONE, TIME } = TrainingCampTaskProgressStyle
/** The page of an undone task whose button opens the screen where it can be done. */
const GO_TO = 3
const PROGRESS_COLOR = '#E7B13F'
/** Of a common item cell. */
const CELL_SCALE = 0.66

/** One task with its rewards. */
export class UiTaskInfo extends MyFuiComponent {
  private itemList!: FuiList
  private txtTaskDesc!: FuiObject
  private txtTaskProgress!: FuiObject
  private btnFinish!: FuiObject
  declare private rewards: RewardRow
  private entry: TrainingCampTaskEntry | undefined = undefined
  /**
   * Has to come from the same millisecond clock as `now()`, because the two are subtracted.
   */
  private updatedAt = 0

  override onConstruct(): void {
    super.onConstruct()
    this.rewards = new RewardRow(this.itemList, CELL_SCALE)
    // Starts before there is an entry; `showProgress` returns early until `setData` has been
    // called.
    this.schedule(this.showProgress, 1000, this)
  }

  /** `updatedAt`: when the server sent the progress. */
  setData(entry: TrainingCampTaskEntry, updatedAt: number): void {
    const { typeData, state } = entry
    this.entry = entry
    this.updatedAt = updatedAt
    this.name = `task${typeData.id}`
    this.txtTaskDesc.text = Tagged.of(typeData.filledDesc)
    this.rewards.show(RewardUtil.analysisBonus(typeData.bonus))
    // The state's value doubles as the page number. Only an undone task that has a rule for its
    // button leaves this pattern and takes page 3.
    selectPage(this, 'ctrlState', state === UNDONE && typeData.gotoRule ? GO_TO : state)
    this.btnFinish.touchable = state !== OVER
    this.showProgress()
  }

  @Click('btnFinish')
  finishTask(): void {
    if (!this.entry) return
    const { id, gotoRule } = this.entry.typeData
    // Only a completed task is reported to the server. Otherwise a rule with `camp_room` 0 opens a
    // room, any other rule goes to the parser, and without a rule the tap does nothing.
    if (this.entry.state === COMPLETED) {
      CMD.instance.operlog(LogId.Log_3507)
      TrainingCampHandler.instance.finishTrainingTask(id)
    } else if (gotoRule?.camp_room === 0) CreateRoomRule.inst.openRoomByLastRole()
    else if (gotoRule) RecommendRuleParser.parseRule(gotoRule)
  }

  private showProgress(): void {
    if (!this.entry) return
    const { progressStyle, condition } = this.entry.typeData
    // Both numbers go through the same formatter, as times for TIME and as plain text otherwise,
    // for example 3/5.
    const [current, target] = [this.progressOf(this.entry), condition.result].map(progressStyle === TIME ? StringUtil.formatTimeStrFromSec : String)
    this.txtTaskProgress.text = progressStyle === NONE ? '' : tagged`${StringUtil.toUbbHEX(current, PROGRESS_COLOR)}/${target}`
  }

  /** Tasks that count seconds are counted on here, up to their goal, until the server sends new progress. */
  private progressOf({ typeData: { progressStyle, condition }, state, progress }: TrainingCampTaskEntry): number {
    // A finished task shows its goal as reached, whatever progress was last sent.
    if (state === OVER) return condition.result
    if (progressStyle !== TIME || progress >= condition.result) return progress
    // With progress 50, a goal of 60 and an update 4.7 seconds old this gives 54. After 15 seconds
    // it stays at 60.
    return Math.min(condition.result, progress + Math.floor((now() - this.updatedAt) / 1000))
  }
}
