import { expect, it } from 'vitest'
import { enterLobby } from '#app/testing'

it('greets the manager with a new season, which he confirms, and with a ban', async () => {
  const { tester, errors, serverLog, player } = await enterLobby({ server: { guest: 'manager' } })
  await tester.until(() => tester.sees('humanDanCom'))
  await tester.wait(3500)
  expect(tester.words()).toContain('黄金一段')
  await tester.tap('btnOK')
  await tester.until(() => !tester.sees('humanDanCom'))
  await tester.wait(500)
  expect(player.record.parts.season).toEqual({ isSeen: true })
  await tester.reads('后才可参赛')
  await tester.tap('btnIKnow')
  await tester.until(() => !tester.sees('txtBackTime'))
  expect([errors, serverLog]).toEqual([[], []])
})
