/**
 * Plain mutable shapes for points, sizes and rectangles; nothing checks their values.
 */
export interface Vec2 {
  x: number
  y: number
}

export interface Size {
  width: number
  height: number
}

export class Rect {
  constructor(
    public x = 0,
    public y = 0,
    public width = 0,
    public height = 0,
  ) {}
}
