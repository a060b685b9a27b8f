import { alwaysFilled } from '#common/registrations'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** The fields of a player that an avatar shows. */
export interface AvatarOwner {
  headFrameID: number
  avatar: string
  noble: unknown
}

/** Functions of higher floors that this one calls. Their owners put them here when their files load. */
export const moduleHooks = alwaysFilled('moduleHooks', {
  /** Adds a pointing hand to `parent`. It takes no touches. */
  createFinger: (_parent: FuiComponent): FuiObject | null => null,

  showAvatar(_holder: FuiObject, _user: AvatarOwner): void {},

  /** Asks the player to try again. Returns the question. */
  askToRetry: (_retry: () => void): { hideNow(): void } | null => null,

  /** Something is missing until the game is restarted: asks the player about that. */
  offerRestart(): void {},
})
