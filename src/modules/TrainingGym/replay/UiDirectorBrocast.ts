import { BattleTime } from '#common/BattleTime'
import { AnimatedBox } from '#modules/TrainingGym/replay/AnimatedBox'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** ms of battle time: between two lines, and until the box hides after its last one. */
const LINE_TIME = 3000
const IDLE_TIME = 10_000

/** A box that types one line after another, a character at each update. The replay panel holds it, but feeds it nothing so far. */
export class UiDirectorBrocast extends AnimatedBox {
  protected readonly transitionsFor = { showing: 't0', hiding: 't1' }
  private content!: FuiObject
  private mouse!: FuiComponent
  private readonly _contentQueue: string[] = []
  private _currentStr = ''
  private _typeMachineIndex = 0
  private _lastBrocastTime = 0

  addContent(text: string): void {
    this._contentQueue.push(text)
  }

  update(): void {
    const { passedTime } = BattleTime.inst
    if (this._contentQueue.length > 0 && (!this._lastBrocastTime || passedTime - this._lastBrocastTime > LINE_TIME)) {
      this._currentStr = this._contentQueue.shift()!
      this._typeMachineIndex = 0
      this._lastBrocastTime = passedTime
      this.mouse.getTransition('t0').play()
    }
    if (this._lastBrocastTime && passedTime - this._lastBrocastTime > IDLE_TIME) this.hide()
    if (this._typeMachineIndex < this._currentStr.length) this.content.text = this._currentStr.slice(0, ++this._typeMachineIndex)
  }
}
