/*
 * Drives the frame, background and flow widgets against a started test client, checking what ends
 * up in a container after loads that finish late, in another order or not at all. The first group
 * goes through `framed`, which requests a frame and waits until it is there, and `artOf`, which
 * picks the scaled child. The managers are singletons, so counts, loaded packages and reusable
 * skins carry over from one test to the next. Assertions placed right after a call check its
 * immediate effect, and those after `tester.until` check the loaded state.
 */
import { beforeAll, describe, expect, it, vi } from 'vitest'
import type { Tester } from '#app/testing'
import { startClient } from '#app/testing'
import { FlowViewInMode, RoleType } from '#common/define/Enums'
import { find } from '#framework/ui/testing'
import { assets } from '#platform/engine/assets/assets'
import { Texture } from '#platform/engine/render/Texture'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FlowView } from '#widgets/frames/FlowView'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { SkinBackgroundMgr } from '#widgets/frames/SkinBackgroundMgr'
import { ImageLoaderCom, ImageLoaderStatus } from '#widgets/pictures/ImageLoaderCom'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { holder } from '#widgets/testing'

const frames = FrameMgr.instance
let tester: Tester
beforeAll(async () => {
  ;({ tester } = await startClient())
})

/**
 * Resolves once the container holds a frame with exactly this ID, so a test that goes on from here
 * starts with a loaded frame. An ID that never loads would keep it waiting.
 */
async function framed(id: number, container = holder(42, 42)): Promise<FuiComponent> {
  frames.setFrameUi(container, id)
  await tester.until(() => frames.getFrameUi(container)?.fData?.id === id)
  return container
}
const artOf = (container: FuiComponent) => frames.getFrameUi(container)!.getChildAt<FuiComponent>(0)!

describe('frames', () => {
  it('scales frames of avatars, stretches the others, and unloads a frame when nobody shows it any more', async () => {
    const [one, other, bubble] = [await framed(1), await framed(1), await framed(201, holder(300, 80))]
    const art = artOf(one)
    // The box is 42 wide and gets scale 0.5, so the art is 84 wide. Frame 201 keeps no such ratio:
    // it takes the 300 x 80 of its box.
    expect([art.scaleX, artOf(bubble).width, artOf(bubble).height]).toEqual([0.5, 300, 80])
    one.setSize(84, 84)
    // The same ID again has to refit the existing art instead of making a new one: in a box of 84
    // the scale becomes 84 / 84 = 1.
    frames.setFrameUi(one, 1)
    expect([artOf(one), art.scaleX]).toEqual([art, 1])

    frames.removeFrameUi(one)
    // The removed art is gone, but `other` still shows frame 1, so the package has to stay loaded.
    expect([art.isDisposed, FuiPackage.has('HeadBrass')]).toEqual([true, true])
    // Disposing the box without `removeFrameUi` has to count as a removal too; the count is read
    // after another frame has been loaded.
    other.dispose()
    await framed(201)
    expect([frames.getFrameCount(1), FuiPackage.has('HeadBrass')]).toEqual([0, false])
  })

  it('shows the frame that was requested last, even if an earlier one is loaded later', async () => {
    const container = await framed(1)
    const emptied = holder()
    frames.setFrameUi(container, 102)
    frames.setFrameUi(container, 1)
    frames.setFrameUi(emptied, 102)
    // Withdraws a request that is still loading, so its late result must not fill the box.
    frames.removeFrameUi(emptied)
    let isLoaded = false
    // Loads the same folder once more, just to learn when it has arrived; by then the outdated
    // requests for frame 102 have had their chance to do harm.
    assets.getBundle('frameUi')?.loadDir('HeadLantern', null, () => (isLoaded = true))
    await tester.until(() => isLoaded)
    expect([frames.getFrameUi(container)?.fData?.id, container.numChildren, emptied.numChildren]).toEqual([1, 1, 0])
    expect(FuiPackage.has('HeadLantern')).toBe(false)
  })

  it("doesn't leave another player's avatar beside a name while the frame has to be loaded, or if it is unknown", async () => {
    const container = await framed(1)
    frames.setFrameUi(container, 1, 'first.png')
    frames.setFrameUi(container, 102, 'first.png')
    // While frame 102 loads, the old frame may stay because it shows the same avatar. With
    // 'second.png' it has to disappear at once.
    expect(frames.getFrameUi(container)?.m_pUrl).toBe('first.png')
    frames.setFrameUi(container, 102, 'second.png')
    expect(frames.getFrameUi(container)).toBe(null)
    await tester.until(() => frames.getFrameUi(container)?.m_pUrl === 'second.png')
    frames.setFrameUi(container, 987654, 'third.png')
    expect(frames.getFrameUi(container)).toBe(null)
  })

  it('fills its box with the picture of the latest player, and shows the VIP badge unless he hides it', async () => {
    const container = await framed(1)
    // Collects the callbacks instead of loading, so that the test can answer the second request
    // before the first.
    const answers: Parameters<typeof assets.loadRemoteImage>[1][] = []
    const remote = vi.spyOn(assets, 'loadRemoteImage').mockImplementation((_url, done) => answers.push(done))
    frames.setFrameUi(container, 1, 'first.png', { level: 3, setUp: 1 })
    // With `setUp` 1 the frame has just its art; with `setUp` 2 the badge joins it as child 1.
    expect(frames.getFrameUi(container)?.numChildren).toBe(1)
    frames.setFrameUi(container, 1, 'second.png', { level: 3, setUp: 2 }, { pos: { x: 6, y: 8 } })
    answers[1](null, new Texture(150, 300))
    answers[0](null, new Texture(10, 10))
    remote.mockRestore()
    // The picture of 150 x 300 becomes 75 x 75 through the scales 0.5 and 0.25. Had the late 10 x
    // 10 answer been accepted, the scales would be different.
    expect([artOf(container), find(artOf(container), 'box').node]).toMatchObject([{ scaleX: 0.5 }, { scaleX: 0.5, scaleY: 0.25 }])

    const badge = frames.getFrameUi(container)!.getChildAt<ImageLoaderCom>(1)!
    await tester.until(() => badge.loadStatus !== ImageLoaderStatus.LOADING)
    expect(badge).toMatchObject({ x: 6, y: 8, scaleX: 0.5, loadStatus: ImageLoaderStatus.SUCCESS })
  })
})

