import { ModuleMgr } from '#framework/module/ModuleMgr'

/** A module that is still on its way is left to come. */
export function closeIfOpen(...ids: string[]): void {
  for (const id of ids) if (ModuleMgr.moduleIsOpen(id)) ModuleMgr.closeModule(id)
}
