import { GlobalValue } from '#common/GlobalValue'
import { serverDigits } from '#common/serverDays'
import { MVCMgr } from '#framework/MVCMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { listOf } from '#tables/listOf'
import { CommConfig } from '#tables/readers/CommConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { RoleFigure } from '#widgets/features/roles/RoleFigure'

/** The skeleton of the skin that the player has used last. Before the first game, and after that skin has expired, it is that of the first human role. */
function lastUsedSkeleton(): string | undefined {
  const { roleProxy } = MVCMgr
  const last = GlobalValue.userInfo.lastRoleId?.skinID
  const skinID = last && roleProxy.getSkinInfo(last)?.hasRole ? last : roleProxy.getHumanRoleList()[0]?.useSkinID
  return skinID ? RoleSkinConfig.inst.getTypeData(skinID)?.dbRes : undefined
}

/** The figure in the middle of the lobby and the scenery behind it. Both change at the times in the common table. If no figure is set for a time, the lobby is its usual self, with the role that the player has used last. */
export class HudStage {
  private readonly switchHudDragonRole = listOf(CommConfig.inst.switchHudDragonRole)
  private readonly figure: RoleFigure
  private mainRoleUrl = ''

  constructor(
    roleBox: FuiComponent,
    private readonly background: FuiController,
  ) {
    this.figure = new RoleFigure(roleBox)
  }

  /** Index of the current entry of `switchHudBgTime`. Also 0 before the time of the first entry. */
  get dragonIdx(): number {
    const current = serverDigits('yyyyMMddhhmmss')
    const startTimes = listOf(CommConfig.inst.switchHudBgTime)
    for (let i = startTimes.length - 1; i > 0; i--) if (Number(startTimes[i]) <= current) return i
    return 0
  }

  switchRoleAndBg(): void {
    const index = this.dragonIdx
    const ofFeast = this.switchHudDragonRole[index]
    const path = ofFeast || lastUsedSkeleton()
    this.background.selectedIndex = index > 0 && !!ofFeast
    if (!path || path === this.mainRoleUrl) return
    this.mainRoleUrl = path
    this.createDbSkin()
  }

  createDbSkin(path = this.mainRoleUrl): void {
    if (path) this.figure.show(path)
  }

  dispose(): void {
    this.figure.free()
  }
}
