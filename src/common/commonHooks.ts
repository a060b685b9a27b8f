import { alwaysFilled } from '#common/registrations'

/** What this floor needs of those above it. Their owners put it here when they load. */
export const commonHooks = alwaysFilled('commonHooks', {
  /** Scale of the shadow map while anti-aliasing is on; undefined while it is off. */
  fineShadowMapScale: (): number | undefined => undefined,

  /** Height of a phone model's notch in design units; 0 for one without, or an unknown one. */
  notchHeight: (_model: string): number => 0,
})
