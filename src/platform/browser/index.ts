/** The ports of a client that runs in a browser, or in the web view of a phone's app. */
import { PixiDraw } from '#platform/browser/draw/PixiDraw'
import { FetchAssets } from '#platform/browser/FetchAssets'
import { PageClock } from '#platform/browser/PageClock'
import { PageEdit } from '#platform/browser/PageEdit'
import { PageInput } from '#platform/browser/PageInput'
import { PageOverlay } from '#platform/browser/PageOverlay'
import { PagePage } from '#platform/browser/PagePage'
import { PageScreen } from '#platform/browser/PageScreen'
import { PageSockets } from '#platform/browser/PageSockets'
import { PageStorage } from '#platform/browser/PageStorage'
import { PageText } from '#platform/browser/PageText'
import { PageWeb } from '#platform/browser/PageWeb'
import { pageFacts } from '#platform/browser/pageFacts'
import { isHostThere, loadPageAnew } from '#platform/browser/pageHost'
import { WebAudio } from '#platform/browser/WebAudio'
import { HostFiles } from '#platform/host/HostFiles'
import { WebViewHost } from '#platform/host/WebViewHost'
import type { KcpEndpoint, Ports } from '#platform/ports'

/** Resolves when the renderer has started and the fonts of the first screens are loaded. */
export async function browserPorts(canvas: HTMLCanvasElement, assets = new FetchAssets()): Promise<Ports> {
  // Without a host, the page's own facts are used as they are. With one, the host gets them and
  // its answer counts.
  const host = WebViewHost.find()
  const facts = host?.facts(pageFacts()) ?? pageFacts()
  // Apps that can send datagrams provide this class.
  const { Kcp } = globalThis as { Kcp?: new () => KcpEndpoint }
  const screen = new PageScreen(canvas, facts.isMobile)
  const text = new PageText(assets)
  // Displays with high resolution need no anti-aliasing.
  const [draw] = await Promise.all([PixiDraw.start(canvas, screen.ratio < 2), text.load()])
  // Registered only now because the callback needs draw, which doesn't exist before the wait ends.
  text.onFonts(() => draw.redrawTexts())
  // Must follow PixiDraw.start(): a canvas keeps the context type and settings of its first
  // getContext() call. Asking again for the same type returns the existing context; for another
  // type it returns null, and then the screen's own value stays.
  screen.longestSide = canvas.getContext('webgl2')?.getParameter(WebGL2RenderingContext.MAX_TEXTURE_SIZE) ?? screen.longestSide
  // Some ports depend on the surroundings: page is there only without a host, files needs a host,
  // and kcp needs both a host and the Kcp class, otherwise it is null.
  return {
    clock: new PageClock(),
    screen,
    draw,
    text,
    input: new PageInput(canvas, screen),
    edit: new PageEdit(canvas, facts.isMobile),
    assets,
    audio: new WebAudio(assets),
    overlay: new PageOverlay(canvas, text),
    storage: new PageStorage(),
    files: host && new HostFiles(host),
    web: new PageWeb(),
    sockets: new PageSockets(),
    kcp: host && Kcp ? () => new Kcp() : null,
    host,
    page: host ? null : new PagePage(canvas),
    facts,
    restart: loadPageAnew,
    isHostThere,
    // Covers thrown errors and promises rejected without a handler. Rejections carry no file or
    // line, so fn gets an empty name and 0. Each call adds another pair of listeners, which stay
    // for the life of the page.
    onError(fn) {
      window.addEventListener('error', (event) => fn(event.filename, event.lineno, event.message, event.error))
      window.addEventListener('unhandledrejection', (event) => fn('', 0, String(event.reason), event.reason))
    },
  }
}
