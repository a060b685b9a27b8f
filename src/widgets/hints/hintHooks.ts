import { alwaysFilled } from '#common/registrations'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** The functions of the screen capture that hints need. The capture sets them when its file is loaded. */
export const hintHooks = alwaysFilled('hintHooks', {
  /** A picture of the component as a data URL; "" if pictures are not supported. */
  captrueToBase64: (_component: FuiComponent): string => '',

  /** Writes the picture to a file of the phone. */
  captrueToFile(_component: FuiComponent, _path: string): void {},
})
