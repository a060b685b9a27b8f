import { Renderable } from '#platform/engine/render/Renderable'
import type { LineCap, LineJoin } from '#platform/engine/render/shapes'
import { Color } from '#platform/util/Color'

/** Shapes drawn by code; y up, like everything on a node. */
export class Graphics extends Renderable {
  lineWidth = 1
  lineJoin: LineJoin = 'miter'
  lineCap: LineCap = 'butt'
  strokeColor = new Color(0, 0, 0)
  fillColor = new Color()

  moveTo(_x: number, _y: number): void {}
  lineTo(_x: number, _y: number): void {}
  close(): void {}
  rect(_x: number, _y: number, _w: number, _h: number): void {}
  roundRect(_x: number, _y: number, _w: number, _h: number, _radius: number): void {}
  circle(_x: number, _y: number, _radius: number): void {}
  stroke(): void {}
  fill(): void {}
  clear(): void {}
}
