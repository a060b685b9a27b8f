import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { Claim, ClaimState } from '#widgets/features/ClaimButton'
import { ClaimButton } from '#widgets/features/ClaimButton'
import { RewardRow } from '#widgets/features/RewardRow'
import { selectPage } from '#widgets/selectPage'

export interface Task extends Claim {
  /** May contain markup tags. */
  words: string
  rewards: readonly ItemInfo[]
  /** For tasks that have a bar. */
  progress?: { count: number; goal: number }
}

const ORDER: Readonly<Record<ClaimState, number>> = { claimable: 0, unreached: 1, claimed: 2 }

/** Claimable tasks come first and claimed ones last; otherwise the order stays. */
export function claimableFirst<T extends { state: ClaimState }>(tasks: readonly T[]): T[] {
  return [...tasks].sort((a, b) => ORDER[a.state] - ORDER[b.state])
}

/** The class of `taskRow` in the content kit. */
export class TaskRow extends MyFuiComponent {
  private txtTask!: FuiObject
  private barTask!: FuiProgressBar
  private txtProgress!: FuiObject
  private lstRewards!: FuiList
  comClaim!: FuiComponent
  private rewards!: RewardRow
  private button!: ClaimButton

  override onConstruct(): void {
    super.onConstruct()
    this.rewards = new RewardRow(this.lstRewards)
    this.button = new ClaimButton(this.comClaim)
  }

  show(task: Task): void {
    const { state, progress } = task
    selectPage(this, 'state', state)
    selectPage(this, 'bar', progress ? 'yes' : 'no')
    this.txtTask.text = task.words
    if (progress) {
      this.barTask.max = progress.goal
      this.barTask.value = Math.min(progress.count, progress.goal)
      this.txtProgress.text = `${this.barTask.value}/${progress.goal}`
    }
    this.rewards.show(task.rewards, state === 'claimed')
    this.button.show(task)
  }
}
