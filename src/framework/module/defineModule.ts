import type { IconClass } from '#framework/module/ModuleIcons'
import type { ModuleClass } from '#framework/module/ModuleMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'

/** For a module's `index.ts`: `export const register = defineModule(UIDefine.Mail, MailMediator)`. */
export function defineModule(id: string, mediator: ModuleClass, icon?: IconClass): () => void {
  return () => {
    ModuleMgr.registerModule(id, mediator)
    if (icon) ModuleMgr.registerIcon(id, icon)
  }
}
