/*
 * Keeps a shape's style in one record and redraws the whole picture from it when the style, size
 * or pivot changes. Drawing starts with an outline in the node's coordinates, which is then
 * filled, stroked or both. The engine component for it is created only once there is a colour to
 * draw, so a plain touch area has none.
 */
import { Graphics } from '#platform/engine/render/Graphics'
import type { ColorValue } from '#platform/ui/color'
import { toColor } from '#platform/ui/color'
import { FuiObject } from '#platform/ui/FuiObject'
import type { ObjectData, Pair } from '#platform/ui/format'
import { registerKind } from '#platform/ui/kinds'

interface Drawing {
  /** A list of points makes a polygon, from the top left corner. */
  shape: 'rect' | 'ellipse' | Pair[]
  fill: ColorValue | null
  line: ColorValue | null
  lineWidth: number
  /**
   * Corner radius, used by rectangles only.
   */
  radius: number
}

const ELLIPSE_POINTS = 48

/** Draws a rectangle, an ellipse or a polygon, or is only an invisible touch area. */
export class FuiGraph extends FuiObject {
  /**
   * Every member needs an initial value here, because `fuiSet` recognises drawing members by
   * looking for their keys in this record.
   */
  private readonly drawing: Drawing = { shape: 'rect', fill: null, line: null, lineWidth: 1, radius: 0 }
  private graphics: Graphics | null = null
  private drawnWidth = 0
  private drawnHeight = 0

  /** Without fill and line it is only a touch area. */
  drawRect(fill: ColorValue | null, line: ColorValue | null = null, lineWidth = 1, radius = 0): void {
    Object.assign(this.drawing, { shape: 'rect', fill, line, lineWidth, radius })
    this.draw()
  }

  /**
   * The outline is relative to the pivot, so it must be rebuilt although the size is unchanged.
   */
  override setPivot(x: number, y: number, asAnchor = false): void {
    super.setPivot(x, y, asAnchor)
    this.draw()
  }

  protected override fuiBoxChanged(): void {
    // Skips the redraw when the box has changed in something other than its size.
    if (this.width !== this.drawnWidth || this.height !== this.drawnHeight) this.draw()
    super.fuiBoxChanged()
  }

  /** The copy is filled even if this graph is invisible. */
  protected override fuiCopyShape(): FuiGraph {
    const copy = new FuiGraph()
    // Without a line there is no inset, so the copy fills the full box. A polygon's list of points
    // is shared with this graph, not cloned.
    Object.assign(copy.drawing, this.drawing, { fill: '#ffffff', line: null })
    return copy
  }

  protected override setup(data: ObjectData): void {
    super.setup(data)
    // `fuiSet` only stores members, so the picture is drawn once after the base class has
    // finished.
    this.draw()
  }

  protected override fuiSet(member: string, value: unknown): void {
    if (member in this.drawing) Object.assign(this.drawing, { [member]: value })
    else super.fuiSet(member, value)
  }

  private draw(): void {
    const { fill, line, lineWidth } = this.drawing
    this.drawnWidth = this.width
    this.drawnHeight = this.height
    this.graphics?.clear()
    // Comes after the clearing, so that taking away both colours also removes the old picture.
    if ((!fill && !line) || this.isDisposed) return
    this.graphics ??= this.addGraphics()
    // The line is drawn inside the box.
    this.outline(this.graphics, line ? lineWidth / 2 : 0)
    if (fill) {
      this.graphics.fillColor = toColor(fill)
      this.graphics.fill()
    }
    if (line) {
      this.graphics.strokeColor = toColor(line)
      this.graphics.lineWidth = lineWidth
      // Stroked after the fill, so that the line lies on top of it.
      this.graphics.stroke()
    }
  }

  private addGraphics(): Graphics {
    const graphics = this.node.addComponent(Graphics)
    // Takes over the current gray state, as the component may be created long after the object
    // itself.
    graphics.gray = this.fuiGray
    return graphics
  }

  /** The outline in the node's coordinates: y up, from the pivot. */
  private outline(graphics: Graphics, inset: number): void {
    const { shape, radius } = this.drawing
    const left = -this.pivotX * this.width
    const top = this.pivotY * this.height
    const width = Math.max(0, this.width - 2 * inset)
    const height = Math.max(0, this.height - 2 * inset)
    if (shape === 'rect') {
      const x = left + inset
      // The lower edge, since y points up. With the pivot at 0, a height of 40 and an inset of 1,
      // the rectangle is 38 high and starts at 0 - 1 - 38 = -39.
      const y = top - inset - height
      if (radius > 0) graphics.roundRect(x, y, width, height, radius)
      else graphics.rect(x, y, width, height)
      return
    }
    // The ellipse keeps the centre of the full box and shrinks only its radii. Polygon points are
    // used as given, without inset or scaling.
    const points = shape === 'ellipse' ? ellipse(this.width / 2, this.height / 2, width / 2, height / 2) : shape
    points.forEach(([x, y], i) => {
      if (i === 0) graphics.moveTo(left + x, top - y)
      else graphics.lineTo(left + x, top - y)
    })
    graphics.close()
  }
}

function ellipse(centerX: number, centerY: number, radiusX: number, radiusY: number): Pair[] {
  // The first point isn't repeated at the end, because `close` joins the last one to it.
  return Array.from({ length: ELLIPSE_POINTS }, (_, i) => {
    const turn = (i / ELLIPSE_POINTS) * 2 * Math.PI
    return [centerX + radiusX * Math.cos(turn), centerY + radiusY * Math.sin(turn)]
  })
}

registerKind('graph', FuiGraph)
