/*
 * Plays short scenes in a running battle and checks what ends up on the screen, in the sight state
 * or among the sent messages. The first three tests put a ghost near the hero and change one
 * condition after another; the last two look at coffers through a human and a ghost. Map and roles
 * keep their changes within a test unless a helper resets them, so the order of the steps matters.
 */
import { expect, it } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { ParclosesComp } from '#battle/comps/ParclosesComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntityType } from '#battle/define/EntityType'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { inTheOpen } from '#battle/link/testing'
import { BattleShaderInfo } from '#battle/model/BattleShaderInfo'
import { MathUtil } from '#common/MathUtil'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

/**
 * Undefined while the display has no content, so a missing picture also fails a check that expects
 * false.
 */
const isShown = (role: RoleEntity) => role.displayComp.content?.visible

it('the flashlight finds the ghost ahead and within range, until a wall comes between', async () => {
  const { battle, ghost, putGhost } = await inTheOpen()
  const reach = battle.hero.fanViewComp!.viewRange
  const seenAt = async (dx: number) => {
    await putGhost(dx)
    return isShown(ghost)
  }
  // The second and the last place are equally far away, one behind the hero and one ahead, so only
  // the direction differs. At -60 the ghost is behind too, but close. The awaits run from left to
  // right.
  expect([await seenAt(reach + 100), await seenAt(50 - reach), await seenAt(-60), await seenAt(reach - 50)]).toEqual([false, false, true, true])

  const { x, y } = battle.hero.positionComp
  // The wall begins 100 ahead of the hero and reaches 80 to either side, so it crosses the line to
  // the ghost. Removing it later shows that nothing else hid him.
  const door = new BattleShaderInfo(0, MathUtil.getPathAreaPoly({ x: x + 100, y: y - 80 }, { x: x + 120, y: y + 80 }).pointList)
  CombatApi.sceneProxy.addOccluder(door)
  expect(await seenAt(reach - 50)).toBe(false)
  CombatApi.sceneProxy.removeOccluder(door)
  expect(await seenAt(reach - 50)).toBe(true)
  await battle.leave()
})

it('grass and partitions hide a ghost who is in view, unless the viewer shares them or he is revealed', async () => {
  const { battle, ghost, putGhost } = await inTheOpen()
  const { sceneProxy, creator } = CombatApi
  await putGhost(200)
  const after = async (change: () => unknown) => {
    change()
    await battle.frames(2)
    return isShown(ghost)
  }
  const growGrass = ({ positionComp }: RoleEntity) => sceneProxy.grassarr.set([3], sceneProxy.tileAt(positionComp.sceneX, positionComp.sceneY))
  const enter = (role: RoleEntity, partition: string) => {
    if (!role.parclosesComp) role.addComponent(creator.getComp(ParclosesComp))
    role.parclosesComp!.parcloses = [partition]
  }
  // `isInView` stays true while grass hides the ghost, because sight and grass are separate flags.
  // He reappears once the hero's tile carries the same patch number, 3.
  expect([await after(() => growGrass(ghost)), ghost.viewVisibleComp.isInView, await after(() => growGrass(battle.hero))]).toEqual([false, true, true])
  // Each step builds on the last: the ghost's partition names first the hero's camp and then his
  // own, the hero enters his and leaves it again, and the reveal then shows the ghost although he
  // is still partitioned off.
  expect([
    await after(() => enter(ghost, `7_${battle.hero.camp}`)),
    await after(() => enter(ghost, `7_${ghost.camp}`)),
    await after(() => enter(battle.hero, `7_${battle.hero.camp}`)),
    await after(() => enter(battle.hero, 'null')),
    await after(() => ghost.visibleComp.addShowInScene(battle.userID, CombatDefine.SCENE_SHOW_BY_SERVER)),
  ]).toEqual([true, false, true, false, true])
  await battle.leave()
})

