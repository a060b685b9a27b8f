import { nameInPackage } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { Tagged } from '#platform/ui/text/Tagged'
import type { Claim, ClaimState } from '#widgets/features/ClaimButton'
import { ClaimButton, claimPages } from '#widgets/features/ClaimButton'
import { RewardRow } from '#widgets/features/RewardRow'
import { selectPageIfThere } from '#widgets/selectPage'

export interface Task extends Claim {
  /** From a table, so it may have tags. */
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
  /** Packages may have the words drawn. */
  title?: FuiObject
  /** Missing where all tasks give the same. */
  bonusList?: FuiList
  btnGet!: FuiComponent
  /** In packages with a button of its own for tasks that lead somewhere. */
  private btnGo?: FuiObject
  private taskBar?: FuiProgressBar
  private txtProgress?: FuiObject
  protected rewards: RewardRow | undefined = undefined
  private button!: ClaimButton
  private task: Task | null = null
  /** For packages that number the states otherwise. */
  protected readonly statePages = claimPages
  /** Scale and room of common item cells. */
  protected readonly cell: [scale: number, size?: number] = [1]

  override onConstruct(): void {
    super.onConstruct()
    // Members are also filled from inside buttons and bars, whose own texts are usually called "title".
    if (nameInPackage(this, 'title') === 'title') this.title = this.findChild('title') ?? undefined
    if (this.bonusList) this.rewards = new RewardRow(this.bonusList, ...this.cell)
    this.button = new ClaimButton(this.btnGet, nameInPackage(this, 'state'), this, this.statePages)
    this.btnGo?.onClick(() => this.task?.go?.())
  }

  show(task: Task): void {
    const { progress, rewards, state, words } = task
    this.task = task
    if (this.title) this.title.text = Tagged.of(words)
    this.showProgress(progress)
    this.showRewards(rewards, state === 'claimed')
    this.button.show(this.btnGo ? { ...task, go: undefined } : task)
  }

  protected showRewards(rewards: readonly ItemInfo[], isClaimed: boolean): void {
    this.rewards?.show(rewards, isClaimed)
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
