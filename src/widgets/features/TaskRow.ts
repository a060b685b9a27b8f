import { nameInPackage } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { Claim, ClaimState } from '#widgets/features/ClaimButton'
import { ClaimButton } from '#widgets/features/ClaimButton'
import { RewardRow } from '#widgets/features/RewardRow'
import { selectPageIfThere } from '#widgets/selectPage'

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

/**
 * A task with its rewards and its button, `taskRow` in the content kit. Pages whose packages have other names for the children or for the
 * controller "state" tell them in `packageNames` of a subclass.
 */
export class TaskRow extends MyFuiComponent {
  title!: FuiObject
  bonusList!: FuiList
  btnGet!: FuiComponent
  private taskBar?: FuiProgressBar
  private txtProgress?: FuiObject
  private rewards!: RewardRow
  private button!: ClaimButton

  override onConstruct(): void {
    super.onConstruct()
    this.rewards = new RewardRow(this.bonusList)
    this.button = new ClaimButton(this.btnGet, nameInPackage(this, 'state'), this)
  }

  show(task: Task): void {
    const { progress, rewards, state, words } = task
    this.title.text = words
    this.showProgress(progress)
    this.rewards.show(rewards, state === 'claimed')
    this.button.show(task)
  }

  private showProgress(progress: Task['progress']): void {
    const { taskBar, txtProgress } = this
    selectPageIfThere(this, 'bar', !!progress)
    if (!progress) return
    const count = Math.min(progress.count, progress.goal)
    if (taskBar) Object.assign(taskBar, { max: progress.goal, value: count })
    if (txtProgress) txtProgress.text = `${count}/${progress.goal}`
  }
}
