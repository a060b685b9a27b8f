import type { ValueTween } from '#platform/engine/tween'
import { tweenValue } from '#platform/engine/tween'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiScrollPane } from '#platform/ui/FuiScrollPane'
import { modulo } from '#platform/util/ScrollAxis'

/** The names of the properties along a strip and across it. */
const AXES = {
  horizontal: { along: 'x', across: 'y', length: 'width', gap: 'columnGap', position: 'posX', view: 'viewWidth' },
  vertical: { along: 'y', across: 'x', length: 'height', gap: 'lineGap', position: 'posY', view: 'viewHeight' },
} as const

/** In items: a short strip can be dragged up to this distance from its last item; the rest of the way is animated. */
const LIMIT_INSET = 0.05

/** An endless strip (the child "list") that always stops with one item at its focus. Subclasses fill the items. */
export class SpotLightList extends FuiComponent {
  list!: FuiList

  // --- settings for subclasses
  protected lerpAlpha = true
  protected lerpScale = true
  /** Distance of the focus from the middle of the view. */
  protected spotOffset = 0
  /** Bends the strip into an arc. */
  protected offset = 0
  /** The duration of the animation after a click, in seconds. */
  protected tweenTime = 1
  /** Distances from the focus at which an item is invisible, and at which its size is 0. */
  protected alphaFactor = 300
  protected scaleFactor = 400

  /** The child at the focus. */
  protected spotIndex = 0
  /** How many items fill the view. Subclasses hide those beyond the real ones. */
  protected fullListReq = 0
  protected realItems = 0
  protected currentItemIndex = 0
  private scaleBasis = 1
  private pitch = 0
  /** undefined: the list scrolls in both directions, and none of the effects apply. */
  private axis: (typeof AXES)[keyof typeof AXES] | undefined = undefined
  private glide: ValueTween | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    const list = this.getChild('list') as FuiList
    this.list = list
    list.itemRenderer = (index, item) => this.onItemRender(index, item)
    list.scrollItemToViewOnClick = false
    list.setVirtual(true)
    const pane = this.pane
    pane.snapToItem = true
    this.spotIndex = list.apexIndex
    if (pane.direction === 'both') {
      console.error('焦点列表不支持自由滚动')
      return
    }
    if (pane.inertia) console.warn('焦点列表不支持惯性滚动,已关闭')
    pane.inertia = false
    list.onItemClick(this.glideTo, this)
    list.on(FuiEvents.SCROLL, this.updateItemLooks, this)
    list.on(FuiEvents.SCROLL_END, this.selectItemAtSpot, this)

    const axis = AXES[pane.direction]
    const item = FuiPackage.itemByUrl(list.defaultItem) ?? list
    this.axis = axis
    this.scaleBasis = item.height / 2
    this.pitch = item[axis.length] + list[axis.gap]
    this.fullListReq = Math.ceil(list[axis.length] / item[axis.length])
    this.currentItemIndex = this.spotIndex
    this.updateItemLooks()
  }

  onItemRender(index: number, item: FuiObject): void {
    item.text = index
  }

  /** Called when an item is clicked, and every time the strip stops after a drag or a jump. */
  onSelectedIndexChange(_index: number): void {}

  get numItems(): number {
    return this.realItems
  }

  set numItems(count: number) {
    this.pane.touchEnabled = count !== 1
    this.realItems = count
    this.list.numItems = Math.max(count, this.fullListReq)
    this.updateItemLooks()
    this.updateScrollBounds()
  }

  refreshList(): void {
    this.list.refresh()
  }

  /** Scrolls without an animation. */
  scrollToView(index: number, force = false): void {
    if (force || this.glide || this.itemAtSpot !== index) {
      this.endGlide()
      this.pane.stop()
      this.list.scrollToView(modulo(index - this.spotIndex, this.list.numItems), false, true)
    }
    this.updateItemLooks()
    this.selectItemAtSpot()
    this.updateScrollBounds()
  }

  changeCurrentIndex(index: number): void {
    this.currentItemIndex = index % this.list.numItems
    this.onSelectedIndexChange(this.currentItemIndex)
  }

  /** Keeps the focus of a short horizontal strip on its real items. */
  updateScrollBounds(): void {
    const { pane, pitch, realItems: real } = this
    const isFull = real >= this.fullListReq
    // The mouse wheel ignores the limits of a short strip, so it is switched off for it.
    pane.wheelEnabled = isFull && pane.touchEnabled
    if (isFull) pane._spotOffset = pane._boundsMin = pane._boundsMax = pane._norm = pane._maxSensitive = undefined
    if (isFull || this.axis !== AXES.horizontal) return
    const loopLength = this.fullListReq * pitch
    const shift = this.spotIndex * pitch
    const scrollPosOf = (item: number) => modulo(pane.posX + (item - this.itemAtSpot) * pitch + shift, loopLength)
    pane._spotOffset = shift
    pane._boundsMin = scrollPosOf(0) + LIMIT_INSET * pitch
    pane._boundsMax = scrollPosOf(real - 1) - LIMIT_INSET * pitch
    pane._norm = loopLength
    pane._maxSensitive = Math.floor(real / 2) * pitch
  }

  override dispose(): void {
    this.list.offItemClick(this.glideTo, this)
    this.list.off(FuiEvents.SCROLL, this.updateItemLooks, this)
    this.list.off(FuiEvents.SCROLL_END, this.selectItemAtSpot, this)
    this.glide?.kill()
    super.dispose()
  }

  private get pane(): FuiScrollPane {
    return this.list.scrollPane as FuiScrollPane
  }

  private get itemAtSpot(): number {
    return this.list.childIndexToItemIndex(this.spotIndex)
  }

  private selectItemAtSpot(): void {
    if (this.itemAtSpot >= 0) this.changeCurrentIndex(this.itemAtSpot)
  }

  private updateItemLooks(): void {
    if (!this.axis) return
    const { along, across, length, position, view } = this.axis
    const focus = this.pane[position] + this.pane[view] / 2 + this.spotOffset
    for (const child of this.list.children) {
      const distance = Math.abs(focus - child[along] - child[length] / 2)
      const scale = Math.max(0, 1 - distance / this.scaleFactor)
      child[across] = (distance / this.scaleBasis - 1) * this.offset || 0
      if (this.lerpAlpha) child.alpha = Math.max(0, 1 - distance / this.alphaFactor)
      if (this.lerpScale) child.setScale(scale, scale)
    }
  }

  /** The distance is measured, not counted in items, so that a strip that is still snapping also stops exactly. */
  private glideTo(child: FuiObject): void {
    if (!this.axis) return
    const { along, position } = this.axis
    const { list, pane } = this
    const index = list.childIndexToItemIndex(list.getChildIndex(child))
    const to = child[along] - this.spotIndex * this.pitch
    if (Math.abs(to - pane[position]) < 0.5) return
    this.endGlide()
    pane.stop()
    pane.snapToItem = false
    list.touchable = false
    this.glide = tweenValue(pane[position], to, this.tweenTime, {
      easing: 'quadOut',
      onStep: (at) => {
        pane[position] = at
      },
      onEnd: () => this.endGlide(),
    })
    // At once, because the player may confirm his choice before the strip stops.
    this.changeCurrentIndex(index)
  }

  private endGlide(): void {
    this.glide?.kill()
    this.glide = undefined
    this.pane.snapToItem = true
    this.list.touchable = true
  }
}
