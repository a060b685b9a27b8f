/** Packages of others leave to the format's defaults what ours set: there every component takes touches on its whole area. */

import { afterAll, expect, it } from 'vitest'
import { pressStart, reachLoginScreen } from '#app/testing'
import { VIPScreen } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { app } from '#platform/engine/App'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { ComponentData } from '#platform/ui/format'
import type { PackageItem } from '#platform/ui/PackageItem'
import { grant, updateUser } from '#server/belongings'

const PLAIN: string[] = [UIDefine.Agreement, UIDefine.ItemGain, UIDefine.VIP, UIDefine.FirstWin]

/**
 * Keeps the real function, which the replacement below still calls. The replacement has to be in
 * place before `reachLoginScreen` runs, or packages added on the way there would keep their
 * settings.
 */
const { add } = FuiPackage
FuiPackage.add = (...place) => {
  const pkg = add(...place)
  // The data is changed before the package is handed back, so whoever asked for it gets the
  // changed data. `add` can return nothing, hence the check.
  if (pkg && PLAIN.includes(pkg.name)) useDefaults(Reflect.get(pkg, 'items'))
  return pkg
}

/** Only of children with a name. The others are our own way to draw a screen. */
function useDefaults(items: Map<string, PackageItem>): void {
  for (const { fuiData } of items.values()) {
    for (const child of (fuiData as Partial<ComponentData>).children ?? []) {
      if (!child.name) continue
      delete child.touch
      // The item is looked up in the child's own package. If it isn't there, the child loses just
      // its own `touch`. Otherwise `opaque` is removed from the shared item, which affects other
      // children that use it too.
      const item = items.get(child.item ?? '')?.fuiData as ComponentData | undefined
      if (item) delete item.opaque
    }
  }
}

const client = await reachLoginScreen()
const { tester, server, ports } = client
afterAll(client.close)
/**
 * Looked up anew on each call, so a test gets the player that the server holds at that moment.
 */
const player = () => server.game.findPlayer('10001')!
const closed = (id: string) => tester.until(() => !ModuleMgr.moduleIsOpen(id))

it('who has pressed the start button without having agreed can still agree, and enter', async () => {
  await tester.tap('comClick')
  await tester.until(() => tester.sees('gouAniCom'))
  await pressStart(tester)
  await tester.until(() => !FullViewLoading.instance)
  await pressStart(tester)
  await closed(UIDefine.Agreement)
  await tester.wait(2000)
  // The tests share one client, so modules left open here would still be open in the next test.
  for (const id of [UIDefine.SevenDaysLogin, UIDefine.TopLayerModule]) ModuleMgr.disposeModule(id)
})

it('rewards close by a tap on their title, and the notice of a VIP level goes on by one', async () => {
  const { width, height } = app.getCanvasSize()
  grant(player(), { money: 800 }, server.game)
  await tester.reads('点击空白处关闭')
  ports.input.tap(0.5 * width, 0.2 * height)
  await closed(UIDefine.ItemGain)

  updateUser(player(), { noble: { level: 2, hisLevel: 2, exp: 100, setUp: 0 } }, server.game)
  ModuleMgr.openModule(UIDefine.VIP, false, { type: VIPScreen.LEVEL_UP })
  await tester.until(() => tester.sees('VipUpUI'))
  await tester.wait(3000)
  // This tap must not end the whole notice: `btnIKnow` still has to be there for the next line.
  ports.input.tap(0.5 * width, 0.5 * height)
  await tester.tap('btnIKnow')
  await closed(UIDefine.VIP)
})

it('the gift of the first win can be left while no tip is shown, and a tip can be closed', async () => {
  await tester.tap('FirstWinIconMediator')
  await tester.tap('btnSend')
  await tester.reads('今天还没有获胜')
  await tester.tap('btnBack2')
  await tester.tap('btnClose')
  await closed(UIDefine.FirstWin)
  // The client is shared, so entries that its logs have kept from the earlier tests make this fail
  // too.
  expect([client.serverLog, client.errors]).toEqual([[], []])
})
