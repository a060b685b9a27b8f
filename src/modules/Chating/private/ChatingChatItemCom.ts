/*
 * Draws one partner in the list of private chats, with name, head, sex, status and the number of
 * unread lines. PrivatePage calls initData when the list renders a row, and uses the row's userID
 * when it is tapped. Whether the row is highlighted is decided while drawing, so a new selection
 * shows after the list has been filled again.
 */
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import type { PrivateChatEntry } from '#models/vo/chat'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { shortNameOf } from '#widgets/features/profile/playerName'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { openCard, showSex } from '#widgets/features/social/players'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** A partner of the private channel. */
export class ChatingChatItemCom extends PlayerRow {
  userID = ''

  private iconCom!: FuiComponent
  private nameTxt!: FuiTextField
  private gender!: FuiComponent
  private redDotBox!: FuiComponent

  declare private dot: RedDotCom

  override onConstruct(): void {
    super.onConstruct()
    // Created once per row. initData then just changes the count, however often the row is reused.
    this.dot = RedDotCom.create(this.redDotBox)
  }

  initData({ userDetails: partner, unreadNum }: PrivateChatEntry): void {
    // Set in both directions, because a row hidden for an entry without details may be reused for
    // a complete one.
    this.visible = !!partner
    if (!partner) {
      Log.w(UIDefine.Chating, '玩家数据异常')
      return
    }
    // Made a string, because it is compared strictly with selectedChatUserId below.
    this.userID = String(partner.userID)
    this.nameTxt.text = shortNameOf(partner)
    this.showHead(this.iconCom, partner)
    showSex(this.gender, partner.sex, 'gender')
    this.dot.showCount(unreadNum)
    selectPage(this, 'state', this.userID === MVCMgr.chatingProxy.selectedChatUserId)
    selectPageIfThere(this, 'status', partner.status ?? 0)
  }

  @Click('iconCom')
  onHead(): void {
    openCard({ userID: this.userID, from: UIDefine.Chating })
  }
}
