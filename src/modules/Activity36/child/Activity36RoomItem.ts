import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { selectPage } from '#widgets/selectPage'

export interface OpenRoom {
  roomID: number
  slogan: string
  users: { userID: string | number; userName: string; headFrameID: number; avatar: string; sex?: number; isOwner?: boolean }[]
}

export class Activity36RoomItem extends MyFuiComponent {
  roomInfo!: OpenRoom
  private txtName!: FuiObject
  private comHead!: FuiComponent
  private txtDesc!: FuiObject
  private txtNum!: FuiTextField

  setData(room: OpenRoom): void {
    const owner = room.users.find(({ isOwner }) => isOwner) ?? room.users[0]
    this.roomInfo = room
    this.txtDesc.text = room.slogan
    this.txtNum.setVar('cnt1', room.users.length).flushVars()
    if (!owner) return
    this.txtName.text = owner.userName
    FrameMgr.instance.setFrameUi(this.comHead, owner.headFrameID, owner.avatar)
    selectPage(this, 'sex', owner.sex ?? 0)
  }
}
