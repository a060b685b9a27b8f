/*
 * Shows one place for a box, filled or vacant, and turns a press into the action on offer.
 * `updateState` and `showVacant` choose the page of `offer`, and `onPressed` reads that page back,
 * so the page itself is the slot's state. The finger is shown only on a box that is ready.
 */
import { LogId } from '#common/define/Enums'
import { Controller } from '#framework/module/bindings'
import { BoxState } from '#models/UserProxy'
import type { BoxInfo } from '#models/vo/userRecords'
import { BoxTile } from '#modules/Box/BoxTile'
import { hasBoxUnlocking } from '#modules/Box/boxRules'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { BoxHandler } from '#session/handlers/BoxHandler'
import { BoxConfig } from '#tables/readers/BoxConfig'
import { FingerTip } from '#widgets/marks/FingerTip'
import { selectPage } from '#widgets/selectPage'

/** Pages of "btn". */
enum Offer {
  /**
   * The order must match the controller's pages, because the values 0 to 5 are used as its index.
   */
  NOTHING,
  WAIT,
  ADVERTISEMENT,
  SPEED_UP,
  START,
  OPEN,
}

/** One of the four places on the box screen. */
export class BoxSlot extends BoxTile {
  private btnOpen!: FuiComponent
  private ldrIcon!: FuiLoader
  @Controller('btn') private offer!: FuiController
  private finger: FingerTip | undefined = undefined

  override showBox(box: BoxInfo): void {
    super.showBox(box)
    selectPage(this.ldrIcon.component, 'subType', BoxConfig.inst.getTypeData(box.id)?.subType ?? 0)
  }

  showVacant(offersFreeBox: boolean): void {
    // Marks the slot as holding no box.
    this.pos = -1
    this.labText.text = ''
    // Hides the finger that a ready box may have left behind.
    this.pointAtOpening(false)
    selectPage(this, 'box', offersFreeBox ? 'random' : 'empty')
    this.offer.selectedIndex = offersFreeBox ? Offer.ADVERTISEMENT : Offer.NOTHING
  }

  protected override updateState(state: BoxState): void {
    this.pointAtOpening(state === BoxState.READY)
    // A waiting box can be started only while no other is unlocking. Any state besides waiting and
    // ready offers the speed-up.
    if (state === BoxState.WAITING) this.offer.selectedIndex = hasBoxUnlocking() ? Offer.WAIT : Offer.START
    else this.offer.selectedIndex = state === BoxState.READY ? Offer.OPEN : Offer.SPEED_UP
  }

  private pointAtOpening(isReady: boolean): void {
    // Made when a box is first ready, then kept and only shown or hidden.
    if (isReady) this.finger ??= FingerTip.on(this.btnOpen)
    if (this.finger) this.finger.visible = isReady
  }

  override onPressed(): void {
    const offer = this.offer.selectedIndex
    if (offer === Offer.START) CMD.instance.operlog(LogId.Log_3304)
    if (offer === Offer.WAIT || offer === Offer.SPEED_UP) CMD.instance.operlog(LogId.Log_3305)
    // A vacant slot has no box to pass on, so the advertisement is requested here instead of in
    // the base class.
    if (offer === Offer.ADVERTISEMENT) this.request(() => BoxHandler.instance.watchShare())
    else super.onPressed()
  }
}
