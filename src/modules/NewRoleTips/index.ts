import { BundleDefine } from '#common/define/Enums'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { NewRoleTipsWindow } from '#modules/NewRoleTips/NewRoleTipsWindow'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { defaultSkinOf } from '#widgets/features/roles/roleFacts'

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
    const role = RoleConfig.inst.getTypeData(params?.roleID)
    if (!role) {
      this.closeModule()
      return
    }
    const picture = { bundle: BundleDefine.SKIN_LARGE_IMG, path: defaultSkinOf(role).bigIcon, type: SpriteFrame }
    this.openModuleWindow(NewRoleTipsWindow, 'GetNewRoleWindow', {
      resources: [...this.moduleBundle.list('fui'), picture],
      ready: (window) => {
        window.setRoleTexture(role)
        this.dispatchModuleOpenComplete()
      },
    })
  }
}

export const register = defineModule('NewRoleTips', NewRoleTipsMediator)
