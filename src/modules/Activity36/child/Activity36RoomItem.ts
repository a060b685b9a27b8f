/*
 * Draws one open room by its owner, slogan and number of users, and keeps the room in roomInfo for
 * the window's click handler.
 */
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { selectPage } from '#widgets/selectPage'

export interface OpenRoom {
  roomID: number
  slogan: string
  users: { userID: string; userName: string; headFrameID: number; avatar: string; sex?: number; isOwner?: boolean }[]
}

export class Activity36RoomItem extends PlayerRow {
  roomInfo!: OpenRoom
  private txtName!: FuiObject
  private comHead!: FuiComponent
  private txtDesc!: FuiObject
  private txtNum!: FuiTextField

  setData(room: OpenRoom): void {
    // If no user is marked as owner, the first one stands in; an empty room has neither.
    const owner = room.users.find(({ isOwner }) => isOwner) ?? room.users[0]
    // Stored before the early return below, so a click finds the room even if it has no users.
    this.roomInfo = room
    this.txtDesc.text = room.slogan
    this.txtNum.setVar('cnt1', room.users.length).flushVars()
    if (!owner) return
    this.txtName.text = owner.userName
    // This list shows no VIP badges.
    this.showHead(this.comHead, { headFrameID: owner.headFrameID, avatar: owner.avatar })
    selectPage(this, 'sex', owner.sex ?? 0)
  }
}
