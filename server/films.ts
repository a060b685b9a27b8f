/** Skill videos and community videos. A name without a film of its own gives the walk at night. */
import type { IncomingMessage, ServerResponse } from 'node:http'

const FILM_PATH = /^\/app_remote_assets\/(?:skillVideo|communityVideo)\/[\w-]+\.mp4$/
const PLAYER_PATH = '/app_remote_assets/video.html'

/** For the web view of the phone app. It plays only films of its own host. */
const PLAYER_PAGE = `<!doctype html>
<meta name="viewport" content="width=device-width">
<body style="margin:0;background:#060a16">
<video autoplay loop muted playsinline style="display:block;width:100vw;height:100vh"></video>
<script>
  const film = new URL(new URLSearchParams(location.search).get('url') ?? '', location.href)
  if (film.origin === location.origin) document.querySelector('video').src = film
</script>`

/** A path, to be appended to the address of any of the server's ports. */
export const communityVideoPath = (id: number | string): string => `/app_remote_assets/communityVideo/${id}.mp4`

/** Tells whether the request was one for a film or its player page. */
export async function answerFilm({ pathname }: URL, request: IncomingMessage, response: ServerResponse): Promise<boolean> {
  if (request.method !== 'GET') return false
  if (pathname === PLAYER_PATH) response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8' }).end(PLAYER_PAGE)
  else if (FILM_PATH.test(pathname)) {
    sendRange(await filmOf(pathname), request.headers.range, response)
  } else return false
  return true
}

const made = new Map<boolean, Promise<Uint8Array>>()

/** Drawn once. The drawing tools are heavy, and most runs of the server show no film. */
function filmOf(pathname: string): Promise<Uint8Array> {
  const isFlash = pathname.endsWith('/flash.mp4')
  const draw = async () => {
    const { film } = await import('#content/films/film')
    return film(isFlash ? (await import('#content/films/flash')).flash() : (await import('#content/films/nightWalk')).nightWalk())
  }
  const bytes = made.get(isFlash) ?? draw()
  made.set(isFlash, bytes)
  // The next request tries again.
  bytes.catch(() => made.delete(isFlash))
  return bytes
}

/** Browsers jump in a film only when they can ask for a part of it, and some don't play it at all otherwise. */
function sendRange(bytes: Uint8Array, range: string | undefined, response: ServerResponse): void {
  const headers = { 'Content-Type': 'video/webm', 'Accept-Ranges': 'bytes' }
  const [, from, to] = range?.match(/^bytes=(\d+)-(\d*)$/) ?? []
  const [first, last] = [Number(from), Math.min(to ? Number(to) : Infinity, bytes.length - 1)]
  if (from === undefined) response.writeHead(200, headers).end(bytes)
  else if (first > last) response.writeHead(416, { 'Content-Range': `bytes */${bytes.length}` }).end()
  else response.writeHead(206, { ...headers, 'Content-Range': `bytes ${first}-${last}/${bytes.length}` }).end(bytes.subarray(first, last + 1))
}
