/** The loader of the tutorials, as login and lobby use it. */
export interface GuideLoader {
  /** false: a tutorial starts in place of the lobby. */
  readonly needOpenHumMediator: boolean
  /** The login screen stays until it is done. */
  readonly isLoading: boolean
  /** Whether the player is being taken into a tutorial battle. */
  readonly enterLoadFlag: boolean
  /** Called after the login, with the models filled. */
  load(): void
  /** The player's first tutorial has ended. */
  overFirstGuide(): void
  /** The lobby is open. Removes the tutorial's loading view, unless it is still loading. */
  hudWindowOpen(): void
}

/** Functions of higher floors that this one calls. Their owners put them here when their files load. */
export const sessionHooks = {
  /** Until the loader puts itself here: the values for a player who has finished all tutorials. */
  GameGuideLoadMgr: { needOpenHumMediator: true, isLoading: false, enterLoadFlag: false, load() {}, overFirstGuide() {}, hudWindowOpen() {} } as GuideLoader,

  /** A match begins. It takes the place of a lesson, which is a battle of the client alone. */
  endLesson(): void {},

  /** For game managers and on private servers. */
  createDebugBar(): void {},
  createGmMenu(): void {},
}
