/*
 * Places the lobby's icons in a column on the left, a row at the top and a block on the right. It
 * keeps a list of mediators, and every change of the list lays out all three areas again from each
 * mediator's area, order and visibility. The functions of `iconLayout` choose the places, and the
 * panel only moves the components there; it never creates or disposes an icon.
 */
import { IconAreaType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { globalBus } from '#framework/LocalEventDispatcher'
import { MVCMgr } from '#framework/MVCMgr'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { BaseIconMediator } from '#widgets/icons/BaseIconMediator'
import type { Spot } from '#widgets/icons/iconLayout'
import { leftColumn, PITCH, rightBlock, upRow } from '#widgets/icons/iconLayout'

/** Distance from the panel's right edge. */
const MARGIN = 15

interface Shown {
  comp: FuiObject
  width: number
  height: number
  subIndex: number
}

/** The lobby's icons of activities and modules. There is only one panel; each new lobby gets it from the previous one. */
export class GameIconPanle extends FuiComponent {
  private readonly m_pMediatorList: BaseIconMediator[] = []
  /**
   * Added before the icon box at the same position, so that the lines lie beneath the icons.
   */
  private readonly leftLineCom = this.addBox(18, 150)
  private readonly m_pLeftIconBox = this.addBox(18, 150)
  private readonly m_pRightIconBox = this.addBox(-MARGIN, 170)
  private readonly m_pUpIconBox = this.addBox(-MARGIN, 57)
  private readonly leftIconLineList: FuiObject[] = []

  constructor() {
    super()
    this.name = 'GameIconPanle'
    this.opaque = false
    for (const box of [this.m_pRightIconBox, this.m_pUpIconBox]) box.addRelation(this, 'right-right')
    globalBus().addEventListener(MainNotes.WINDOW_RESIZE, this.onPanleResize, this)
  }

  addIcon(mediator: BaseIconMediator): void {
    if (this.m_pMediatorList.includes(mediator)) return
    this.m_pMediatorList.push(mediator)
    if (mediator.icon) mediator.icon.name = mediator.getMediatorName()
    this.updateIconPos()
  }

  removeIcon(mediator: BaseIconMediator): void {
    const at = this.m_pMediatorList.indexOf(mediator)
    if (at < 0) return
    this.m_pMediatorList.splice(at, 1)
    mediator.icon?.removeFromParent()
    this.updateIconPos()
  }

  updateIconPos(): void {
    // An empty column gives -1, which shows no line, just like a single icon.
    this.showLines(this.layOut(IconAreaType.LEFT, this.m_pLeftIconBox, leftColumn) - 1)
    // The box is as wide as its row, 255 for three icons, because its relation works with its
    // right edge.
    this.m_pUpIconBox.width = PITCH * this.layOut(IconAreaType.UP, this.m_pUpIconBox, upRow)
    this.onPanleResize()
  }

  onPanleResize(): void {
    this.layOut(IconAreaType.RIGHT, this.m_pRightIconBox, rightBlock)
  }

  private addBox(x: number, y: number): FuiComponent {
    const box = new FuiComponent()
    box.opaque = false
    box.setPosition(x, y)
    return this.addChild(box)
  }

  /** Returns how many icons there was room for. */
  private layOut(area: IconAreaType, box: FuiComponent, place: (icons: Shown[]) => Spot<Shown>[]): number {
    // `filter` makes a copy, so sorting leaves the list alone. Icons with the same `hudIndex` stay
    // in the order in which they were added, and those not loaded yet are left out.
    const shown = this.m_pMediatorList
      .filter((mediator) => mediator.areaType === area && mediator.visible)
      .sort((a, b) => a.hudIndex - b.hudIndex)
      .flatMap(({ icon: comp, subIndex }) => (comp ? [{ comp, width: comp.width, height: comp.height, subIndex }] : []))
    const spots = place(shown)
    // An icon without room leaves the screen but stays in the list, so it returns when a place
    // becomes free. The comparison by identity needs the layout functions to hand back the same
    // objects.
    for (const one of shown) if (!spots.some(({ icon }) => icon === one)) one.comp.removeFromParent()
    for (const [at, { icon, x, y }] of spots.entries()) {
      // Their order doesn't depend on which of them was loaded first.
      box.addChildAt(icon.comp, at)
      icon.comp.setPosition(x, y)
    }
    return spots.length
  }

  /** Shows a line between each two neighbours of the column. */
  private showLines(count: number): void {
    // Lines are created once and then only shown or hidden.
    const lines = this.leftIconLineList
    while (lines.length < count) {
      const line = this.leftLineCom.addChild(FuiPackage.create(UIDefine.commui, 'leftIconIconCom') as FuiObject)
      line.setPosition(26, 42 + PITCH * lines.length)
      lines.push(line)
    }
    for (const [at, line] of lines.entries()) line.visible = at < count
  }
}

MVCMgr.enter('GameIconPanle', GameIconPanle)
