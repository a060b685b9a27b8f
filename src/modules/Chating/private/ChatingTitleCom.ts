/*
 * Shows the partner's name above the conversation, and hides itself when there is no entry.
 */
import type { PrivateChatEntry } from '#models/vo/chat'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { showName } from '#widgets/features/profile/playerName'

/** The name of the player's partner. */
export class ChatingTitleCom extends FuiComponent {
  initData(entry: PrivateChatEntry | undefined): void {
    this.visible = !!entry
    if (entry) showName(this.getChild('nameTxt'), entry.userDetails)
  }
}
