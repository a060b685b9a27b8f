import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseGhostGuideMediator } from '#modules/guide/BaseGhostGuideMediator'
import { GuideGhostEndComp } from '#modules/guide/screens/endings'
import { GuideMcComp } from '#modules/guide/screens/GuideMcComp'
import { BASE_SCREENS } from '#modules/guide/screens/GuideScreens'
import { GhostGuideSkinComp } from '#modules/guide/screens/prompts'
import { checkGhostHasEquip } from '#modules/guide/steps/facts'
import type { Notification } from '#platform/notify/Notification'
import { isBusy, queueModule } from '#session/rules/popups'
import { GhostGuideConfig } from '#tables/readers/GhostGuideConfig'

const screens = { ...BASE_SCREENS, GhostMc1: GuideMcComp, GhostMc2: GuideMcComp, ghostGuideEndComp: GuideGhostEndComp, ghostSkinComp: GhostGuideSkinComp }

/** The ghost's tutorial, when it comes second. */
export class ClientGhostGuideMediator extends BaseGhostGuideMediator {
  constructor(name: string) {
    super(name, { table: GhostGuideConfig.inst, record: 'config/guideGhostBattle', isFirst: false, screens })
  }

  /** When the player closes the picture of his first ghost, he is invited to play it; in a match, that has to wait for the tutorial's first step. */
  override handleNotification(note: Notification): void {
    super.handleNotification(note)
    const isGift = note.name === MainNotes.SKIN_HINT_CLOSE && note.body?.skinId === this.header.skinId
    if (isGift && !isBusy() && MVCMgr.roleProxy.getGhostRoleList().length === 1) queueModule(UIDefine.GetHongYueModule, true, {})
  }

  protected override reconnetSuccess(): void {
    if (this.guideId === 0) return
    super.reconnetSuccess()
    this.endIfMissed(MainNotes.EQUIP_ADD_SUCCESS, checkGhostHasEquip)
  }
}
