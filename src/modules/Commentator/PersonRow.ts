import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { MemberRecord } from '#models/vo/rooms'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { fittingName, oneLine } from '#widgets/features/profile/playerName'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { selectPageIfThere } from '#widgets/selectPage'

/** A row with somebody's avatar and name. */
export class PersonRow extends MyFuiComponent {
  private headCom!: FuiComponent
  private labName!: FuiTextField

  protected showPerson({ userName, sex = 0, headFrameID = 1, avatar, noble }: MemberRecord): void {
    this.labName.text = fittingName(oneLine(userName))
    selectPageIfThere(this, 'sexC', sex)
    FrameMgr.instance.setFrameUi(this.headCom, headFrameID, avatar, noble)
  }

  override dispose(): void {
    if (!this.isDisposed) FrameMgr.instance.removeFrameUi(this.headCom)
    super.dispose()
  }
}
