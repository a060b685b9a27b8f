import { alwaysFilled } from '#common/registrations'
import type { DBParser } from '#widgets/skins/DBParser'

/** The registry and the skins need each other. `DBParser` puts itself here, so that the files don't import each other in a circle. */
export const skinHooks = alwaysFilled('skinHooks', {
  registry: (): DBParser | null => null,
})
