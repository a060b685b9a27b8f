/** The game's main road: from the lobby through a room into a battle, through its results back to the room, and again. */
import { afterAll, beforeAll, expect, it } from 'vitest'
import { STANDARD } from '#server/battle/tuning'
import type { Player } from '#server/Player'
import { BattleVisit } from './BattleVisit'
import { Site } from './Site'
import type { Visitor } from './Visitor'

const BAD_NETWORK = '当前网络状况不佳'

let site: Site
let visitor: Visitor
/**
 * Filled during the whole run and judged at the very end, where any line but a client's report
 * fails the test.
 */
const serverLog: string[] = []

beforeAll(async () => {
  site = await Site.open({ guest: 'seasoned', log: (line) => serverLog.push(line) })
  visitor = await site.visit()
  await visitor.logIn()
  await visitor.declineGreeting()
})
afterAll(() => site.close())

/** On a busy machine pings are slow, and the client asks whether the player wants to play nevertheless. */
async function reachRoom(): Promise<void> {
  // waitForText returns whichever of the texts has come up. After the warning is confirmed the
  // room is still to appear, so it is awaited again below.
  if ((await visitor.waitForText('房间号', BAD_NETWORK)) === BAD_NETWORK) await visitor.tap('sureBtn')
  await visitor.waitForText('房间号')
}

/** The player has opened enough coffers all by himself, and the match ends by its own rules. */
function winAlone({ match, seat }: BattleVisit): void {
  // slice fixes the list before the loop, so filling coffers can't change what is being walked
  // through.
  for (const coffer of match.boxes.unfinishedCoffers.slice(0, STANDARD.coffersToWin)) {
    match.boxes.fullCoffers.push(coffer)
    match.mode.credit('stage', seat)
    // The seat keeps its own count beside the credit in the match's mode, so both are raised for
    // each coffer.
    seat.stages++
  }
}

/**
 * The box that is stored apart counts like the listed ones: two filled places and a storeBoxID
 * make 3. A mode without any data yet counts as 0 stars.
 */
function gainsOf({ userInfo }: Player, mode: number, roleId: number) {
  const boxes = Object.values(userInfo.boxList).filter(Boolean).length + Number(!!userInfo.storeBoxID)
  return { stars: userInfo.modeData[mode]?.humanStar ?? 0, exp: userInfo.roleData[roleId].weekExp, boxes }
}

it('two fingers enlarge neither the page nor the privacy policy, and no browser darkens them', async () => {
  const { page } = await site.visit()
  const documents = [page.locator('html'), page.frameLocator('iframe').locator('html')]
  const styles = documents.map((html) => html.evaluate((element) => [getComputedStyle(element).touchAction, getComputedStyle(element).colorScheme]))
  // `pan-x pan-y` allows scrolling but no pinching, and `only` in the colour scheme forbids the
  // browser to darken the page by itself.
  const wanted = ['pan-x pan-y', expect.stringContaining('only')]
  expect(await Promise.all(styles)).toEqual([wanted, wanted])
  await page.context().close()
})

it('a guest is matched with bots, wins, sees his results, is back in his room with the gains, and plays again', async () => {
  const player = await site.playerOf(visitor)
  await visitor.tap('btnStartGame')
  await visitor.tap('btnHuman')
  await reachRoom()
  // Kept to be compared by identity after the battle: an equal but newly made room would not do.
  const room = site.server.game.rooms.of(player)
  await visitor.tapAway('panelLoader/startBtn')

  const battle = await BattleVisit.join(site, visitor, player)
  const { match, seat } = battle
  expect(match.seats.filter(({ isBot }) => isBot)).toHaveLength(5)
  // Taken before the win, since the server changes the same player object when the match ends.
  const before = gainsOf(player, match.plan.mode, seat.roleId)
  // A copy, because the hero's position may change in place, and would then be compared with
  // itself.
  const start = { ...seat.hero.pos }
  // Movement along either axis is enough, as a wall may block one of the two directions.
  await battle.walk('sd', () => seat.hero.pos.x !== start.x || seat.hero.pos.y !== start.y)
  winAlone(battle)

  // The results are a chain of screens. Each step waits for something that only its own screen
  // shows before it goes on, so a skipped or stuck screen fails right here.
  await visitor.find('mvpCom/txtData2')
  await visitor.tapAway('hint', 'mvpCom')
  await visitor.waitForText('次成为')
  await visitor.tapAway('tfCount')
  await visitor.tapAway('btnNext')
  await visitor.tapAway('btnOK')
  await visitor.find('human5')
  await visitor.tapAway('btnClose', 'human5')

  await visitor.waitForText('房间号')
  expect(site.server.game.rooms.of(player)).toBe(room)
  const after = gainsOf(player, match.plan.mode, seat.roleId)
  expect(after).toMatchObject({ stars: before.stars + 1, boxes: before.boxes + 1 })
  // Stars and boxes grow by exactly one, while for experience only the growth is checked.
  expect(after.exp).toBeGreaterThan(before.exp)

  await visitor.tapAway('panelLoader/startBtn')
  const second = await BattleVisit.join(site, visitor, player)
  // The room is the same, but the match has to be a new one.
  expect(second.match).not.toBe(match)
  // Reports of stalls are expected from a slow client.
  expect([visitor.errors, serverLog.filter((line) => !line.startsWith('client:'))]).toEqual([[], []])
})
