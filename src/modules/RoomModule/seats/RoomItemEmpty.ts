import { InvitePageType, LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { Toasts } from '#framework/ui/Toasts'
import { CMD } from '#net/CMD'
import { CreditConfig } from '#tables/readers/CreditConfig'
import { selectPage } from '#widgets/selectPage'

/** An empty seat. A tap invites somebody, once the tutorial is over. */
export class RoomItemEmpty extends MyFuiComponent {
  /** Checked each frame, because the room's screen is built once and stays after the tutorial. */
  override onFrame(): void {
    const isNew = GlobalValue.userInfo.isNewPlayer()
    if (this.touchable !== isNew) return
    this.touchable = !isNew
    selectPage(this, 'isNewPlayerC', isNew)
  }

  @Click()
  oInviteBtnClick(): void {
    const limit = CreditConfig.inst.matchLimit
    if (GlobalValue.userInfo.creditScore < limit) {
      Toasts.show(`你的信誉分低于${limit}分，只能单人参与匹配`)
      return
    }
    CMD.instance.operlog(LogId.Log_2209)
    ModuleMgr.openModule(UIDefine.Invite, true, { type: InvitePageType.Send })
  }
}
