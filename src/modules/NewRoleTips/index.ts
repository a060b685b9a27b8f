/*
 * Opens the window that presents a role, for start parameters that name one. The mediator looks
 * the role up in the table first, and reports the module as open only after the window is ready
 * and has been given the role.
 */
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { NewRoleTipsWindow } from '#modules/NewRoleTips/NewRoleTipsWindow'
import { RoleConfig } from '#tables/readers/RoleConfig'

interface NewRoleTipsParams {
  roleID: number
}

declare module '#framework/module/startRecords' {
  interface StartRecords {
    NewRoleTips: NewRoleTipsParams
  }
}

/** The module is only opened by rules in the tables. */
class NewRoleTipsMediator extends MyModuleMediator<NewRoleTipsParams> {
  override startModule(params?: NewRoleTipsParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // Missing parameters give id 0. An id without a role in the table closes the module again
    // before any window is made.
    const roleID = params?.roleID ?? 0
    if (!RoleConfig.inst.getTypeData(roleID)) {
      this.closeModule()
      return
    }
    this.openModuleWindow(NewRoleTipsWindow, 'GetNewRoleWindow', {
      ready: (window) => {
        window.setRoleTexture(roleID)
        this.dispatchModuleOpenComplete()
      },
    })
  }
}

export const register = defineModule('NewRoleTips', NewRoleTipsMediator)
