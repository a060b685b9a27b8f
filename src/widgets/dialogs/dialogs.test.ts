import { afterAll, afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import type { Tester } from '#app/testing'
import { enterLobby } from '#app/testing'
import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { find, tap } from '#framework/ui/testing'
import { CMD } from '#net/CMD'
import { typing } from '#platform/engine/input'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiSlider } from '#platform/ui/FuiSlider'
import type { ComponentData } from '#platform/ui/format'
import { give } from '#server/belongings'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { BgWindow } from '#widgets/dialogs/BgWindow'
import { SyncGameTips } from '#widgets/dialogs/SyncGameTips'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { itemInfo, pageOf } from '#widgets/testing'

const { SURE, CANCEL } = AlertBtnType
const tips = GameTextTipsMgr.getInstance()
const goods = (id: number) => ShopConfig.inst.getTypeData(id)!
const skin = (id: number) => RoleSkinConfig.inst.getTypeData(id)

let client: Awaited<ReturnType<typeof enterLobby>>
let tester: Tester
beforeAll(async () => {
  client = await enterLobby()
  tester = client.tester
})
afterEach(() => {
  vi.restoreAllMocks()
  tips.clearAllAlert()
  expect(client.errors).toEqual([])
})
afterAll(() => client.close())

describe('buying goods', () => {
  it('keeps the number within its limits, and passes it to the callback', async () => {
    const answered = vi.fn()
    tips.createBuyWindow(30, 'smoney', goods(50011), new CallBackVo(answered, null, 'bound'), 3)
    for (const button of ['subBtn', 'addBtn', 'addBtn', 'addBtn', 'subBtn']) await tester.tap(button)
    expect([tester.textOf('winCom/numTxt'), tester.textOf('winCom/slider')]).toEqual(['60', '2'])
    await tester.tap('sureBtn')
    expect(answered.mock.calls).toEqual([[SURE, { num: 2, customArg: 'bound' }]])
  })

  it('calls back once, and not at all if it is closed by `clearAllAlert`', async () => {
    const answered = vi.fn()
    const dialog = tips.createExchWindow(801, 113, 1, 2, 0, false, new CallBackVo(answered))
    await tester.wait(600)
    const sure = find(dialog.contentPane, 'winCom/sureBtn')
    tap(client.ports, sure)
    tap(client.ports, sure)
    await tester.until(() => !dialog.isShowing)
    tips.createBuyItemWindow(5, 'money', 801, '纱布', '止血，[color=#ff0000]止痛[/color]', 3, new CallBackVo(answered))
    await tester.reads('止血，止痛')
    await tester.tap('canleBtn')
    tips.createBuyWindow(0, 'money', goods(50012), new CallBackVo(answered))
    await tester.reads('免费')
    tips.clearAllAlert()
    expect(tester.sees('sureBtn')).toBe(false)
    expect(answered.mock.calls).toEqual([[SURE, { num: 1 }], [CANCEL]])
  })

  it('leaves no picture of the goods behind when its package has a loader for it', async () => {
    const { fuiData } = FuiPackage.get('commui')!.item('buyOneWindow.winCom')!
    const icon = (fuiData as ComponentData).children.find(({ name }) => name === 'itemIcon')!
    const { item } = icon
    icon.item = 'ImageLoaderCom'
    tips.createBuyWindow(0, 'money', goods(50012), null)
    icon.item = item
    await tester.wait(500)
    tips.clearAllAlert()
    const next = [0, 1].map(() => ImageLoaderCom.create())
    expect(next.some(({ children }) => children.some((child) => child instanceof ImageLoaderCom && child.curTexture))).toBe(false)
  })

  it.each([
    [5, 2, 0, { most: 2, batch: 1 }],
    [1, 2, 0, { most: 1, batch: 0 }],
    [500, 2, 1, { most: 1, batch: 1 }],
    [0, 0, 0, { most: 99, batch: 1 }],
  ])('with %i owned, a cost of %i and a limit of %i', (owned, cost, limit, expected) => {
    vi.spyOn(MVCMgr.itemProxy, 'getCanItemTotalAmount').mockReturnValue(owned)
    const body = find<FuiComponent>(tips.createExchWindow(801, 113, 1, cost, limit, true).contentPane, 'winCom')
    expect({ most: find<FuiSlider>(body, 'slider').max, batch: pageOf(body, 'isBatch') }).toEqual(expected)
  })
})

