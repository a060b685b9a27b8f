/*
 * Checks skins of the battle's boxes, items, doors, roles and particles against one started
 * client. Skeletons arrive asynchronously, so most tests give a skin its orders straight after
 * borrow(), then wait with ready() and look at what the orders have come to. Where an animation
 * has to run out first, untilShown() drives the skin until the next one is playing. After each
 * test the spies are restored and the skeleton factories destroyed, because skins are pooled and
 * would otherwise carry over.
 */
import { afterEach, beforeAll, describe, expect, it, onTestFinished, vi } from 'vitest'
import { startClient } from '#app/testing'
import * as battleUi from '#battle/context/battleUi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { CoreEntity } from '#battle/ecs/CoreEntity'
import { BattleParticleCom } from '#battle/skins/BattleParticleCom'
import { BoxAniSkin } from '#battle/skins/BoxAniSkin'
import { CofferBoxAniSkin } from '#battle/skins/CofferBoxAniSkin'
import { DoorAniSkin } from '#battle/skins/DoorAniSkin'
import { ItemAniSkin } from '#battle/skins/ItemAniSkin'
import { RoleAniSkin } from '#battle/skins/RoleAniSkin'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import type { SkinClass } from '#widgets/skins/DBAssetFactroy'
import { DBParser } from '#widgets/skins/DBParser'
import { holder } from '#widgets/testing'

let client: Awaited<ReturnType<typeof startClient>>
beforeAll(async () => {
  client = await startClient()
})
afterEach(() => {
  vi.restoreAllMocks()
  DBParser.instance.destoryAllFactory(true)
})

/** A skin whose skeleton hasn't arrived yet. */
function borrow<Skin extends AniDbSkin>(type: SkinClass<Skin>, path: string, bundle = 'effect'): Skin {
  const skin = holder().addChild(DBParser.instance.getDbSkin(bundle, path, { skinClass: type, useInBattle: true }) as Skin)
  skin.show()
  return skin
}

async function ready<Skin extends AniDbSkin>(skin: Skin): Promise<Skin> {
  await client.tester.until(() => skin.isValidate())
  return skin
}

/**
 * Resolves once the named animation is the current one. The skin is updated at every poll, because
 * what follows at the end of an animation is decided there.
 */
const untilShown = (skin: AniDbSkin, animation: string) =>
  client.tester.until(() => {
    skin.update()
    return skin.curretnAnimationName === animation
  })

describe('boxes and items', () => {
  it.each([
    [BoxAniSkin, 'box_item', CombatDefine.BOX_ON_CLICK],
    [CofferBoxAniSkin, 'coffer_fire', CombatDefine.BOX_ON_CLICK],
    [ItemAniSkin, 'key', CombatDefine.ITEM_ON_CLICK],
  ])('%o reports touches only while it is within reach, and never to its next owner', async (type, path, event) => {
    const skin = borrow<BoxAniSkin | ItemAniSkin>(type, path)
    const clicks = vi.fn()
    // Returns the running total of clicks, not those of this touch alone. An unchanged total
    // therefore means that the touch wasn't reported.
    const clicksAfterTouch = () => {
      skin.content?.emit('touch-start')
      return clicks.mock.calls.length
    }
    skin.node.on(event, clicks)
    skin.entity = new CoreEntity()
    // Both calls come before there is any content to listen on. Once the skeleton is there, the
    // later disAppear() must have won, so the touch below counts 0.
    skin.appear()
    skin.disAppear()
    await ready(skin)
    expect(clicksAfterTouch()).toBe(0)

    // The second appear() must replace the listener of the first one. With two listeners, a single
    // touch would count 2.
    skin.appear()
    skin.appear()
    expect(clicksAfterTouch()).toBe(1)
    expect(clicks.mock.calls[0][0]).toEqual({ entity: skin.entity })
    // The total stays at 1 after free(), so the pooled skin no longer listens, and its entity is
    // gone before somebody else borrows it.
    skin.free()
    expect([clicksAfterTouch(), skin.entity]).toEqual([1, null])
  })

  it('a box stirs when the player comes near, a coffer goes on with what it shows', async () => {
    const skins = [borrow(BoxAniSkin, 'box_key'), borrow(CofferBoxAniSkin, 'coffer_wood')]
    for (const skin of skins) {
      // Both skins get the same orders before they are ready. The box ends up in 'appear', while
      // the coffer must keep the 'idle' that it was told to play.
      skin.play('idle')
      skin.appear()
    }
    for (const skin of skins) await ready(skin)
    expect(skins.map((skin) => skin.curretnAnimationName)).toEqual(['appear', 'idle'])
  })

  it('a coffer lights a star at the end of each stage', async () => {
    const coffer = borrow(CofferBoxAniSkin, 'coffer_water')
    const stars = () => [1, 2, 3].filter((i) => coffer.getSlot(`star${i}`)?.visible).length
    // Playing 'open2' implies that the first stage is over, so one star is lit from the start. The
    // second lights only when 'open2' has given way to 'idle'.
    coffer.play('open2', 1)
    await ready(coffer)
    expect(stars()).toBe(1)
    await untilShown(coffer, 'idle')
    expect(stars()).toBe(2)

    // The last stage leads to 'openAll' instead of 'idle', with all three stars lit.
    coffer.play('open3', 1)
    await untilShown(coffer, 'openAll')
    expect(stars()).toBe(3)
  })

  it('a key takes the colour of its item', async () => {
    const key = await ready(borrow(ItemAniSkin, 'key'))
    // Colours count from 1 and display indexes from 0, so colour 4 selects index 3.
    key.entity = Object.assign(new CoreEntity(), { itemComp: { color: 4 } })
    key.update()
    expect(key.getSlot('byElement')?.displayIndex).toBe(3)
  })
})

