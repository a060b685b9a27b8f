/*
 * Drives the ranking window through a test lobby and records which list and page each ranking
 * request asks for. The wrapped game.answer holds back one reply, so the test can let an old
 * answer arrive after newer ones. Later parts check the list names for menu, tab, role and mode,
 * then a refused and a dropped refresh.
 */
import { expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { app } from '#platform/engine/App'

const GET_RANKING = 'ranking.rankingHandler.getRanking'

it('requests each page once, also after late answers, refusals and lost connections', async () => {
  const { tester, errors, server, ports } = await enterLobby()
  const { game } = server
  const requested: string[] = []
  const answer = game.answer.bind(game)
  let sendLate = () => {}
  const late = new Promise<void>((resolve) => {
    sendLate = resolve
  })
  game.answer = async (peer, route, body) => {
    const reply = await answer(peer, route, body)
    // push returns the new length, so the second ranking request is the one held back. Its reply
    // is already computed and is merely delivered late.
    if (route === GET_RANKING && requested.push(`${body.rankName}/${body.page}`) === 2) await late
    return reply
  }
  const pullUp = async () => {
    const { width, height } = app.getCanvasSize()
    const finger = ports.input.press(width / 2, height * 0.75)
    for (let step = 1; step <= 15; step++) {
      // Fifteen steps of 5% take the finger from 75% of the height to the top edge.
      ports.input.move(finger, width / 2, height * (0.75 - step * 0.05))
      await tester.wait(20)
    }
    ports.input.release(finger)
    await tester.wait(800)
  }
  const tap = async (names: string) => {
    await tester.tap(names)
    await tester.wait(100)
  }
  await tap('btnRank')
  await tester.reads('夜航船')
  await tester.wait(500)

  // The first answer for this list arrives after the second one, and after the next page.
  for (const tab of ['tabHuman', 'tabGhost', 'tabHuman']) await tap(tab)
  await tester.until(() => tester.sees('lstRank/labName'))
  for (let pulls = 0; pulls < 8; pulls++) {
    if (pulls === 4) sendLate()
    await pullUp()
  }
  // List 1 is asked for twice because its first answer was still outstanding when the tab was
  // chosen again. Page 2 appears once despite eight pulls.
  expect([requested, tester.textOf('lstRank/labRank'), tester.textOf('lstRank/labName')]).toEqual([['3/1', '1/1', '2/1', '1/1', '1/2'], '12', '听潮人'])

  // A list follows the menu, the tab and the role, whichever of them was chosen last.
  requested.length = 0
  await tap('tabRole')
  await tap('tabTotal')
  await tap('btnRoleChange')
  await tap('tabGhosts')
  await tester.tap('lstList/comName')
  await tester.wait(400)
  for (const name of ['tabMonth', 'tabHumanWins', 'typeBtn', 'tabKill']) await tap(name)
  // The first two role ids depend on the default role, hence the patterns. From then on each tap
  // causes exactly one request.
  expect(requested).toEqual([expect.stringMatching(/^role\d+w/), expect.stringMatching(/^role\d+t/), 'role308t/1', 'role308m/1', '19/1', '25/1', '7/1'])

  game.faults.add({ at: GET_RANKING, reply: { code: 1, errMsg: '榜单正在结算' } })
  await tap('btnRefresh')
  await tester.reads('榜单正在结算')
  // A refused refresh shows no success message and leaves the loaded rows standing.
  expect([tester.words().includes('成功刷新'), tester.sees('lstRank/labName'), tester.sees('comDown/labName')]).toEqual([false, true, true])
  await tester.wait(3000)
  game.faults.add({ at: GET_RANKING, drop: true })
  await tap('btnRefresh')
  await tester.reads('网络异常')
  await tester.wait(8000)
  await tap('btnRefresh')
  await tester.reads('成功刷新排行榜')
  expect([tester.words(), errors]).toEqual([expect.stringContaining('夜航船'), []])
})
