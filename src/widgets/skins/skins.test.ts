/*
 * Runs the skin registry and its skins in one started client that all the tests share. A skin is
 * handed out at once and becomes valid only when its assets have arrived, so most tests request
 * one, wait for `isValidate` and then check its state. Registry, bundles and clock outlive a
 * single test, which is why all factories are destroyed after each. Where timing matters, the
 * tests advance the armature or the clock themselves.
 */
import { afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import type { Tester } from '#app/testing'
import { startClient } from '#app/testing'
import { LoadMgr } from '#framework/load/LoadMgr'
import { assets } from '#platform/engine/assets/assets'
import { SkeletonAsset } from '#platform/skeleton/SkeletonAsset'
import { worldClock } from '#platform/skeleton/worldClock'
import { AniDbSkin, ON_ANI_PLAY_COMPLETE } from '#widgets/skins/AniDbSkin'
import { DBAssetLoader } from '#widgets/skins/DBAssetLoader'
import { DBParser } from '#widgets/skins/DBParser'
import { holder } from '#widgets/testing'

const parser = DBParser.instance
let tester: Tester
beforeAll(async () => {
  ;({ tester } = await startClient())
})
afterEach(() => {
  vi.restoreAllMocks()
  // Lobby and battle factories are destroyed by separate calls, so both are needed for the next
  // test to begin with none.
  for (const inBattle of [false, true]) parser.destoryAllFactory(inBattle)
})

const borrow = (path = 'skin10101', inBattle = false) => parser.getDbSkin('db', path, { useInBattle: inBattle })!

async function shown(backGroundPlay = false): Promise<AniDbSkin> {
  const skin = holder().addChild(borrow())
  skin.show(backGroundPlay)
  await tester.until(() => skin.isValidate())
  return skin
}

describe('the registry', () => {
  it('loads assets once for all requests, and reuses freed skins of the same class', async () => {
    class DoorSkin extends AniDbSkin {}
    const load = vi.spyOn(DBAssetLoader.prototype, 'load')
    // All three requests come before the first load has ended, so they have to share it.
    const [first, freed, second] = [borrow(), borrow(), borrow()]
    freed.free()
    await tester.until(() => first.isValidate())
    expect([second.isValidate(), freed.isValidate(), load.mock.calls.length]).toEqual([true, false, 1])

    // Freed twice, the skin may still be handed out only once: the first plain request below gets
    // it, the next must not.
    first.free()
    first.free()
    expect(parser.getDbSkin('db', 'skin10101', { skinClass: DoorSkin })?.getClassName()).toBe('DoorSkin')
    expect(borrow()).toBe(first)
    expect(borrow()).not.toBe(first)
    // A skin that is disposed after it was freed must not be handed out again.
    second.free()
    second.dispose()
    expect(borrow().isDisposed).toBe(false)
  })

  it('removes the unused factories of the lobby that were requested longest ago', () => {
    // Completes at once with an empty asset, so the invented names need no files.
    vi.spyOn(DBAssetLoader.prototype, 'load').mockImplementation(function (this: DBAssetLoader, _bundle, _path, done) {
      this.skeletonAsset = new SkeletonAsset({ fps: 30, armatures: {} })
      done(this)
    })
    const names = Array.from({ length: 13 }, (_, i) => `f${i}`)
    borrow('battle', true).free()
    borrow('f0')
    // Asking for f1 again after f10 makes f2 and f3 the oldest unused ones when f11 and f12
    // arrive. f0 is older but still borrowed, and the battle factory doesn't count among those of
    // the lobby.
    for (const name of [...names.slice(1, 11), 'f1', ...names.slice(11)]) borrow(name).free()
    expect(['battle', ...names].filter((name) => !parser.hasAssetFactroy('db', name))).toEqual(['f2', 'f3'])
  })

  it('releases lobby and battle separately; skins with preloaded assets are ready at once', async () => {
    const [lobby, battle] = [borrow(), borrow('skin30101', true)]
    await tester.until(() => lobby.isValidate() && battle.isValidate())
    parser.destoryAllFactory(false)
    expect([lobby.isDisposed, battle.isDisposed, parser.hasAssetFactroy('db', 'skin10101')]).toEqual([true, false, false])
    expect(assets.getBundle('db')?.get('skin10101/skin10101_ske', SkeletonAsset)).toBeNull()

    const loaded = vi.fn()
    // Fills the bundle without the registry, so the request below finds its assets there and needs
    // no wait.
    new DBAssetLoader().load('db', 'skin10101', loaded)
    await tester.until(() => loaded.mock.calls.length > 0)
    LoadMgr.asyncLoadMode = false
    expect(borrow('skin10101', true).isValidate()).toBe(true)
    // The switch is static and `afterEach` doesn't reset it.
    LoadMgr.asyncLoadMode = true
  })

  it('loads assets again if the bundle has released them, but not after a failure', async () => {
    const old = await shown()
    assets.getBundle('db')?.releaseAll()
    // The elements are evaluated in order, so `old` is examined after the new request has replaced
    // its assets.
    expect([(await shown()).armature !== null, old.isDisposed]).toEqual([true, true])

    const error = vi.spyOn(console, 'error').mockImplementation(() => {})
    borrow('nobody')
    await tester.until(() => error.mock.calls.length > 0)
    const again = borrow('nobody')
    // Leaves time for a second load to report its error; the count has to stay at 1.
    await tester.wait(200)
    expect([again.isValidate(), error.mock.calls.length]).toEqual([false, 1])
  })
})

describe('a skin', () => {
  it('carries out calls that came before its assets, and reports the end of an animation once', async () => {
    const skin = holder().addChild(borrow())
    const ended = vi.fn()
    skin.on(ON_ANI_PLAY_COMPLETE, ended)
    skin.show()
    skin.play('idle')
    // Without assets both calls return null, but the request is remembered: `down` replaces `idle`
    // as the animation to start with.
    expect([skin.play('down'), skin.getSlot('head')]).toEqual([null, null])
    await tester.until(() => skin.isValidate())
    expect([skin.curretnAnimationName, skin.getTotalTime(), skin.getSlot('head')?.name]).toEqual(['down', 400, 'head'])
    await tester.wait(1000)
    expect([ended.mock.calls.length, skin.playComplete(), skin.isPlaying]).toEqual([1, true, true])

    skin.gotoAndPlayByTime('win', 500)
    await tester.wait(1000)
    // The count includes the first animation, so 1 means that the jump into `win` has added no
    // event.
    expect(ended).toHaveBeenCalledTimes(1)
  })

  it('is not complete if a listener has started the next animation; an unknown animation stops it', async () => {
    const skin = await shown()
    // By the time `play` runs here, `down` has ended; the state read afterwards belongs to `idle`.
    skin.once(ON_ANI_PLAY_COMPLETE, () => skin.play('idle'))
    skin.play('down')
    await tester.until(() => skin.curretnAnimationName === 'idle')
    expect([skin.playComplete(), skin.isPlaying]).toEqual([false, true])
    expect([skin.play('unknown'), skin.curretnAnimationName, skin.isPlaying]).toEqual([null, 'idle', false])
  })

  it('blends from the last pose when an animation fades in', async () => {
    const skin = await shown()
    const armature = skin.armature!
    const lean = () => {
      // The transforms are read only after the pose has been computed from the present animation
      // state.
      armature.engPose()
      return Math.round((Math.atan2(armature.engTransforms[7], armature.engTransforms[6]) * 180) / Math.PI)
    }
    skin.gotoAndStopByFrame('down', 12)
    skin.fadeIn('idle', 1)
    // The numbers are steps, not points in time: after 0, 0.5 and 1.1 seconds of a fade of 1
    // second, the lean of 80 degrees is whole, halved and gone. Nothing is awaited in between, so
    // no frame of the client can add time.
    const leans = [0, 0.5, 0.6].map((seconds) => {
      armature.advanceTime(seconds)
      return lean()
    })
    expect(leans).toEqual([80, 40, 0])
  })

  it('continues in whole loops while it is hidden, until it is disposed', async () => {
    const skin = await shown(true)
    skin.play('idle', 0)
    skin.visible = false
    // 12 steps of 0.5 seconds make 6000 ms. With 2400 ms per loop, that is 2 whole loops and 1200
    // ms of the third.
    for (let i = 0; i < 12; i++) worldClock.myAdvanceTime(0.5)
    expect(skin.backGroundPlayTimes).toBe(2)
    skin.visible = true
    expect(skin.currentTime()).toBeCloseTo(6000 % 2400)
    skin.dispose()
    // The clock is shared, so the list is empty only if the skins of earlier tests have left it,
    // too.
    expect(worldClock.myAnimatebles).toEqual([])
  })

  it('can have its own material, without a normal map at lower quality settings', async () => {
    const skin = await shown()
    skin.setMaterial('noAdd')
    expect(skin.materialVariant?.name).toBe('2d-sprite')
    skin.setMaterial('2dShadow', true, 'bumps')
    // The ending of the name comes from `Config.shadowQuality`, which `applyMaterial` appends to
    // the path.
    await tester.until(() => skin.materialVariant?.name === '2dShadow_sampler')
    skin.removeMaterial()
    expect(skin.materialVariant?.name).toBe('2d-sprite')
  })

  it('keeps the default material if it is requested while another one is loading', async () => {
    const [skin, other] = [await shown(), await shown()]
    for (const one of [skin, other]) one.setMaterial('2dChangeColor')
    skin.setMaterial('2d-sprite')
    // Proves that the material is still loading; otherwise the test would not cover the overlap.
    expect(other.materialVariant?.name).toBe('2d-sprite')
    // Both skins asked for the same material, so its arrival at `other` shows that the outdated
    // request of `skin` has had its chance.
    await tester.until(() => other.materialVariant?.name === '2dChangeColor_sampler')
    expect(skin.materialVariant?.name).toBe('2d-sprite')
  })
})
