import type { BaseLoadingView } from '#framework/load/loadingViews'
import { PrimeLoadingView, TinyLoadingView, toPercent } from '#framework/load/loadingViews'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { FuiPackage } from '#platform/ui/FuiPackage'

export enum LoadingViewType {
  /** The whole screen, with bar and texts. */
  PRIME,
  /** A small sign that takes all touches. */
  TINY,
}

type LabelFunction = (item: LoadItemData) => string

/** Something that is loading while the player waits. */
export class LoadItemData {
  progress = 0
  current = 0
  total = 0
  readonly labelFunction: LabelFunction

  constructor(
    readonly type: LoadingViewType,
    readonly label: string | LabelFunction,
    readonly descLabel: string | undefined,
  ) {
    this.labelFunction = typeof label === 'function' ? label : fillTemplate
  }

  get progressTxt(): string {
    return `${toPercent(this.progress)}%`
  }
}

const VIEWS = {
  [LoadingViewType.PRIME]: { item: 'Prime', view: PrimeLoadingView },
  [LoadingViewType.TINY]: { item: 'Tiny', view: TinyLoadingView },
}

/**
 * The common loading view. Code that loads something opens an entry under a flag of its own, and closes it at the end. There is only one view: it
 * shows one entry, and the next one when that is closed.
 */
export class FullViewLoading {
  /** In the order in which their flags were first opened. */
  static readonly loadings = new Map<string, LoadItemData>()
  /** Fields that a label may contain, as in "${progressTxt}". */
  static readonly formatFields = ['progressTxt', 'current', 'total'] as const
  /** null while no entry is open. */
  static instance: FullViewLoading | null = null

  private static readonly pkgName = 'MainLoading'

  private curViewFlag = ''
  private curLoadingViewType: LoadingViewType | null = null
  private loadingView: BaseLoadingView | null = null
  private disposed = false

  /** `label`: a text with fields, or a function of the entry. A flag that is open already starts anew. */
  static showLoading(flag: string, label: string | LabelFunction, type = LoadingViewType.PRIME, description?: string): void {
    FullViewLoading.loadings.set(flag, new LoadItemData(type, label, description))
    if (!FullViewLoading.instance) {
      FullViewLoading.instance = new FullViewLoading()
      FullViewLoading.instance.switchTo(flag)
    }
    FullViewLoading.instance.update(flag)
  }

  static closeLoading(flag: string): void {
    FullViewLoading.loadings.delete(flag)
    const [next] = FullViewLoading.loadings
    if (!next) {
      FullViewLoading.instance?.dispose()
      FullViewLoading.instance = null
      return
    }
    const [nextFlag, { current, total }] = next
    FullViewLoading.instance?.switchTo(nextFlag)
    FullViewLoading.setProgress(nextFlag, current, total)
  }

  /** Without `total`, `current` is the fraction. */
  static setProgress(flag: string, current: number, total = 0): void {
    const item = FullViewLoading.loadings.get(flag)
    if (!item) return
    item.current = current
    item.total = total > 0 ? total : 1
    item.progress = current / item.total
    FullViewLoading.instance?.update(flag)
  }

  static getLoadItemData(flag: string): LoadItemData | undefined {
    return FullViewLoading.loadings.get(flag)
  }

  /** Hides the bar when the label has become a message. */
  static hideProgressUI(): void {
    FullViewLoading.instance?.loadingView?.hideProgress()
  }

  // --- the one view

  private update(flag: string): void {
    // The package may have failed at first, and have come with a later try.
    if (!this.loadingView && FuiPackage.has(FullViewLoading.pkgName)) this.createView()
    const item = FullViewLoading.loadings.get(flag)
    if (!item || this.curViewFlag !== flag || !this.loadingView) return
    this.loadingView.updateProgress(item.progress)
    this.loadingView.updateLabel(item.labelFunction(item))
  }

  /** A view of the same type is kept, with its background and description. */
  private switchTo(flag: string): void {
    this.curViewFlag = flag
    if (FullViewLoading.loadings.get(flag)?.type === this.curLoadingViewType) return
    this.removeView()
    if (FuiPackage.has(FullViewLoading.pkgName)) this.createView()
    else
      FuiPackage.addBuiltIn('mainLoading/MainLoading', (pkg) => {
        if (pkg) this.createView()
      })
  }

  /** Looks the entry up again, because while the package was loading another one may have been shown, or all may have been closed. */
  private createView(): void {
    const data = FullViewLoading.loadings.get(this.curViewFlag)
    if (this.disposed || this.loadingView || !data) return
    const { item, view: View } = VIEWS[data.type]
    const view = FuiPackage.create<BaseLoadingView>(FullViewLoading.pkgName, item, View)
    if (!view) return
    view.coverScreen()
    MyLayerMgr.instance.loaderLayer.addChild(view)
    this.loadingView = view
    this.curLoadingViewType = data.type
    view.initViewData(this.curViewFlag, data.descLabel)
    this.update(this.curViewFlag)
  }

  private removeView(): void {
    this.loadingView?.dispose()
    this.loadingView = null
    this.curLoadingViewType = null
  }

  private dispose(): void {
    this.disposed = true
    this.removeView()
  }
}

/** Replaces the first occurrence of each field. */
function fillTemplate(item: LoadItemData): string {
  let text = String(item.label)
  for (const field of FullViewLoading.formatFields) text = text.replace(`\${${field}}`, () => String(item[field]))
  return text
}
