import type { TextStyle } from '#platform/engine/render/text'

/** Characters that a font lacks, and texts that name none. */
const FALLBACK = '"Noto Sans SC", sans-serif'

/** What canvases and text fields call the font of a style: measured, drawn and typed texts agree. */
export function cssFont({ font, size, bold }: TextStyle): string {
  return `${bold ? 'bold ' : ''}${size}px ${typeof font === 'string' && font ? `${JSON.stringify(font)}, ` : ''}${FALLBACK}`
}
