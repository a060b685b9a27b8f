import { askSure } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { isAccepted } from '#net/reply'
import { MatchHandler } from '#session/handlers/MatchHandler'

/** Asks the owner before a member is removed from the room. */
export class RoomExitWindow {
  static create({ userID, userName }: RoomMemberVo): MyAlertWindow {
    const kick = () =>
      MatchHandler.instance.TeamRoomkick(userID, alert.selectBox.selected ? 1 : 0, (code) => {
        if (isAccepted(code)) Toasts.show(`成功将${userName}请出房间`)
      })
    const alert = askSure(`确定将${userName}请出房间？`, kick)
    return alert.setTitleText('').setBottomTipText('禁止此人进入(5分钟)').setShowSelectBox(true)
  }
}
