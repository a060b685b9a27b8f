import { alwaysFilled } from '#common/registrations'

/** Functions of higher floors that models call. Their owners put them here when their files load. */
export const modelHooks = alwaysFilled('modelHooks', {
  /** Updates open hints after the player's record has changed. */
  refreshHints(): void {},

  showPassCheckExpHint(_gain: { addExp: number; level: number }): void {},
})