it('stealth, blindness and diving hide a ghost in the flashlight; a wader in the same water sees a diver', async () => {
  const { battle, ghost, putGhost } = await inTheOpen()
  const { hero } = battle
  const { watersArr } = CombatApi.sceneProxy
  const [STEALTH, BLIND, WADING, DIVING] = [13, 1011, 301, 302]
  await putGhost(200)
  const seenWith = async (ofHero: number | undefined, ofGhost: number | undefined, waterOfHero = 0, waterOfGhost = 0) => {
    for (const [{ statusComp, positionComp }, status, water] of [
      [hero, ofHero, waterOfHero],
      [ghost, ofGhost, waterOfGhost],
    ] as const) {
      // Statuses and water are set anew for both roles, with 0 for no water, so no case inherits
      // from the one before.
      statusComp.removeAllStatus()
      if (status) statusComp.addStatus(status)
      watersArr[CombatApi.sceneProxy.tileAt(positionComp.sceneX, positionComp.sceneY)] = water
    }
    await battle.frames(2)
    return isShown(ghost)
  }
  // The diver cases hold together only if `diveSeeType` is 1: a wader in water 2 sees the diver in
  // water 2, while a viewer on land or in water 5 does not.
  expect({
    plain: await seenWith(undefined, undefined),
    stealthy: await seenWith(undefined, STEALTH),
    byTheBlind: await seenWith(BLIND, undefined),
    diverFromLand: await seenWith(undefined, DIVING, 0, 2),
    diverFromSameWater: await seenWith(WADING, DIVING, 2, 2),
    diverFromOtherWater: await seenWith(WADING, DIVING, 5, 2),
    landFromBelow: await seenWith(DIVING, undefined, 2, 0),
  }).toEqual({
    plain: true,
    stealthy: false,
    byTheBlind: false,
    diverFromLand: false,
    diverFromSameWater: true,
    diverFromOtherWater: false,
    landFromBelow: false,
  })
  await battle.leave()
})

it('a human who has passed a coffer keeps it in view', async () => {
  const battle = await enterBattle({ as: 'human', quiet: true })
  // Copied as plain numbers, because the hero's position changes when he is placed elsewhere.
  const home = { x: battle.hero.positionComp.x, y: battle.hero.positionComp.y }
  const coffer = CombatApi.creator.getEntitysByType(EntityType.CofferBox).find(({ viewVisibleComp }) => !viewVisibleComp?.isInView)!
  await battle.place({ x: coffer.positionComp!.x, y: coffer.positionComp!.y + 50 })
  await battle.frames(10)
  await battle.place(home)
  expect([coffer.viewVisibleComp?.isInView, CombatApi.battleProxy.getCofferView(battle.userID, coffer.key)]).toEqual([true, true])
  // Several frames beside the coffer must lead to one message, not one per frame. Messages about
  // other coffers are filtered out.
  expect(battle.sent('recordColor').filter(({ boxId }) => String(boxId) === coffer.key)).toHaveLength(1)
  await battle.leave()
})

it('a ghost sees every coffer without finding it, as far as the screen reaches', async () => {
  const battle = await enterBattle({ as: 'ghost', quiet: true })
  const coffers = CombatApi.creator.getEntitysByType(EntityType.CofferBox)
  await battle.place({ x: coffers[0].positionComp!.x, y: coffers[0].positionComp!.y + 50 })
  await battle.frames(10)
  // All five count as in view although the ghost was placed beside only one of them.
  expect(coffers.map(({ viewVisibleComp }) => viewVisibleComp?.isInView)).toEqual([true, true, true, true, true])
  expect([coffers[0].displayComp?.content?.visible, battle.sent('recordColor')]).toEqual([true, []])

  // Beyond the screen's side, unless the view is zoomed out.
  CombatApi.viewEntity!.positionComp!.x = coffers[0].positionComp!.x + 900
  const seenAtZoom = async (zoom: number) => {
    SceneViewPortMgr.inst.setScale(zoom, 'test')
    await battle.frames(2)
    return coffers[0].displayComp?.content?.visible
  }
  // Dividing by 0.69 makes the screen radius about 1.45 times as large, enough to take in a coffer
  // 900 away.
  expect([await seenAtZoom(1), await seenAtZoom(0.69)]).toEqual([false, true])
  SceneViewPortMgr.inst.removeScale('test')
  await battle.leave()
})
