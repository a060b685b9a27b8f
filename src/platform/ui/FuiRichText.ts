import { FuiTextField } from '#platform/ui/FuiTextField'
import { registerKind } from '#platform/ui/kinds'

/** A text that takes touches; those of its package may have tags. A click on a link sends `FuiEvents.LINK`. */
export class FuiRichText extends FuiTextField {
  constructor() {
    super()
    this.markup = true
    this.touchable = true
  }

  /** The value of the link at that screen point (y down); null if there is none. */
  fuiLinkAt(x: number, y: number): string | null {
    const at = this.globalToLocal(x, y)
    const isHit = (area: { x: number; y: number; width: number; height: number }) =>
      at.x >= area.x && at.x < area.x + area.width && at.y >= area.y && at.y < area.y + area.height
    return this.fuiTextLayout.links.find(isHit)?.value ?? null
  }
}

registerKind('richText', FuiRichText)
