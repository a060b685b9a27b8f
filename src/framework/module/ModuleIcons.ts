import { CallBackVo } from '#common/CallBackVo'
import { MVCMgr } from '#framework/MVCMgr'
import { assets } from '#platform/engine/assets/assets'
import type { Mediator } from '#platform/notify/Mediator'
import { readers } from '#tables/registry'

/** The lobby's icon of a module. */
export interface ModuleIcon extends Mediator {
  moduleName: string
  /** Its row of the icon table. */
  typeData: object
  /** Makes the icon, then calls back. */
  setSkin(done: CallBackVo): void
  init(data?: unknown): void
  dispose(): void
}
export type IconClass = new () => ModuleIcon

export interface IconPanel {
  addIcon(icon: ModuleIcon): void
  removeIcon(icon: ModuleIcon): void
}

interface IconEntry {
  moduleName: string
  /** null while it is being loaded. */
  icon: ModuleIcon | null
}

/** The icons of the modules in the lobby, each loaded once with the bundle that has its class. */
export class ModuleIcons {
  /** By icon key. */
  readonly moduleIconDefines = new Map<string, IconClass>()
  private readonly _icons = new Map<string, IconEntry>()
  panel: IconPanel | null = null

  load(moduleName: string, key: string): void {
    const row: object | null | undefined = readers.get('moduleIcon')?.getInstance().getTypeData(key)
    if (!row) {
      console.error(`模块ICON不存在：${key}`)
      return
    }
    if (this._icons.has(key)) return
    const entry: IconEntry = { moduleName, icon: null }
    this._icons.set(key, entry)
    assets.loadBundle(moduleName, null, (error) => {
      if (this._icons.get(key) !== entry) return
      const Type = this.moduleIconDefines.get(key)
      if (Type && !error) this._make(key, entry, new Type(), row)
      else {
        // Another request may have more luck.
        this._icons.delete(key)
        console.error(`当前不存在模块定义：${moduleName}`)
      }
    })
  }

  private _make(key: string, entry: IconEntry, icon: ModuleIcon, row: object): void {
    icon.moduleName = entry.moduleName
    icon.typeData = row
    const show = () => {
      if (this._icons.get(key) !== entry) {
        icon.dispose()
        return
      }
      entry.icon = icon
      this.panel?.addIcon(icon)
      icon.init()
      // It may have found that it isn't needed, and removed itself.
      if (this._icons.get(key) === entry) MVCMgr.facade.registerMediator(icon)
    }
    icon.setSkin(new CallBackVo(show))
  }

  /** It can be loaded again. */
  remove(moduleName: string): void {
    for (const [key, { moduleName: owner, icon }] of this._icons) {
      if (owner !== moduleName) continue
      this._icons.delete(key)
      if (!icon) continue
      MVCMgr.facade.removeMediator(icon.getMediatorName())
      this.panel?.removeIcon(icon)
      icon.dispose()
    }
  }
}
