/*
 * Adds avatar, frame and name to the seat's progress display, and takes the frame away when the
 * seat is emptied.
 */
import type { UiTextField } from '#framework/ui/UiTextField'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { BattleLoadBaseItem } from '#services/battleLoad/BattleLoadBaseItem'
import type { LoadUser } from '#services/battleLoad/records'
import { FrameMgr } from '#widgets/frames/FrameMgr'

const PLAIN_FRAME = 1

/** Avatar, name and progress of a player in a battle of teams. */
export class TeamLoadHeadItem extends BattleLoadBaseItem {
  private avatarBox!: FuiComponent
  private txtName!: UiTextField

  setData(user: LoadUser | null): void {
    // Sets progress back to 0 even for the same player, which is why `TeamLoadItem` skips the call
    // then.
    this.seat(user)
    if (!user) {
      FrameMgr.instance.removeFrameUi(this.avatarBox)
      return
    }
    this.showName(this.txtName, user)
    FrameMgr.instance.setFrameUi(this.avatarBox, user.headFrameID || PLAIN_FRAME, user.avatar, user.noble)
  }
}
