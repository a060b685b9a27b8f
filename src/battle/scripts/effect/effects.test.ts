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
import type { BattleParticleCom } from '#battle/skins/BattleParticleCom'
import { EffectSystem } from '#battle/world/systems/EffectSystem'
import { rowLike } from '#battle/world/testing'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { SoundMgr } from '#services/sound/SoundMgr'
import { EffectConfig } from '#tables/readers/EffectConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'

/** A place on the square, with the rim of the round well some 220 to the right. */
const SQUARE = { x: 1200, y: 1490 }
/** A sound with a range. */
const CHIME = 5205

let battle: TestBattle

beforeEach(async () => {
  battle = await enterBattle({ quiet: true })
  await battle.place(SQUARE)
})
afterEach(() => {
  vi.restoreAllMocks()
  return battle.leave()
})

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

it('shows no arrow to a coffer nearby, also when its row takes over the alpha of its source', async () => {
  const [boxEntity] = allCoffers()
  boxEntity.boxComp!.addOpenUserID('somebody')
  boxEntity.positionComp!.moveTo(SQUARE.x + 300, SQUARE.y)
  const pointer = makeEffect(rowLike(EffectConfig.inst, 66, { misc: { follow_angle: 0 } }), { source: battle.hero, boxEntity })
  await battle.until(() => !!skeletonOf(pointer))
  await battle.frames(4)
  const { content } = pointer.displayComp
  expect(content.visible && content.alpha > 0).toBe(false)
})

