import { GuardedEmitter } from '#platform/engine/GuardedEmitter'

/**
 * Events of the whole application, for code that `App` imports: "hide" and "show" (page or phone), "stop" (the run
 * ends).
 */
export const life = new GuardedEmitter()
