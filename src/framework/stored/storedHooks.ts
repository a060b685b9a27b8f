import { alwaysFilled } from '#common/registrations'

/** What the settings tell those above them. Their owners put it here when they load. */
export const storedHooks = alwaysFilled('storedHooks', {
  /** The scene's viewport follows the camera slider. */
  setBasicScale(_scale: number): void {},
})
