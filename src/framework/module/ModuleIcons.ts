import { CallBackVo } from '#common/CallBackVo'
import { MVCMgr } from '#framework/MVCMgr'
import { assets } from '#platform/engine/assets/assets'
import type { ModuleIconTypeData } from '#tables/readers/ModuleIconConfig'
import { ModuleIconConfig } from '#tables/readers/ModuleIconConfig'
import type { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'
import type { GameIconPanle } from '#widgets/icons/GameIconPanle'

export type IconClass = new () => BaseModuleIconMediator

interface IconEntry {
  moduleName: string
  /** null while it is being loaded. */
  icon: BaseModuleIconMediator | null
}

/** The icons of modules in the lobby. An icon's class comes with the module's bundle. */
export class ModuleIcons {
  /** By icon key. */
  readonly moduleIconDefines = new Map<string, IconClass>()
  private readonly moduleIconDic = new Map<string, IconEntry>()
  panel: GameIconPanle | null = null

  load(moduleName: string, key: string): void {
    const row = ModuleIconConfig.inst.getByIcon(key)
    if (!row) {
      console.error(`模块ICON不存在：${key}`)
      return
    }
    if (this.moduleIconDic.has(key)) return
    const entry: IconEntry = { moduleName, icon: null }
    this.moduleIconDic.set(key, entry)
    assets.loadBundle(moduleName, null, (error) => {
      if (this.moduleIconDic.get(key) !== entry) return
      const Type = this.moduleIconDefines.get(key)
      if (Type && !error) this.make(key, entry, new Type(), row)
      else {
        // Forgotten, so that a later request tries again.
        this.moduleIconDic.delete(key)
        console.error(`当前不存在模块定义：${moduleName}`)
      }
    })
  }

  private make(key: string, entry: IconEntry, icon: BaseModuleIconMediator, row: ModuleIconTypeData): void {
    icon.moduleName = entry.moduleName
    icon.typeData = row
    const show = () => {
      if (this.moduleIconDic.get(key) !== entry) {
        icon.dispose()
        return
      }
      entry.icon = icon
      this.panel?.addIcon(icon)
      icon.init()
      // The icon may have removed itself already, because it isn't needed.
      if (this.moduleIconDic.get(key) === entry) MVCMgr.facade.registerMediator(icon)
    }
    icon.setSkin(new CallBackVo(show))
  }

  /** Removes the module's icons. They can be loaded again. */
  remove(moduleName: string): void {
    for (const [key, { moduleName: owner, icon }] of this.moduleIconDic) {
      if (owner !== moduleName) continue
      this.moduleIconDic.delete(key)
      if (!icon) continue
      MVCMgr.facade.removeMediator(icon.getMediatorName())
      this.panel?.removeIcon(icon)
      icon.dispose()
    }
  }
}
