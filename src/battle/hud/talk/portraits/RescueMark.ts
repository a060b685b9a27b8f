import { CombatApi } from '#battle/context/CombatApi'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { GlobalValue } from '#common/GlobalValue'
import type { TimerId } from '#platform/engine/time'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiObject } from '#platform/ui/FuiObject'

/** Pages of "saveType": what a teammate is to the viewed player. */
enum Page {
  None,
  HasRescuedViewer,
  RescuesViewer,
  RescuedByViewer,
}

const THANKS_MS = 3000

/** Shown in place of a teammate's name while he rescues the viewed player or is rescued by him, and shortly after his rescue. */
export class RescueMark {
  private m_pSaveCookie: TimerId = 0
  private viewerKey = ''

  constructor(
    private readonly pages: FuiController,
    private readonly nameLine: FuiObject,
  ) {}

  update(teammate: RoleEntity): void {
    const viewer = CombatApi.viewEntity
    if (!viewer?.isRole()) return
    // Another player is viewed now, whom this teammate hasn't rescued.
    if (viewer.key !== this.viewerKey) this.clear()
    this.viewerKey = viewer.key
    this.showPage(GlobalValue.isInSettlement ? Page.None : this.pageFor(teammate, viewer))
  }

  clear(): void {
    this.showPage(Page.None)
  }

  dispose(): void {
    CombatApi.scope.cancel(this.m_pSaveCookie)
  }

  private pageFor(teammate: RoleEntity, viewer: RoleEntity): Page {
    if (teammate.attributeComp.rescueUserId === viewer.ownerBattleUserId) return Page.RescuesViewer
    if (viewer.attributeComp.rescueUserId === teammate.ownerBattleUserId) return Page.RescuedByViewer
    const page = this.pages.selectedIndex
    return page === Page.HasRescuedViewer || (page === Page.RescuesViewer && viewer.attributeComp.hp > 0) ? Page.HasRescuedViewer : Page.None
  }

  private showPage(page: Page): void {
    if (page === this.pages.selectedIndex) return
    this.pages.selectedIndex = page
    this.nameLine.visible = page === Page.None
    CombatApi.scope.cancel(this.m_pSaveCookie)
    if (page === Page.HasRescuedViewer) this.m_pSaveCookie = CombatApi.scope.once(() => this.clear(), THANKS_MS)
  }
}
