import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { serverDigits } from '#modules/HudMain/serverDays'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { CommConfig } from '#tables/readers/CommConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { RoleFigure } from '#widgets/features/roles/RoleFigure'

/** As the name of its skeleton. Who hasn't played yet sees his first human. */
function usedSkin(): string | undefined {
  const skinID = GlobalValue.userInfo.lastRoleId?.skinID ?? MVCMgr.roleProxy.getHumanRoleList()[0]?.useSkinID
  return skinID ? RoleSkinConfig.inst.getTypeData(skinID)?.dbRes : undefined
}

/** The figure in the middle of the lobby and the scenery behind it; both change on the dates of the common table. A date without a figure shows the role that the player has used last. */
export class HudStage {
  private readonly switchHudDragonRole = CommConfig.inst.switchHudDragonRole
  private readonly figure: RoleFigure
  private mainRoleUrl = ''

  constructor(
    roleBox: FuiComponent,
    private readonly background: FuiController,
  ) {
    this.figure = new RoleFigure(roleBox)
  }

  /** Index of the last of these moments that has passed. Before the first one, the first entry counts. */
  get dragonIdx(): number {
    const now = serverDigits('yyyyMMddhhmmss')
    const moments = CommConfig.inst.switchHudBgTime
    for (let i = moments.length - 1; i > 0; i--) if (Number(moments[i]) <= now) return i
    return 0
  }

  switchRoleAndBg(): void {
    const index = this.dragonIdx
    const path = this.switchHudDragonRole[index] || usedSkin()
    if (!path || path === this.mainRoleUrl) return
    this.mainRoleUrl = path
    this.createDbSkin()
    this.background.selectedIndex = index > 0
  }

  createDbSkin(path = this.mainRoleUrl): void {
    if (path) this.figure.show(path)
  }

  dispose(): void {
    this.figure.free()
  }
}
