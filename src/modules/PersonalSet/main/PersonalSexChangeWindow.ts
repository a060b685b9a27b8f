import { USER_SEX } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Click, Controller } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import { ProfileDialog } from '#modules/PersonalSet/ProfileDialog'
import { isAccepted } from '#net/reply'
import type { FuiController } from '#platform/ui/FuiController'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

export class PersonalSexChangeWindow extends ProfileDialog {
  /** Page 0 is for a man, 1 for a woman. */
  @Controller('state') private state!: FuiController
  /** The latest choice that was sent and not answered yet. */
  private sent?: USER_SEX

  override onStartUp(): void {
    this.state.selectedIndex = GlobalValue.userInfo.sex === USER_SEX.WOMAN
  }

  @Click('cancelBtn')
  onCancel(): void {
    this.closeWindow()
  }

  @Click('confirmBtn')
  async onConfirm(): Promise<void> {
    const sex: USER_SEX = this.state.selectedIndex + 1
    if (sex === this.sent) return
    // Who takes back a choice before its answer has the old sex still.
    if (!this.sent && sex === GlobalValue.userInfo.sex) {
      Toasts.show('性别未改变')
      return
    }
    const isSameOpening = this.rememberOpening()
    this.sent = sex
    const isChanged = await isAccepted((answered) => PlayerHandler.instance.changeUserInfo({ sex }, answered))
    if (this.sent === sex) this.sent = undefined
    if (!isChanged) return
    Toasts.show('更换性别成功')
    if (isSameOpening()) this.closeWindow()
  }
}
