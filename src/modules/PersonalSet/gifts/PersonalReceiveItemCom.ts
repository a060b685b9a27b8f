/*
 * Shows one received gift and leads on to two other modules. `initData` fills the cell and keeps
 * the gift, which both click handlers read, so it has to run before a click can work. A press on
 * the cell opens the sender's profile, and the button opens the gift module for a gift in return.
 */
import { BundleDefine, LogId, SEND_GIFT_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { UiTextField } from '#framework/ui/UiTextField'
import type { ReceivedGift } from '#models/vo/gifts'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { showName } from '#widgets/features/profile/playerName'
import { removeAvatar, showAvatar } from '#widgets/frames/avatars'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** A received gift and its sender. */
export class PersonalReceiveItemCom extends MyFuiComponent {
  private nameTxt!: UiTextField
  private receiveTxt!: FuiTextField
  private gender!: FuiComponent
  private headIconCom!: FuiComponent
  private imageContainer!: FuiComponent
  declare private gift: ReceivedGift

  initData(gift: ReceivedGift): void {
    const noble = gift.memo?.noble
    this.gift = gift
    showName(this.nameTxt, { userName: gift.userName, noble })
    // Has to follow `showName`, which sets the name that is to be filtered. It is not awaited, so
    // the rest of the cell is filled meanwhile.
    void this.nameTxt.replaceSensitiveWord()
    this.receiveTxt.text = `X${gift.num}`
    selectPage(this.gender, 'gender', gift.sex || 0)
    selectPageIfThere(this, 'state', gift.flag ?? 0)
    // `noble` comes from the memo and is placed last, so it wins over a field of that name in the
    // gift.
    showAvatar(this.headIconCom, { ...gift, noble })
    showPicture(this.imageContainer, BundleDefine.GIFT_ICON, `smallIcon${gift.giftID}`)
  }

  @Click()
  onPress(): void {
    const { userID, userName } = this.gift
    ModuleMgr.openModule(UIDefine.PersonalInfo, false, { userID, userName })
  }

  @Click('sendBackBtn')
  onSendBack(event: FuiEvent): void {
    // Without this the click would also reach `onPress` of the cell and open the profile.
    event.stopPropagation()
    const { userName, userID, avatar, rid, headFrameID, giftID } = this.gift
    CMD.instance.operlog(LogId.Log_2426)
    ModuleMgr.openModule(UIDefine.Gift, false, { userName, userID, avatar, rid, headFrameID, returnGiftID: giftID, type: SEND_GIFT_TYPE.ReturnGift })
  }

  override dispose(): void {
    // Removed while the box still exists, before the base class disposes of the cell.
    removeAvatar(this.headIconCom)
    super.dispose()
  }
}
