import { DateUtil } from '#common/DateUtil'
import { GlobalValue } from '#common/GlobalValue'
import { MyComponent } from '#framework/module/MyComponent'
import type { BoxInfo } from '#models/vo/userRecords'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { BoxConfig } from '#tables/readers/BoxConfig'
import { FingerTip } from '#widgets/marks/FingerTip'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

enum BoxSlotStatus {
  EMPTY,
  CANT_UNLOCK,
  CLICK_TO_UNLOCK,
  COUNT_TIME,
  CLICK_TO_OPEN,
}

const REFRESH_MS = 200

const isUnlocking = (box: BoxInfo | null | undefined) => !!box?.time && box.cd !== 0 && DateUtil.secondsLeft(box.time) > 0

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
    selectPageIfThere(this, 'type', row?.boxType ?? 0)
    selectPageIfThere(this, 'subType', row?.subType ?? 0)
    this.showStatus()
  }

  private showStatus(): void {
    const status = statusOf(this.boxInfo)
    selectPage(this, 'status', status)
    if (status === BoxSlotStatus.COUNT_TIME) this.txtTime.text = DateUtil.formatTime(Math.floor(DateUtil.secondsLeft(this.boxInfo?.time ?? 0)), 3, true)
  }
}

/** Only one box unlocks at a time. */
function statusOf(box: BoxInfo | undefined): BoxSlotStatus {
  if (!box) return BoxSlotStatus.EMPTY
  if (isUnlocking(box)) return BoxSlotStatus.COUNT_TIME
  if (box.time || box.cd === 0) return BoxSlotStatus.CLICK_TO_OPEN
  return Object.values(GlobalValue.userInfo.boxList).some(isUnlocking) ? BoxSlotStatus.CANT_UNLOCK : BoxSlotStatus.CLICK_TO_UNLOCK
}
