/*
 * Starts gym trainings on a local server and checks the answers when two starts overlap and when
 * the tickets vanish meanwhile. The second half builds on the ticket count and the camp that the
 * first half leaves.
 */
import { expect, test, vi } from 'vitest'
import { ItemId } from '#common/define/Enums'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { amountHeld, takeItems } from '#server/belongings'
import { campOf } from '#server/gym/camp'
import { WispwoldArea } from '#server/handlers/trainingCampHandler'
import { startLocalServer } from '#server/index'
import { TestClient } from '#server/testing'

test('while a training is being played no second one begins, and without its tickets there is none', async () => {
  const ports = headlessPorts()
  registerScene('empty', () => {})
  app.boot(ports, 'empty')
  for (const name of ['log', 'groupCollapsed'] as const) vi.spyOn(console, name).mockImplementation(() => {})
  const server = await startLocalServer({ port: 0, battles: 'stepped', guest: 'seasoned', log: () => {} })
  const { game } = server
  const { player } = await TestClient.logIn(server, ports.clock, 'lin')
  const tickets = amountHeld(player, ItemId.TRAINING_GYM_TICKET)
  const start = () => WispwoldArea.startTraining(player, { heroId: 101 }, game)

  // Both calls are made before either is awaited. The second must be refused at once: its answer
  // is checked without await.
  const [first, second] = [start(), start()]
  expect(second).toMatchObject({ errMsg: '已经有角色在训练中' })
  expect(await first).toMatchObject({ code: 0 })
  expect(amountHeld(player, ItemId.TRAINING_GYM_TICKET)).toBe(tickets - 1)

  campOf(player).running = null
  const third = start()
  // The first training took one ticket, so this takes all that are left, before the third start's
  // answer is awaited.
  takeItems(player, ItemId.TRAINING_GYM_TICKET, tickets - 1, game)
  expect(await third).toMatchObject({ errMsg: '入场券不足' })
  expect(campOf(player).running).toBe(null)
  await server.close()
})
