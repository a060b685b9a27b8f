import type { RoleType } from '#common/define/Enums'
import { GameModeID } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { GuidePopupWindow } from '#widgets/features/guide/GuidePopupWindow'
import { agreesToLeave } from '#widgets/features/social/joinChecks'

/** For a player who has asked for a room of a camp that he can't play yet: he gets its role, or plays the other camp for it. */
export abstract class MissingRoleWindow extends GuidePopupWindow {
  /** Called when the window has faded out. */
  protected abstract end(): void

  /** Closes the window and calls `then` at once; does nothing if it is closing already. */
  protected fadeOut(then: () => void): void {
    if (this.isClosing) return
    this.getChildRecursive('guideMc').visible = false
    this.getTransition('hide').play(() => this.end())
    then()
  }

  protected async playAs(camp: RoleType): Promise<void> {
    ModuleMgr.closeModule(UIDefine.RoleEquip)
    if (await agreesToLeave()) MatchHandler.instance.createTeamRoom(camp, GameModeID.free)
  }
}
