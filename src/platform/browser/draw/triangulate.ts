import { buildLine, earcut } from 'pixi.js'
import type { Path, Shape } from '#platform/engine/render/shapes'
import type { Triangles } from '#platform/engine/render/spriteMesh'

/** Appends the triangles of a shape. */
export function addShape(out: Triangles, shape: Shape): void {
  const points = outline(shape)
  const first = out.positions.length / 2
  if (shape.line > 0) {
    const style = { width: shape.line, alignment: 0.5, join: shape.join, cap: shape.cap, miterLimit: 10 }
    const steps = withoutRepeats(points)
    if (steps.length > 2) buildLine(steps, style, false, shape.closed, out.positions, out.indices)
  } else {
    for (const value of points) out.positions.push(value)
    if (shape.kind === 'path') for (const index of earcut(points, [], 2)) out.indices.push(first + index)
    else for (let i = 2; i < points.length / 2; i++) out.indices.push(first, first + i - 1, first + i)
  }
  while (out.uvs.length < out.positions.length) out.uvs.push(0.5)
}

/** Removes points that repeat the one before, for which the library fails to draw a line. */
function withoutRepeats(points: number[]): number[] {
  return points.filter((_, i) => {
    const at = i - (i % 2)
    return at === 0 || points[at] !== points[at - 2] || points[at + 1] !== points[at - 1]
  })
}

/** The points of its edge: x, y, x, y ... */
function outline({ kind, data }: Path): number[] {
  if (kind === 'path') return [...data]
  const [x, y, width, height, radius] = data
  if (kind === 'circle') return arc([], x, y, width, 0, 4)
  if (kind === 'rect' || radius <= 0) return [x, y, x + width, y, x + width, y + height, x, y + height]
  const points: number[] = []
  arc(points, x + width - radius, y + height - radius, radius, 0, 1)
  arc(points, x + radius, y + height - radius, radius, 1, 1)
  arc(points, x + radius, y + radius, radius, 2, 1)
  return arc(points, x + width - radius, y + radius, radius, 3, 1)
}

/** Adds a number of quarter circles, counter-clockwise. They are fine enough to look round at twice the size. */
function arc(points: number[], x: number, y: number, radius: number, from: number, quarters: number): number[] {
  const steps = quarters * Math.max(2, Math.min(32, Math.ceil(Math.sqrt(radius) * 1.5)))
  const last = quarters === 4 ? steps - 1 : steps
  for (let i = 0; i <= last; i++) {
    const angle = ((from + (quarters * i) / steps) * Math.PI) / 2
    points.push(x + Math.cos(angle) * radius, y + Math.sin(angle) * radius)
  }
  return points
}
