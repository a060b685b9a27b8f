/** Getters that are told by data: `@getter readonly name!: Type` in a class puts one on its prototype. */

/** Makes a decorator whose properties are read by `read`. */
export function getter<Owner extends object>(read: (owner: Owner, name: string) => unknown): (prototype: Owner, name: string) => void {
  return (prototype, name) => {
    Object.defineProperty(prototype, name, {
      get(this: Owner) {
        return read(this, name)
      },
    })
  }
}
