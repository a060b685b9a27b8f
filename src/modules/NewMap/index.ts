import { ModuleMgr } from '#framework/module/ModuleMgr'
import { NewMapIcon } from '#modules/NewMap/NewMapIcon'

/** Only an icon, which opens the page of an activity. */
export function register(): void {
  ModuleMgr.registerIcon('NewMap', NewMapIcon)
}
