import { RectMask } from '#platform/engine/render/RectMask'
import { SceneNode } from '#platform/engine/SceneNode'
import { timers } from '#platform/engine/time'
import { ScrollView } from '#platform/engine/widgets/ScrollView'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** A vertical list with rows of any height. It can also be scrolled in battles, where the UI ignores touches. The rows aren't children of this component. */
export class MyScrollList<Item extends FuiObject = FuiObject> extends FuiComponent {
  itemRenderer: ((index: number, item: Item) => void) | null = null
  readonly itemList: Item[] = []
  readonly scrollView = this.node.addComponent(ScrollView)

  private readonly view = topLeftNode('mask', this.node)
  private readonly viewMask = this.view.addComponent(RectMask)
  private readonly content = topLeftNode('content', this.view)
  private readonly spare: Item[] = []
  private provider: ((index: number) => Item) | null = null
  private _numItems = 0
  private _rowSpacing = 0

  constructor() {
    super()
    this.scrollView.content = this.content
    this.scrollView.horizontal = false
    this.scrollView.inertia = false
    this.scrollView.cancelInnerTouches = false
  }

  /** Creates a new row. Changing it does not affect rows that are already shown. */
  set itemProvider(provider: (index: number) => Item) {
    for (const item of this.spare.splice(0)) item.dispose()
    this.provider = provider
  }

  get numItems(): number {
    return this._numItems
  }

  /** Fills all rows again. Does nothing without `itemProvider`. */
  set numItems(count: number) {
    if (!this.provider) return
    this.content.removeAllChildren()
    this.spare.push(...this.itemList.splice(0))
    this._numItems = count
    for (let index = 0; index < count; index++) this.show(this.spare.pop() ?? this.provider(index), index)
    this.updateContentLayout()
    // Laid out again, because some rows know their size only after rendering.
    timers.once(() => this.updateContentLayout())
  }

  get rowSpacing(): number {
    return this._rowSpacing
  }

  /** Negative: the rows overlap. */
  set rowSpacing(value: number) {
    this._rowSpacing = value
    this.numItems = this._numItems
  }

  set enableMask(on: boolean) {
    this.viewMask.enabled = on
  }

  /** The size of the visible part, in which the rows can be dragged. */
  setVisibleSize(width: number, height: number): void {
    this.view.setSize(width, height)
    this.setSize(width, height)
  }

  get contentWidth(): number {
    return this.content.isValid ? this.content.width : 0
  }

  get contentHeight(): number {
    return this.content.isValid ? this.content.height : 0
  }

  /** Invisible rows take no room. */
  updateContentLayout(): void {
    if (!this.content.isValid) return
    let width = 0
    let height = 0
    for (const [index, item] of this.itemList.entries()) {
      item.ensureSize()
      width = Math.max(width, item.width)
      if (!item.visible) continue
      if (index > 0) height += this._rowSpacing
      item.y = height
      height += Math.trunc(item.height)
    }
    this.content.setSize(width, height)
  }

  override dispose(): void {
    for (const item of [...this.spare.splice(0), ...this.itemList.splice(0)]) item.dispose()
    super.dispose()
  }

  private show(item: Item, index: number): void {
    item.setPivot(0, 0)
    this.content.addChild(item.node)
    this.itemRenderer?.(index, item)
    this.itemList.push(item)
  }
}

function topLeftNode(name: string, parent: SceneNode): SceneNode {
  const node = new SceneNode(name)
  node.setAnchor(0, 1)
  parent.addChild(node)
  return node
}
