import { CombatApi } from '#battle/context/CombatApi'

type Class<T> = new () => T

const singles = new Map<unknown, object>()

/** Objects of which each battle has one, by their class. */
export const BattleSingleton = {
  /** Makes a new object. If it has a `dispose`, the battle's scope calls that. */
  regist<T extends object>(type: Class<T>): T {
    const made = BattleSingleton.keep(new type())
    if (isDisposable(made)) CombatApi.scope.own(made)
    return made
  },

  /** For an object that is disposed elsewhere, as an engine disposes its systems. */
  keep<T extends object>(single: T): T {
    singles.set(single.constructor, single)
    return single
  },

  getSingle<T extends object>(type: Class<T>): T | undefined {
    return singles.get(type) as T | undefined
  },

  getOrRegistSingle<T extends object>(type: Class<T>): T {
    return BattleSingleton.getSingle(type) ?? BattleSingleton.regist(type)
  },

  clear(): void {
    singles.clear()
  },
}

function isDisposable(thing: object): thing is { dispose(): void } {
  return 'dispose' in thing && typeof thing.dispose === 'function'
}
