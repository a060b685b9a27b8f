/** The game itself doesn't use this module. It can only be opened by its id. */
export const RaviziMainDefine = { RaviziModule: 'RaviziModule' } as const

/** In the module's bundle. */
export const FIREWORKS = 'fui/particle/yanhua'
