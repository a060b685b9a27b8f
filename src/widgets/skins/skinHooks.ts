import { alwaysFilled } from '#common/registrations'
import type { DBParser } from '#widgets/skins/DBParser'

/** The registry makes skins and skins go back to it: it puts itself here, so that their files form no circle. */
export const skinHooks = alwaysFilled('skinHooks', {
  registry: (): DBParser | null => null,
})
