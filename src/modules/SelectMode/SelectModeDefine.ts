import { UIDefine } from '#common/define/UIDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** The pictures of the modes. Each is built once and then moved from one holder to the next. */
export class SelectModeDefine {
  private static readonly artByName = new Map<string, FuiComponent>()

  /** null for a mode that the package has no art for. */
  static getBtnComByMode(name: string): FuiComponent | null {
    const existing = SelectModeDefine.artByName.get(name)
    if (existing && !existing.isDisposed) return existing
    const art = FuiPackage.has(UIDefine.SelectMode, name) ? FuiPackage.create<FuiComponent>(UIDefine.SelectMode, name) : null
    if (art) SelectModeDefine.artByName.set(name, art)
    return art
  }

  /** Replaces what the holder contains. */
  static putInto(holder: FuiComponent, name: string): FuiComponent | null {
    const art = SelectModeDefine.getBtnComByMode(name)
    if (art?.parent === holder) return art
    holder.removeChildren()
    return art && holder.addChild(art)
  }

  static clear(): void {
    for (const art of SelectModeDefine.artByName.values()) if (!art.isDisposed) art.dispose()
    SelectModeDefine.artByName.clear()
  }
}
