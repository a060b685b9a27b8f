import { alwaysFilled } from '#common/registrations'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** The fields of a player that an avatar shows. */
export interface AvatarOwner {
  headFrameID: number
  avatar: string
  noble: unknown
}

/** What windows show that is made on a higher floor. Its owners put it here when their files load. */
export const moduleHooks = alwaysFilled('moduleHooks', {
  /** A pointing hand that takes no touches, already in `parent`. */
  createFinger: (_parent: FuiComponent): FuiObject | null => null,

  showAvatar(_holder: FuiObject, _user: AvatarOwner): void {},
})
