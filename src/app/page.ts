/** The page's way into the client. */

import { moduleCodes } from '#app/client'
import { UIDefine } from '#common/define/UIDefine'
import { settings } from '#common/settings'
import { StartupResPrepareMgr } from '#framework/load/StartupResPrepareMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FetchAssets } from '#platform/browser/FetchAssets'
import { browserPorts } from '#platform/browser/index'
import { app } from '#platform/engine/App'
import { timers } from '#platform/engine/time'
import { WebViewHost } from '#platform/host/WebViewHost'
import { BattlePreloadMgr } from '#services/preload/BattlePreloadMgr'

// biome-ignore lint/style/noRestrictedGlobals: the page hands its canvas over here
const page = document
const canvas = page.getElementById('game') as HTMLCanvasElement

/** Stands in index.html, so that it is there even when this script isn't. Without words it takes its notice away. */
declare function pageNotice(words?: string): void

/** What the start-up reads before the login screen stands; the loading view comes first. */
const FIRST_BUNDLES = ['mainLoading', 'config', 'commui', 'protos', 'version', 'Agreement', 'shaders', 'BMFont']
/** ms that the browser gets to give a lost drawing context back. */
const CONTEXT_PATIENCE = 5000

/** ms from the open lobby on, whose own pictures come first. */
const LOBBY_FIRST = 1000

const assets = new FetchAssets()
// A phone app reads most of its files from the device.
if (!WebViewHost.find()) fetchAhead()

browserPorts(canvas, assets).then(
  (ports) => {
    pageNotice()
    app.boot(ports, 'gameEntrance')
    watchContext()
    // From the lobby most players go into a match.
    ModuleMgr.afterOpening(UIDefine.HudMain, () => void timers.once(() => BattlePreloadMgr.getInstance().prepare(), LOBBY_FIRST))
    if (settings.isTestBuild) void import('#app/debugExports').then(({ exportToPage }) => exportToPage(page))
  },
  (error) => {
    console.error(error)
    pageNotice('浏览器无法显示游戏画面，请更新浏览器或换一个浏览器再试。')
  },
)

function fetchAhead(): void {
  assets.fetchAhead(FIRST_BUNDLES, ['pem', ...StartupResPrepareMgr.preloadBundles])
  const loginScreen = moduleCodes.find(({ id }) => id === UIDefine.Agreement)
  // Ignored here: the failure shows when the module is opened.
  loginScreen?.load().catch(() => {})
}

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
