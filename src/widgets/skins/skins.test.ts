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
  it('loads once for all who wait, and lends a freed skin again to whoever wants its class', async () => {
    class DoorSkin extends AniDbSkin {}
    const load = vi.spyOn(DBAssetLoader.prototype, 'load')
    const [first, gone, second] = [borrow(), borrow(), borrow()]
    gone.free()
    await tester.until(() => first.isValidate())
    expect([second.isValidate(), gone.isValidate(), load.mock.calls.length]).toEqual([true, false, 1])

    first.free()
    first.free()
    expect(parser.getDbSkin('db', 'skin10101', { skinClass: DoorSkin })?.getClassName()).toBe('DoorSkin')
    expect(borrow()).toBe(first)
    expect(borrow()).not.toBe(first)
    second.free()
    second.dispose()
    expect(borrow().isDisposed).toBe(false)
  })

  it('trims the idle lobby factories that were asked for longest ago', () => {
    vi.spyOn(DBAssetLoader.prototype, 'load').mockImplementation(function (this: DBAssetLoader, _bundle, _path, done) {
      this.skeletonAsset = new SkeletonAsset({ fps: 30, armatures: {} })
      done(this)
    })
    const names = Array.from({ length: 13 }, (_, i) => `f${i}`)
    borrow('battle', true).free()
    borrow('f0')
    for (const name of [...names.slice(1, 11), 'f1', ...names.slice(11)]) borrow(name).free()
    expect(['battle', ...names].filter((name) => !parser.hasAssetFactroy('db', name))).toEqual(['f2', 'f3'])
  })

  it('releases one side with its skins and assets, and has preloaded skins of a battle ready at once', async () => {
    const [lobby, battle] = [borrow(), borrow('skin30101', true)]
    await tester.until(() => lobby.isValidate() && battle.isValidate())
    parser.destoryAllFactory(false)
    expect([lobby.isDisposed, battle.isDisposed, parser.hasAssetFactroy('db', 'skin10101')]).toEqual([true, false, false])
    expect(assets.getBundle('db')?.get('skin10101/skin10101_ske', SkeletonAsset)).toBeNull()

    const loaded = vi.fn()
    new DBAssetLoader().load('db', 'skin10101', loaded)
    await tester.until(() => loaded.mock.calls.length > 0)
    LoadMgr.asyncLoadMode = false
    expect(borrow('skin10101', true).isValidate()).toBe(true)
    LoadMgr.asyncLoadMode = true
  })

  it('loads anew what was released behind its back, but never what has failed', async () => {
    const old = await shown()
    assets.getBundle('db')?.releaseAll()
    expect([(await shown()).armature !== null, old.isDisposed]).toEqual([true, true])

    const error = vi.spyOn(console, 'error').mockImplementation(() => {})
    borrow('nobody')
    await tester.until(() => error.mock.calls.length > 0)
    const again = borrow('nobody')
    await tester.wait(200)
    expect([again.isValidate(), error.mock.calls.length]).toEqual([false, 1])
  })
})

describe('a skin', () => {
  it('makes up for early calls in their order, and tells the end of a finite play once', async () => {
    const skin = holder().addChild(borrow())
    const ended = vi.fn()
    skin.on(ON_ANI_PLAY_COMPLETE, ended)
    skin.show()
    skin.play('idle')
    expect([skin.play('down'), skin.getSlot('head')]).toEqual([null, null])
    await tester.until(() => skin.isValidate())
    expect([skin.curretnAnimationName, skin.getTotalTime(), skin.getSlot('head')?.name]).toEqual(['down', 400, 'head'])
    await tester.wait(1000)
    expect([ended.mock.calls.length, skin.playComplete(), skin.isPlaying]).toEqual([1, true, true])

    skin.gotoAndPlayByTime('win', 500)
    await tester.wait(1000)
    expect(ended).toHaveBeenCalledTimes(1)
  })

  it('is not complete when its listener has begun the next animation, and stops at an unknown one', async () => {
    const skin = await shown()
    skin.once(ON_ANI_PLAY_COMPLETE, () => skin.play('idle'))
    skin.play('down')
    await tester.until(() => skin.curretnAnimationName === 'idle')
    expect([skin.playComplete(), skin.isPlaying]).toEqual([false, true])
    expect([skin.play('unknown'), skin.curretnAnimationName, skin.isPlaying]).toEqual([null, 'idle', false])
  })

  it('glides from the last pose when it fades in', async () => {
    const skin = await shown()
    const armature = skin.armature!
    const lean = () => {
      armature.engPose()
      return Math.round((Math.atan2(armature.engTransforms[7], armature.engTransforms[6]) * 180) / Math.PI)
    }
    skin.gotoAndStopByFrame('down', 12)
    skin.fadeIn('idle', 1)
    const leans = [0, 0.5, 0.6].map((seconds) => {
      armature.advanceTime(seconds)
      return lean()
    })
    expect(leans).toEqual([80, 40, 0])
  })

  it('goes on in whole plays while it is hidden, and leaves the background when it goes', async () => {
    const skin = await shown(true)
    skin.play('idle', 0)
    skin.visible = false
    for (let i = 0; i < 12; i++) worldClock.myAdvanceTime(0.5)
    expect(skin.backGroundPlayTimes).toBe(2)
    skin.visible = true
    expect(skin.currentTime()).toBeCloseTo(6000 % 2400)
    skin.dispose()
    expect(worldClock.myAnimatebles).toEqual([])
  })

  it('takes a material of its own, without normal map at the lower qualities', async () => {
    const skin = await shown()
    skin.setMaterial('noAdd')
    expect(skin.materialVariant?.name).toBe('2d-sprite')
    skin.setMaterial('2dShadow', true, 'bumps')
    await tester.until(() => skin.materialVariant?.name === '2dShadow_sampler')
    skin.removeMaterial()
    expect(skin.materialVariant?.name).toBe('2d-sprite')
  })

  it('stays plain when that is asked for while another material is loading', async () => {
    const [skin, witness] = [await shown(), await shown()]
    for (const one of [skin, witness]) one.setMaterial('2dChangeColor')
    skin.setMaterial('2d-sprite')
    expect(witness.materialVariant?.name).toBe('2d-sprite')
    await tester.until(() => witness.materialVariant?.name === '2dChangeColor_sampler')
    expect(skin.materialVariant?.name).toBe('2d-sprite')
  })
})
