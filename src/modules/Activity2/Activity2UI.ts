/*
 * Shows quests that are put together by position from the limits and bonuses in the arguments and
 * the counts in the record. On each refresh, quest 0 goes to the panel and the others to the rows,
 * so row i shows quest i + 1. The buttons are gathered in the same order, which lets the finger
 * point at the first claimable quest alone.
 */
import type { Quest } from '#modules/Activity2/Activity2QuestListItem'
import { Activity2QuestListItem } from '#modules/Activity2/Activity2QuestListItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { Bonus } from '#session/rules/RewardUtil'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { pointAt } from '#widgets/features/activity/pageContract'
import { ClaimButton, claimState } from '#widgets/features/ClaimButton'
import { selectPage } from '#widgets/selectPage'

interface QuestArgs {
  /** Start and end, as they are shown. */
  openTime: [string, string]
  limit: { cnt: number }[]
  bonus: Bonus[]
}

/** The server writes this in place of a claimed quest's count. */
const CLAIMED_COUNT = 100

/** Quests with a number to reach. The first one has a panel of its own above the list; both stand ready in the package. */
export class Activity2UI extends ActivityPage<{ cnts: number[] }, QuestArgs> {
  private txtActivityTime!: FuiTextField
  private lstQuest!: FuiList
  private quest0Com!: FuiComponent
  private firstButton!: ClaimButton

  protected override initComponents(): void {
    this.registerComponent('QuestListItem', Activity2QuestListItem)
  }

  protected override initView(): void {
    super.initView()
    const [startTime, endTime] = this.args.openTime
    this.txtActivityTime.setVar('startTime', startTime).setVar('endTime', endTime).flushVars()
    // The controller "q0Stat" is looked for on the page's content, not on the panel that holds the
    // button.
    this.firstButton = new ClaimButton(this.quest0Com.getChild('btnReceive'), 'q0Stat', this.content)
  }

  protected refresh(): void {
    const quests = this.args.limit.map((_, index) => this.quest(index))
    const buttons = [this.showFirst(quests[0])]
    for (const [i, row] of (this.lstQuest.children as Activity2QuestListItem[]).entries()) {
      // The package can hold more rows than there are quests; a spare row is left as it stands and
      // gets no finger.
      if (!quests[i + 1]) continue
      row.typeData = this.typeData
      row.show(quests[i + 1], this.args.bonus[i + 1])
      buttons.push(row.btnReceive)
    }
    // When nothing is claimable this is -1, which matches no button, so the loop takes the finger
    // away from all of them.
    const claimable = quests.findIndex(({ state }) => state === 'claimable')
    for (const [i, button] of buttons.entries()) pointAt(button, i === claimable)
    this.saveSeen({ lastReadCnts: this.record.cnts })
  }

  private showFirst(quest: Quest): FuiComponent {
    const button = this.quest0Com.getChild<FuiComponent>('btnReceive')
    selectPage(button, 'showProgress', quest.count > 0)
    button.text = `${quest.count}/${quest.goal}`
    this.firstButton.show(quest)
    return button
  }

  private quest(index: number): Quest {
    const goal = this.args.limit[index].cnt
    const cnt = this.record.cnts?.[index] ?? 0
    // For a goal of 5, the marker 100 becomes 5, so a claimed quest reads 5/5 instead of 100/5.
    // The state below still tests the raw cnt, since count alone can't tell claimed from reached.
    const count = cnt === CLAIMED_COUNT ? goal : cnt
    // Flags count from 1, so the quest at index 0 is claimed with flag 1.
    const flag = index + 1
    const claim = () => this.claim('getReward', { flag })
    return {
      count,
      goal,
      flag,
      state: claimState(cnt === CLAIMED_COUNT, count >= goal),
      claim,
      // The server tells why there is no reward.
      missed: claim,
    }
  }
}
