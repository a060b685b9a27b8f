import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { BoxState } from '#models/UserProxy'
import type { BoxInfo } from '#models/vo/userRecords'
import { boxAt, countdownText, slotOf, stateOf } from '#modules/Box/boxRules'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'
import { BoxHandler } from '#session/handlers/BoxHandler'
import { BoxConfig, secondsToWait, waitText } from '#tables/readers/BoxConfig'
import { RequestGuard } from '#widgets/features/RequestGuard'
import { selectPage } from '#widgets/selectPage'

/** Shared by all tiles, because the rewards of a second box would replace those of the first. */
const guard = new RequestGuard()

/** A box in a list: it follows the player's record, and a tap opens the box or its window. */
export class BoxTile extends MyComponent(FuiButton) {
  /** Event that is sent, with the box, when the player wants to open its window. */
  static readonly SHOW_BOX = 'show-box'

  /** -1: no box. */
  pos = -1
  protected labText!: FuiObject
  private shownSeconds = Number.NaN
  private shownState: BoxState | undefined = undefined

  showBox(box: BoxInfo): void {
    this.pos = slotOf(box)
    this.shownState = undefined
    selectPage(this, 'box', String(BoxConfig.inst.getTypeData(box.id)?.boxType ?? 1))
    this.onFrame()
  }

  override onFrame(): void {
    const box = boxAt(this.pos)
    if (!box) return
    const state = stateOf(box)
    const seconds = state === BoxState.READY ? 0 : secondsToWait(box)
    this.updateState(state)
    if (state === this.shownState && seconds === this.shownSeconds) return
    this.shownState = state
    this.shownSeconds = seconds
    if (state === BoxState.READY) this.labText.text = '立即打开'
    else this.labText.text = state === BoxState.UNLOCKING ? countdownText(seconds) : waitText(seconds)
  }

  /** Called every frame. */
  protected updateState(_state: BoxState): void {}

  @Click()
  onPressed(): void {
    const box = boxAt(this.pos)
    if (box && stateOf(box) === BoxState.READY) this.request(() => BoxHandler.instance.openBox(this.pos))
    else if (box) this.emit(BoxTile.SHOW_BOX, box)
  }

  protected request(send: () => Promise<unknown>): void {
    guard.run(send)
  }
}
