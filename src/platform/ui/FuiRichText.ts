import { FuiTextField } from '#platform/ui/FuiTextField'
import { registerKind } from '#platform/ui/kinds'

export { escapeMarkup } from '#platform/ui/text/markup'

export class FuiRichText extends FuiTextField {
  /** Value of the link at that screen point (y down), null when there is none. */
  fuiLinkAt(_x: number, _y: number): string | null {
    return null
  }
}

registerKind('richText', FuiRichText)
