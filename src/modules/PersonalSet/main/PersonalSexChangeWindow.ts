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

  override onStartUp(): void {
    this.state.selectedIndex = GlobalValue.userInfo.sex === USER_SEX.WOMAN
  }

  @Click('cancelBtn')
  onCancel(): void {
    this.closeWindow()
  }

  @Click('confirmBtn')
  async onConfirm(): Promise<void> {
    const sex = this.state.selectedIndex + 1
    if (sex === GlobalValue.userInfo.sex) {
      Toasts.show('性别未改变')
      return
    }
    const isSameOpening = this.rememberOpening()
    if (!(await this.guarded(`change to ${sex}`, () => isAccepted((answered) => PlayerHandler.instance.changeUserInfo({ sex }, answered))))) return
    Toasts.show('更换性别成功')
    if (isSameOpening()) this.closeWindow()
  }
}
