/*
 * Shows a box slot by switching its pages. `setData` stores the box and picks the pages for its
 * kind, while `showStatus` works out the status from the stored box, both at once and on a timer,
 * so a countdown or a change of state appears without new data.
 */
import { DateUtil } from '#common/DateUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { MyComponent } from '#framework/module/MyComponent'
import { BoxState } from '#models/UserProxy'
import type { BoxInfo } from '#models/vo/userRecords'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { BoxConfig } from '#tables/readers/BoxConfig'
import { FingerTip } from '#widgets/marks/FingerTip'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/**
 * The number is passed on as the `status` page, so the order here has to match the pages of the
 * component.
 */
enum BoxSlotStatus {
  EMPTY,
  CANT_UNLOCK,
  CLICK_TO_UNLOCK,
  COUNT_TIME,
  CLICK_TO_OPEN,
}

const REFRESH_MS = 200

/** One of the four slots. */
export class EvaluateBoxListItem extends MyComponent(FuiButton) {
  private txtTime!: FuiTextField
  private fingerTipBox!: FuiComponent

  boxInfo: BoxInfo | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    FingerTip.create(this.fingerTipBox)
    this.schedule(() => this.showStatus(), REFRESH_MS)
  }

  setData(box: BoxInfo | undefined): void {
    this.boxInfo = box
    const row = box && BoxConfig.inst.getTypeData(box.id)
    // An empty slot, or a box without a table row, gets page 0.
    selectPageIfThere(this, 'type', row?.boxType ?? 0)
    selectPageIfThere(this, 'subType', row?.subType ?? 0)
    this.showStatus()
  }

  private showStatus(): void {
    const status = statusOf(this.boxInfo)
    selectPage(this, 'status', status)
    // The time is written only while it counts down; the other states leave the old text alone.
    if (status === BoxSlotStatus.COUNT_TIME) this.txtTime.text = DateUtil.formatTime(Math.floor(DateUtil.secondsLeft(this.boxInfo?.time ?? 0)), 3, true)
  }
}

/** Only one box unlocks at a time. */
function statusOf(box: BoxInfo | undefined): BoxSlotStatus {
  if (!box) return BoxSlotStatus.EMPTY
  const { userProxy } = MVCMgr
  const state = userProxy.getBoxState(box)
  // A box that is no longer waiting is either ready or being unlocked, so the other slots matter
  // only to a waiting one.
  if (state !== BoxState.WAITING) return state === BoxState.READY ? BoxSlotStatus.CLICK_TO_OPEN : BoxSlotStatus.COUNT_TIME
  const isAnotherUnlocking = userProxy.getSortedBoxInfo().some((other) => userProxy.getBoxState(other) === BoxState.UNLOCKING)
  return isAnotherUnlocking ? BoxSlotStatus.CANT_UNLOCK : BoxSlotStatus.CLICK_TO_UNLOCK
}
