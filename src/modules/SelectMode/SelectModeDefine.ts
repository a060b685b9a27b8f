import { UIDefine } from '#common/define/UIDefine'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** The art of the modes is made once and moves from holder to holder. */
export class SelectModeDefine {
  private static readonly made = new Map<string, FuiComponent>()

  /** null for a mode that the package has no art for. */
  static getBtnComByMode(name: string): FuiComponent | null {
    const known = SelectModeDefine.made.get(name)
    if (known && !known.isDisposed) return known
    const art = FuiPackage.has(UIDefine.SelectMode, name) ? FuiUtil.createObject<FuiComponent>(UIDefine.SelectMode, name) : null
    if (art) SelectModeDefine.made.set(name, art)
    return art
  }

  /** In place of what the holder has. */
  static putInto(holder: FuiComponent, name: string): FuiComponent | null {
    const art = SelectModeDefine.getBtnComByMode(name)
    if (art?.parent === holder) return art
    holder.removeChildren()
    return art && holder.addChild(art)
  }

  static clear(): void {
    for (const art of SelectModeDefine.made.values()) if (!art.isDisposed) art.dispose()
    SelectModeDefine.made.clear()
  }
}
