import { guard } from '#platform/engine/current'

interface Step {
  syncId: number
  run: () => void
  /** The module that this step closes. */
  closes?: string
}

/** Operations on modules that run one after another. The first in the list is running until `next` reports its end. */
export class ModuleQueue {
  private readonly steps: Step[] = []
  /** Ids begin above 0; −1 stands for operations that aren't queued. */
  private lastId = 1
  /** A step that goes on although its module has closed, because that is about to be opened again; −1: none. */
  heldId = -1

  /** `run` gets the id that has to be given to `next` when the operation ends. */
  add(run: (syncId: number) => void, closes?: string): void {
    const syncId = ++this.lastId
    this.steps.push({ syncId, run: () => run(syncId), closes })
    if (this.steps.length === 1) guard(this.steps[0].run)
  }

  /** Whether the step with that id is running, and a later one closes something. */
  isReplacing(syncId: number): boolean {
    return this.steps[0]?.syncId === syncId && this.steps.some(({ closes }) => closes)
  }

  willClose(id: string): boolean {
    return this.steps.some(({ closes }) => closes === id)
  }

  /** Ends the running step and starts the next one. An id below that of the running step is a late report and ignored. −1 means the running step. */
  next(finishedId: number): void {
    const [current] = this.steps
    if (!current || (finishedId !== -1 && (finishedId < current.syncId || current.syncId === this.heldId))) return
    this.steps.shift()
    if (this.steps.length > 0) guard(this.steps[0].run)
  }
}
