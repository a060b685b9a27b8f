/*
 * Logs players in to a local server whose clock the tests set by date, and checks what ends or
 * survives when weeks, months and seasons change. `startLife` gives each test a server of its own,
 * which the test closes at its end. Time moves only with `logInOn`, and that login is also what
 * makes the server notice a new period. A player's object stays the same over later logins, so the
 * tests keep the first one and read it again.
 */
import { expect, test, vi } from 'vitest'
import { ActivityId, GameModeID } from '#common/define/Enums'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { startLocalServer } from '#server/index'
import { recordsOf } from '#server/PlayerActivity'
import { hasBegun } from '#server/periods'
import { standings } from '#server/standings'
import { rowOf } from '#server/tables'
import { TestClient } from '#server/testing'

async function startLife() {
  const ports = headlessPorts()
  registerScene('empty', () => {})
  app.boot(ports, 'empty')
  for (const name of ['log', 'groupCollapsed'] as const) vi.spyOn(console, name).mockImplementation(() => {})
  let time = 0
  // `now` reads the variable at each call, so a date set later counts for the running server. Port
  // 0 lets the system choose a free one.
  const server = await startLocalServer({ port: 0, isBare: false, guest: 'seasoned', now: () => time, log: () => {} })
  const logInOn = async (date: string, name = 'lin') => {
    time = Date.parse(`${date}T12:00:00+08:00`)
    const client = await TestClient.logIn(server, ports.clock, name)
    client.stopListening()
    return client.player
  }
  return { server, logInOn }
}

// One date lies far ahead and one far back, as either would lead to another season than the right
// one.
test.each(['2036-05-01', '2000-01-01'])('whoever logs in while the clock of the computer says %s has everything again when it is right', async (wrong) => {
  const { server, logInOn } = await startLife()
  const player = await logInOn('2026-02-10')
  Object.assign(player.userInfo.passCheck, { level: 60, adv: 1 })
  player.userInfo.modeData[GameModeID.match5v1].humanStar = 61
  // The copy is needed because the logins that follow may change these same objects.
  const possessions = () => {
    const { passCheck, modeData } = player.userInfo
    // The first quest counts days.
    return structuredClone([passCheck.vs, passCheck.adv, passCheck.weekTask, modeData[GameModeID.match5v1], recordsOf(player)[ActivityId.Quests].cnts.slice(1)])
  }
  const before = possessions()
  await logInOn(wrong)
  await logInOn('2026-02-10')
  expect(possessions()).toEqual(before)
  expect(player.userInfo.passCheck.level).toBeGreaterThanOrEqual(60)
  await server.close()
})

test('a season that a wrong clock has shown too early ends like any other, and inherited levels wait for their pass', async () => {
  const { server, logInOn } = await startLife()
  const player = await logInOn('2026-02-10')
  // This begins the pass of August straight after February's, so it inherits nothing yet. Levels
  // come only from the season directly before.
  await logInOn('2026-08-01')
  await logInOn('2026-02-10')
  player.userInfo.passCheck.level = 60
  await logInOn('2026-05-01')
  const { inherited } = player.userInfo.passCheck
  expect(inherited).toBeGreaterThan(0)
  // Coming back from a wrong date resumes the pass of May, which must keep the levels it
  // inherited.
  for (const wrong of ['2036-05-01', '2000-01-01']) {
    await logInOn(wrong)
    await logInOn('2026-05-01')
    expect(player.userInfo.passCheck.inherited).toBe(inherited)
  }
  const ranked = () => player.userInfo.modeData[GameModeID.match5v1]
  Object.assign(ranked(), { humanStar: 80 })
  player.userInfo.passCheck.level = 60
  // The season ends properly now, although August was seen before: 80 stars become 40, and the
  // pass begun too early gets its levels from May's.
  await logInOn('2026-08-01')
  expect(ranked().humanStar).toBe(40)
  expect(player.userInfo.passCheck.inherited).toBeGreaterThan(0)
  await server.close()
})

test('the lists of a week count from Monday, those of a month from its first day, also a year later', async () => {
  const { server, logInOn } = await startLife()
  const player = await logInOn('2026-01-30')
  // Points by week, by month and in total, then the wins of role 101 in the same order.
  const listed = () => ['9', '10', '11', 'role101w', 'role101m', 'role101t'].map((id) => standings(player, rowOf('ranking', id)!, server.game).info.score)
  const first = listed()
  const added: number[][] = []
  // Friday, Sunday, Monday, and a Saturday of another February.
  for (const date of ['2026-01-30', '2026-02-01', '2026-02-02', '2027-02-06']) {
    await logInOn(date)
    // Points are added after the login, so they belong to the period that it has just begun.
    player.userInfo.heroism += 10
    player.userInfo.roleData[101].winCnt += 1
    added.push(listed())
  }
  const [week, month, total, winsOfWeek, winsOfMonth, wins] = first
  // Sunday is in Friday's week but in a new month, so the week has 20 and the month 10; on Monday
  // it is the other way round. In 2027 both begin anew, though it is February again.
  expect(added).toEqual([
    [week + 10, month + 10, total + 10, winsOfWeek + 1, winsOfMonth + 1, wins + 1],
    [week + 20, 10, total + 20, winsOfWeek + 2, 1, wins + 2],
    [10, 20, total + 30, 1, 2, wins + 3],
    [10, 10, total + 40, 1, 1, wins + 4],
  ])
  expect(week).toBeLessThan(total)
  // Older files have no such lists.
  player.record.parts.weekScores = {}
  expect(listed()[1]).toBeLessThan(listed()[2])
  await server.close()
})

test('what somebody is given while he is away stays in the list of that month when the server starts anew', async () => {
  const { server, logInOn } = await startLife()
  const away = await logInOn('2026-02-20', 'away')
  // The default player logs in here, so the month ends for `away` without him.
  for (const date of ['2026-02-20', '2026-03-04']) await logInOn(date)
  away.userInfo.charm += 50
  // A new server remembers no month.
  hasBegun('month', 0, server.game)
  // The id 0 differs from the real month, so this login ends the month a second time, and the 50
  // must outlast that.
  await logInOn('2026-03-05')
  expect(standings(away, rowOf('ranking', '13')!, server.game).info.score).toBe(50)
  await server.close()
})
