/*
 * Runs the ghost's second-place tutorial and, beside its steps, an invitation to play the first
 * ghost. One flag carries the invitation: notifications set or clear it, and `invite` checks it
 * again when the delay handler runs.
 */
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { BaseGhostGuideMediator } from '#modules/guide/BaseGhostGuideMediator'
import { GuideGhostEndComp } from '#modules/guide/screens/endings'
import { GuideMcComp } from '#modules/guide/screens/GuideMcComp'
import { BASE_SCREENS } from '#modules/guide/screens/GuideScreens'
import { GhostGuideSkinComp } from '#modules/guide/screens/prompts'
import { checkGhostHasEquip } from '#modules/guide/steps/facts'
import type { Notification } from '#platform/notify/Notification'
import { isBusy, isRejoining } from '#session/rules/popups'
import { GhostGuideConfig } from '#tables/readers/GhostGuideConfig'

const screens = { ...BASE_SCREENS, GhostMc1: GuideMcComp, GhostMc2: GuideMcComp, ghostGuideEndComp: GuideGhostEndComp, ghostSkinComp: GhostGuideSkinComp }

const INVITATION = UIDefine.GetHongYueModule
const SCREENS_AFTER_MATCH: string[] = [UIDefine.HudMain, UIDefine.RoomModule]

/** The ghost's tutorial, when it comes second. */
export class ClientGhostGuideMediator extends BaseGhostGuideMediator {
  /**
   * Stays set while the player is busy, so the next opening of the lobby or the room tries again.
   */
  private isInvitationDue = false

  constructor(name: string) {
    super(name, { table: GhostGuideConfig.inst, record: 'config/guideGhostBattle', isFirst: false, screens })
  }

  /** When the player closes the picture of his first ghost, he is invited to play it; after a match, in the lobby or in his room. */
  override handleNotification(note: Notification): void {
    super.handleNotification(note)
    const { name, body } = note
    // The count must be exactly 1: with two ghosts the flag becomes false, even if it was set
    // before.
    if (name === MainNotes.SKIN_HINT_CLOSE && body?.skinId === this.header.skinId) this.isInvitationDue = MVCMgr.roleProxy.getGhostRoleList().length === 1
    else if (name === MainNotes.MODULE_OPEN_COMPLETE && body === INVITATION) this.isInvitationDue = false
    else if (name !== MainNotes.MODULE_OPEN_COMPLETE || !SCREENS_AFTER_MATCH.includes(body)) return
    if (this.isInvitationDue && !isBusy() && !isRejoining()) this.invite()
  }

  private invite(): void {
    MVCMgr.delayProxy.addDelayHandler((delayCookie) => {
      // A match may have begun, or the lesson may have opened the invitation itself.
      const isOpen = ModuleMgr.isWanted(INVITATION)
      const opens = this.isInvitationDue && !isOpen && !isBusy()
      // If the player is merely busy, the flag survives this attempt.
      if (opens || isOpen) this.isInvitationDue = false
      // The cookie is either handed to the module or deleted here, so no path through the handler
      // drops it.
      if (opens) ModuleMgr.openModule(INVITATION, true, { delayCookie })
      else MVCMgr.delayProxy.delDelayNotice(delayCookie)
    })
  }

  protected override reconnetSuccess(): void {
    // With 0 as the saved id, nothing is sent again and no step is rerun.
    if (this.guideId === 0) return
    super.reconnetSuccess()
    // Comes after the rerun, so it looks at whichever step is current by then.
    this.endIfMissed(MainNotes.EQUIP_ADD_SUCCESS, checkGhostHasEquip)
  }
}
