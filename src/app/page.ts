/** The page's way into the client. */

import { StartupResPrepareMgr } from '#framework/load/StartupResPrepareMgr'
import { FetchAssets } from '#platform/browser/FetchAssets'
import { timers } from '#platform/engine/time'
import { WebViewHost } from '#platform/host/WebViewHost'
import '#app/client'
import { browserPorts } from '#platform/browser/index'
import { app } from '#platform/engine/App'

// biome-ignore lint/style/noRestrictedGlobals: the page hands its canvas over here
const page = document
const canvas = page.getElementById('game') as HTMLCanvasElement

/** Stands in index.html, so that it is there even when this script isn't. Without words it takes its notice away. */
declare function pageNotice(words?: string): void

/** What the start-up reads before the login screen stands; the loading view comes first. */
const FIRST_BUNDLES = ['mainLoading', 'protos', 'version', 'config', 'commui', 'shaders', 'BMFont', 'Agreement']
/** ms that the browser gets to give a lost drawing context back. */
const CONTEXT_PATIENCE = 5000

const assets = new FetchAssets()
// A phone app reads most of its files from the device.
if (!WebViewHost.find()) assets.fetchAhead(FIRST_BUNDLES, ['pem', ...StartupResPrepareMgr.preloadBundles])

browserPorts(canvas, assets).then(
  (ports) => {
    pageNotice()
    app.boot(ports, 'gameEntrance')
    watchContext()
  },
  (error) => {
    console.error(error)
    pageNotice('浏览器无法显示游戏画面，请更新浏览器或换一个浏览器再试。')
  },
)

function watchContext(): void {
  let limit = 0
  canvas.addEventListener('webglcontextlost', () => {
    limit = timers.once(() => pageNotice('游戏画面中断了，请重新载入。'), CONTEXT_PATIENCE)
  })
  canvas.addEventListener('webglcontextrestored', () => {
    timers.clear(limit)
    pageNotice()
  })
}
