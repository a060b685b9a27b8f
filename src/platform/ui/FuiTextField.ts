import type { BitmapFont } from '#platform/engine/assets/BitmapFont'
import { FuiObject } from '#platform/ui/FuiObject'
import { registerKind } from '#platform/ui/kinds'

export type TextAlign = 'left' | 'center' | 'right'
export type TextAutoSize = 'none' | 'both' | 'height' | 'shrink'

export class FuiTextField extends FuiObject {
  font: string | BitmapFont = ''
  fontSize = 22
  bold = false
  lineGap = 0
  align: TextAlign = 'left'
  verticalAlign: 'top' | 'middle' | 'bottom' = 'top'
  autoSize: TextAutoSize = 'both'
  markup = false
  readonly textWidth: number = 0
  readonly textHeight: number = 0

  setVar(_name: string, _value: string | number): this {
    return this
  }

  flushVars(): void {}
}

registerKind('text', FuiTextField)