it('marks what others have placed, for each viewer by himself, and a box only when the game has begun', () => {
  const ghost = ghostOf(battle)
  scripted('effect_2003', { effect_id: BURST }, {}, ghost)
  const isMarked = (viewer: CoreEntity) => {
    CombatApi.viewEntity = viewer
    CombatApi.creator.reviewEffects()
    return effectsOf(BURST).map(({ effectComp }) => !effectComp?.isForOthers)
  }
  expect([battle.hero, ghost, battle.hero].map(isMarked)).toEqual([[true], [false], [true]])

  GlobalValue.gameStart = false
  scripted('effect_2007', { effect_id: 7 })
  const marks = () => effectsOf(7).filter(({ effectComp }) => effectComp?.source?.effectComp?.typeData.id === HALO).length
  slices()
  expect(marks()).toBe(0)
  GlobalValue.gameStart = true
  slices(2)
  expect(marks()).toBe(1)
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

it('winds the middle of a one-piece pointer back while the opening lasts, and closes it near the coffer', async () => {
  const [boxEntity] = allCoffers()
  const pointer = makeEffect(66, { source: battle.hero })
  await battle.until(() => !!skeletonOf(pointer))
  // The sample has no skeleton of this kind.
  const skin = skeletonOf(pointer)!
  const state = { currentTime: 0 }
  vi.spyOn(skin, 'play').mockReturnValue(state as never)
  vi.spyOn(skin, 'animationState', 'get').mockReturnValue(state as never)
  vi.spyOn(skin, 'currentTime').mockImplementation(() => Math.round(state.currentTime * 1000))
  vi.spyOn(skin, 'getTotalTime').mockReturnValue(1200)
  const isComplete = vi.spyOn(skin, 'playComplete').mockReturnValue(false)
  const at = (distance: number, ms: number) => {
    boxEntity.positionComp!.moveTo(SQUARE.x + distance, SQUARE.y)
    state.currentTime = ms / 1000
    slices()
    return [pointer.followComp!.disX, skin.currentTime(), pointer.displayComp.alphaInt.value]
  }
  boxEntity.boxComp!.addOpenUserID('somebody')
  attach(pointer, 'effect_1020', null, { boxEntity })
  expect([at(1000, 500), at(1000, 840), at(100, 400), at(100, 1150), at(1000, 1200)]).toEqual([
    [240, 500, 1],
    [240, 330, 1],
    [50, 830, 1],
    [50, 1150, 0],
    [240, 0, 1],
  ])
  // A row that plays once ends with its animation, but not before the opening does.
  const effect = pointer.effectComp!
  effect.typeData = Object.create(effect.typeData, { loop: { value: 1 } })
  isComplete.mockReturnValue(true)
  CombatApi.creator.getSystem(EffectSystem)!.update(34, 0, 34)
  expect(pointer.isAlive).toBe(true)
  isComplete.mockReturnValue(false)
  boxEntity.boxComp!.removeOpenUserID('somebody')
  expect(at(1000, 400)).toEqual([240, 830, 1])
  at(1000, 1150)
  expect(pointer.scriptComp!.hasScript('effect_1020')).toBe(false)
})

it('stirs leaves by the pace in grass, and turns an offset with the display', async () => {
  const { hero } = battle
  const [leaves, sparks] = [1022, 10_411].map((id) => makeEffect(id, { source: hero }))
  const emitterOf = ({ displayComp }: EffectEntity) => (displayComp.content as BattleParticleCom).particleSystem
  await battle.until(() => !!emitterOf(leaves)?.custom && !!emitterOf(sparks)?.custom, 2000)
  const grass = vi.spyOn(CombatApi.sceneProxy, 'isInGrass')
  const rate = (patch: number, state: MoveState) => {
    grass.mockReturnValue(patch)
    Object.assign(hero.roleMoveComp, { moveState: state, isRunning: state === MoveState.Running })
    slices()
    return emitterOf(leaves)?.emissionRate
  }
  expect([rate(1, MoveState.Moving), rate(1, MoveState.Running), rate(0, MoveState.Running), rate(1, MoveState.Stop)]).toEqual([3, 6, 0, 0])

  // The effect trails behind the role, who looks to the right.
  hero.displayComp.mustAngle = -90
  await battle.frames(3)
  expect(placeOf(sparks)).toEqual([SQUARE.x - 12, SQUARE.y])
})

it('lets particles fly along their effect', async () => {
  const sparks = makeEffect(rowLike(EffectConfig.inst, 10_411, { scripts: null }), { source: battle.hero, angle: 30 })
  const emitter = (sparks.displayComp.content as BattleParticleCom).particleSystem!
  await battle.until(() => !!emitter.asset, 2000)
  await battle.frames(3)
  expect([emitter.custom, emitter.angle]).toEqual([true, sparks.displayComp.angle - 90])
})

it('ends or hides an effect with the state of its role', () => {
  const { hero } = battle
  const ghost = ghostOf(battle)
  ghost.statusComp.addStatus(805)
  const bound = scripted('effect_1015', { statusId: 805 }, {}, ghost)
  const [secret, open] = [0, 1].map((camp) => scripted('effect_1016', { statusId: 805, camp }, {}, ghost))
  const isShown = ({ visibleComp }: EffectEntity) => visibleComp.visibleBool.value
  slices()
  expect([bound.isAlive, isShown(secret), isShown(open)]).toEqual([true, false, true])
  ghost.statusComp.removeStatus(805)
  slices()
  ghost.statusComp.addStatus(805)
  slices()
  expect([bound.isAlive, isShown(secret)]).toEqual([false, true])

  const grass = vi.spyOn(CombatApi.sceneProxy, 'isInGrass')
  const stays = (ownerKey: string, patch: number) => {
    ghost.attributeComp.onwerHeroUid = ownerKey
    grass.mockReturnValue(patch)
    const effect = scripted('effect_1010', null, {}, ghost)
    slices()
    return effect.isAlive
  }
  expect([stays(hero.key, 0), stays(hero.key, 1), stays('', 0)]).toEqual([true, false, false])
})

it('chimes once, well inside the range of the sound and only while the game runs', () => {
  const played = vi.spyOn(SoundMgr.instance, 'playEffect').mockReturnValue(undefined)
  const reach = MusicConfig.inst.getTypeData(CHIME)!.soundRange - 50
  const chime = scripted('effect_1019', { musicId: CHIME })
  const playsAt = (distance: number, isRunning = true) => {
    GlobalValue.gameStart = isRunning
    chime.positionComp.x = SQUARE.x + distance
    slices()
    return played.mock.calls.filter(([id]) => id === CHIME).length
  }
  expect([playsAt(0, false), playsAt(reach), playsAt(reach - 1), playsAt(0)]).toEqual([0, 0, 1, 1])
})

it('fades an echo near its role, and at once while the skill cools down', () => {
  const [skill] = battle.hero.skillComp.skillDic.values()
  const isCd = vi.spyOn(skill, 'isCd', 'get').mockReturnValue(false)
  const echo = scripted('effect_2002', { skillId: skill.skillId, distance: 10_000 })
  echo.positionComp.x = SQUARE.x + 100
  skill.backTime = 8000
  const fading = alphasOver(60, echo)
  expect(battle.hero.positionComp.trailMs).toBe(8000)
  expect([fading[0], fading[59]]).toEqual([0.98, 0.01])
  echo.positionComp.x++
  expect(alphasOver(60, echo).at(-1)).toBe(1)
  isCd.mockReturnValue(true)
  expect([...alphasOver(1, echo), battle.hero.positionComp.needMoveData]).toEqual([0.01, false])
})

it('shows the way to a coffer, and that the key fits, only with a key of its colour', async () => {
  const [coffer] = allCoffers()
  const box = coffer.boxComp!
  const hasKey = vi.spyOn(CombatApi.battleProxy.getMyRoleInfo()!, 'hasKeyColor').mockReturnValue(false)
  const arrow = makeEffect(47, { source: battle.hero })
  const shown = async (distance: number) => {
    await battle.place({ x: coffer.positionComp!.x, y: coffer.positionComp!.y + distance })
    return [arrow.displayComp.alphaInt.value, !!CombatApi.creator.getEntity(box.canOpenCofferTipEffectKey)]
  }
  expect(await shown(130)).toEqual([0, false])
  hasKey.mockImplementation((color) => color === box.color)
  expect(await shown(130)).toEqual([1, true])
  expect(await shown(100)).toEqual([0, true])
  box.openCount = 3
  expect(await shown(130)).toEqual([0, false])
})

it('shows a strike on the role or where the thing was, which may go with it', () => {
  const thing = makeEffect(HALO, { source: ghostOf(battle) })
  const strike = (param: object) => attach(battle.hero, 'effectItem_1001', { effect_id: BURST, ...param }, { effectUid: thing.key, targetUid: battle.hero.key })
  // The row raises the burst by 50.
  const places = [battle.hero, thing].map(({ positionComp }) => [positionComp.sceneX, positionComp.sceneY - 50])
  strike({ isUser: 1 })
  strike({ remove: 1 })
  strike({})
  expect([effectsOf(BURST).map(placeOf), thing.isAlive]).toEqual([places, false])
})
