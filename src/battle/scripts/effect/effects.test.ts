import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { allCoffers } from '#battle/context/player'
import { MoveState } from '#battle/define/BattleEnums'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { CoreEntity, EffectEntity } from '#battle/ecs/CoreEntity'
import { ghostOf } from '#battle/link/testing'
import { skeletonOf } from '#battle/scripts/pointing'
import { attach, BURST, effectsOf, HALO, makeEffect, slices } from '#battle/scripts/testing'
import { MainNotes } from '#common/define/MainNotes'

/** On the square, with the rim of the round well some 220 to the right. */
const SQUARE = { x: 1200, y: 1490 }

let battle: TestBattle

beforeEach(async () => {
  battle = await enterBattle({ quiet: true })
  await battle.place(SQUARE)
}, 60_000)
afterEach(() => battle.leave(), 60_000)

function scripted(name: string, param: unknown, record: object = {}, source: CoreEntity = battle.hero): EffectEntity {
  const effect = makeEffect(HALO, { source })
  attach(effect, name, param, { source, ...record })
  return effect
}

const placeOf = ({ positionComp }: CoreEntity) => [positionComp?.sceneX, positionComp?.sceneY]

function alphasOver(count: number, effect: EffectEntity): number[] {
  return Array.from({ length: count }, () => {
    slices()
    return effect.displayComp.alphaInt.value
  })
}

it('flies throws, shots and souls to their ends', async () => {
  const { hero } = battle
  const thrown = (speed: number, posX: number, heroUid = hero.key) => scripted('effect_1001', { speed }, { data: { heroUid }, posX, posY: SQUARE.y })
  const [slow, fast, ...pointless] = [thrown(300, 1300), thrown(1100, 1255), thrown(300, SQUARE.x), thrown(300, 1300, 'nobody')]
  slices()
  expect(slow.positionComp.x).toBeCloseTo(1210.2)
  expect(pointless.map(({ isAlive }) => isAlive)).toEqual([false, false])
  slices(2)
  expect([slow.isAlive, fast.isAlive]).toEqual([true, false])

  const shot = (obstacle: number, direction: object) =>
    scripted('effect_1002', { speed: 1000, obstacle, obstacleEffectId: BURST }, { posX: 1200, posY: 1490, ...direction })
  const [up, through, stopped] = [shot(0, { angle: 0 }), shot(0, { clientData: { radian: 0 } }), shot(1, { radian: 0 })]
  slices(10)
  expect([placeOf(up), placeOf(through), stopped.isAlive]).toEqual([[1200, 1150], [1540, 1490], false])
  expect(up.displayComp.angle).toBeCloseTo(0, 0)
  expect(effectsOf(BURST).map(({ positionComp }) => positionComp.x)).toEqual([1438])

  const soul = () => scripted('effect_1014', { speed: 1, statusId: 2012, effect_id: 20_104 }, { posHeroUid: ghostOf(battle).key })
  const arriving = soul()
  slices(12)
  expect([arriving.isAlive, effectsOf(20_104).length]).toEqual([false, 1])
  const late = soul()
  slices()
  ghostOf(battle).statusComp.removeStatus(2012)
  slices()
  expect([late.isAlive, effectsOf(20_104).length]).toEqual([false, 1])
})

it('flies an escaped spirit to the nearest door, and lets go of its place when it is removed early', async () => {
  const [door] = CombatApi.creator.getEntitysBysubType(EntitySubType.EscapeDoor).filter(({ positionComp }) => positionComp!.y < 1000)
  const ghost = ghostOf(battle)
  const [spirit, cut] = [1, 2].map(() => makeEffect(6014, { source: ghost, posY: 900 }))
  await battle.wait(100)
  const place = cut.positionComp
  CombatApi.creator.removeEntity(cut)
  await battle.until(() => effectsOf(6013).length > 0, 1000)
  expect([placeOf(spirit), ghost.visibleComp.visible, effectsOf(6013).length]).toEqual([placeOf(door), false, 1])
  expect(place.sceneY).not.toBe(door.positionComp?.sceneY)
})

