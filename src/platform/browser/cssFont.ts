import type { TextStyle } from '#platform/engine/render/text'

/** For texts that name no font, and characters that the named one lacks. */
export const USUAL_FONT = 'Noto Sans SC'

/** What canvases and text fields call the font of a style: measured, drawn and typed texts agree. */
export function cssFont({ font, size, bold }: TextStyle): string {
  const named = typeof font === 'string' && font ? `${JSON.stringify(font)}, ` : ''
  return `${bold ? 'bold ' : ''}${size}px ${named}"${USUAL_FONT}", sans-serif`
}
