import { alwaysFilled } from '#common/registrations'

/** Functions of higher floors that this one calls. Their owners put them here when their files load. */
export const commonHooks = alwaysFilled('commonHooks', {
  /** Scale of the shadow map while anti-aliasing is on; undefined while it is off. */
  fineShadowMapScale: (): number | undefined => undefined,

  /** GiB. A phone with less memory doesn't get the highest frame rate. */
  memoryForMaxFrameRate: (_os: 'ios' | 'android'): number => 0,

  joystickModeChanged: (): void => {},

  /** Height of a phone model's notch in design units; 0 for one without, or an unknown one. */
  notchHeight: (_model: string): number => 0,
})
