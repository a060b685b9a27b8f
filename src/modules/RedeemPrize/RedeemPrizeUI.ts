/*
 * Sends the code from an input field to the server and empties the field when the code is
 * accepted. Characters that can't be in a code are removed while the player types, so `commitReq`
 * only has to check for an empty field.
 */
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText } from '#framework/ui/UIInputText'
import { isAccepted } from '#net/reply'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ActivatyPrizeHandler } from '#session/handlers/ActivatyPrizeHandler'

/** Codes have letters and digits, but none that look like another one. */
const NOT_IN_CODES = /[^a-zA-Z1-9]|[oOl]/g

export class RedeemPrizeUI extends MyModuleWindow {
  override _autoSize = false
  override showModal = false
  override centerDisplay = false
  private bgImg!: FuiObject
  private inputCode!: UIInputText

  protected override AdaptAfter(): void {
    this.bgImg.fillScreen()
  }

  protected override initEvent(): void {
    this.inputCode.onTextChange = (text, input) => {
      // The whole text is filtered on each change, which covers pasted text too: "a0b-l1" becomes
      // "ab1".
      input.text = text.replace(NOT_IN_CODES, '')
    }
  }

  /** A refused code stays in the field, so that the player can correct it. */
  @Click('btnOK')
  async commitReq(): Promise<void> {
    const code = this.inputCode.text
    if (!code) {
      Toasts.show('兑换码不能为空')
      return
    }
    const redeem = () => isAccepted((answered) => ActivatyPrizeHandler.instance.getActivatyPrize(code, null, answered))
    // The player may have typed another code while the request ran, so the field is emptied only
    // if it still holds the code that was sent.
    if ((await this.guarded(`redeem ${code}`, redeem)) && !this.isDisposed && this.inputCode.text === code) this.inputCode.text = ''
  }
}
