import { ModuleMgr } from '#framework/module/ModuleMgr'
import { NewMapIcon } from '#modules/NewMap/NewMapIcon'

/** Only an icon, which leads to an activity's page. */
export function register(): void {
  ModuleMgr.registerIcon('NewMap', NewMapIcon)
}