describe('backgrounds', () => {
  const backgrounds = SkinBackgroundMgr.inst
  const townsIn = (container: FuiComponent) => container.children.filter((child) => child.packageItem?.name === 'BgTown')

  it('fills its container, and does not dispose a loader that is used again elsewhere', async () => {
    const container = holder(1560, 720)
    backgrounds.createSkinBgRes(container, 'BgTown', 'BgTown')
    await tester.until(() => townsIn(container).length > 0)
    expect(townsIn(container)[0]).toMatchObject({ x: 0, y: 0, width: 1560 })

    container.dispose()
    // May receive a loader that the disposed container gave back; the manager must no longer
    // regard it as its own.
    const reused = ImageLoaderCom.create(holder())
    backgrounds.dispose()
    expect(reused.isDisposed).toBe(false)
  })

  it('can be changed in one container without affecting another', async () => {
    const [pass, book] = [holder(), holder()]
    for (const container of [pass, book]) {
      backgrounds.createSkinBgRes(container, 'BgTown', 'BgTown')
      await tester.until(() => townsIn(container).length > 0)
    }
    // A call without a picture clears this container.
    backgrounds.createSkinBgRes(pass)
    expect([townsIn(pass).length, townsIn(book).length]).toEqual([0, 1])
    backgrounds.createSkinBgRes(pass, 'BgTown', 'BgTown')
    await tester.until(() => townsIn(pass).length > 0)
    expect([townsIn(pass).length, townsIn(book).length]).toEqual([1, 1])
  })

  it('shows only the last one if skins change faster than they load', async () => {
    const container = holder()
    const heard: number[] = []
    // Three requests start in one go, and the last two are equal; a single callback, for 10201, is
    // expected.
    for (const skin of [10101, 10201, 10201]) backgrounds.createRoleSkinBgRes('skinBackground', skin, container, () => heard.push(skin))
    await tester.until(() => heard.length > 0)
    // Leaves time for outdated callbacks, which would show up in `heard` or as a second
    // background.
    await tester.wait(100)
    expect([heard, townsIn(container).length]).toEqual([[10201], 1])
    // Skin 0 means no background, and it empties the container without waiting.
    backgrounds.createRoleSkinBgRes('skinBackground', 0, container)
    expect(container.numChildren).toBe(0)
  })
})

it('a flow is placed by its table row, and its skin is used again', async () => {
  const view = FlowView.create(holder())
  view.setFlowViewData(501, FlowViewInMode.settlement, RoleType.GHOST)
  const skin = view.getChildAt<AniDbSkin>(0)!
  await tester.until(() => skin.isPlaying)
  expect(view).toMatchObject({ x: 94, y: 212 })
  view.dispose()
  const next = FlowView.create()
  next.setFlowViewData(501, FlowViewInMode.decorate, RoleType.HUMAN)
  // The skin that the disposed view gave back is there without any wait, although mode and role
  // type differ.
  expect(next.children).toEqual([skin])
  next.setFlowViewData(0, FlowViewInMode.decorate, RoleType.HUMAN)
  expect(next.numChildren).toBe(0)
})
