import { INTERRUPT_TYPE } from '#common/define/Enums'
import { Rule } from '#server/battle/rules/Rule'
import type { Hero, Task } from '#server/battle/state'

/** A hero does one lasting thing at a time. */
export class Tasks extends Rule {
  /** Ends the hero's present task, and stops him unless he can walk during the new one. */
  begin(hero: Hero, task: Task): void {
    this.interrupt(hero, task.kind === 'item' ? INTERRUPT_TYPE.USE_ITEM : INTERRUPT_TYPE.HANDLE)
    if (!task.isMobile) this.match.moves.halt(hero)
    hero.task = task
  }

  /** Sets, or moves, the end of the hero's task. */
  finishAfter(hero: Hero, ms: number, finish: () => void): void {
    const task = hero.task!
    task.timer?.cancel()
    task.timer = this.match.after(ms, () => {
      hero.task = null
      finish()
    })
  }

  /** Ends the task and a wind-up, as far as the reason can break them; without a reason they always end. */
  interrupt(hero: Hero, reason?: INTERRUPT_TYPE): void {
    this.match.skills.interrupt(hero, reason)
    if (reason !== INTERRUPT_TYPE.MOVE || !hero.task?.isMobile) this.cancel(hero, reason)
  }

  cancel(hero: Hero, reason?: INTERRUPT_TYPE): void {
    this.drop(hero)?.cancel(reason)
  }

  /** Takes the task away without a push. */
  drop(hero: Hero): Task | null {
    const { task } = hero
    task?.timer?.cancel()
    hero.task = null
    return task
  }
}