describe('small windows', () => {
  it.each([
    ['btnStart', true, 3515],
    ['winFrame/btnClose', false, 3514],
  ])('training is answered by %s', async (button, starts, logId) => {
    const log = vi.spyOn(CMD.instance, 'operlog')
    const answered = vi.fn()
    tips.createCostTrainingTicketWindow('2', ['金铃', '青禾'], answered)
    await tester.reads('金铃、青禾')
    await tester.tap(button)
    expect([answered.mock.calls, log.mock.calls, tester.sees('btnStart')]).toEqual([[[starts]], [[logId]], false])
  })

  it('expired decorations are shown one after another; an unknown one is skipped', async () => {
    tips.createFrameTimeoutAlert([102, 999, 302])
    await tester.reads('灯会')
    expect(tester.words()).not.toContain('弹幕:灯黄')
    await tester.tap('winFrame/btnClose')
    await tester.reads('弹幕:灯黄')
    await tester.tap('btnOK')
    expect(tester.sees('btnOK')).toBe(false)

    tips.createFrameTimeoutAlert([102, 302])
    tips.clearAllAlert()
    await tester.reads('灯会')
    GlobalValue.isInBattle = true
    tips.closeFrameTimeoutAlert()
    GlobalValue.isInBattle = false
    const next = vi.fn()
    MVCMgr.delayProxy.whenIdle('STATE_NORMAL', next)
    expect([tester.sees('btnOK'), next.mock.calls.length]).toEqual([false, 1])
  })

  it('the notice of an expired title stays when a room closes, but not in a battle', async () => {
    MVCMgr.userProxy.userInfo.titles = {}
    MVCMgr.userProxy.onTitleExpired({ list: [1] })
    tips.clearAllAlert()
    await tester.reads('已失效')
    tips.closeFrameTimeoutAlert()
    expect(tester.words()).not.toContain('已失效')
  })

  it('a tooltip closes at the end of the next touch, if that is requested', () => {
    const [going, staying] = [true, false].map((closes) => tips.createCommTextTipsWindow('掉落概率公示', '纱布', closes))
    client.ports.input.tap(640, 360)
    expect([going.isDisposed, staying.isShowing]).toEqual([true, true])
    staying.dispose()
  })

  it('the cover of a battle always calls back, even if it is already shown or hidden', async () => {
    const heard: boolean[] = []
    const cover = BgWindow.inst
    for (const step of ['hideWithAni', 'showWithAni', 'showWithAni', 'hideWithAni'] as const) {
      const count = heard.length
      cover[step](() => heard.push(cover.isShowing))
      await tester.until(() => heard.length > count)
    }
    expect(heard).toEqual([false, true, true, false])
  })

  it.each(['hide', 'dispose'] as const)('after "%s", the tip about catching up can be shown again in the next battle', (end) => {
    const first = SyncGameTips.inst
    first.show()
    expect(SyncGameTips.isOpening).toBe(true)
    first[end]()
    expect(SyncGameTips.isOpening).toBe(false)
    first.dispose()
    expect(SyncGameTips.inst).not.toBe(first)
  })

  it('the tip about catching up leaves the keyboard to whoever is typing', () => {
    const blur = vi.fn()
    typing.field = { blur }
    SyncGameTips.inst.show()
    typing.field = null
    SyncGameTips.inst.dispose()
    expect(blur).not.toHaveBeenCalled()
  })
})

