import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { BaseHumanGuideMediator } from '#modules/guide/BaseHumanGuideMediator'
import { GuideHumanEndComp } from '#modules/guide/screens/endings'
import { GuideMcComp } from '#modules/guide/screens/GuideMcComp'
import { BASE_SCREENS } from '#modules/guide/screens/GuideScreens'
import { GuideGetItemComp } from '#modules/guide/screens/prompts'
import { ownsRole } from '#modules/guide/steps/facts'
import { GuideConfig } from '#tables/readers/GuideConfig'

const screens = { ...BASE_SCREENS, getItem: GuideGetItemComp, FiveMc1: GuideMcComp, FiveMc2: GuideMcComp, FiveMc3: GuideMcComp, FiveMc5: GuideHumanEndComp }

/** The humans' tutorial, when it comes first. */
export class ClientHumanGuideMediator extends BaseHumanGuideMediator {
  constructor(name: string) {
    super(name, { table: GuideConfig.inst, record: 'config/guideBattle', isFirst: true, screens })
  }

  override listNotificationInterests(): string[] {
    return [...super.listNotificationInterests(), MainNotes.GUIDE_GET_GHOST_BTN_CLICK]
  }

  protected override reconnetSuccess(): void {
    this.checkStep()
    this.endIfMissed(MainNotes.ROLE_DATA_ADD, ({ roleId }) => ownsRole(roleId))
    this.rerun()
  }

  /** Saves the steps that are left, if the server has ended the tutorial. After a logout they are still to be played. */
  override onRemove(): void {
    if (!GlobalValue.userInfo.isNewPlayer()) for (const step of this.data.guideNodeList) this.addStep(step)
    super.onRemove()
  }
}
