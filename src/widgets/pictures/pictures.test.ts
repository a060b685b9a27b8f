/*
 * Tests image loaders against a started client, with assets that really load. Together the cases
 * follow a loader through its life: requests that overtake each other, failures, packages shared
 * with another loader, layout of the picture, and reuse after disposal. A case typically starts a
 * load, waits until the status leaves `LOADING`, and then compares the texture, the object or the
 * node. The client is started once, so the cases share its assets and its stock of disposed
 * loaders.
 */
import { beforeAll, describe, expect, it, vi } from 'vitest'
import type { Tester } from '#app/testing'
import { startClient } from '#app/testing'
import { AlignType, FixType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { assets } from '#platform/engine/assets/assets'
import { Sprite } from '#platform/engine/render/Sprite'
import { bindGears } from '#platform/ui/FuiGears'
import { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { ImageLoaderCom, ImageLoaderStatus } from '#widgets/pictures/ImageLoaderCom'
import { TextureUtils } from '#widgets/pictures/TextureUtils'
import { holder, pageOf } from '#widgets/testing'

let tester: Tester
beforeAll(async () => {
  ;({ tester } = await startClient())
})

/**
 * Ends on `ERROR` as well as on `SUCCESS`, so a case that cares which one it was has to check it
 * afterwards.
 */
const settled = (loader: ImageLoaderCom) => tester.until(() => loader.loadStatus !== ImageLoaderStatus.LOADING)

/** 320 x 268 */
async function figure(loader: ImageLoaderCom): Promise<ImageLoaderCom> {
  loader.loadBundle('skinImg', '10101_b')
  await settled(loader)
  return loader
}

describe('an image loader', () => {
  it('calls back only for the latest request, and not twice for the same picture', async () => {
    const loader = ImageLoaderCom.create(holder())
    const heard: string[] = []
    // The request for '101' is overtaken before it can finish, and the second '102' asks for what
    // is already on its way, so three requests lead to one call.
    for (const path of ['101', '102', '102']) loader.loadBundle('roleName', path, (frame) => heard.push(frame.name))
    expect(pageOf(loader, 'loadStatus')).toBe(ImageLoaderStatus.LOADING)
    await settled(loader)
    expect(heard).toEqual(['102'])

    // '102' is loaded by now, so another loader gets it before `loadBundle` returns; nothing is
    // awaited before the next check.
    ImageLoaderCom.createLite().loadBundle('roleName', '102', () => heard.push('at once'))
    expect(heard).toEqual(['102', 'at once'])
  })

  it.each([
    ['a bundle', (loader: ImageLoaderCom, failed: () => void) => loader.loadBundle('nowhere', 'x', null, failed)],
    ['a picture', (loader: ImageLoaderCom, failed: () => void) => loader.loadBundle('skinImg', 'x', null, failed)],
    ['a web image', (loader: ImageLoaderCom, failed: () => void) => loader.loadUrl('nowhere.png', null, failed)],
    ['an item', (loader: ImageLoaderCom, failed: () => void) => loader.loadFuiObj('frameUi', 'HeadMoon', 'x', null, null, failed, 'HeadMoon')],
  ])('fails once when %s is missing, and tries again only after it was cleared', async (_what, load) => {
    // Begins with a picture on show, so that the null texture below proves that a failure takes
    // the old picture away.
    const loader = await figure(ImageLoaderCom.create(holder()))
    const failed = vi.fn()
    load(loader, failed)
    await settled(loader)
    expect([loader.loadStatus, loader.curTexture]).toEqual([ImageLoaderStatus.ERROR, null])
    // Repeating the failed request leaves the status at `ERROR` without a new attempt. `clear`
    // forgets the failure, so the third request runs again: 1 + 0 + 1 calls make the 2 expected at
    // the end.
    load(loader, failed)
    expect(loader.loadStatus).toBe(ImageLoaderStatus.ERROR)
    loader.clear()
    load(loader, failed)
    await settled(loader)
    expect(failed).toHaveBeenCalledTimes(2)
  })

  it('keeps the old picture while it loads, if it has no loading mark', async () => {
    const loader = await figure(ImageLoaderCom.create(holder()))
    const old = loader.curTexture
    loader.showLoading = false
    loader.loadBundle('bgImg', 'ghost')
    // Checked right after the request: neither the texture nor the page of the status controller
    // has changed, although another picture is on its way.
    expect([loader.curTexture, pageOf(loader, 'loadStatus')]).toEqual([old, ImageLoaderStatus.SUCCESS])
    await tester.until(() => loader.curTexture !== old)
  })

  it('calls back for every request of the same object, and unloads its package when it is cleared', async () => {
    const loader = ImageLoaderCom.create(holder())
    const heard: unknown[] = []
    const ask = (who: number) => loader.loadFuiObj('frameUi', 'HeadBrass', 'HeadBrass', null, (object) => heard.push(who, object), null, 'HeadBrass')
    ask(1)
    ask(2)
    await settled(loader)
    // Asked after the object is there, so the callback has to run at once; the list is compared
    // without another wait.
    ask(3)
    const object = loader.curFuiObj!
    expect(heard).toEqual([1, object, 2, object, 3, object])
    expect(object.localToGlobal()).toEqual({ x: 8, y: 8 })
    loader.clear()
    expect([object.isDisposed, FuiPackage.has('HeadBrass')]).toEqual([true, false])
  })

  it('has an object’s pictures also if its package is released by another loader meanwhile', async () => {
    const [last, next] = [ImageLoaderCom.create(holder()), ImageLoaderCom.create(holder())]
    const show = (loader: ImageLoaderCom) => loader.loadFuiObj('frameUi', 'HeadBrass', 'HeadBrass', null, null, null, 'HeadBrass')
    show(last)
    await settled(last)
    // Both loaders need the same package. Clearing the first while the second still waits releases
    // what they share, and the second must end up with valid textures all the same.
    show(next)
    last.clear()
    await settled(next)
    const shown = next.curFuiObj!.node.getComponentsInChildren(Sprite).map(({ spriteFrame }) => spriteFrame?.texture.isValid)
    // The length check keeps the case from passing with no sprites at all; `undefined` would stand
    // for a sprite without a frame.
    expect([shown.length > 0, shown.includes(false), shown.includes(undefined)]).toEqual([true, false, false])
  })

  it('finds a package wherever it lies in its bundle', async () => {
    const loader = ImageLoaderCom.create(holder())
    // The last argument names a folder that differs from the package's name, unlike in the cases
    // above, and the item must still be found.
    loader.loadFuiObj('frameUi', 'HeadMoon', 'HeadMoon', null, null, null, 'elsewhere')
    await settled(loader)
    expect(loader.curFuiObj?.packageItem?.name).toBe('HeadMoon')
    loader.clear()
  })

  it('is the container itself if that is a loader, and lies over a picture in whose place it shall be', () => {
    const loader = ImageLoaderCom.createLite(holder())
    expect(ImageLoaderCom.inside(loader)).toBe(loader)
    const around = holder()
    const [shape, above] = [around.addChild(new FuiObject()), around.addChild(new FuiObject())]
    shape.setSize(30, 20)
    shape.setPosition(5, 6)
    const over = ImageLoaderCom.inside(shape)
    // Moved after the cover was made: the cover has to follow from x 5 to x 7, and asking again
    // must return the same loader instead of stacking a second one.
    shape.setPosition(7, 6)
    expect(ImageLoaderCom.inside(shape)).toBe(over)
    expect(around.children).toEqual([shape, over.parent, above])
    expect(over.parent).toMatchObject({ x: 7, y: 6, width: 30, height: 20 })
  })

  it('loads its picture again if that was released', async () => {
    const loader = await figure(ImageLoaderCom.create(holder()))
    // Releases the texture behind the loader's back. The next request is for the same path, so the
    // loader must notice that its texture is no longer valid instead of treating the picture as
    // already shown.
    assets.release(loader.curTexture!)
    await figure(loader)
    expect(loader.curTexture?.isValid).toBe(true)
  })

  it('aligns, clips and fits its picture, also after its container was resized', async () => {
    const container = holder(100, 100)
    const loader = await figure(ImageLoaderCom.create(container))
    const { node } = loader.sprite
    const whole = loader.sprite.spriteFrame!.rect
    loader.setImageScale(0.5)
    loader.setAlign(AlignType.H_RIGHT | AlignType.V_TOP)
    loader.setClip(100, 50)
    // At a scale of 0.5, a clip of 100 x 50 takes 200 x 100 pixels of the 320 x 268 picture.
    // Aligned to the right it starts at 320 - 200 = 120, and aligned to the top it starts at 0.
    expect(loader.sprite.spriteFrame?.rect).toMatchObject({ x: whole.x + 120, y: whole.y, width: 200, height: 100 })
    expect(node).toMatchObject({ x: 100, y: 0, anchorX: 1, anchorY: 1, width: 200, height: 100, scaleX: 0.5 })

    loader.clearClip()
    container.setSize(160, 200)
    // Without the clip the whole picture is back, and the right edge has moved along with the
    // container from 100 to 160.
    expect(node).toMatchObject({ x: 160, width: 320, height: 268 })
    loader.setFixed(FixType.SHOW_ALL)
    // 160 / 320 is 0.5 and 200 / 268 is about 0.75; the smaller factor gives 160 x 134.
    expect(node).toMatchObject({ width: 160, height: 134 })
    TextureUtils.setFixedSize(node, 134, 134, FixType.NO_BORDER)
    // Here the larger of 134 / 320 and 134 / 268 counts, which is 0.5 and leads to the same size
    // by another way.
    expect(node).toMatchObject({ width: 160, height: 134 })
  })

  it('isn’t used again if it stood in a package, whose page may have hidden it', async () => {
    const screen = holder()
    const loader = screen.addChild(FuiPackage.create(UIDefine.commui, 'ImageLoaderCom', ImageLoaderCom)!)
    screen.fuiAddController({
      name: 'state',
      pages: [
        ['0', ''],
        ['1', ''],
      ],
    })
    bindGears(loader, { is: 'object', at: [0, 0], show: [['state', '1']] }, screen)
    screen.dispose()
    expect((await figure(ImageLoaderCom.create(holder()))).node.activeInHierarchy).toBe(true)
  })

  it('is reset before it is used again, and is given to only one new owner', async () => {
    const container = holder()
    const loader = await figure(ImageLoaderCom.create(container))
    const inside = loader.addChild(new FuiObject())
    const outdated = vi.fn()
    loader.setImageScale(2)
    loader.alpha = 0.2
    // Still loading when the loader is disposed; its callback must not reach the next owner.
    loader.loadBundle('vipIcon', 3, outdated)
    container.dispose()
    // Disposed a second time, after its container has already done so. The loader must not be kept
    // twice, or the two `create` calls below would both get it.
    loader.dispose()

    const next = ImageLoaderCom.create(null, 40, 60)
    expect([next, inside.isDisposed]).toEqual([loader, true])
    expect(ImageLoaderCom.create()).not.toBe(loader)
    // The new owner has requested nothing whose status could be awaited, so a fixed time gives the
    // outdated load the chance to arrive.
    await tester.wait(300)
    expect(outdated).not.toHaveBeenCalled()
    expect(next).toMatchObject({ isDisposed: false, alpha: 1, width: 40, height: 60, curTexture: null })
    // The picture is back in the middle of 40 x 60; y is negative because the node's y axis points
    // up.
    expect(next.sprite.node).toMatchObject({ x: 20, y: -30, scaleX: 1 })
  })
})
