/*
 * Shows the last message of a private conversation near the bottom of the screen, until a tap or
 * the end of its time. `initData` can run again while the popup is visible, and then replaces
 * sender, text and timer. Both ways out end in `close`.
 */
import { ChatingType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { PrivateChatEntry } from '#models/vo/chat'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { playIn, playOut } from '#widgets/hints/hintParts'

const SHOW_MS = 5000
const BOTTOM_MARGIN = 80

/** Shows a private message that has just arrived. A tap opens the conversation. */
export class ChatHintCom extends MyFuiComponent {
  private userID = ''

  override onConstruct(): void {
    super.onConstruct()
    this.onClick(this.openChat, this)
  }

  initData({ userDetails, record }: Pick<PrivateChatEntry, 'userDetails' | 'record'>): void {
    this.userID = userDetails.userID
    this.y = FuiRoot.inst.height - this.height - BOTTOM_MARGIN
    // An empty record gives an undefined text instead of an error.
    this.getChildByPath('msgCom/msgTxt').text = record.at(-1)?.content
    // Frame 1 stands in when the sender's data has no frame ID.
    FrameMgr.instance.setFrameUi(this.getChild('iconContainer'), userDetails.headFrameID ?? 1, userDetails.avatar)
    playIn(this)
    // Without this, a message that arrives 4 seconds after another would vanish after 1 second.
    this.unScheduleAll()
    this.scheduleWhenSeen(() => this.close(), SHOW_MS)
  }

  private openChat(): void {
    ModuleMgr.openModule(UIDefine.Chating, false, { type: ChatingType.PrivateChannel, userID: this.userID })
    this.close()
  }

  private close(): void {
    this.unScheduleAll()
    playOut(this, () => this.removeFromParent())
  }
}
