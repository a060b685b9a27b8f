import { Click } from '#framework/module/bindings'
import { FriendItemBase } from '#modules/Friend/rows/FriendItemBase'
import { askSure } from '#session/askSure'

export class BlackItem extends FriendItemBase {
  @Click('btnDel')
  onDelete(): void {
    const { userID } = this.record
    askSure(`确定要取消屏蔽${this.nickname}吗？`, () => this.wnd.delBlack(userID))
  }
}
