import type { ValueTween } from '#platform/engine/tween'
import { tweenValue } from '#platform/engine/tween'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiScrollPane } from '#platform/ui/FuiScrollPane'
import { modulo } from '#platform/util/ScrollAxis'

/** The names of things along a strip, and across it. */
const AXES = {
  horizontal: { along: 'x', across: 'y', length: 'width', gap: 'columnGap', position: 'posX', view: 'viewWidth' },
  vertical: { along: 'y', across: 'x', length: 'height', gap: 'lineGap', position: 'posY', view: 'viewHeight' },
} as const

/** Share of the distance between two items. A short strip stops this far before its last item, and snaps the rest of the way. */
const LIMIT_INSET = 0.05

/** A strip without ends, its child "list", that always rests with one item at its focus. Subclasses fill the items. */
export class SpotLightList extends FuiComponent {
  list!: FuiList

  // --- for subclasses to tune
  protected _lerpAlpha = true
  protected _lerpScale = true
  /** Distance of the focus from the middle of the view. */
  protected _spotOffset = 0
  /** Bends the strip into an arc. */
  protected _offset = 0
  /** Seconds of the glide after a click. */
  protected _tweenTime = 1
  /** Distances from the focus at which nothing is left of an item. */
  protected _alphaFactor = 300
  protected _scaleFactor = 400

  /** The child at the focus. */
  protected _spotIndex = 0
  /** How many items fill the view. Subclasses hide those beyond the real ones. */
  protected _fullListReq = 0
  protected _realItems = 0
  protected _currentItemIndex = 0
  private _scaleBasis = 1
  private _pitch = 0
  /** undefined: the list scrolls in both directions, and none of the effects apply. */
  private _axis: (typeof AXES)[keyof typeof AXES] | undefined
  private _glide: ValueTween | undefined

  override onConstruct(): void {
    super.onConstruct()
    const list = this.getChild('list') as FuiList
    this.list = list
    list.itemRenderer = (index, item) => this.onItemRender(index, item)
    list.scrollItemToViewOnClick = false
    list.setVirtual(true)
    const pane = this._pane
    pane.snapToItem = true
    this._spotIndex = list.apexIndex
    if (pane.direction === 'both') {
      console.error('焦点列表不支持自由滚动')
      return
    }
    if (pane.inertia) console.warn('焦点列表不支持惯性滚动,已关闭')
    pane.inertia = false
    list.onItemClick(this._glideTo, this)
    list.on(FuiEvents.SCROLL, this._shapeItems, this)
    list.on(FuiEvents.SCROLL_END, this._rest, this)

    const axis = AXES[pane.direction]
    const item = FuiPackage.itemByUrl(list.defaultItem) ?? list
    this._axis = axis
    this._scaleBasis = item.height / 2
    this._pitch = item[axis.length] + list[axis.gap]
    this._fullListReq = Math.ceil(list[axis.length] / item[axis.length])
    this._currentItemIndex = this._spotIndex
    this._shapeItems()
  }

  onItemRender(index: number, item: FuiObject): void {
    item.text = index
  }

  /** Every time the strip comes to rest. */
  onSelectedIndexChange(_index: number): void {}

  get numItems(): number {
    return this._realItems
  }

  set numItems(count: number) {
    this._pane.touchEnabled = count !== 1
    this._realItems = count
    this.list.numItems = Math.max(count, this._fullListReq)
    this._shapeItems()
    this.updateScrollBounds()
  }

  refreshList(): void {
    this.list.refresh()
  }

  /** Scrolls without gliding. */
  scrollToView(index: number, force = false): void {
    if (force || this._glide || this._itemAtSpot !== index) {
      this._endGlide()
      this._pane.stop()
      this.list.scrollToView(modulo(index - this._spotIndex, this.list.numItems), false, true)
    }
    this._shapeItems()
    this._rest()
    this.updateScrollBounds()
  }

  changeCurrentIndex(index: number): void {
    this._currentItemIndex = index % this.list.numItems
    this.onSelectedIndexChange(this._currentItemIndex)
  }

  /** Keeps the focus of a short horizontal strip on its real items. */
  updateScrollBounds(): void {
    const { _pane: pane, _pitch: pitch, _realItems: real } = this
    const isFull = real >= this._fullListReq
    // The wheel isn't held within limits, so it is switched off for a short strip.
    pane.wheelEnabled = isFull && pane.touchEnabled
    if (isFull) pane._spotOffset = pane._boundsMin = pane._boundsMax = pane._norm = pane._maxSensitive = undefined
    if (isFull || this._axis !== AXES.horizontal) return
    const round = this._fullListReq * pitch
    const shift = this._spotIndex * pitch
    const placeOf = (item: number) => modulo(pane.posX + (item - this._itemAtSpot) * pitch + shift, round)
    pane._spotOffset = shift
    pane._boundsMin = placeOf(0) + LIMIT_INSET * pitch
    pane._boundsMax = placeOf(real - 1) - LIMIT_INSET * pitch
    pane._norm = round
    pane._maxSensitive = Math.floor(real / 2) * pitch
  }

  override dispose(): void {
    this.list.offItemClick(this._glideTo, this)
    this.list.off(FuiEvents.SCROLL, this._shapeItems, this)
    this.list.off(FuiEvents.SCROLL_END, this._rest, this)
    this._glide?.kill()
    super.dispose()
  }

  private get _pane(): FuiScrollPane {
    return this.list.scrollPane as FuiScrollPane
  }

  private get _itemAtSpot(): number {
    return this.list.childIndexToItemIndex(this._spotIndex)
  }

  private _rest(): void {
    if (this._itemAtSpot >= 0) this.changeCurrentIndex(this._itemAtSpot)
  }

  private _shapeItems(): void {
    if (!this._axis) return
    const { along, across, length, position, view } = this._axis
    const focus = this._pane[position] + this._pane[view] / 2 + this._spotOffset
    for (const child of this.list.children) {
      const distance = Math.abs(focus - child[along] - child[length] / 2)
      const scale = Math.max(0, 1 - distance / this._scaleFactor)
      child[across] = (distance / this._scaleBasis - 1) * this._offset || 0
      if (this._lerpAlpha) child.alpha = Math.max(0, 1 - distance / this._alphaFactor)
      if (this._lerpScale) child.setScale(scale, scale)
    }
  }

  /** The distance is measured, not counted in items, so that a strip that is still snapping also stops exactly. */
  private _glideTo(child: FuiObject): void {
    if (!this._axis) return
    const { along, position } = this._axis
    const { list, _pane: pane } = this
    const index = list.childIndexToItemIndex(list.getChildIndex(child))
    const to = child[along] - this._spotIndex * this._pitch
    if (Math.abs(to - pane[position]) < 0.5) return
    this._endGlide()
    pane.stop()
    pane.snapToItem = false
    list.touchable = false
    this._glide = tweenValue(pane[position], to, this._tweenTime, {
      easing: 'quadOut',
      onStep: (at) => {
        pane[position] = at
      },
      onEnd: () => {
        this._endGlide()
        this.changeCurrentIndex(index)
      },
    })
  }

  private _endGlide(): void {
    this._glide?.kill()
    this._glide = undefined
    this._pane.snapToItem = true
    this.list.touchable = true
  }
}
