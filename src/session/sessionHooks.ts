/** What the login and the lobby ask of the loader of the tutorials. */
export interface GuideLoader {
  /** false: a tutorial takes the player instead of the lobby. */
  readonly needOpenHumMediator: boolean
  /** The login screen stays until it is done. */
  readonly isLoading: boolean
  /** Whether the player is being taken into a tutorial battle. */
  readonly enterLoadFlag: boolean
  /** Called after the login, with the models filled. */
  load(): void
  /** The player's first tutorial has ended. */
  overFirstGuide(): void
  /** The lobby stands: its loading view may go, unless it is still loading. */
  hudWindowOpen(): void
}

/** What this floor needs of those above it. Their owners put it here when they load. */
export const sessionHooks = {
  /** Stands in until the loader puts itself here: the values of a player who has finished all tutorials. */
  GameGuideLoadMgr: { needOpenHumMediator: true, isLoading: false, enterLoadFlag: false, load() {}, overFirstGuide() {}, hudWindowOpen() {} } as GuideLoader,

  /** For game managers and on private servers. */
  createDebugBar(): void {},
  createGmMenu(): void {},
}
