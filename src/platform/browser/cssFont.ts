import type { TextStyle } from '#platform/engine/render/text'

/** Used for texts without a font, and for characters that a font lacks. */
export const USUAL_FONT = 'Noto Sans SC'

/** The CSS font of a style, for measuring, drawing and text fields alike. */
export function cssFont({ font, size, bold }: TextStyle): string {
  const named = typeof font === 'string' && font ? `${JSON.stringify(font)}, ` : ''
  return `${bold ? 'bold ' : ''}${size}px ${named}"${USUAL_FONT}", sans-serif`
}