it('fades traps by nearness, and trails by movement', () => {
  const { hero } = battle
  const trapParam = { selfCamp: 1, alpha: 0.25, radius: 100 }
  const trap = scripted('effect_1013', trapParam, {}, ghostOf(battle))
  hero.roleMoveComp.collisionRadius = 20
  trap.positionComp.moveTo(SQUARE.x + 119, SQUARE.y)
  expect(alphasOver(5, trap)).toEqual([0.25, 0.5, 0.75, 1, 1])
  trap.positionComp.x++
  expect(alphasOver(5, trap)).toEqual([0.75, 0.5, 0.25, 0, 0])
  expect(alphasOver(1, scripted('effect_1013', trapParam))).toEqual([1])

  hero.positionComp.needFoot = true
  const trails = [1, 2].map(() => scripted('effect_1017', { speed: 0.5 }))
  expect([...alphasOver(2, trails[0]), hero.positionComp.needFoot]).toEqual([0.5, 0, false])
  hero.roleMoveComp.moveState = MoveState.Moving
  expect(alphasOver(3, trails[0])).toEqual([0.5, 1, 1])
  for (const trail of trails) CombatApi.creator.removeEntity(trail)
  expect(hero.positionComp.needFoot).toBe(true)
})

it('leads to a coffer of the colour, and hides while the hero is at it', async () => {
  const coffers = allCoffers()
  const wanted = coffers.at(-1)!
  const { x, y } = wanted.positionComp!
  coffers[0].guideUid = wanted.boxComp!.color
  const pointer = makeEffect(48, { source: battle.hero, force: 'CofferBox', color: wanted.boxComp!.color })
  await battle.until(() => !!skeletonOf(pointer))
  await battle.frames(2)
  const { facing } = pointer.displayComp
  expect(Math.cos(facing - Math.atan2(y - SQUARE.y, x - SQUARE.x))).toBeCloseTo(1, 4)
  await battle.place({ x: x + 30, y })
  expect(pointer.displayComp.alpha).toBe(0)
  await battle.place(SQUARE)
  expect(pointer.displayComp.alpha).toBe(1)
})

it('turns the needle to the nearest box unless one is near, and shows hints from arrival to leaving', async () => {
  const arrow = makeEffect(803, { source: battle.hero })
  await battle.until(() => !!skeletonOf(arrow))
  const bone = skeletonOf(arrow)!.armature!.getBone('knowBone')!
  const box = CombatApi.creator.getEntitysByType(EntityType.KeyBox)[0].positionComp!
  arrow.positionComp.moveTo(box.x - 120, box.y)
  expect([...alphasOver(1, arrow), bone.origin.rotation]).toEqual([1, -4.71])
  arrow.positionComp.x++
  expect(alphasOver(1, arrow)).toEqual([0])
  CombatApi.creator.removeEntity(arrow)
  expect(bone.origin.rotation).toBe(0)

  const guide = scripted('effect_2001', null, { force: battle.hero.key, distance: 10_000, ui: { name: 'hint' } })
  const told = vi.spyOn(CombatApi.facade, 'sendNotification').mockImplementation(() => {})
  const alphas = [101, 100, 100, 101].flatMap((dx) => {
    guide.positionComp.x = SQUARE.x + dx
    return alphasOver(1, guide)
  })
  const notes = told.mock.calls.map(([name]) => name)
  told.mockRestore()
  expect([alphas, notes]).toEqual([
    [1, 0, 0, 1],
    [MainNotes.GUIDE_CREATE_GUI, MainNotes.GUIDE_REMOVE_GUI],
  ])
})

it('circles the source towards a coffer that is being opened, and leaves with the opening', async () => {
  const [boxEntity] = allCoffers()
  const box = boxEntity.boxComp!
  box.addOpenUserID('somebody')
  const pointer = makeEffect(66, { source: battle.hero, boxEntity })
  await battle.until(() => !!skeletonOf(pointer))
  const skin = skeletonOf(pointer)!
  const at = (distance: number) => {
    boxEntity.positionComp!.moveTo(SQUARE.x + distance, SQUARE.y)
    slices()
    return [pointer.followComp!.disX, skin.curretnAnimationName]
  }
  expect([1000, 300, 400].map(at)).toEqual([
    [240, '1start'],
    [150, '1end'],
    [200, '1start'],
  ])
  expect(skin.getSlot('opened1')?.displayIndex).toBe(box.color - 1)
  await battle.until(() => skin.curretnAnimationName === '1loop', 2000)
  box.removeOpenUserID('somebody')
  expect(at(400)).toEqual([200, '1end'])
  await battle.until(() => effectsOf(66).length === 0, 2000)
})

it('greets a box once, and takes its marker away when it is first tried', async () => {
  const box = CombatApi.creator.getEntitysByType(EntityType.ItemBox)[0]
  const of = (id: number) => effectsOf(id).filter(({ effectComp }) => effectComp?.source === box).length
  await battle.place({ x: box.positionComp!.x, y: box.positionComp!.y + 20 })
  await battle.frames(3)
  expect([of(10), of(7)]).toEqual([1, 1])
  box.boxComp!.addOpenUserID('somebody')
  slices()
  expect([of(10), of(7)]).toEqual([1, 0])
})
