/** The pictures behind the addresses of the table "avatar". */
import type { ServerResponse } from 'node:http'
import { Resvg } from '@resvg/resvg-js'
import { drawPortrait, skinLooks } from '#content/skinLooks'
import { svg } from '#content/ui/kit/svg'

const SIZE = 160
/**
 * Each picture is drawn once and kept while the process runs. Only skins in `skinLooks` get here,
 * which limits its size.
 */
const drawn = new Map<number, Uint8Array>()

function draw(skinId: number): Uint8Array {
  const round = `<clipPath id="round"><rect width="${SIZE}" height="${SIZE}" rx="${SIZE * 0.14}"/></clipPath>`
  const picture = svg(SIZE, SIZE, `${round}<g clip-path="url(#round)">${drawPortrait(skinId, SIZE)}</g>`)
  return new Resvg(picture, { font: { loadSystemFonts: false } }).render().asPng()
}

/** false: the address is that of no avatar. */
export function answerAvatar({ pathname, searchParams }: URL, response: ServerResponse): boolean {
  // A missing parameter becomes 0, and text that is no number becomes NaN, which finds no look.
  const skinId = Number(searchParams.get('skin'))
  // Nothing has been written to the response yet, so the caller can still answer it.
  if (pathname !== '/avatar' || !skinLooks[skinId]) return false
  if (!drawn.has(skinId)) drawn.set(skinId, draw(skinId))
  response.writeHead(200, { 'Content-Type': 'image/png', 'Cache-Control': 'max-age=86400' }).end(drawn.get(skinId))
  return true
}
