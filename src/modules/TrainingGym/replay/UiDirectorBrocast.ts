import { BattleTime } from '#common/BattleTime'
import { AnimatedBox } from '#modules/TrainingGym/replay/AnimatedBox'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** In battle time: from one line to the next, and from the last one until the box is hidden. */
const LINE_MS = 3000
const IDLE_MS = 10_000

/** A box that types one line after another, one character at each update. It is part of the replay panel, but gets no lines at present. */
export class UiDirectorBrocast extends AnimatedBox {
  protected readonly transitionsFor = { showing: 't0', hiding: 't1' }
  private content!: FuiObject
  private mouse!: FuiComponent
  private readonly contentQueue: string[] = []
  private currentStr = ''
  private typeMachineIndex = 0
  private lastBrocastTime = 0

  addContent(text: string): void {
    this.contentQueue.push(text)
  }

  update(): void {
    const { passedTime } = BattleTime.inst
    if (this.contentQueue.length > 0 && (!this.lastBrocastTime || passedTime - this.lastBrocastTime > LINE_MS)) {
      this.currentStr = this.contentQueue.shift()!
      this.typeMachineIndex = 0
      this.lastBrocastTime = passedTime
      this.mouse.getTransition('t0').play()
    }
    if (this.lastBrocastTime && passedTime - this.lastBrocastTime > IDLE_MS) this.hide()
    if (this.typeMachineIndex < this.currentStr.length) this.content.text = this.currentStr.slice(0, ++this.typeMachineIndex)
  }
}
