/** Starts the client in a web page. */

import { moduleCodes } from '#app/client'
import { leaveNoticeUntilDrawn, pageNotice } from '#app/pageNotice'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { settings } from '#common/settings'
import { StartupResPrepareMgr } from '#framework/load/StartupResPrepareMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FetchAssets } from '#platform/browser/FetchAssets'
import { browserPorts } from '#platform/browser/index'
import { stayOnPage } from '#platform/browser/stayOnPage'
import { app } from '#platform/engine/App'
import { life } from '#platform/engine/life'
import { timers } from '#platform/engine/time'
import { WebViewHost } from '#platform/host/WebViewHost'
import { globals } from '#platform/util/globals'
import { BattlePreloadMgr } from '#services/preload/BattlePreloadMgr'
import { OPENED_IN_BATTLES, RESULT_SCREENS } from '#session/battle/overBattle'

// biome-ignore lint/style/noRestrictedGlobals: the page's canvas is taken here
const page = document
const canvas = page.getElementById('game') as HTMLCanvasElement

/** Of index.html: as long as it isn't aborted, each error of the page counts as a failed start. */
declare const starting: AbortController

/** A built page has it in a file, which may not have come. The game starts all the same, and its notice has to go then. */
const hasOwnScript = typeof starting !== 'undefined'
if (!hasOwnScript) globals.publish('pageNotice', showPlainNotice)

/** Bundles that the start-up needs before the login screen, beginning with the loading view's. */
const FIRST_BUNDLES = ['mainLoading', 'config', 'commui', 'protos', 'version', 'Agreement', 'shaders', 'BMFont']
/** Time for the browser to restore a lost drawing context. */
const CONTEXT_RESTORE_TIMEOUT_MS = 5000

/** Time after the lobby has opened, so that the lobby's own pictures load first. */
const BATTLE_PRELOAD_DELAY_MS = 1000
/** Time after a match has opened, so that what it needs itself is there first. */
const END_DELAY_MS = 10_000

const assets = new FetchAssets()
// A phone app reads most of its files from the device.
if (!WebViewHost.find()) fetchAhead()

browserPorts(canvas, assets).then(
  (ports) => {
    if (hasOwnScript) starting.abort()
    app.boot(ports, 'gameEntrance')
    // In the next turn, in which the first scene is there.
    timers.once(leaveNoticeUntilDrawn)
    watchContext()
    // In an app, Back is the app's key.
    if (ports.page) {
      stayInMatches()
      ModuleMgr.afterOpening(UIDefine.BattleModule, () => void timers.once(fetchForEnd, END_DELAY_MS))
    }
    // From the lobby most players go into a match.
    ModuleMgr.afterOpening(UIDefine.HudMain, () => void timers.once(() => BattlePreloadMgr.getInstance().prepare(), BATTLE_PRELOAD_DELAY_MS))
    if (settings.isTestBuild) void import('#app/debugExports').then(({ exportToPage }) => exportToPage(page))
  },
  (error) => {
    console.error(error)
    // Browsers that have seen the graphics fail several times let no page draw until the player himself loads it anew.
    pageNotice('浏览器无法显示游戏画面。请用浏览器自己的刷新键（F5）再试；如果仍然不行，请更新浏览器或换一个浏览器。')
  },
)

function showPlainNotice(words = ''): void {
  const notice = page.getElementById('notice')!
  notice.className = ''
  notice.firstElementChild!.textContent = words
  notice.hidden = !words
}

function fetchAhead(): void {
  assets.fetchAhead(FIRST_BUNDLES, ['pem', ...StartupResPrepareMgr.preloadBundles])
  fetchCode([UIDefine.Agreement])
}

/**
 * A new release may replace this one during the match, and take away what hasn't been fetched until then. The lobby, too, which a newcomer hasn't seen yet.
 */
function fetchForEnd(): void {
  fetchCode([...RESULT_SCREENS, ...OPENED_IN_BATTLES, UIDefine.HudMain])
  assets.fetchAhead(RESULT_SCREENS, [])
}

function fetchCode(modules: readonly string[]): void {
  // Failures are ignored here: they show when the module is opened.
  for (const { id, load } of moduleCodes) if (modules.includes(id)) load().catch(() => {})
}

/** Not while somebody only watches, after the end, or when the page is loaded anew by the game or by the button of a notice. */
function stayInMatches(): void {
  let isRestarting = false
  life.on('stop', () => {
    isRestarting = true
  })
  const plays = () => GlobalValue.isInBattle && !GlobalValue.isInSettlement && !GlobalValue.isAudience
  stayOnPage(() => plays() && !isRestarting && page.getElementById('notice')?.hidden === true)
}

function watchContext(): void {
  let timer = 0
  canvas.addEventListener('webglcontextlost', () => {
    timer = timers.once(() => pageNotice('游戏画面中断了，请重新载入。'), CONTEXT_RESTORE_TIMEOUT_MS)
  })
  canvas.addEventListener('webglcontextrestored', () => {
    timers.clear(timer)
    pageNotice()
  })
}
