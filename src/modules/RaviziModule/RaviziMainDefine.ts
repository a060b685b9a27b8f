/** Nothing in the game names this module: it opens by its id alone. */
export const RaviziMainDefine = { RaviziModule: 'RaviziModule' } as const

/** In the module's bundle. */
export const FIREWORKS = 'fui/particle/yanhua'
