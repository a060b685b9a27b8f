/** Events of text fields, and those of the keys that a battle shows on the screen, which travel on the "Global" bus with { keyCode }. */
export const EventDefine = {
  EDITING_DID_BEGAN: 'editing-did-began',
  EDITING_DID_ENDED: 'editing-did-ended',
  EDITING_TEXT_CHANGED: 'text-changed',
  EDITING_RETURN: 'editing-return',
  PRESS_KEYBOARD_UI: 'press_keyboard_ui',
  LOOSE_KEYBOARD_UI: 'loose_keyboard_ui',
} as const

/** The bus that belongs to no module; `globalBus()` gives it. */
export const EventArea = {
  Global: 'Global',
} as const
