import type { TextStyle } from '#platform/engine/render/text'
import { lineOfType } from '#platform/engine/render/text'
import type { TextPort } from '#platform/ports'

/** Han characters, kana, full-width characters and their punctuation. */
const WIDE = /[\u1100-\u115f\u2e80-\ua4cf\uac00-\ud7a3\uf900-\ufaff\ufe30-\ufe4f\uff00-\uff60\uffe0-\uffe6]/

/** Text widths that are the same on every machine, for tests and the content build. */
export class FixedText implements TextPort {
  measure(text: string, { font, size }: TextStyle): number {
    if (typeof font !== 'string') return font.measure(text, size)
    let units = 0
    for (const char of text) units += WIDE.test(char) || (char.codePointAt(0) as number) > 0xffff ? 1 : 0.55
    return units * size
  }

  metrics({ font, size }: TextStyle): { ascent: number; descent: number; lineHeight: number } {
    return typeof font === 'string' ? lineOfType(size) : font.metrics(size)
  }

  onFonts(): void {
    // There are no fonts to load.
  }
}
