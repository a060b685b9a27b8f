import { guard } from '#platform/engine/current'

interface Step {
  syncId: number
  run: () => void
}

/** Operations on modules that wait for one another. The first in the list is running until somebody tells that it is done. */
export class ModuleQueue {
  private readonly _steps: Step[] = []
  /** Above 0 from the first step on; −1 stands for what isn't queued. */
  private _lastId = 1

  /** `run` gets the id with which it reports to `next`. */
  add(run: (syncId: number) => void): void {
    const syncId = ++this._lastId
    this._steps.push({ syncId, run: () => run(syncId) })
    if (this._steps.length === 1) guard(this._steps[0].run)
  }

  /** The step of that id is done; −1: whichever runs. An older one has been passed over already. */
  next(finishedId: number): void {
    const [current] = this._steps
    if (!current || (finishedId !== -1 && finishedId < current.syncId)) return
    this._steps.shift()
    if (this._steps.length > 0) guard(this._steps[0].run)
  }
}
