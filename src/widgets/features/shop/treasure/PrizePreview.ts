import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { Vec2 } from '#platform/util/geometry'
import { AT_ORIGIN, RoleFigure } from '#widgets/features/roles/RoleFigure'
import type { Prize } from '#widgets/features/shop/treasure/prizes'
import { PrizeType, skinIdOf } from '#widgets/features/shop/treasure/prizes'
import { FrameMgr } from '#widgets/frames/FrameMgr'

/** Other kinds are shown by the package's item that their `bigRes` names. */
const ITEMS: Readonly<Record<number, string>> = {
  [PrizeType.Stone]: 'stoneCom',
  [PrizeType.Skin]: 'skinCom',
  [PrizeType.Role]: 'skinCom',
  [PrizeType.Frame]: 'headCom',
}

/** Where figures stand, from the component's top. */
const FEET = 400

/** The large picture of a prize. */
export class PrizePreview {
  private figure: RoleFigure | null = null
  private framed: FuiComponent | null = null

  constructor(
    private readonly loader: FuiLoader,
    private readonly pkgName: string,
  ) {}

  /** Returns the component that shows the prize. */
  show(prize: Prize): FuiComponent | null {
    this.clear()
    this.loader.url = FuiPackage.itemUrl(this.pkgName, ITEMS[prize.type] ?? prize.bigRes)
    const view = this.loader.component
    if (view && ITEMS[prize.type] === 'skinCom') this.showFigure(view, prize, { x: view.width / 2, y: FEET })
    if (view && prize.type === PrizeType.Frame) {
      this.framed = view
      FrameMgr.instance.setFrameUi(view, prize.bigRes)
    }
    return view
  }

  showFigure(holder: FuiComponent, prize: Prize, feet: Readonly<Vec2> = AT_ORIGIN): void {
    holder.removeChildren(0, -1, true)
    this.figure = new RoleFigure(holder, feet)
    this.figure.show(skinIdOf(prize))
  }

  /** Releases skeleton and frame before the loader disposes the component that holds them. */
  clear(): void {
    this.figure?.free()
    if (this.framed) FrameMgr.instance.removeFrameUi(this.framed)
    this.figure = null
    this.framed = null
    this.loader.url = ''
  }
}
