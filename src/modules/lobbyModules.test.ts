/** What concerns many modules, and the smallest modules, in a whole client against the local server. */
import { afterAll, afterEach, beforeAll, expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import { LoaderStatus, ParticleUI } from '#modules/RaviziModule/ParticleUI'
import { RaviziModuleWindow } from '#modules/RaviziModule/RaviziModuleWindow'
import { assets } from '#platform/engine/assets/assets'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { findSight, sightsUnder } from '#platform/ui/sights'
import { updateUser } from '#server/belongings'
import type { ParticleAniCom } from '#widgets/render/ParticleAniCom'

let client: Awaited<ReturnType<typeof enterLobby>>
let tester: (typeof client)['tester']

beforeAll(async () => {
  client = await enterLobby()
  tester = client.tester
})
afterEach(() => {
  expect(client.errors).toEqual([])
  expect(client.serverLog).toEqual([])
})
afterAll(() => client.close())

it('the amounts of money follow on every screen that shows them', async () => {
  const { player, server } = client
  const shown = (id: string) => {
    const window = ModuleMgr.getOpenedModule(id)?.mainWin
    return window && findSight(sightsUnder(window.node), 'smoney')?.text
  }
  const screens = ['ActivityCenter', 'AdvancedTest', 'Bag', 'Customize', 'Gift', 'HudMain', 'RoleBook', 'RoleEquip', 'Store', 'VIP']
  for (const [i, id] of screens.entries()) {
    ModuleMgr.openModule(id, false, id === UIDefine.Gift ? { userID: '9001' } : undefined)
    await tester.until(() => !!shown(id))
    updateUser(player, { smoney: 1001 + i }, server.game)
    await tester.wait(200)
    expect([id, shown(id)]).toEqual([id, String(1001 + i)])
    if (id !== UIDefine.HudMain) ModuleMgr.disposeModule(id)
  }
})

it('the page of the official account opens only into a container', async () => {
  ModuleMgr.openModule(UIDefine.OfficialAccount, false)
  await tester.wait(1000)
  expect(ModuleMgr.moduleIsOpen(UIDefine.OfficialAccount)).toBe(false)

  const container = FuiRoot.inst.addChild(new FuiComponent())
  ModuleMgr.openModule(UIDefine.OfficialAccount, false, { container, onOpend: (page: ModuleWindow) => container.addChild(page) })
  await tester.reads('关注官方公众号')
  ModuleMgr.closeModule(UIDefine.OfficialAccount)
  expect(container.numChildren).toBe(0)
})

it('the demo module loads only when it is asked for by its id', async () => {
  expect(assets.getBundle('RaviziModule')).toBeNull()
  ModuleMgr.openModule('RaviziModule')
  await tester.tap('box')
  await tester.tap('btnClose')
  expect(ModuleMgr.moduleIsOpen('RaviziModule')).toBe(false)
})

it("the demo's fireworks go off in their window, and elsewhere unless they are stopped while they load", async () => {
  ModuleMgr.openModule('RaviziModule')
  await tester.until(() => tester.sees('box'))
  const demo = ModuleMgr.getOpenedModule('RaviziModule')!
  const window = new RaviziModuleWindow('RaviziModule', 'MainMenu')
  window.createContent(null, false)
  window.onStartUp()
  window.show()
  const sparks = (holder: ParticleAniCom) => holder.particleSystem?.particleCount ?? 0
  await tester.until(() => sparks(window.fireworks) > 0)
  window.dispose()

  const lit = []
  for (const isStopped of [true, false]) {
    const place = demo.mainWin!.addChild(new FuiComponent())
    const particles = new ParticleUI()
    particles.createParticle(place)
    if (isStopped) particles.stopSystem()
    await tester.wait(500)
    lit.push([particles.status, sparks(place.getChildAt(0)!) > 0])
    particles.dispose()
  }
  expect(lit).toEqual([
    [LoaderStatus.SUCCESS, false],
    [LoaderStatus.SUCCESS, true],
  ])
})
