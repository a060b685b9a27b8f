import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import { pointAt } from '#widgets/features/activity/pageContract'
import { claimState, TaskPage } from '#widgets/features/activity/TaskPage'
import type { Task, TaskRow } from '#widgets/features/TaskRow'

interface QuestArgs {
  /** Start and end, as they are shown. */
  openTime: [string, string]
  limit: { cnt: number }[]
  bonus: Bonus[]
}

/** The server writes this in place of a claimed quest's count. */
const CLAIMED_COUNT = 100

/** Quests with a number to reach. The first one has a panel of its own above the list. */
export class Activity2UI extends TaskPage<{ cnts: number[] }, QuestArgs> {
  private txtActivityTime!: FuiTextField
  private quest0Com!: TaskRow
  /** The children are the quests' sentences, in their order. */
  private comSentences!: FuiComponent

  protected override initView(): void {
    super.initView()
    const [startTime, endTime] = this.args.openTime
    this.txtActivityTime.setVar('startTime', startTime).setVar('endTime', endTime).flushVars()
  }

  protected override refresh(): void {
    const first = this.quest(0)
    this.quest0Com.show(first)
    pointAt(this.quest0Com.btnGet, first.state === 'claimable', { priority: 1 })
    super.refresh()
    this.saveSeen({ lastReadCnts: this.record.cnts })
  }

  protected tasks(): Task[] {
    return this.args.limit.map((_, index) => this.quest(index)).slice(1)
  }

  private quest(index: number): Task {
    const goal = this.args.limit[index].cnt
    const cnt = this.record.cnts?.[index] ?? 0
    const count = cnt === CLAIMED_COUNT ? goal : cnt
    const progress = index > 0 && count > 0 && goal > 1 ? `(${count}/${goal})` : ''
    return {
      words: String(this.comSentences.getChildAt(index)?.customData).replace('{req}', String(goal)).replace('{progress}', progress),
      rewards: RewardUtil.analysisBonus(this.args.bonus[index]).sort((a, b) => a.itemTypeData.quality - b.itemTypeData.quality),
      progress: index === 0 ? { count, goal } : undefined,
      state: claimState(cnt === CLAIMED_COUNT, count >= goal),
      claim: () => this.claim('getReward', { flag: index + 1 }),
    }
  }
}
