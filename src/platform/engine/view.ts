/** The size of the visible area, and the conversion between canvas pixels and design units. */
import { current, ports } from '#platform/engine/current'
import type { Size, Vec2 } from '#platform/util/geometry'
import { Rect } from '#platform/util/geometry'

export enum ResolutionPolicy {
  /** The visible height is the design height, the width grows with the canvas. */
  FIXED_HEIGHT = 1,
  FIXED_WIDTH = 2,
}

const design = { width: 1280, height: 720, policy: ResolutionPolicy.FIXED_HEIGHT }
const size: Size = { width: 1280, height: 720 }

export const view = {
  /** Visible size in design units. */
  size: size as Readonly<Size>,
  /** Canvas pixels per design unit. */
  scale: 1,

  setDesign(width: number, height: number, policy: ResolutionPolicy): void {
    design.width = width
    design.height = height
    design.policy = policy
    view.update()
  },

  /** Reads the canvas's present size. */
  update(): void {
    const canvas = ports().screen.canvas()
    view.scale = design.policy === ResolutionPolicy.FIXED_WIDTH ? canvas.width / design.width : canvas.height / design.height
    if (!(view.scale > 0)) view.scale = 1
    size.width = canvas.width / view.scale
    size.height = canvas.height / view.scale
    current.draw?.resize(canvas, size)
  },

  /** From canvas pixels (from the top left) to world units (from the bottom left). */
  toWorld(x: number, y: number, out: Vec2): Vec2 {
    out.x = x / view.scale
    out.y = size.height - y / view.scale
    return out
  },

  safeArea(): Rect {
    const area = ports().screen.safeArea()
    return new Rect(area.x / view.scale, area.y / view.scale, area.width / view.scale, area.height / view.scale)
  },
}
