/** The arithmetic of a joystick. y grows downward, so angles turn clockwise from the right. */

/** The data of a joystick's events. */
export interface JoystickData {
  /** The thumb's offset as a share of the slide radius. */
  deltaX: number
  deltaY: number
  /** The unit direction. */
  velocityX: number
  velocityY: number
  /** 0 up to 2π; NaN on the very centre. */
  radian: number
  /** Whole degrees. */
  angle: number | undefined
  /** Rotation of a mark that is drawn pointing up. */
  rotation: number | undefined
}

export interface StickState extends Omit<JoystickData, 'angle' | 'rotation'> {
  /** The thumb's place from the centre. */
  x: number
  y: number
}

/** Two decimals, halves away from zero, and never -0. */
export function hundredths(value: number): number {
  return (Math.sign(value) * Math.round(Math.abs(value) * 100)) / 100 || 0
}

/** Fills `out` for a finger at (dx, dy) from the centre. The thumb stops on the rim. */
export function readStick(dx: number, dy: number, slideRadius: number, out: StickState): void {
  const distance = Math.hypot(dx, dy)
  const upper = Math.acos(dx / distance)
  const cos = dx / distance || 0
  const sin = dy / distance || 0
  const reach = Math.min(distance, slideRadius)
  out.radian = dy < 0 ? 2 * Math.PI - upper : upper
  out.x = cos * reach
  out.y = sin * reach
  out.velocityX = hundredths(cos)
  out.velocityY = hundredths(sin)
  out.deltaX = hundredths(out.x / slideRadius)
  out.deltaY = hundredths(out.y / slideRadius)
}
