import { expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { GlobalValue } from '#common/GlobalValue'

it('takes a player from the first scene into the lobby without a fault on either side', async () => {
  const { errors, serverLog, player, close } = await enterLobby()
  expect(GlobalValue.userInfo.userName).toBe(player.userInfo.userName)
  expect(errors).toEqual([])
  expect(serverLog).toEqual([])
  await close()
})
