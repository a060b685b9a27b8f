/** The views that are shown while something loads. */
import { Config } from '#common/Config'
import { GuideDefine } from '#common/define/GuideDefine'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'

/** A small sign without words, which ignores all texts that it is given. */
export class BaseLoadingView extends FuiComponent {
  /** Called once, with the flag for which the view is made. */
  initViewData(_flag: string, _description?: string): void {}
  updateLabel(_text: string): void {}
  updateProgress(_fraction: number): void {}
  hideProgress(): void {}
}

export class TinyLoadingView extends BaseLoadingView {}

/** The start-up's flag. Its view writes the percentage itself and ignores labels. */
export const START_UP = 'mainStartup'

/** Pages of the controller "bgC"; all other flags have the usual one. */
const BACKGROUNDS: Record<string, number | undefined> = {
  connect_server: 1,
  [GuideDefine.LOAD_NAME]: 2,
  [GuideDefine.ENTER_BATTLE]: 2,
}

/** The whole screen, with a bar and two lines of text. */
export class PrimeLoadingView extends BaseLoadingView {
  private flag = ''

  override initViewData(flag: string, description = ''): void {
    this.flag = flag
    this.setPage('bgC', BACKGROUNDS[flag] ?? 0)
    this.setPage('isIOS', Config.iosGameReview)
    this.write('txtLoadDes', description)
    this.show('txtLoadDes', description !== '')
  }

  override updateProgress(fraction: number): void {
    const percent = toPercent(fraction)
    const bar = this.findChild<FuiProgressBar>('progressBar')
    if (bar) bar.value = percent
    if (this.flag === START_UP) this.write('txtLoad', `加载中${percent}%`)
  }

  override updateLabel(text: string): void {
    if (this.flag !== START_UP) this.write('txtLoad', text)
  }

  override hideProgress(): void {
    this.show('progressBar', false)
    this.show('txtLoad', false)
  }

  private setPage(controllerName: string, page: number | boolean): void {
    const controller = this.findController(controllerName)
    if (controller) controller.selectedIndex = page
  }

  private write(childName: string, text: string): void {
    const child = this.findChild(childName)
    if (child) child.text = text
  }

  private show(childName: string, visible: boolean): void {
    const child = this.findChild(childName)
    if (child) child.visible = visible
  }
}

/** Whole per cents, 100 at most: loaders may count more steps than they announced. */
export function toPercent(fraction: number): number {
  return Math.min(100, Math.floor(fraction * 100))
}
