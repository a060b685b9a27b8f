/*
 * Registers the voucher module and its icon, and picks one of two windows each time the module
 * starts. The presence of parameters makes the choice, not what is in them.
 */
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { RmbTicketGetWindow } from '#modules/RmbTicket/RmbTicketGetWindow'
import { RmbTicketIcon } from '#modules/RmbTicket/RmbTicketIcon'
import { RmbTicketWindow } from '#modules/RmbTicket/RmbTicketWindow'

/** With parameters the shop opens, otherwise the window with unclaimed vouchers. */
interface RmbTicketParams {
  type?: number
}

declare module '#framework/module/startRecords' {
  interface StartRecords {
    RmbTicket: RmbTicketParams
  }
}

class RmbTicketMediator extends MyModuleMediator<RmbTicketParams> {
  override startModule(params?: RmbTicketParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // Both windows share these options; the module reports itself open only once ready is called.
    const options = { showLoading: true, ready: () => this.dispatchModuleOpenComplete() }
    // Even an empty object opens the shop; null or no argument leads to the other window.
    if (params) this.openModuleWindow(RmbTicketWindow, 'RmbTicketStore', options)
    else this.openModuleWindow(RmbTicketGetWindow, 'RmbTicketGet', options)
  }
}

export function register(): void {
  ModuleMgr.registerModule(UIDefine.RmbTicket, RmbTicketMediator)
  ModuleMgr.registerIcon(UIDefine.RmbTicket, RmbTicketIcon)
}
