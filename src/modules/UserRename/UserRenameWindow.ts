/*
 * Lets the player enter a new name and sends it to the server. Input is filtered while it is typed
 * and checked against the name rules on confirming, then sent with the card's id from onStartUp.
 * Taps are ignored until the answer, which closes the window or shows why the name was refused.
 */
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { showAlert } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { UIInputText2 } from '#framework/ui/UIInputText2'
import { filterName, reasonNotToRename } from '#modules/UserRename/nameRules'
import type { Reply } from '#net/reply'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

export interface UserRenameParams {
  /** The rename card in the bag. */
  itemRid?: string
}

enum Refusal {
  Explained = 1,
  SensitiveWords,
}

export class UserRenameWindow extends MyModuleWindow {
  override _autoSize = false
  protected override framePlace = 'uiCom'
  protected override frameOptions = { title: '改名', showClose: true }
  private inputName!: UIInputText2
  private itemRid: string | undefined = undefined

  protected override initComponents(): void {
    this.registerComponent('InputTxt', UIInputText2)
  }

  protected override initEvent(): void {
    // The field calls this only when an input method has finished composing.
    this.inputName.onTextChange = (typed) => {
      const allowed = filterName(typed)
      // A text that passes the filter unchanged is not written back into the field.
      if (allowed !== typed) this.inputName.text = allowed
    }
  }

  override onStartUp(params?: UserRenameParams): void {
    this.itemRid = params?.itemRid
    this.inputName.text = ''
    // The last opening may have closed with its request still out. Its answer is then dropped by
    // isSameOpening, so the taps have to be enabled again here.
    this.ignoresTaps = false
  }

  @Click('btnOK')
  onSure(): void {
    const name = this.inputName.text
    const reason = reasonNotToRename(name, GlobalValue.userInfo.userName)
    if (reason) {
      Toasts.show(reason)
      return
    }
    const isSameOpening = this.rememberOpening()
    // A name that was edited meanwhile would get its marks at the wrong letters.
    this.ignoresTaps = true
    PlayerHandler.instance.changeUserName(name, this.itemRid, (reply) => {
      if (isSameOpening()) this.onReply(reply)
    })
  }

  private onReply({ code, errMsg, result }: Reply): void {
    this.ignoresTaps = false
    // A code of 0 or none means success.
    if (!code) this.closeModule()
    else if (errMsg && code === Refusal.Explained) showAlert(errMsg)
    else if (errMsg) Toasts.show(errMsg)
    // Marks the words even if the reply has no message; otherwise this comes in addition to the
    // toast.
    if (code === Refusal.SensitiveWords) this.inputName.setSensitiveWord(result)
  }

  $USER_DATA_userName(): void {
    this.closeModule()
  }

  protected override onFrameClose(): void {
    this.closeModule()
  }

  @Click('btnCancel')
  closeModule(): void {
    // The module is closed in the callback of hide, not before it.
    this.hide(() => ModuleMgr.closeModule(UIDefine.UserRename))
  }
}
