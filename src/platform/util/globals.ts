const space = globalThis as unknown as Record<string, unknown>

/** Objects that a phone host or a page calls by name, or that it offers to us. */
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
