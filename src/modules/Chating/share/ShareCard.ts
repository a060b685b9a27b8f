import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ChatMessage } from '#models/vo/chat'
import { passesJoinChecks } from '#widgets/features/social/joinChecks'

/** What a player has shared with the world. */
export abstract class ShareCard extends MyFuiComponent {
  /** `open` only shows something above the chat, from which nothing leads on. */
  protected readonly staysInChat: boolean = false

  override onConstruct(): void {
    super.onConstruct()
    if (this.open) this.onClick(this.onTap, this)
  }

  abstract initData(message: ChatMessage): void

  /** What a tap opens. */
  protected open?(): void

  private onTap(): void {
    if (this.staysInChat || passesJoinChecks('sharedCard', {})) this.open?.()
  }
}
