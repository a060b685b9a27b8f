import type { FuiComponent } from '#platform/ui/FuiComponent'
import { AchIcon } from '#widgets/ranks/AchIcon'

/** The medal that the box holds, made on first use. */
export function medalIn(box: FuiComponent): AchIcon {
  return box.children.find((child) => child instanceof AchIcon) ?? AchIcon.create(box)
}