describe('a door', () => {
  function door() {
    // The ring is a real component, so that its disposal can be checked, with mocks for the calls
    // that the door makes on it.
    const ring = Object.assign(new FuiComponent(), { startProgress: vi.fn(), endProgress: vi.fn(), update: vi.fn() })
    const names = { openAniName: 'open', openAniNameNow: 'openNow', closeAniName: 'close', closeAniNameNow: 'closeNow' }
    return { ring, skin: Object.assign(borrow(DoorAniSkin, 'door_across'), names, { doorLockComp: ring }) }
  }

  it('swings to its end although it is told to rest meanwhile', async () => {
    const { skin } = door()
    skin.openAni()
    // The order to rest in the open position must not cut the swing short: 'open' still plays and
    // 'openNow' follows by itself. getIsOpened() already tells the new state while the door is
    // moving.
    skin.openAniNow()
    await ready(skin)
    expect([skin.curretnAnimationName, skin.getIsOpened()]).toEqual(['open', true])
    await untilShown(skin, 'openNow')
    skin.closeAni()
    skin.closeAniNow()
    expect([skin.curretnAnimationName, skin.getIsOpened()]).toEqual(['close', false])
    await untilShown(skin, 'closeNow')
  })

  it.each([
    ['in sight, once it is shut', true, 0],
    ['out of sight, at once', false, 1],
  ])('counts a ban down %s', async (_when, inView, atOnce) => {
    const { skin, ring } = door()
    skin.closeAni()
    skin.playStartEffect(9000, 1000, inView)
    await ready(skin)
    // In sight, the countdown waits for the end of the swing, so there is no call yet; out of
    // sight it has already begun. By 'closeNow' both cases have made exactly one call, with the
    // times unchanged.
    expect(ring.startProgress).toHaveBeenCalledTimes(atOnce)
    await untilShown(skin, 'closeNow')
    expect(ring.startProgress.mock.calls).toEqual([[9000, 1000]])
  })

  it('forgets a ban that ends while it swings, and takes its ring along', async () => {
    const { skin, ring } = door()
    skin.closeAni()
    skin.playStartEffect(9000, 1000, true)
    // The ban ends before the swing does, so the countdown that was waiting has to be dropped:
    // startProgress is never called.
    skin.playEndEffect(true)
    await untilShown(skin, 'closeNow')
    expect([ring.startProgress.mock.calls, ring.endProgress.mock.calls]).toEqual([[], [[true]]])
    skin.free()
    expect([ring.isDisposed, skin.doorLockComp, skin.closeAniName]).toEqual([true, null, ''])
  })
})

