/*
 * Looks up a player by name or userID and, if the server finds one, replaces itself with that
 * player's card. Otherwise it stays open with a hint, so that the text can be corrected.
 */
import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText } from '#framework/ui/UIInputText'
import type { GmParams } from '#modules/GmModule/GmWindow'
import { GmWindow } from '#modules/GmModule/GmWindow'
import { hasText, openManagedCard } from '#modules/GmModule/tools/measures'
import { GMHandler } from '#session/handlers/GMHandler'

export class GmSearchWin extends GmWindow {
  private txtInput!: UIInputText

  override onStartUp(params: GmParams): void {
    super.onStartUp(params)
    this.txtInput.promptTextBak = '点击输入玩家昵称/userID'
  }

  @Click('btnSearch')
  onSearch(): void {
    if (!hasText(this.txtInput)) return
    GMHandler.instance.cmdSearchUser(this.txtInput.text, ({ code, data }) => {
      // The window may have been closed before the answer came, and then no card should appear.
      if (this.isDisposed) return
      if (code || !data?.userID) return Toasts.show('请输入有效的玩家昵称/userID')
      this.close()
      openManagedCard(data.userID)
    })
  }

  @Click('btnCancel')
  onCancel(): void {
    this.close()
  }
}
