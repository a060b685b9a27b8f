import { ModuleMgr } from '#framework/module/ModuleMgr'

/** Also cancels openings for which the modules are still being loaded. */
export function closeIfOpen(...ids: string[]): void {
  for (const id of ids) if (ModuleMgr.isWanted(id)) ModuleMgr.closeModule(id)
}
