import { afterAll, afterEach, expect, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { Body } from '#server/answers'
import { amountHeld, takeItems, updateUser } from '#server/belongings'

/** Popups of other features that a login or a purchase can open. */
const OTHER_POPUPS: readonly string[] = [
  UIDefine.SevenDaysLogin,
  UIDefine.RechargeRebate,
  UIDefine.VIP,
  UIDefine.UiPassCheckUpLevel,
  UIDefine.ItemPassCheckGain,
]

/** Enters the lobby as an experienced guest, without popups of other features. Each test of the file also fails if it leaves errors in the logs. */
export async function enterAsShopper() {
  const { hasModule } = ModuleMgr
  vi.spyOn(ModuleMgr, 'hasModule').mockImplementation((id) => !OTHER_POPUPS.includes(id) && hasModule(id))
  const client = await enterLobby({ server: { guest: 'seasoned' } })
  const { tester, player, server, errors, serverLog } = client
  const { game } = server
  afterEach(() => expect([errors.splice(0), serverLog.splice(0)]).toEqual([[], []]))
  afterAll(client.close)

  const untilGone = (names: string) => tester.until(() => !tester.sees(names))
  return {
    ...client,
    untilGone,
    /** How many of an item the player has on the server. */
    held: (itemId: number) => amountHeld(player, itemId),
    /** Taps a button that closes its dialog. */
    async answer(names: string) {
      // Other windows must have closed, because they would catch the tap.
      await tester.wait(400)
      await tester.tap(names)
      await untilGone(names)
    },
    async setUser(fields: Body) {
      updateUser(player, fields, game)
      await tester.wait(200)
    },
    async takeAll(itemId: number) {
      takeItems(player, itemId, amountHeld(player, itemId), game)
      await tester.wait(200)
    },
    /** Fails if an entry blocks the popup queue. */
    async queueIsFree() {
      let hasRun = false
      MVCMgr.delayProxy.addDelayHandler((cookie) => {
        hasRun = MVCMgr.delayProxy.delDelayNotice(cookie)
      })
      await tester.until(() => hasRun)
    },
  }
}
