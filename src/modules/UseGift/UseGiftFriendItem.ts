/*
 * Draws one player in the gift list and reports a tap on the give button. The row does not send
 * the gift itself: it dispatches an event with its friend on the module's bus, where the window
 * listens. setFriendItemData replaces the friend at every call, so a reused row reports the player
 * it shows now.
 */
import { GradeType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { Click } from '#framework/module/bindings'
import type { FriendInfo } from '#models/vo/friends'
import { UseGiftDefine } from '#modules/UseGift/UseGiftDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { showName } from '#widgets/features/profile/playerName'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { showGrade, shownGrades, showSex } from '#widgets/features/social/players'

export class UseGiftFriendItem extends PlayerRow {
  private imgHead!: FuiComponent
  private txtName!: FuiTextField
  private txtValue!: FuiTextField
  private humanDanPos!: FuiComponent
  private ghostDanPos!: FuiComponent

  /**
   * With declare this line gives a type but creates no field; this class assigns the value in
   * setFriendItemData.
   */
  declare private friend: FriendInfo

  setFriendItemData(friend: FriendInfo): void {
    const { displayType, humanStar, ghostStar } = shownGrades(friend)
    this.friend = friend
    this.showHead(this.imgHead, friend)
    showName(this.txtName, friend)
    showSex(this, friend.sex, 'sexC')
    this.txtValue.text = `魅力值:${friend.charm}`
    showGrade(this.humanDanPos, GradeType.FiveEle, humanStar, displayType)
    showGrade(this.ghostDanPos, GradeType.Judge, ghostStar, displayType)
  }

  @Click('btnGive')
  onGive(): void {
    LocalEventDispatcher.getInst(UIDefine.UseGift).dispatchEvent(UseGiftDefine.SEND_GIFT_EVENT, { friendInfo: this.friend })
  }
}
