import { alwaysFilled } from '#common/registrations'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** What hints need of the screen capture. It puts itself here when its file loads. */
export const hintHooks = alwaysFilled('hintHooks', {
  /** A picture of the component as a data address; "" where none can be made. */
  captrueToBase64: (_component: FuiComponent): string => '',

  /** Writes the picture to a file of the phone. */
  captrueToFile(_component: FuiComponent, _path: string): void {},
})
