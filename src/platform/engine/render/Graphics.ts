import { current } from '#platform/engine/current'
import { Renderable } from '#platform/engine/render/Renderable'
import { settleLater } from '#platform/engine/render/settle'
import type { LineCap, LineJoin, Path, Shape } from '#platform/engine/render/shapes'
import { holds, samePath } from '#platform/engine/render/shapes'
import type { GraphicsFace } from '#platform/ports'
import { Color } from '#platform/util/Color'

/**
 * Shapes drawn by code; y up, like everything on a node. Clearing and drawing the same again reaches the drawing port
 * with nothing, so that maps may draw their hundreds of circles in every frame.
 */
export class Graphics extends Renderable {
  declare protected engFace: GraphicsFace | null
  lineWidth = 1
  lineJoin: LineJoin = 'miter'
  lineCap: LineCap = 'butt'
  strokeColor = new Color(0, 0, 0)
  fillColor = new Color()
  engWaits = false

  /** Drawn since the last `clear()`; records beyond `count` are what was drawn before it. */
  private readonly shapes: Shape[] = []
  private count = 0
  /** How many of the records the drawing port holds as they are. */
  private held = 0
  /** Opened since the last stroke or fill, which both draw them all; records beyond `open` wait to be used again. */
  private readonly paths: Path[] = []
  private open = 0
  private drawn = false

  moveTo(x: number, y: number): void {
    this.begin('path').push(x, y)
  }

  lineTo(x: number, y: number): void {
    const path = this.open > 0 ? this.paths[this.open - 1] : null
    if (path?.kind !== 'path') this.moveTo(x, y)
    else if (path.closed) this.begin('path').push(path.data[0], path.data[1], x, y)
    else path.data.push(x, y)
  }

  close(): void {
    if (this.open > 0) this.paths[this.open - 1].closed = true
  }

  rect(x: number, y: number, w: number, h: number): void {
    this.begin('rect').push(x, y, w, h)
  }

  roundRect(x: number, y: number, w: number, h: number, radius: number): void {
    this.begin('roundRect').push(x, y, w, h, Math.max(0, Math.min(radius, w / 2, h / 2)))
  }

  circle(x: number, y: number, radius: number): void {
    this.begin('circle').push(x, y, radius)
  }

  stroke(): void {
    if (this.lineWidth > 0) this.draw(this.lineWidth, this.strokeColor)
  }

  fill(): void {
    this.draw(0, this.fillColor)
  }

  clear(): void {
    this.count = 0
    this.open = 0
    // The next drawing may have fewer shapes: what is left over must go before the next picture.
    if (this.held > 0) settleLater(this)
  }

  /** Whether a filled shape holds the point. */
  engHolds(x: number, y: number): boolean {
    for (let i = 0; i < this.count; i++) if (this.shapes[i].line === 0 && holds(this.shapes[i], x, y)) return true
    return false
  }

  engSettle(): void {
    if (this.held > this.count) this.keep(this.count)
  }

  protected override engMakeFace(): GraphicsFace | null {
    const face = current.draw?.createGraphics() ?? null
    if (face) for (let i = 0; i < this.count; i++) face.add(this.shapes[i])
    this.held = face ? this.count : 0
    return face
  }

  private begin(kind: Path['kind']): number[] {
    if (this.drawn) this.open = 0
    this.drawn = false
    const path = this.paths[this.open] ?? { kind, data: [], closed: false }
    path.kind = kind
    path.closed = kind !== 'path'
    path.data.length = 0
    this.paths[this.open++] = path
    return path.data
  }

  private draw(line: number, color: Color): void {
    for (let i = 0; i < this.open; i++) this.put(this.paths[i], line, color)
    this.drawn = true
  }

  private put(path: Path, line: number, color: Color): void {
    const at = this.count++
    if (!this.isShape(this.shapes[at], path, line, color)) {
      if (at < this.held) this.keep(at)
      const { lineJoin: join, lineCap: cap } = this
      this.shapes[at] = { kind: path.kind, data: [...path.data], closed: path.closed, line, join, cap, color: color.toNumber(), alpha: color.a / 255 }
    }
    if (at < this.held || !this.engFace) return
    this.engFace.add(this.shapes[at])
    this.held = at + 1
  }

  private isShape(shape: Shape | undefined, path: Path, line: number, color: Color): boolean {
    if (!shape || shape.line !== line || shape.color !== color.toNumber() || shape.alpha !== color.a / 255) return false
    return (line === 0 || (shape.join === this.lineJoin && shape.cap === this.lineCap)) && samePath(shape, path)
  }

  private keep(count: number): void {
    this.engFace?.keep(count)
    this.held = count
  }
}
