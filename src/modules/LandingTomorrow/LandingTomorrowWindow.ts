import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalDefine } from '#framework/GlobalDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ModuleWindow } from '#framework/module/ModuleWindow'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { SeletRoleType } from '#widgets/features/roles/SeletRoleType'

/** The role whose story a button opens. */
const STORIES: Record<string, number | undefined> = { btnHuman: 102, btnGhost: 301 }

/** On the first day, once: asks the player to come again tomorrow. */
export class LandingTomorrowWindow extends ModuleWindow {
  override onStartUp(): void {
    const flag = FrontIndexDefine.landingTomorrowRule
    if (!GlobalDefine.getFrontFlag(flag)) PlayerHandler.instance.setFrontIndex(flag, 1)
  }

  override buttonTrigger(name: string): void {
    const roleID = STORIES[name]
    if (roleID) ModuleMgr.openModule(UIDefine.RoleBook, true, { roleID, selectType: SeletRoleType.ROLE_STORY })
    ModuleMgr.closeModule(UIDefine.LandingTomorrow)
  }
}
