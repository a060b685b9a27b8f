import type { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { BoxUpgradeWindow } from '#modules/Box/BoxUpgradeWindow'
import { BoxWindow } from '#modules/Box/BoxWindow'
import type { ShownBox } from '#modules/Box/boxRules'
import { canUpgrade } from '#modules/Box/boxRules'

/** The window of one box: with the offer of an upgrade while there is one. */
export function openBoxScreen(mediator: BaseModuleMediator, box: ShownBox, options: { showLoading?: boolean; ready?: () => void } = {}): void {
  if (canUpgrade(box)) mediator.openModuleWindow(BoxUpgradeWindow, '宝箱升级', { ...options, startArgs: [box] })
  else mediator.openModuleWindow(BoxWindow, '宝箱界面', { ...options, startArgs: [box] })
}
