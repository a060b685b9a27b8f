/** The time from 0 % to a match that is loaded, after the screen of the matching, in the built site: on a phone's line, without one, and on a device that draws slowly. */
import type { Page } from 'playwright-core'
import type { BattleHost } from '#server/battle/BattleHost'
import { JOIN_TIME_MS } from '#server/battle/Matchmaker'
import { seatInBattle } from '#server/battle/testing'
import type { Player } from '#server/Player'
import { Site } from '../e2e/Site'
import type { Visitor } from '../e2e/Visitor'
import { limitSpeed } from './line'
import type { Result } from './measure'

const LINE = { bytesPerSecond: 2_500_000, latency: 100 }
const SIZE = { width: 640, height: 360 }
/** Of a page that loads a match, because this machine may draw in software, which no player's device does. There the game takes no taps. */
const LOADING_SIZE = { width: 160, height: 90 }
/** Drawn frames a second. */
const SLOW_DRAWING = 10
const GOALS = { line: 1.5, seconds: 2, slowDrawing: 1.5, requests: 60, megabytes: 4 }

interface Loading {
  seconds: number
  requests: number
  megabytes: number
}

/** Resolves when the method is first called. */
function callOf(host: BattleHost, method: 'enter' | 'onLoaded'): Promise<number> {
  return new Promise((called) => {
    const original = host[method]
    host[method] = function (player) {
      called(performance.now())
      return original.call(this, player)
    }
  })
}

/** Runs in the page. */
function drawSlowly(framesPerSecond: number): void {
  const waiting: FrameRequestCallback[] = []
  window.requestAnimationFrame = (fn) => waiting.push(fn)
  setInterval(() => {
    for (const fn of waiting.splice(0)) fn(performance.now())
  }, 1000 / framesPerSecond)
}

/** Shows the screen of the matching for as long as the local server takes to find a match: from there players come into battles. */
async function waitForMatch({ server: { game } }: Site, player: Player, { page }: Visitor): Promise<void> {
  const seconds = Math.floor(game.now() / 1000)
  game.push(player, 'startMatch', { startMatchTime: seconds, endMatchTime: seconds + JOIN_TIME_MS / 1000 })
  await page.waitForTimeout(JOIN_TIME_MS)
}

/** The matches that a newly logged-in player enters one after another. */
async function measureMatches(
  site: Site,
  matches: number,
  prepare?: (page: Page) => Promise<unknown>,
  beforeMatch?: (page: Page) => Promise<void>,
): Promise<Loading[]> {
  const visitor = await site.visit({ ...SIZE, prepare })
  await visitor.logIn()
  await visitor.find('btnStartGame')
  await site.waitForDownloads(visitor)
  await beforeMatch?.(visitor.page)
  const player = await site.playerOf(visitor)
  const loadings: Loading[] = []
  while (loadings.length < matches) {
    await visitor.page.setViewportSize(LOADING_SIZE)
    const sentBefore = site.sent.length
    await waitForMatch(site, player, visitor)
    const host = seatInBattle(site.server.game, [{ player, as: 'human' }], { quiet: true })
    const [start, end] = await Promise.all([callOf(host, 'enter'), callOf(host, 'onLoaded')])
    const sent = site.sent.slice(sentBefore)
    loadings.push({ seconds: (end - start) / 1000, requests: sent.length, megabytes: sent.reduce((sum, { bytes }) => sum + bytes, 0) / 1e6 })
    await visitor.find('battleScene')
    await site.waitForDownloads(visitor)
    host.abort()
    await visitor.page.setViewportSize(SIZE)
    await visitor.passResults()
  }
  await visitor.page.context().close()
  return loadings
}

export async function measureFirstMatch(): Promise<Result[]> {
  const site = await Site.open()
  try {
    const [online] = await measureMatches(site, 1, undefined, (page) => limitSpeed(page, LINE))
    const [first, second] = await measureMatches(site, 2)
    const [slow] = await measureMatches(site, 1, (page) => page.addInitScript(drawSlowly, SLOW_DRAWING))
    const ofBytes = (online.megabytes * 1e6) / LINE.bytesPerSecond
    const line = (what: string, value: number, goal: number, more: string): Result => ({
      line: `first match: ${what}${value.toFixed(2)} (goal ${goal}${more})`,
      isGood: value <= goal,
    })
    return [
      line('', online.seconds / ofBytes, GOALS.line, `; ${online.seconds.toFixed(1)} s beside ${ofBytes.toFixed(1)} s of bytes`),
      line('seconds without a slow line ', first.seconds, GOALS.seconds, ''),
      line(`at ${SLOW_DRAWING} frames a second `, slow.seconds / first.seconds, GOALS.slowDrawing, `; ${slow.seconds.toFixed(1)} s`),
      line('seconds of the second in a row ', second.seconds, GOALS.seconds, `; ${second.requests} files`),
      line('megabytes ', online.megabytes, GOALS.megabytes, ''),
      line('files ', online.requests, GOALS.requests, ''),
    ]
  } finally {
    await site.close()
  }
}
