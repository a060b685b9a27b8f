/*
 * Checks the share panel from the tap on an app button to the answer of the phone. The tests share
 * one `Town` and drive the real module through it, calling `onShareResultCallback` in place of the
 * phone. Since module state carries over between them, each test leaves the panel closed.
 */
import { expect, test, vi } from 'vitest'
import { MEDIATYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ShareModuleAndroid } from '#services/share/ShareModuleAndroid'
import { SHARE_MEDIA } from '#services/share/shareMedia'
import { Town } from '#widgets/features/social/testing'

const town = new Town({})
const isOpen = () => ModuleMgr.moduleIsOpen(UIDefine.CommShare)

test('each kind goes to the tapped app, and the result to whoever asked', async () => {
  // The spy still calls through, so the real path runs while its arguments are recorded.
  const share = vi.spyOn(ShareModuleAndroid.instance, 'share')
  const cb = vi.fn()
  const param = { title: '看', desc: '灯会', url: 'u', imgUrl: 'i', imgPath: '/a', cb }
  for (const [shareType, button] of [
    [MEDIATYPE.WEB, 'btnQQ'],
    [MEDIATYPE.IMAGE, 'btnTl'],
    [MEDIATYPE.SCREEN, 'btnWx'],
  ] as const) {
    // The panel from the previous round is still open here, as no answer has come yet; the module
    // is started again with another kind.
    ModuleMgr.openModule(UIDefine.CommShare, true, { shareType, param })
    await town.tester.wait(500)
    await town.tester.tap(button)
  }
  expect(share.mock.calls).toEqual([
    [SHARE_MEDIA.QQ, '', [{ type: 1, data: { title: '看', thumb: 'i', description: '灯会', url: 'u' } }]],
    [SHARE_MEDIA.WEIXIN_CIRCLE, 'title', [{ type: 2, data: { thumb: '/a' } }]],
    [SHARE_MEDIA.WEIXIN, '看', [{ type: 6, data: {} }]],
  ])
  // A single answer follows three shares. The callback has then run once, with the code alone, and
  // the panel has closed.
  ShareModuleAndroid.instance.onShareResultCallback(7, '')
  expect([cb.mock.calls, isOpen()]).toEqual([[[7]], false])
})

test('the answer about what was shared from a closed panel leaves the next one open', async () => {
  // Each opening gets its own callback, so the test can tell which one an answer reaches.
  const open = (cb: () => void) => ModuleMgr.openModule(UIDefine.CommShare, true, { shareType: MEDIATYPE.WEB, param: { cb } })
  const cb = vi.fn()
  open(() => {})
  await town.tester.tap('btnQQ')
  await town.tester.tap('shpBg')
  open(cb)
  await town.tester.until(() => town.tester.sees('btnQQ'))
  // The second panel has shared nothing yet, so it isn't waiting and must ignore this code.
  ShareModuleAndroid.instance.onShareResultCallback(0, '')
  expect([cb.mock.calls.length, isOpen()]).toEqual([0, true])
  // Closes the panel that was left open, so that the next test starts without one.
  await town.tester.tap('shpBg')
})

test('a tap beside the panel closes it, and other kinds show none', async () => {
  ModuleMgr.openModule(UIDefine.CommShare, true, { shareType: MEDIATYPE.WEB, param: {} })
  await town.tester.tap('shpBg')
  expect(isOpen()).toBe(false)
  // `MUSIC` has no entry in the mediator's table, so the module closes itself.
  ModuleMgr.openModule(UIDefine.CommShare, true, { shareType: MEDIATYPE.MUSIC, param: {} })
  await town.tester.wait(500)
  expect([isOpen(), town.tester.sees('btnQQ')]).toEqual([false, false])
})
