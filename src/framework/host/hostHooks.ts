import { alwaysFilled } from '#common/registrations'
import type { BaseWindow } from '#framework/module/BaseWindow'

/** Functions of higher floors that this one calls. Their owners put them here when their files load. */
export const hostHooks = alwaysFilled('hostHooks', {
  /** The phone's app has found the player's position. */
  setLocation(_latitude: number, _longitude: number): void {},

  /** Opens a window that begins to record at once. */
  openSpeechWindow: (_seconds: number, _send: (text: string) => void, _cancel?: (() => void) | null): BaseWindow | null => null,
})
