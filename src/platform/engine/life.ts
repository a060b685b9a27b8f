import { GuardedEmitter } from '#platform/engine/GuardedEmitter'

/**
 * What happens to the application as a whole, for parts of the engine that `App` must not know:
 * "hide" and "show" (page or phone), "resize" (the view has its new size), "stop" (the run ends).
 */
export const life = new GuardedEmitter()
