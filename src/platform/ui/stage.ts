/** The root of the UI, for modules that `FuiRoot` itself imports. The root sets it when it is made. */
import type { FuiRoot } from '#platform/ui/FuiRoot'

export const uiStage: { root: FuiRoot | null } = { root: null }
