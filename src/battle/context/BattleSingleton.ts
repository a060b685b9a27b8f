import { CombatApi } from '#battle/context/CombatApi'

type Class<T> = new () => T

const singles = new Map<unknown, object>()

/** Objects that exist once in each battle, by class. */
export const BattleSingleton = {
  /** Creates the object. The battle's scope disposes it. */
  regist<T extends object>(type: Class<T>): T {
    const made = BattleSingleton.keep(new type())
    if (isDisposable(made)) CombatApi.scope.own(made)
    return made
  },

  /** Adds an object that is disposed by somebody else, such as a system by its engine. */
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
