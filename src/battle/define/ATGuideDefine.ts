/** What the column `typeFun` of a trial's step may hold. */
const STEP_KINDS = [
  'WAIT_MVC_NOTICE',
  'SETTIMEOUT',
  'PAUSE_GUIDE',
  'PLAY_STORY',
  'PLAY_MOVIE',
  'TRIAL_BEGIN',
  'PLAY_SOUND',
  'CHANGE_BG_SOUND_VOLUME',
  'HIDE_GAME_UI',
  'SHOW_GAME_UI',
  'TASK_DESC',
  'CREATE_TIME_UI',
  'CREATE_UIPANLE_GUI',
  'REMOVE_UIPANLE_GUI',
  'SET_FORBIT_MASK_UI',
  'REMOVE_FORBIT_MASK_UI',
  'SHOW_MAP_WARN',
  'SHOW_SMALL_COFFER',
  'SHOW_DROP_BTN',
  'HIDE_DROP_BTN',
  'SET_OPEN_THREE_COFFER_MC',
  'AT_GUIDE_ESCAPE_DOOR',
  'AT_GUIDE_KILL_KNOW_COLOR_UI',
  'CREATE_EFFECT',
  'REMOVE_EFFECT',
  'ADD_STATUS_LIST',
  'REMOVE_STATUS_LIST',
  'HIDE_ROLE',
  'SHOW_ROLE',
  'SET_SKILL_FORBID',
  'REMOVE_SKILL_FORBID',
  'SET_CAST_DATA',
  'REMOVE_CAST_DATA',
  'SET_USE_ITEM_DATA',
  'REMOVE_USE_ITEM_DATA',
  'ADD_SCRIPT_LIST',
  'REMOVE_SCRIPT_LIST',
  'SET_FORBIT_MOVE_DESC',
  'REMOVE_FORBIT_MOVE_DESC',
  'ADD_POINT_RECT',
  'REMOVE_POINT_RECT',
  'SET_OPEN_COFFER_DATA',
  'SET_RECONNECT_POS',
  'REMOVE_RECONNECT_POS',
  'MOVE_TO_POINT',
  'STOP_MOVE_POINT',
  'GUIDE_STOP_MOVE',
  'ON_CHECK_MOVE',
  'SER_ROTATION',
  'FLASH_POINT',
  'CAST_SKILL',
  'SET_CLIENT_CONTROL',
  'REMOVE_CLIENT_CONTROL',
  'SET_HP',
  'RESCURE',
  'RESET_SKILL_CD',
  'OPEN_DOOR',
  'CLOSE_DOOR',
  'RESET_ITEM_CD',
  'OPEN_BOX_BY_ITEM',
  'CREATE_KEY',
  'ADD_STATUS_TO_SERVER',
  'OPEN_BOX_SERVER',
  'TEST_SEND_POINT',
] as const

export type StepKind = (typeof STEP_KINDS)[number]

/** Constants of a trial's steps, scripts and panels. */
export const ATGuideDefine = {
  ...(Object.fromEntries(STEP_KINDS.map((kind) => [kind, kind])) as { [Kind in StepKind]: Kind }),

  // --- notifications

  /** Body: the row that ends; scripts send none. */
  AT_GUIDE_NEXT_STEP: 'AT_GUIDE_NEXT_STEP',
  AT_GUIDE_WIN: 'AT_GUIDE_WIN',
  AT_GUIDE_FAIL: 'AT_GUIDE_FAIL',
  /** The steps start again from the first row, on this client only. */
  AT_GUIDE_RESTART: 'AT_GUIDE_RESTART',
  /** Body: the `guideUid` of the role that stops. */
  AT_STOP_CLICK_MOVE: 'AT_STOP_CLICK_MOVE',
  /** Body: the request that the server accepted. */
  AT_GUIDE_USE_ITEM_SUCCESS: 'AT_GUIDE_USE_ITEM_SUCCESS',
  /** Body: the push. */
  AT_GUIDE_SKILL_HIT: 'AT_GUIDE_SKILL_HIT',
  /** Body: the push. */
  AT_GUIDE_STATUS_CLEAR: 'AT_GUIDE_STATUS_CLEAR',

  // --- rows of other tables

  ARROR_EFFECT_ID: 48,
  POINT_EFFECT_ID: 60,
  HIDE_ROLE_STATUS_ID: 13,
} as const

/** `res` of the command "combatResult". */
export enum TrialResult {
  Passed = 1,
  Left,
  Restart,
  GivenUp = 5,
}
