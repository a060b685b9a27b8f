import { expect, test, vi } from 'vitest'
import { DAY_SECONDS } from '#common/durations'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { give } from '#server/belongings'
import { campOf, playTraining, recordOf } from '#server/gym/camp'
import { startLocalServer } from '#server/index'
import { TestClient } from '#server/testing'

test('once a computer’s clock that was days ahead is right again, nothing waits for the day that it showed', async () => {
  const ports = headlessPorts()
  registerScene('empty', () => {})
  app.boot(ports, 'empty')
  for (const name of ['log', 'groupCollapsed'] as const) vi.spyOn(console, name).mockImplementation(() => {})
  let ahead = 5 * DAY_SECONDS * 1000
  const server = await startLocalServer({ port: 0, battles: 'stepped', guest: 'seasoned', now: () => ports.clock.wall() + ahead, log: () => {} })
  const { game } = server
  const lin = await TestClient.logIn(server, ports.clock, 'lin')
  const { player } = lin
  await lin.area('shopBFHandler.refreshByTime')
  player.userInfo.boxList = {}
  give(player, { boxs: [{ id: 1 }] }, game)
  const [pos] = Object.keys(player.userInfo.boxList)
  expect(await lin.area('boxHandler.unlockBox', { pos: Number(pos) })).toMatchObject({ code: 0 })
  const { options } = recordOf(player, game)
  campOf(player).running = await playTraining(player, [101], game)

  ahead = 0
  const goods = player.userInfo.shopBF.freshTime
  await lin.area('shopBFHandler.refreshByTime')
  expect(player.userInfo.shopBF.freshTime).toBeLessThan(goods)
  expect(await lin.area('boxHandler.openBox', { pos: Number(pos) })).toMatchObject({ code: 0 })
  expect(recordOf(player, game).options).not.toEqual(options)
  expect(await lin.area('trainingCampHandler.finishTraining')).toMatchObject({ code: 0 })
  await server.close()
})
