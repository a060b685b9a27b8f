import { KeyCode } from '#platform/engine/input'

/** Bits of the directions that are held. */
export enum KeyboardJoystickDir {
  None = 0,
  Up = 1,
  Right = 2,
  RightUp = 3,
  Down = 4,
  UpDown = 5,
  RightDown = 6,
  Left = 8,
  LeftUp = 9,
  LeftRight = 10,
  LeftDown = 12,
}

/** A key event of the engine, or a press of the on-screen pad. */
export interface KeyEvent {
  keyCode?: number
  which?: number
  charCode?: number
}

export interface MoveKey {
  dir: KeyboardJoystickDir
  /** The child that stands for it, in the joystick and in the pad. */
  button: string
  letter: number
  arrow: number
}

export const MOVE_KEYS: readonly MoveKey[] = [
  { dir: KeyboardJoystickDir.Up, button: 'keyW', letter: KeyCode.W, arrow: KeyCode.UP },
  { dir: KeyboardJoystickDir.Left, button: 'keyA', letter: KeyCode.A, arrow: KeyCode.LEFT },
  { dir: KeyboardJoystickDir.Down, button: 'keyS', letter: KeyCode.S, arrow: KeyCode.DOWN },
  { dir: KeyboardJoystickDir.Right, button: 'keyD', letter: KeyCode.D, arrow: KeyCode.RIGHT },
]

/** Browsers differ in which of the three they fill in. */
export function keyCodeOf({ keyCode, which, charCode }: KeyEvent): number | undefined {
  return keyCode || which || charCode
}

export function moveKeyOf(event: KeyEvent): MoveKey | undefined {
  const code = keyCodeOf(event)
  return MOVE_KEYS.find(({ letter, arrow }) => code === letter || code === arrow)
}
