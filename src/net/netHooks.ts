import { alwaysFilled } from '#common/registrations'

/** What this floor needs of those above it. Their owners put it here when they load. */
export const netHooks = alwaysFilled('netHooks', {
  /** A short text over everything. */
  toast(text: string): void {
    console.warn(text)
  },
})
