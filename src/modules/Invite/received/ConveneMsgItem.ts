/*
 * Fills in the shared request row for a call from the world channel: who sent it, its text and
 * grade, and the checks before joining. The base class runs the joining itself and asks `mayJoin`
 * first.
 */
import { enterTeamRoomType, GameModeID } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { ChatMessage } from '#models/vo/chat'
import { RequestRow } from '#modules/Invite/received/RequestRow'
import { ownsGhost } from '#widgets/features/items/equipment'
import { callRowText } from '#widgets/features/social/invitationTexts'
import { passesJoinChecks } from '#widgets/features/social/joinChecks'
import { shownGrades } from '#widgets/features/social/players'

/** The row of a call to all players, from the world channel. */
export class ConveneMsgItem extends RequestRow<ChatMessage> {
  protected get senderID(): string {
    // A chat message may lack a user id; the base class needs a string, so it becomes an empty
    // one.
    return this.user.userID ?? ''
  }

  protected get entryType(): enterTeamRoomType {
    return enterTeamRoomType.Convene
  }

  protected get grade(): ReturnType<typeof shownGrades> {
    return shownGrades(this.user)
  }

  protected get words(): string {
    return callRowText(this.user)
  }

  protected mayJoin(): boolean {
    if (!passesJoinChecks('listedCall', this.user)) return false
    // Only hunting needs a ghost, so for other modes ownership isn't even looked up. The general
    // checks come first, so a player who fails those sees their message and not the one about
    // ghosts.
    if (this.user.mode !== GameModeID.hunting || ownsGhost()) return true
    ModuleMgr.openModule(UIDefine.NoGhost, false, { hideNoGhostTip: true })
    Toasts.show('尚未拥有审判者，无法接受邀请哦')
    return false
  }

  removeFromModel(): void {
    MVCMgr.chatingProxy.removeWorldChat(this.user)
  }
}
