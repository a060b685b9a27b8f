import { alwaysFilled } from '#common/registrations'

/** Functions of higher floors that this one calls. Their owners put them here when their files load. */
export const storedHooks = alwaysFilled('storedHooks', {
  /** Sets the scale of the scene's viewport. */
  setBasicScale(_scale: number): void {},
})
