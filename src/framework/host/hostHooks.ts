import { alwaysFilled } from '#common/registrations'
import type { BaseWindow } from '#framework/module/BaseWindow'

/** What the bridge needs of the floors above it. Their owners put it here when they load. */
export const hostHooks = alwaysFilled('hostHooks', {
  /** The host has found out where the player is. */
  setLocation(_latitude: number, _longitude: number): void {},

  /** Records at once. */
  openSpeechWindow: (_seconds: number, _send: (text: string) => void, _cancel?: (() => void) | null): BaseWindow | null => null,
})
