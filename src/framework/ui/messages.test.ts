import { beforeEach, expect, it, vi } from 'vitest'
import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType, MoneyType, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { writeTable } from '#content/tables/writeTable'
import { BaseWindow } from '#framework/module/BaseWindow'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { disableRootTouches, resetRootTouches } from '#framework/ui/rootTouches'
import { find, startUi, tap } from '#framework/ui/testing'
import { typing } from '#platform/engine/input'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { tagged } from '#platform/ui/text/Tagged'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { FunctionSwitchConfig } from '#tables/readers/FunctionSwitchConfig'
import { tableColumns } from '#tables/tableColumns'

const { SURE, CANCEL } = AlertBtnType

const ports = await startUi()
const tips = GameTextTipsMgr.getInstance()
const { gameMessageLayer, loaderLayer, windowLayer } = MyLayerMgr.instance
const part = (alert: MyAlertWindow | null, name: string) => find(alert?.contentPane ?? null, `uiCom/${name}`)
const press = (alert: MyAlertWindow | null, name: string) => tap(ports, part(alert, name))
const toasts = () => gameMessageLayer.children.map((toast) => [toast.packageItem?.name, find(toast, 'txtContent').text])

const isFilmSeen = () => {
  ports.clock.frame()
  return [...ports.overlay.videos].some(({ box }) => box.visible)
}

beforeEach(() => {
  tips.clearAllAlert()
  gameMessageLayer.removeChildren(0, -1, true)
  GlobalValue.isInBattle = false
  GlobalValue.isInSettlement = false
})

it('an alert reports once which button was pressed and whether the check box was ticked', () => {
  const answers: unknown[][] = []
  const callback = new CallBackVo((...args: unknown[]) => answers.push(args), null, 'bound', 7)
  const ask = () => {
    const alert = tips.createAlert('真的要走吗？', SURE | CANCEL, callback)
    ports.clock.advance(600)
    return alert
  }
  const first = ask()
  press(first, 'cancelBtn')
  press(first, 'cancelBtn')
  ports.clock.advance(600)
  expect(first.isShowing).toBe(false)

  const second = ask().setBottomTipText('今日不再提示').setShowSelectBox(true)
  ports.clock.frame()
  press(second, 'selectedBox')
  press(second, 'sureBtn')
  expect(answers).toEqual([
    [['bound', 7], CANCEL],
    [['bound', 7], SURE, true],
  ])
})

it('an alert without buttons leaves no space for them', () => {
  const alert = tips.createAlert('请稍候', SURE)
  const heights = [SURE, AlertBtnType.NONE, CANCEL].map((buttons) => {
    alert.setButtons(buttons)
    ports.clock.frame()
    return find(alert.contentPane, 'uiCom').height
  })
  expect(heights.map((height) => heights[0] - height)).toEqual([0, 88, 0])
})

it('clearing closes tracked alerts without calling their callbacks', () => {
  const callback = new CallBackVo(() => expect.unreachable())
  const tracked = tips.createAlert('一', SURE, callback)
  const onTop = tips.createAlert('二', SURE, callback, { animated: false, asWindow: false })
  const kept = tips.createAlert('三', SURE, callback, { modal: false, untracked: true })
  expect([tracked.parent, onTop.parent]).toEqual([windowLayer, gameMessageLayer])
  tips.clearAllAlert()
  expect([tracked, onTop, kept].map((alert) => alert.isShowing)).toEqual([false, false, true])
  kept.dispose()
})

it.each([true, false])('nobody goes on typing below an alert, asWindow: %s', (asWindow) => {
  const blur = vi.fn()
  typing.field = { blur }
  tips.createAlert('断线', SURE, null, { asWindow })
  typing.field = null
  expect(blur).toHaveBeenCalled()
})

it.each([windowLayer, gameMessageLayer])('an alert among the windows is seen over a film on the layer %#, which goes on afterwards', (layer) => {
  const screen = layer.addChild(new FuiComponent())
  screen.node.addComponent(VideoPlayer)
  expect(isFilmSeen()).toBe(true)
  const alert = tips.createAlert('你的帐号在异地登录，请重新登录', SURE)
  expect([isFilmSeen(), alert.parent, layer.children.at(-1)]).toEqual([false, layer, alert])
  ports.clock.advance(600)
  press(alert, 'sureBtn')
  ports.clock.advance(600)
  expect([alert.isShowing, isFilmSeen()]).toEqual([false, true])
  screen.dispose()
})

it('a film does not cover the overlay of a reconnect', () => {
  const screen = windowLayer.addChild(new FuiComponent())
  screen.node.addComponent(VideoPlayer)
  const overlay = loaderLayer.addChild(new BaseWindow())
  expect(isFilmSeen()).toBe(false)
  overlay.dispose()
  expect(isFilmSeen()).toBe(true)
  screen.dispose()
})

it('an alert can be dragged in a battle, and stays within reach', () => {
  const root = FuiRoot.inst
  disableRootTouches('battle')
  const alert = tips.createAlert('队友离开了', SURE).setDragArea(true)
  ports.clock.advance(600)
  const strip = find(part(alert, 'winFrame'), 'titleArea').localToGlobal(200, 20)
  const finger = ports.input.press(strip.x, strip.y)
  ports.input.move(finger, strip.x, strip.y + 20)
  ports.input.move(finger, strip.x - 40, strip.y + 50)
  expect([alert.x, alert.y]).toEqual([-40, 30])
  expect(alert.modalLayer?.localToGlobal()).toEqual({ x: -640, y: -360 })
  ports.input.move(finger, -5000, -5000)
  expect([alert.x, alert.y]).toEqual([(-1280 * 2) / 3, -find(alert.contentPane, 'uiCom').y])
  ports.input.release(finger)
  alert.dispose()
  expect(root.touchable).toBe(false)
  resetRootTouches()
})

