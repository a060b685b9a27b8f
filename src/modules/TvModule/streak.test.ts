/*
 * Signs in a guest with propelling set to 1 and waits until the lobby shows a streak of 7, without
 * errors in client or server.
 */
import { expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'

it("who wants to hear of winning streaks is told of the longest one at each login, before the lobby's icon exists", async () => {
  const client = await enterLobby({
    server: { guest: 'seasoned' },
    prepare({ game }) {
      // Taken before the spy replaces signIn; otherwise the mock would call itself.
      const signIn = game.signIn.bind(game)
      vi.spyOn(game, 'signIn').mockImplementation((...login) => Object.assign(signIn(...login), { propelling: 1 }))
    },
  })
  await client.tester.until(() => client.tester.textOf('txtSerise') === '7')
  expect([client.errors, client.serverLog]).toEqual([[], []])
  await client.close()
})
