import { BaseWindow } from '#framework/module/BaseWindow'
import { MyComponent } from '#framework/module/MyComponent'

/** A window that another window opens, keeps and disposes. Its named children are members, as in a module's windows. */
export class OwnedWindow extends MyComponent(BaseWindow) {
  protected override initView(): void {
    super.initView()
    this.bindMembers()
  }
}

/** Makes the window with its content at once. The package must be loaded. */
export function buildWindow<W extends OwnedWindow>(Type: new () => W, pkgName: string, resName: string): W {
  const window = new Type()
  window.setContentPkgInfo(pkgName, resName)
  window.createContent(null, false)
  return window
}
