/** The pictures behind the covers' addresses of the community videos. */
import type { ServerResponse } from 'node:http'
import { Resvg } from '@resvg/resvg-js'
import { drawBust } from '#content/skinLooks'
import { box, disc, svg } from '#content/ui/kit/svg'

const [W, H] = [608, 342]

/** By video id, from 1. */
const COVERS = [
  { skinId: 11201, sky: '#2B2350 > #A8603A' },
  { skinId: 30201, sky: '#0A1026 > #3550B8' },
  { skinId: 11001, sky: '#2A1638 > #B0476A' },
  { skinId: 10501, sky: '#0E1A33 > #4A6FA8' },
  { skinId: 10401, sky: '#2E1A2B > #C2552F' },
  { skinId: 10301, sky: '#0C1C33 > #2E7F9A' },
  { skinId: 11501, sky: '#241A33 > #8C5A3A' },
  { skinId: 10901, sky: '#16204A > #7A6FC0' },
  { skinId: 10201, sky: '#10203A > #2F7A55' },
]

/**
 * Keyed by the cover's own object, so each picture is rendered once, on first request, and there
 * are never more entries than covers.
 */
const drawn = new Map<(typeof COVERS)[number], Uint8Array>()

function draw({ skinId, sky }: (typeof COVERS)[number]): Uint8Array {
  const scene = box(0, 0, W, H, 0, sky) + disc(470, 110, 74, '#FDFBEF > #D5DDF2', { alpha: 0.85 })
  // The shift down is 342 - 320 = 22, so a bust 320 high ends at the lower edge.
  const picture = svg(W, H, `${scene}<g transform="translate(70 ${H - 320})">${drawBust(skinId, 320)}</g>`)
  // Without the system's fonts, the picture doesn't depend on what is installed.
  return new Resvg(picture, { font: { loadSystemFonts: false } }).render().asPng()
}

/** false: the address is that of no cover. */
export function answerCover({ pathname, searchParams }: URL, response: ServerResponse): boolean {
  // Id 1 is place 0. A missing id becomes 0 and thus place -1, which is undefined, as are NaN and
  // 10. The response is then left untouched for the caller.
  const cover = COVERS[Number(searchParams.get('id')) - 1]
  if (pathname !== '/cover' || !cover) return false
  if (!drawn.has(cover)) drawn.set(cover, draw(cover))
  response.writeHead(200, { 'Content-Type': 'image/png', 'Cache-Control': 'max-age=86400' }).end(drawn.get(cover))
  return true
}