describe('a role', () => {
  it('keeps its size and turns, unless its skeleton says that it was drawn upright', async () => {
    const role = borrow(RoleAniSkin, 'box_item')
    // This skeleton isn't marked as upright, so the height must not scale it, and the angle is
    // passed on to its content.
    role.roleHeight = 135
    role.setAngle(-30)
    await ready(role)
    expect([role.content?.scaleX, role.content?.angle, role.getSlot('shadow')?.visible]).toEqual([1, -30, true])
  })

  it('that was drawn upright stands so in its height, without a shadow, and keeps its side when it faces up or down', async () => {
    const role = borrow(RoleAniSkin, 'skin10101', 'db')
    role.roleHeight = 135
    // Converts a facing in degrees to the angle that setAngle() expects: 180 becomes -270, and 90
    // becomes -180.
    const face = (degrees: number) => role.setAngle(-(degrees + 90))
    face(180)
    await ready(role)
    expect([role.content?.scaleX, role.content?.scaleY, role.getSlot('shadow')?.visible]).toEqual([-0.5, 0.5, false])
    // The role starts on the negative side. 90 and 88 are too close to the vertical to turn it, 45
    // turns it, 270 is vertical again and keeps the new side, and 200 turns it back.
    const sides = [90, 88, 45, 270, 200].map((degrees) => {
      face(degrees)
      return Math.sign(role.content?.scaleX ?? 0)
    })
    expect([sides, role.content?.angle]).toEqual([[-1, -1, 1, 1, -1], 0])
  })

  it('uses a floating number again once it has ended, and disposes them all', () => {
    const made: (FuiComponent & { setData: ReturnType<typeof vi.fn> })[] = []
    // push() returns the new length, so the index less one is the component just made. The list
    // thus records every widget in order of creation.
    vi.spyOn(battleUi, 'createBattleUi').mockImplementation(() => made[made.push(Object.assign(new FuiComponent(), { setData: vi.fn() })) - 1])
    const role = borrow(RoleAniSkin, 'skin10101', 'db')
    role.showHpChange(-300)
    role.showScoreChange(20)
    // The second argument of setData is the callback for the end of the number. Calling it frees
    // the first widget, so 300 goes there while the score's widget is still in use.
    made[0].setData.mock.calls[0][1]()
    role.showHpChange(300)
    expect(made.map(({ setData }) => setData.mock.calls.map(([value]) => value))).toEqual([[-300, 300], [20]])
    // At disposal one widget is idle and the other still shows 300. Both have to be disposed.
    made[1].setData.mock.calls[0][1]()
    role.dispose()
    expect(made.map(({ isDisposed }) => isDisposed)).toEqual([true, true])
  })
})

it('a skeleton that is used again has lost the material of its last user', async () => {
  const skin = await ready(borrow(BoxAniSkin, 'box_item'))
  const plain = skin.materialVariant?.name
  skin.setMaterial('2dOcclusion')
  await client.tester.until(() => skin.materialVariant?.name !== plain)
  skin.free()
  // The pool hands out the same object, and its material must be the plain one at once, without
  // waiting for a load.
  const next = borrow(BoxAniSkin, 'box_item')
  expect([next === skin, next.materialVariant?.name]).toEqual([true, plain])
})

it('particles point away from the angle, move with their layer, and are complete when the last is gone', async () => {
  const sparks = holder().addChild(BattleParticleCom.createParticle('effect', 'sparks'))
  // Registered before the first wait, so the particles are freed even if an expectation fails.
  onTestFinished(() => sparks.free())
  await client.tester.until(() => !!sparks.particleSystem?.particleCount)
  sparks.rotationIsDir = true
  // With rotationIsDir the emission angle is 90 less than the angle set: -90 gives -180.
  sparks.setAngle(-90)
  expect(sparks.particleSystem).toMatchObject({ angle: -180, rotationIsDir: true, positionType: 'relative' })
  sparks.stopSystem()
  // Stopping only ends the emission. Particles that are still alive keep playComplete() false
  // until they have died.
  expect(sparks.playComplete()).toBe(false)
  await client.tester.until(() => sparks.playComplete())
})
