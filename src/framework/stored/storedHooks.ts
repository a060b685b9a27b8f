import { alwaysFilled } from '#common/registrations'

/** Functions of higher floors that the settings call. Their owners put them here when they load. */
export const storedHooks = alwaysFilled('storedHooks', {
  /** The scene's viewport follows the camera slider. */
  setBasicScale(_scale: number): void {},
})
