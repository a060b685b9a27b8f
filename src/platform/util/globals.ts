const space = globalThis as unknown as Record<string, unknown>

/** Global objects that a phone's app or the page uses by name, or provides. */
export const globals = {
  publish(name: string, value: unknown): void {
    space[name] = value
  },
  lookup<T>(name: string): T | undefined {
    return space[name] as T | undefined
  },
  remove(name: string): void {
    delete space[name]
  },
}
