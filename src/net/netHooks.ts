import { alwaysFilled } from '#common/registrations'

/** Functions of higher floors that this one calls. Their owners put them here when their files load. */
export const netHooks = alwaysFilled('netHooks', {
  /** Shows a short text above everything. */
  toast(text: string): void {
    console.warn(text)
  },
})
