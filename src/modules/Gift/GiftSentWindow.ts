import { BundleDefine, FixType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { SocialDialog } from '#widgets/features/social/SocialDialog'
import { showPicture } from '#widgets/pictures/showPicture'

export interface SentGift {
  giftID: number
  sendNum: number
  richVal: number
}

/** Shows a gift that has been sent. No screen opens it: the lobby has a hint for that. */
export class GiftSentWindow extends SocialDialog {
  private iconBox!: FuiComponent
  private txtSendNum!: FuiTextField
  private txtRichVal!: FuiTextField

  override onStartUp({ giftID, sendNum, richVal }: SentGift): void {
    this.txtSendNum.text = `X${sendNum}`
    this.txtRichVal.setVar('v', richVal).flushVars()
    showPicture(this.iconBox, BundleDefine.GIFT_ICON, giftID).setFixed(FixType.SHOW_ALL)
  }

  @Click('btnOK')
  onOk(): void {
    this.getTransition('t1').play(() => {
      this.close()
      this.dispose()
    })
  }
}
