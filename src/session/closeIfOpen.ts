import { ModuleMgr } from '#framework/module/ModuleMgr'

/** Modules that are still loading are not closed. */
export function closeIfOpen(...ids: string[]): void {
  for (const id of ids) if (ModuleMgr.moduleIsOpen(id)) ModuleMgr.closeModule(id)
}
