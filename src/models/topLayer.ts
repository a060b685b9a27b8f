import type { TopTipType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'

const ID = UIDefine.TopLayerModule

/**
 * Shows a notice above all windows. The first one opens the top layer, the others reach it as the notification `note`, which other screens may hear
 * as well.
 */
export function showOnTop(startUpParams: { type: TopTipType; data?: object }, note: string, body?: object): void {
  const notify = () => MVCMgr.facade.sendNotification(note, body)
  const isWithoutWindow = ModuleMgr.getOpenedModule(ID)?.mainWin === null
  if (ModuleMgr.moduleIsOpening(ID) || isWithoutWindow) ModuleMgr.afterOpening(ID, (isOpen) => isOpen && notify())
  else if (ModuleMgr.moduleIsOpen(ID)) notify()
  else {
    notify()
    ModuleMgr.openModule(ID, true, startUpParams)
  }
}
