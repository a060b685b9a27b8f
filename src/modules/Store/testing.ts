import { afterAll, afterEach, expect, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { Body } from '#server/answers'
import { updateUser } from '#server/belongings'
import { amountHeld, takeItems } from '#server/items/portions'

/** Popups of other features, which a login or a purchase may bring. */
const ELSEWHERE: readonly string[] = [UIDefine.SevenDaysLogin, UIDefine.RechargeRebate, UIDefine.VIP, UIDefine.UiPassCheckUpLevel, UIDefine.ItemPassCheckGain]

/** A seasoned guest in the lobby, whom no other feature interrupts. No test of the file may leave an error behind. */
export async function enterAsShopper() {
  const { hasModule } = ModuleMgr
  vi.spyOn(ModuleMgr, 'hasModule').mockImplementation((id) => !ELSEWHERE.includes(id) && hasModule(id))
  const client = await enterLobby({ server: { guest: 'seasoned' } })
  const { tester, player, server, errors, serverLog } = client
  const { game } = server
  afterEach(() => expect([errors.splice(0), serverLog.splice(0)]).toEqual([[], []]))
  afterAll(client.close)

  const gone = (names: string) => tester.until(() => !tester.sees(names))
  return {
    ...client,
    gone,
    /** What the server says that the player has. */
    held: (itemId: number) => amountHeld(player, itemId),
    /** Taps a button that closes its dialog. */
    async answer(names: string) {
      // Waits for closing windows, which would take the tap.
      await tester.wait(400)
      await tester.tap(names)
      await gone(names)
    },
    async setUser(fields: Body) {
      updateUser(player, fields, game)
      await tester.wait(200)
    },
    async takeAll(itemId: number) {
      takeItems(player, itemId, amountHeld(player, itemId), game)
      await tester.wait(200)
    },
    /** Fails while an entry holds the popup queue. */
    async queueIsFree() {
      let hasRun = false
      MVCMgr.delayProxy.addDelayHandler((cookie) => {
        hasRun = MVCMgr.delayProxy.delDelayNotice(cookie)
      })
      await tester.until(() => hasRun)
    },
  }
}
