/** The one root, for those below it that must not import it. It puts itself in when it is made. */
import type { FuiRoot } from '#platform/ui/FuiRoot'

export const uiStage: { root: FuiRoot | null } = { root: null }
