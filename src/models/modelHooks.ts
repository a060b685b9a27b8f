import { alwaysFilled } from '#common/registrations'

/** What models tell screens that stand above them. Their owners put it here when they load. */
export const modelHooks = alwaysFilled('modelHooks', {
  /** The player's record has changed: hints that show it are filled again. */
  refreshHints(): void {},

  showPassCheckExpHint(_gain: { addExp: number; level: number }): void {},
})
