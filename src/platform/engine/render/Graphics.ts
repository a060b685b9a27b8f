import { current } from '#platform/engine/current'
import { Renderable } from '#platform/engine/render/Renderable'
import { rebuildLater } from '#platform/engine/render/rebuild'
import type { LineCap, LineJoin, Path, Shape } from '#platform/engine/render/shapes'
import { holds, samePath } from '#platform/engine/render/shapes'
import type { GraphicsFace } from '#platform/ports'
import { Color } from '#platform/util/Color'

/**
 * Shapes drawn by code, with y up. Clearing and drawing the same shapes again sends nothing to the drawing port, so that
 * maps can redraw hundreds of circles in every frame.
 */
export class Graphics extends Renderable {
  declare protected engFace: GraphicsFace | null
  lineWidth = 1
  lineJoin: LineJoin = 'miter'
  lineCap: LineCap = 'butt'
  strokeColor = new Color(0, 0, 0)
  fillColor = new Color()
  engIsPending = false

  /** The first `count` records have been drawn since the last `clear()`. The others were drawn before it. */
  private readonly shapes: Shape[] = []
  private count = 0
  /** How many of the records the drawing port has, unchanged. */
  private pushedCount = 0
  /** The first `pathCount` records are the paths since the last stroke or fill, which draw all of them. The others are kept for reuse. */
  private readonly paths: Path[] = []
  private pathCount = 0
  private arePathsDrawn = false

  moveTo(x: number, y: number): void {
    this.begin('path').push(x, y)
  }

  lineTo(x: number, y: number): void {
    const path = this.pathCount > 0 ? this.paths[this.pathCount - 1] : null
    if (path?.kind !== 'path') this.moveTo(x, y)
    else if (path.closed) this.begin('path').push(path.data[0], path.data[1], x, y)
    else path.data.push(x, y)
  }

  close(): void {
    if (this.pathCount > 0) this.paths[this.pathCount - 1].closed = true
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
    this.pathCount = 0
    // If fewer shapes are drawn next, the remaining old ones have to be removed before the next frame.
    if (this.pushedCount > 0) rebuildLater(this)
  }

  /** Whether the point lies in a filled shape. */
  engHolds(x: number, y: number): boolean {
    for (let i = 0; i < this.count; i++) if (this.shapes[i].line === 0 && holds(this.shapes[i], x, y)) return true
    return false
  }

  engRebuild(): void {
    if (this.pushedCount > this.count) this.dropPushed(this.count)
  }

  protected override engMakeFace(): GraphicsFace | null {
    const face = current.draw?.createGraphics() ?? null
    if (face) for (let i = 0; i < this.count; i++) face.add(this.shapes[i])
    this.pushedCount = face ? this.count : 0
    return face
  }

  private begin(kind: Path['kind']): number[] {
    if (this.arePathsDrawn) this.pathCount = 0
    this.arePathsDrawn = false
    const path = this.paths[this.pathCount] ?? { kind, data: [], closed: false }
    path.kind = kind
    path.closed = kind !== 'path'
    path.data.length = 0
    this.paths[this.pathCount++] = path
    return path.data
  }

  private draw(line: number, color: Color): void {
    for (let i = 0; i < this.pathCount; i++) this.addShape(this.paths[i], line, color)
    this.arePathsDrawn = true
  }

  private addShape(path: Path, line: number, color: Color): void {
    const at = this.count++
    if (!this.isShape(this.shapes[at], path, line, color)) {
      if (at < this.pushedCount) this.dropPushed(at)
      const { lineJoin: join, lineCap: cap } = this
      this.shapes[at] = { kind: path.kind, data: [...path.data], closed: path.closed, line, join, cap, color: color.toNumber(), alpha: color.a / 255 }
    }
    if (at < this.pushedCount || !this.engFace) return
    this.engFace.add(this.shapes[at])
    this.pushedCount = at + 1
  }

  private isShape(shape: Shape | undefined, path: Path, line: number, color: Color): boolean {
    if (!shape || shape.line !== line || shape.color !== color.toNumber() || shape.alpha !== color.a / 255) return false
    return (line === 0 || (shape.join === this.lineJoin && shape.cap === this.lineCap)) && samePath(shape, path)
  }

  private dropPushed(count: number): void {
    this.engFace?.keep(count)
    this.pushedCount = count
  }
}
