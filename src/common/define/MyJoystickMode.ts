/** How the movement joystick follows the thumb; stored for each user. */
export const MyJoystickMode = {
  /** Stays in its place. */
  Normal: 'Normal',
  /** Jumps to where the touch begins. */
  Free: 'Free',
  /** Is dragged along when the thumb leaves it. */
  Follow: 'Follow',
} as const
