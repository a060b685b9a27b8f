// biome-ignore-all lint/suspicious/noTemplateCurlyInString: labels have fields of their own
import { afterEach, expect, it } from 'vitest'
import { FullViewLoading, LoadingViewType } from '#framework/load/FullViewLoading'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { FuiRoot } from '#platform/ui/FuiRoot'

const ports = headlessPorts()
registerScene('empty', () => {})
app.boot(ports, 'empty')
ports.clock.frame()
FuiRoot.create()
MyLayerMgr.instance.initLayer()

/**
 * Read after initLayer, and shared by all tests: FullViewLoading adds its view to this layer.
 */
const layer = MyLayerMgr.instance.loaderLayer
/**
 * Looked up anew at each call, because a change of type replaces the view.
 */
const view = () => layer.getChildAt<FuiComponent>(0)
/**
 * The package with the view loads asynchronously, so the clock has to run before the first view
 * exists.
 */
const shown = () => ports.clock.until(() => view() !== null)
const words = () => view()?.getChild('txtLoad')?.text

afterEach(() => {
  // The flags are copied first, since closeLoading deletes from the map that is being walked.
  // Closing the last one also drops the instance, so each test starts without a view.
  for (const flag of [...FullViewLoading.loadings.keys()]) FullViewLoading.closeLoading(flag)
})

// The instance made for 'gone' is disposed before its package arrives and must not create a view
// afterwards. The second instance starts with the tiny 'first', but 'connect_server' has taken
// over by the time the package is there, so a full view appears.
it('shows changes made while the view was loading, and creates no view if all loadings have ended', async () => {
  FullViewLoading.showLoading('gone', '')
  FullViewLoading.closeLoading('gone')
  FullViewLoading.showLoading('first', 'x', LoadingViewType.TINY)
  FullViewLoading.showLoading('connect_server', '${current} / ${total}, ${progressTxt}, ${progressTxt}', LoadingViewType.PRIME, '请稍候')
  FullViewLoading.closeLoading('first')
  FullViewLoading.setProgress('connect_server', 3, 4)
  await shown()
  ports.clock.advance(100)
  expect(layer.numChildren).toBe(1)
  // 3 / 4 is 0.75, hence 75%. Each field is replaced once, so the second `progressTxt` stays as it
  // was written.
  expect(words()).toBe('3 / 4, 75%, ${progressTxt}')
  expect(view()?.getController('bgC')?.selectedIndex).toBe(1)
  expect([view()?.getChild('txtLoadDes')?.text, view()?.getChild('txtLoadDes')?.visible]).toEqual(['请稍候', true])
  expect([view()?.width, view()?.height]).toEqual([1280, 720])

  FullViewLoading.setProgress('connect_server', 0.999)
  // Without a total, 1 is used. 99.9% is cut to 99, so 100 doesn't show before the end.
  expect(words()).toBe('0.999 / 1, 99%, ${progressTxt}')
  // Opening an open flag again replaces its entry: the label becomes the function's text and the
  // progress returns to 0, in the same view.
  FullViewLoading.showLoading('connect_server', () => 'anew')
  expect([words(), view()?.getChild<FuiProgressBar>('progressBar')?.value]).toEqual(['anew', 0])
})

it('shows the start-up’s percentage in its text, at most 100', async () => {
  FullViewLoading.showLoading('mainStartup', '正在进入游戏 ${progressTxt}')
  await shown()
  FullViewLoading.setProgress('mainStartup', 0.375)
  // The words aren't those of the label passed in: the view has its own text for this flag. 37.5
  // is cut to 37.
  expect(words()).toBe('加载中37%')
  FullViewLoading.setProgress('mainStartup', 1.5)
  expect([words(), view()?.getChild<FuiProgressBar>('progressBar')?.value]).toEqual(['加载中100%', 100])
  FullViewLoading.hideProgressUI()
  expect([view()?.getChild('txtLoad')?.visible, view()?.getChild('progressBar')?.visible]).toEqual([false, false])
})

it('uses the same view for the next loading', async () => {
  FullViewLoading.showLoading('guide_loading', 'A')
  FullViewLoading.showLoading('other', 'B')
  FullViewLoading.showLoading('pay', '', LoadingViewType.TINY)
  await shown()
  const full = view()
  expect(words()).toBe('A')
  FullViewLoading.closeLoading('guide_loading')
  // Both entries are of the full type, so the view stays and only its text changes. The background
  // is still the one chosen for 'guide_loading'.
  expect([view() === full, words(), full?.getController('bgC')?.selectedIndex]).toEqual([true, 'B', 2])
  FullViewLoading.closeLoading('other')
  // 'pay' is tiny, so the full view is disposed and another created, at once because the package
  // is already loaded.
  expect([layer.numChildren, full?.isDisposed, view()?.getChild('box') !== null]).toEqual([1, true, true])
  FullViewLoading.closeLoading('pay')
  // Closing a flag that is no longer open must do no harm, even without an instance.
  FullViewLoading.closeLoading('pay')
  expect([layer.numChildren, FullViewLoading.instance]).toEqual([0, null])
})
