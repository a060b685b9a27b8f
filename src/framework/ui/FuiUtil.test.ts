/*
 * Checks how UI objects are cached, kept with their package, given backgrounds and fitted to the
 * screen. One headless UI, with its clock and screen, serves all the tests, and a small package
 * named 'hint' supplies the objects. Time and screen size change only when a test moves them.
 */
import { beforeEach, expect, it } from 'vitest'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { globalBus } from '#framework/LocalEventDispatcher'
import { child, component } from '#framework/module/testing'
import { CommUI } from '#framework/ui/CommUI'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { MaskCache } from '#framework/ui/MaskCache'
import { ModalLayer } from '#framework/ui/ModalLayer'
import { SizeAdapter } from '#framework/ui/SizeAdapter'
import { find, startUi } from '#framework/ui/testing'
import { app } from '#platform/engine/App'
import { SceneNode } from '#platform/engine/SceneNode'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { addTestPackage } from '#platform/ui/testing'

const { clock, facts, screen } = await startUi()

// Added anew for each test, because one of them removes the package.
beforeEach(() => {
  addTestPackage('hint', {
    Plain: component({ size: [200, 100] }),
    Edge: component({ children: [child('$padding', 'Plain'), child('$bg-inner', 'Plain')] }),
    Page: component({ children: [child('$bg-page1', 'Edge'), child('$bg2', 'Plain'), child('$paddingLeft', 'Edge')] }),
  })
})

const make = (item = 'Plain') => FuiUtil.createObject('hint', item) as FuiComponent

it('hands out the object that was cached last, and disposes only what is still cached', () => {
  const objects = [make(), make()]
  for (const object of objects) FuiUtil.cacheObject(object)
  // The cache works as a stack. The second object leaves it here, so `clearCache` disposes the
  // first one alone.
  expect(make()).toBe(objects[1])
  FuiUtil.clearCache()
  expect(objects.map(({ isDisposed }) => isDisposed)).toEqual([true, false])
})

it('removes a package with its masks once none of its loose objects is in use', () => {
  const holder = new FuiComponent()
  const [first, second] = [0, 1].map(() => holder.addChild(FuiUtil.createExObject('hint', 'Plain')))
  const mask = MaskCache.inst.get('hint', 'Plain')
  first.removeFromParent()
  // `second` still has a parent, so this call must leave both the package and its mask in place.
  FuiUtil.removeExObject('hint')
  expect(MaskCache.inst.get('hint', 'Plain')).toBe(mask)
  second.removeFromParent()
  FuiUtil.removeExObject('hint')
  expect([FuiPackage.has('hint'), mask?.isDisposed]).toEqual([false, true])
})

it('gives children their background and the width of the safe edge by name', () => {
  const page = make('Page')
  // Has to be set before `adaptScreenSafeArea`, which copies the number into the widths.
  GlobalValue.screenPaddingWidth = 44
  FuiUtil.setCommBg(page)
  FuiUtil.adaptScreenSafeArea(page)
  const backgrounds = ['$bg-page1', '$bg2', '$bg-page1/$bg-inner', '$paddingLeft/$bg-inner'].map((path) => find<FuiComponent>(page, path).children[0])
  // The third is undefined: inside a component that got a background itself, no further ones are
  // filled in. '$paddingLeft' is not such a component, so its inner child gets one.
  expect(backgrounds.map((one) => one?.packageItem?.name)).toEqual(['CommPageBg', 'CommBg', undefined, 'CommBg'])
  expect(['$paddingLeft', '$paddingLeft/$padding'].map((path) => find(page, path).width)).toEqual([44, 44])
  // The background follows its component's later changes of size; the height stays at the 100 of
  // 'Plain'.
  find(page, '$bg2').width = 300
  expect([backgrounds[1].width, backgrounds[1].height]).toEqual([300, 100])
})

it('fits an item’s cell to its holder', () => {
  const holder = new FuiComponent()
  holder.setSize(88, 88)
  // 88 / 110 = 0.8.
  expect(CommUI.itemBaseBox(holder)).toMatchObject({ scaleX: 0.8, scaleY: 0.8 })
})

it('a backdrop that is shown again while it fades out stays', () => {
  const backdrop = ModalLayer.create(make()) as ModalLayer
  backdrop.show(false)
  backdrop.hide()
  // Stops within the fade. The later 1000 would let a fade-out that was still running finish and
  // hide the backdrop.
  clock.advance(50)
  backdrop.show()
  clock.advance(1000)
  expect([backdrop.visible, backdrop.alpha]).toEqual([true, 1])
})

it('an image off the screen has the size of the shadow map, and follows the screen, also in an app', () => {
  facts.isNative = true
  const node = new SceneNode()
  node.addComponent(SizeAdapter)
  app.scene.root.addChild(node)
  clock.frame()
  // The size is 0.15 of a screen of 1280 × 720, and the position is minus half of that screen. At
  // a width of 1600 the same rule gives 240 and -800.
  expect([node.width, node.height, node.x, node.y]).toEqual([192, 108, -640, -360])
  screen.resize(1600, 720)
  globalBus().dispatchEvent(MainNotes.WINDOW_RESIZE)
  expect([node.width, node.x]).toEqual([240, -800])
})
