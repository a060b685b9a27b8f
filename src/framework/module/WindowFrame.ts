import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiObject } from '#platform/ui/FuiObject'

/** The common frame: title strip and close button. */
export class WindowFrame extends FuiLabel {
  /** Covers `parent` from below and keeps to its size. */
  static create(_parent: FuiComponent | null = null): WindowFrame | null {
    return null
  }

  setTitleType(_type = 0): void {}
  set showClose(_on: boolean) {}
  set onCloseClick(_fn: (() => void) | null) {}
  setTitleLoader(_picture: FuiObject): void {}
  setTitle(_pkgName: string, _resName: string): void {}
  set showTitleBg(_on: boolean) {}
  set tileBgHeight(_height: number) {}
  setTitleHeght(_height: number): void {}
  adjustTitleSize(_object: FuiObject): void {}
  get btnClose(): FuiButton | null {
    return null
  }
  get dragArea(): FuiObject | null {
    return null
  }
}