// Last, because purchases open windows that would disturb the other tests.
describe('buying roles and skins from the server', () => {
  /** Chooses all coupons of this item when the coupon window opens. */
  function choosesCoupons(itemId: number): void {
    vi.spyOn(ModuleMgr, 'openModule').mockImplementation((_id, _loading, start) => {
      // A purchase can finish a task, whose popup would disturb this test.
      const { buyCb, delayCookie } = start as { buyCb?: CallBackVo; delayCookie?: number }
      MVCMgr.delayProxy.delDelayNotice(delayCookie)
      buyCb?.apply(MVCMgr.itemProxy.getItemListByItemId(itemId))
    })
  }

  it('asks at once if there are no coupons, buys nothing on cancel, and offers the shop if there is too little money', async () => {
    const buy = vi.spyOn(CMD.instance, 'shopBuy')
    const closed = vi.fn()
    tips.openBuyRoleWin(goods(10102), skin(10102), null, closed)
    await tester.reads('赠：使用皮肤时，奔跑速度+5')
    await tester.tap('canleBtn')
    await tester.until(() => !tester.sees('canleBtn'))
    expect(buy).not.toHaveBeenCalled()

    tips.openBuyRoleWin(goods(10102), skin(10102), null, closed)
    await tester.tap('sureBtn')
    await tester.reads('朱玉不足，是否前往获取？')
    expect(closed.mock.calls).toEqual([[CANCEL], [SURE]])
  })

  it('buys nothing if the offer has ended when the player confirms', async () => {
    const buy = vi.spyOn(CMD.instance, 'shopBuy')
    tips.openBuyRoleWin(goods(10102), skin(10102), null, null, () => false)
    await tester.tap('sureBtn')
    await tester.until(() => !tester.sees('sureBtn'))
    expect(buy).not.toHaveBeenCalled()
  })

  it('sends only the last of two coupons that cannot be combined', async () => {
    const buy = vi.spyOn(CMD.instance, 'shopBuy').mockReturnValueOnce()
    const coupons = ['71', '72'].map((rid) => itemInfo(131, { rid }))
    vi.spyOn(GlobalDefine, 'createCouponsWin').mockImplementationOnce((_goods, chosen) => {
      chosen?.apply(coupons)
      return true
    })
    tips.openBuyRoleWin(goods(105), skin(10501))
    await tester.tap('sureBtn')
    await tester.until(() => !tester.sees('sureBtn'))
    expect(buy.mock.lastCall?.[5]).toBe('72')
  })

  it('subtracts a coupon from the price of a role', async () => {
    const before = GlobalValue.userInfo.smoney
    give(client.player, { itemList: [{ id: 131, amount: 1 }] }, client.server.game)
    await tester.until(() => MVCMgr.itemProxy.getItemTotalAmount(131) > 0)
    choosesCoupons(131)
    tips.openBuyRoleWin(goods(105), skin(10501))
    await tester.until(() => tester.textOf('winCom/numTxt') === '580')
    await tester.tap('sureBtn')
    await tester.until(() => !!MVCMgr.roleProxy.getRoleInfo(105)?.hasRole)
    expect([before - GlobalValue.userInfo.smoney, MVCMgr.itemProxy.getItemTotalAmount(131)]).toEqual([580, 0])
    await tester.reads('点击空白处继续')
    await tester.wait(3000)
    client.ports.input.tap(20, 360)
    await tester.until(() => !tester.words().includes('点击空白处继续'))
  })

  it('sends a coupon that can be combined', async () => {
    give(client.player, { emoney: 168, itemList: [{ id: 132, amount: 1 }] }, client.server.game)
    await tester.until(() => MVCMgr.itemProxy.getItemTotalAmount(132) > 0)
    choosesCoupons(132)
    tips.openBuyRoleWin(goods(10102), skin(10102))
    await tester.tap('sureBtn')
    await tester.until(() => GlobalValue.userInfo.emoney === 0)
    expect(Object.keys(client.player.userInfo.roleData[101].skins)).toContain('10102')
  })
})
