/*
 * Checks which role the lobby shows after skins are changed in both camps, using a local server
 * and one of its players.
 */
import { expect, test } from 'vitest'
import { give } from '#server/belongings'
import { startLocalServer } from '#server/index'
import { wearSkin } from '#server/usedRoles'

test('a new skin of the role that was chosen last is seen in the lobby; one of the other camp leaves it there', async () => {
  const { game, close } = await startLocalServer({ port: 0, log: () => {} })
  const player = game.findPlayer('9003')!
  // Both skins have to be owned first, or wearSkin refuses them.
  give(player, { skinList: [{ id: 10502 }, { id: 30802 }] }, game)
  wearSkin(player, { roleID: 105, skinID: 10502 }, game)
  wearSkin(player, { roleID: 308, skinID: 30802 }, game)
  const human = { roleID: 105, skinID: 10502 }
  // Role 308 is in use for camp 2, so its entry changes, but `last` names role 105 and stays.
  expect(player.userInfo.useRole).toEqual({ 1: human, 2: { roleID: 308, skinID: 30802 }, last: human })
  await close()
})
