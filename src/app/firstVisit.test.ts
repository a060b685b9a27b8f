/*
 * Enters the lobby once and checks that the client holds the same user name as the player record,
 * with both error lists empty.
 */
import { expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { GlobalValue } from '#common/GlobalValue'

it('a player gets from the first scene into the lobby without errors in client or server', async () => {
  const { errors, serverLog, player, close } = await enterLobby()
  expect(GlobalValue.userInfo.userName).toBe(player.userInfo.userName)
  expect(errors).toEqual([])
  expect(serverLog).toEqual([])
  await close()
})
