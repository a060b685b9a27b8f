import { ChatContentType, FUNCTION_SWITCH } from '#common/define/Enums'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Controller } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { isSwitchedOff } from '#framework/ui/featureSwitches'
import type { ChatMessage } from '#models/vo/chat'
import type { HudMsgItemCom } from '#modules/HudMain/child/HudMsgItemCom'
import { LOST } from '#net/reply'
import { now } from '#platform/engine/time'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiList } from '#platform/ui/FuiList'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { RedDotCom } from '#widgets/marks/RedDotCom'

enum StripState {
  LINES,
  QUIET,
  /** By the game managers. */
  CLOSED,
}

/** Beginning with the newest line. */
const ROW_OPACITIES = [1, 0.8, 0.5]
const CALL_POLL_MS = 10_000

/** The last lines of the world chat. */
export class HudChatCom extends MyFuiComponent {
  @Controller('state') private stateC!: FuiController
  private msgList!: FuiList

  private unread!: RedDotCom
  /** ms since an open team call became the newest line, or since it was last checked whether its room can be joined. */
  private callAge = 0
  private lastPoll = now()
  private needsRowUpdate = false

  override onConstruct(): void {
    super.onConstruct()
    this.unread = RedDotCom.create(this.getChild('redDotBox'))
    this.msgList.itemRenderer = (index: number, row: HudMsgItemCom) => {
      const { lines } = this
      row.initView(lines[index], isHidden(lines[index]) ? 0 : (ROW_OPACITIES[lines.length - 1 - index] ?? 0))
    }
    this.msgList.setVirtual()
    this.schedule(this.pollTeamCall, CALL_POLL_MS, this)
  }

  private get lines(): ChatMessage[] {
    return MVCMgr.chatingProxy.worldDataList
  }

  /** The newest line, while the player can read it. */
  get lastMsg(): ChatMessage | undefined {
    return this.stateC.selectedIndex === StripState.LINES ? this.lines.at(-1) : undefined
  }

  /** Called for each new line. The rows are updated only once a frame, however many lines arrive. */
  initView(): void {
    this.needsRowUpdate = true
    this.updateState()
    this.updateUnreadNum()
  }

  override onFrame(): void {
    if (this.needsRowUpdate) this.updateList()
  }

  updateList(): void {
    this.needsRowUpdate = false
    const count = this.lines.length
    this.msgList.numItems = count
    if (count > 0) this.msgList.scrollToView(count - 1)
  }

  updateState(): void {
    const newest = this.lines.at(-1)
    if (isSwitchedOff(FUNCTION_SWITCH.CHAT)) this.setState(StripState.CLOSED)
    else this.setState(newest && !newest.expired && !isHidden(newest) ? StripState.LINES : StripState.QUIET)
  }

  setState(page: StripState): void {
    this.stateC.selectedIndex = page
  }

  updateUnreadNum(): void {
    const { privateNewCount, giftNewCount } = MVCMgr.chatingProxy
    this.unread.showCount(privateNewCount + giftNewCount)
  }

  /** Checks whether the room of the newest team call can still be joined. If not, the call is marked as expired in all views of the chat. */
  private async pollTeamCall(): Promise<void> {
    const elapsed = now() - this.lastPoll
    this.lastPoll += elapsed
    const call = this.lines.at(-1)
    if (call?.chatType !== ChatContentType.CONVENE || call.expired) {
      this.callAge = 0
      return
    }
    this.callAge += elapsed
    if (this.callAge < Number(CommConfig.inst.getTypeData('hudConveneCheckTime')?.value) * 60_000) return
    this.callAge = 0
    const refusalCode = await MatchHandler.instance.canJoinRoom(call.roomID!)
    if (refusalCode === 0 || refusalCode === LOST) return
    call.expired = true
    if (!this.isDisposed) this.updateState()
  }
}

/** `hide` 1: from all but its sender; 2: from everybody. */
function isHidden({ hide, userID }: ChatMessage): boolean {
  return hide === 2 || (hide === 1 && !isMe(userID))
}
