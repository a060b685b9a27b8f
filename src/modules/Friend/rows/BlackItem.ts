import { Click } from '#framework/module/bindings'
import { askSure } from '#framework/ui/alerts'
import { FriendItemBase } from '#modules/Friend/rows/FriendItemBase'

export class BlackItem extends FriendItemBase {
  @Click('btnDel')
  onDelete(): void {
    const { userID } = this.record
    askSure(`确定要取消屏蔽${this.nickname}吗？`, () => this.wnd.delBlack(userID))
  }
}
