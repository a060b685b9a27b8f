/*
 * Fills a dialog with the picture, count and value of one gift. The confirm button plays a
 * transition first and takes the window away when that ends.
 */
import { BundleDefine } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { SocialDialog } from '#widgets/features/social/SocialDialog'
import { showPictureAt } from '#widgets/pictures/showPicture'

export interface SentGift {
  giftID: number
  sendNum: number
  richVal: number
}

/** Shows a gift that has been sent. No screen opens it: the lobby has a hint for that. */
export class GiftSentWindow extends SocialDialog {
  private txtSendNum!: FuiTextField
  private txtRichVal!: FuiTextField

  override onStartUp({ giftID, sendNum, richVal }: SentGift): void {
    this.txtSendNum.text = `X${sendNum}`
    this.txtRichVal.setVar('v', richVal).flushVars()
    const icon = this.getChildRecursive<FuiLoader>('icon')
    icon.fit = 'contain'
    showPictureAt(icon, BundleDefine.GIFT_ICON, giftID)
  }

  @Click('btnOK')
  onOk(): void {
    // Closing waits for the callback, because a window closed right after the start of the
    // animation would be gone before it could be seen.
    this.getTransition('t1').play(() => {
      this.close()
      this.dispose()
    })
  }
}
