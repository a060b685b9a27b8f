/** Node groups: each camera draws some of them. */
export const CameraGroup = {
  GAME_SCENE: 'GameScene',
  DEFAULT: 'default',
  DIE_ROLE: 'DieRole',
  LIVE_ROLE: 'LiveRole',
  /** The opening pass of a battle, and the joystick until it is over. */
  CUT_THROUGH_UI: 'CutThroughUI',
} as const
