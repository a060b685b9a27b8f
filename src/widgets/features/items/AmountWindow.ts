import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { Tagged } from '#platform/ui/text/Tagged'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { cellWithoutTips } from '#widgets/features/items/cells'
import { DialogWindow } from '#widgets/features/items/DialogWindow'

const HOLD_MS = 500
const REPEAT_MS = 100

/** The amount under a touch at `x` of a bar that is `width` long. */
export function amountAt(x: number, width: number, maxAmount: number): number {
  const halfStep = Math.trunc(Math.trunc(width / maxAmount) / 2)
  // Without the inexact last digits, with which a tap on the thumb would add one.
  return Math.ceil((maxAmount * (x - halfStep)) / width - 1e-6)
}

/** Asks how many of an item: by taps, by holding a button, or by dragging. Its look is `amountDialog` of the content kit. */
export abstract class AmountWindow extends DialogWindow {
  protected override opensLobby = false
  declare protected item: ItemInfo
  protected amount = 1
  protected maxAmount = 1

  protected addBtn!: FuiObject
  protected subBtn!: FuiObject
  private barBtn!: FuiObject
  private numBar!: FuiProgressBar
  private countTxt!: FuiObject
  private nameTxt!: FuiObject
  private descTxt!: FuiObject
  private itemBox!: FuiComponent
  declare private cell: ItemBaseBox

  protected abstract maxAmountOf(item: ItemInfo): number
  protected amountChanged(): void {}

  protected override initView(): void {
    super.initView()
    this.cell = cellWithoutTips(this.itemBox)
    this.bindStep(this.addBtn, 1)
    this.bindStep(this.subBtn, -1)
    this.barBtn.on(FuiEvents.TOUCH_BEGIN, (event: FuiEvent) => event.captureTouch())
    for (const type of [FuiEvents.TOUCH_BEGIN, FuiEvents.TOUCH_MOVE, FuiEvents.TOUCH_END]) this.barBtn.on(type, this.dragThumb, this)
  }

  override onStartUp(item: ItemInfo): void {
    this.clearTimer()
    this.item = item
    this.maxAmount = this.maxAmountOf(item)
    this.nameTxt.text = item.itemTypeData.name
    this.descTxt.text = Tagged.of(item.desc)
    this.cell.initView(item)
    this.choose(1)
  }

  /** A request that was sent before the connection was lost may have been carried out, so the window starts again with what is left. */
  $CLIENT_POMELO_RECONET_SUCCESS(): void {
    const item = MVCMgr.itemProxy.getItemInfoByRid(this.item.rid)
    if (!item) this.closeWindow()
    else if (this.maxAmountOf(item) !== this.maxAmount) this.onStartUp(item)
  }

  @Click('cancelBtn')
  onCancel(): void {
    this.closeWindow()
  }

  clearTimer(): void {
    this.unScheduleAll()
  }

  private bindStep(button: FuiObject, by: number): void {
    const step = () => this.choose(this.amount + by)
    button.on(FuiEvents.TOUCH_BEGIN, () => {
      this.clearTimer()
      this.scheduleOnce(() => this.schedule(step, REPEAT_MS), HOLD_MS)
    })
    for (const type of [FuiEvents.TOUCH_END, FuiEvents.ROLL_OUT, FuiEvents.TOUCH_CANCEL]) button.on(type, this.clearTimer, this)
    // Not at the touch's end, which the button also hears when the finger slid off it to stop.
    button.on(FuiEvents.CLICK, step)
  }

  private dragThumb({ pos }: FuiEvent): void {
    this.choose(amountAt(this.numBar.globalToLocal(pos.x, pos.y).x, this.numBar.width, Math.max(1, this.maxAmount)))
  }

  private choose(wanted: number): void {
    const { numBar, maxAmount } = this
    this.amount = Math.max(1, Math.min(wanted, maxAmount))
    numBar.max = maxAmount
    numBar.value = this.amount
    this.countTxt.text = `${this.amount}/${maxAmount}`
    this.amountChanged()
  }
}
