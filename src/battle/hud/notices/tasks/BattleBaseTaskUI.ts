import { FuiLabel } from '#platform/ui/FuiLabel'
import type { Tagged } from '#platform/ui/text/Tagged'
import { tagged } from '#platform/ui/text/Tagged'

/** One line of the task list. */
export abstract class BattleBaseTaskUI extends FuiLabel {
  private readonly shown: { goal: string | Tagged; count: number; total: number } = { goal: '', count: 0, total: 0 }

  abstract onEcsUpdate(): void

  /** May be called in every tick: the text is only written when it has changed. */
  protected showProgress(goal: string | Tagged, count: number, total: number): void {
    const { shown } = this
    if (goal === shown.goal && count === shown.count && total === shown.total) return
    Object.assign(shown, { goal, count, total })
    this.title = tagged`${goal}(${count}/${total})`
  }
}