it('a question keeps taps from the battle below, and one without a backdrop only those on itself', () => {
  const root = FuiRoot.inst
  const stick = windowLayer.addChildAt(new FuiComponent(), 0)
  const felt = vi.fn()
  stick.fillScreen()
  stick.on('touch-start', felt)
  root.touchable = false
  const tapBoth = (modal: boolean) => {
    felt.mockClear()
    const alert = tips.createAlert('是否放弃本次试炼？', SURE, null, { modal })
    ports.clock.advance(600)
    const { x, y } = part(alert, 'winFrame').localToGlobal(30, 100)
    for (const place of [20, x]) ports.input.tap(place, y)
    alert.hide()
    ports.clock.advance(600)
    ports.input.tap(x, y)
    return felt.mock.calls.length
  }
  expect([true, false].map(tapBoth)).toEqual([1, 2])
  root.touchable = true
  stick.dispose()
})

it('a toast reads the tags of a text that may have some, and no others', () => {
  const words = '成功装备[color=#FFB50C]回春[/color]'
  const widths = [tagged`成功装备[color=#FFB50C]${'回春'}[/color]`, '成功装备回春', words].map((text) => {
    tips.createBlack(text)
    return find(gameMessageLayer.getChildAt(0), 'txtContent').width
  })
  expect(toasts()).toEqual([['BlackTipsLobby', words]])
  ports.clock.advance(2100)
  expect(widths[0]).toBe(widths[1])
  expect(widths[2]).toBeGreaterThan(widths[0])
})

it('there is one toast at a time, for two seconds, with a different look in battles', () => {
  tips.createBlack('背包已满')
  ports.clock.advance(1500)
  GlobalValue.isInBattle = true
  tips.createBlack(42)
  expect(toasts()).toEqual([['BlackTipsGame', '42']])
  ports.clock.advance(1900)
  expect(gameMessageLayer.getChildAt(0)).toMatchObject({ x: 640, y: 100 })
  ports.clock.advance(200)
  expect(toasts()).toEqual([])

  tips.createBlack('请选择要替换的', 'ExchangePropFnt')
  expect(toasts()).toEqual([['BlackTipsAtlasFont', '请选择要替换的']])
  GlobalValue.isInSettlement = true
  tips.createBlack('再来一局')
  expect(toasts()).toEqual([['BlackTipsLobby', '再来一局']])
})

it('a notice runs through its bar as often as requested, then the next one follows', () => {
  const notices = () => gameMessageLayer.children.map((notice) => find(notice, 'txtCom/txt').text)
  const clicked = vi.fn()
  tips.createNotice('维护将于今晚开始', 3)
  tips.createNotice('灯会开始了', 2, '萤谷小镇的镇长', new CallBackVo(clicked, null, 'fair'))
  expect(notices()).toEqual(['灯会开始了'])
  const notice = gameMessageLayer.getChildAt<FuiComponent>(0)!
  ports.clock.advance(600)
  expect([find(notice, 'nameTxt').text, notice.getController('c1')?.selectedIndex, notice.alpha]).toEqual(['萤谷小镇的镇', 3, 1])
  tap(ports, find(notice, 'btn'))
  expect(clicked).toHaveBeenCalledWith(['fair'])
  ports.clock.advance(15_500)
  expect(notices()).toHaveLength(1)
  ports.clock.advance(600)
  expect(notices()).toEqual([])
  tips.createNotice('灯会结束了', 1)
  expect(notices()).toEqual(['灯会结束了'])
  ports.clock.advance(10_000)
})

it('a player with too little money can open the shop', () => {
  const open = vi.spyOn(ModuleMgr, 'openModule').mockImplementation(() => {})
  const texts = ['tip_no_emoney', 'tip_no_smoney', 'tip_no_smoney_goto_get', 'tip_no_emoney_goto_get']
  CommStrConfig.init(
    writeTable(
      'commStr',
      tableColumns.commStr,
      texts.map((key) => ({ key, text: key })),
    ),
  )
  const sell = (value: number) => FunctionSwitchConfig.init(writeTable('functionSwitch', tableColumns.functionSwitch, [{ id: 'WispwoldShopRMB', value }]))

  sell(0)
  expect(part(tips.createNoMoneyAlert(), 'txtContent').text).toBe('tip_no_emoney')
  sell(1)
  const alerts = [tips.createNoMoneyAlert(MoneyType.smoney), tips.createNoMoneyAlert()]
  ports.clock.advance(600)
  expect(alerts.map((alert) => part(alert, 'txtContent').text)).toEqual(['tip_no_smoney_goto_get', 'tip_no_emoney_goto_get'])
  for (const alert of alerts.reverse()) {
    press(alert, 'sureBtn')
    ports.clock.advance(900)
  }
  expect(open.mock.calls).toEqual([
    [UIDefine.Store, true, { gotoPage: StorePage.EMoney }],
    [UIDefine.Store, true, { gotoPage: StorePage.Money }],
  ])

  GlobalValue.isInBattle = true
  expect(tips.createNoMoneyAlert(MoneyType.smoney, new CallBackVo(() => expect.unreachable()))).toBeNull()
  expect(toasts()).toEqual([['BlackTipsGame', 'tip_no_smoney']])
})
