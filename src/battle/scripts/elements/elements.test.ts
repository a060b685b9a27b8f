import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { SceneElementDropType } from '#battle/define/BattleEnums'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { EffectEntity, EntityWith } from '#battle/ecs/CoreEntity'
import { othersOf, shownEffects } from '#battle/link/testing'
import { OwnSound, volumeAt } from '#battle/scripts/OwnSound'
import { attach, slices } from '#battle/scripts/testing'
import { rowLike } from '#battle/world/testing'
import { passedTime } from '#common/BattleTime'
import { SoundEnum } from '#common/define/SoundEnum'
import { GlobalValue } from '#common/GlobalValue'
import { AudioItem } from '#services/sound/AudioItem'
import { SoundMgr } from '#services/sound/SoundMgr'
import { MusicConfig } from '#tables/readers/MusicConfig'
import { SceneElementConfig } from '#tables/readers/SceneElementConfig'

let battle: TestBattle
const element = (id: number) => CombatApi.creator.getEntityList().find((entity) => entity.id === id) as EffectEntity & EntityWith<'sceneElementComp'>
const placeOf = ({ positionComp: { x, y } }: EffectEntity) => ({ x, y })
const effectsAmong = (...ids: number[]) => shownEffects().filter((id) => ids.includes(id))

beforeAll(async () => {
  battle = await enterBattle({ quiet: true })
})
afterEach(() => vi.restoreAllMocks())
afterAll(() => battle.leave())

it('a sound is loud in the nearer half of its range, and then fades', () => {
  expect([0, 300, 450, 600].map((distance) => volumeAt(distance, 600))).toEqual([1, 1, 0.5, 0])
})

it('a fish flees from a hero, and keeps to the water', async () => {
  const fish = element(13)
  await battle.place(placeOf(fish))
  for (let i = 0; i < 12; i++) {
    await battle.wait(200)
    expect(CombatApi.sceneProxy.isInWaters(fish.positionComp.sceneX, fish.positionComp.sceneY)).not.toBe(0)
  }
  expect(CombatMath.getDistance(fish.positionComp, battle.hero.positionComp)).toBeGreaterThan(150 ** 2)
})

it('the bridge creaks once for each step onto it', async () => {
  const played = vi.spyOn(SoundMgr.instance, 'playEffect')
  await battle.place(placeOf(element(31)))
  await battle.wait(2000)
  expect(played.mock.calls.filter(([id]) => id === 5204)).toHaveLength(1)
})

it('a rat runs its path and goes; a frog tells the server only when the player has startled it', async () => {
  const rat = element(21)
  await battle.place({ x: rat.positionComp.x, y: rat.positionComp.y - 100 })
  await battle.wait(3100)
  expect([840, 440]).toContain(rat.positionComp.x)
  expect(rat.displayComp.alpha).toBeLessThan(1)

  await battle.place(placeOf(element(24)), othersOf(battle)[0].ownerBattleUserId)
  await battle.place(placeOf(element(25)))
  await battle.until(() => !element(21) && !element(25), 3000)
  expect(battle.sent('touchSceneElement').filter(({ id }) => id !== 23)).toEqual([{ id: 25 }])
})

it('a candle keeps its colour until it goes out, and the coffin glows by a green one until it opens', async () => {
  const [candle, coffin] = [element(44), element(45)]
  const seen = []
  for (const status of [0, 2, 1, 0, 1, 0, 2]) {
    candle.sceneElementComp.status = status
    await battle.frames(1)
    seen.push(effectsAmong(4441, 4442, 4451).sort().join())
  }
  expect(seen).toEqual(['', '4441,4451', '4441,4451', '', '4442', '', '4441,4451'])
  Object.assign(coffin.sceneElementComp, { status: 1, dropData: { dropType: SceneElementDropType.monster } })
  await battle.frames(1)
  expect([effectsAmong(4451), coffin.displayComp.content.curretnAnimationName]).toEqual([[], 'open1'])
})

it('an element is drawn on the layer and at the angle that its row gives', async () => {
  const [high, plain] = [{ layer: SceneDefine.PLAYER_FORNT_LAYER, angle: 90 }, null].map((param, i) => {
    const row = rowLike(SceneElementConfig.inst, 1, { clientScripts: param && [{ name: 'sceneElement_0001', param }] })
    return CombatApi.creator.createSceneElement(row, { uid: 9100 + i, pos: battle.seat.hero.pos })!
  })
  await battle.wait(1500)
  expect([high.displayComp.angle, high.displayComp.content.parent === plain.displayComp.content.parent]).toEqual([90, false])
  for (const { key } of [high, plain]) CombatApi.creator.removeEntityByGroup(key)
})

it('a lit lamp flickers', async () => {
  const lamp = element(1)
  lamp.sceneElementComp.status = 1
  await battle.until(() => lamp.pointViewComp!.intensityScale < 1, 6000)
  expect(lamp.pointViewComp!.intensityScale).toBeGreaterThanOrEqual(0.8)
})

it('bats leave through their door', async () => {
  const door = CombatApi.creator.getEntityList().find(({ doorComp }) => doorComp?.angle === 90)!
  const pos = { x: door.positionComp!.x + 50, y: door.positionComp!.y }
  const row = rowLike(SceneElementConfig.inst, 21, { clientScripts: [{ name: 'sceneElement_3003', param: { flyDistance: 400, flyTime: 1.2 } }] })
  const bats = CombatApi.creator.createSceneElement(row, { uid: 9001, pos })!
  Object.assign(bats.sceneElementComp!, { batFly: 1, inDoorKey: door.key })
  await battle.wait(600)
  expect(bats.displayComp.angle).toBe(-90)
  expect(pos.x - bats.positionComp.x).toBeCloseTo(200, -1.7)
  await battle.wait(700)
  expect(CombatApi.creator.getEntity(bats.key)).toBeUndefined()
})

it('the escape door shows its phases only to the last human', async () => {
  const state = element(46).sceneElementComp
  const after = async (change: Partial<typeof state>) => {
    Object.assign(state, change)
    await battle.frames(2)
    return effectsAmong(4461, 4462, 4463, 6014)
  }
  expect(await after({ playActivate: 1 })).toEqual([])
  vi.spyOn(CombatApi.battleProxy, 'getAliveHumNum').mockReturnValue(1)
  expect(await after({ status: 1 })).toEqual([4461, 4462])
  expect(await after({ handleUserID: battle.userID })).toContain(4463)
  expect(await after({ handleUserID: null })).not.toContain(4463)
  expect(await after({ handleUserID: battle.userID, handleOver: 1 })).toEqual(expect.arrayContaining([4463, 6014]))
})

it('water is heard by its distance, and the air is tinted by the distance of the coffin', () => {
  const { positionComp: ear } = battle.hero
  const home = { x: ear.x, y: ear.y }
  const standBy = (id: number, distance: number) => {
    ear.moveTo(element(id).positionComp.x, element(id).positionComp.y - distance)
    slices()
  }
  const { musicId } = element(11).sceneElementComp.typeData.clientScripts![0].param as { musicId: number }
  const volumes = vi.spyOn(AudioItem.prototype, 'setVolume')
  const tints = vi.spyOn(CombatApi.airLayer!, 'updateflow')
  for (const share of [2, 0.4, 0.75]) standBy(11, share * MusicConfig.inst.getTypeData(musicId)!.soundRange)
  expect(volumes.mock.calls.flat()).toEqual([1, expect.closeTo(0.5, 1)])
  standBy(45, 170)
  expect(tints).toHaveBeenLastCalledWith(170, 260, 80)
  ear.moveTo(home.x, home.y)
})

it('an animation changes with the age of its element', () => {
  const chime = element(32)
  const atAge = (ms: number) => {
    chime.sceneElementComp.createTime = passedTime() - ms
    slices()
    return chime.displayComp.content.curretnAnimationName
  }
  expect([120_000, 120_001].map(atAge)).toEqual(['idle', 'play'])
})

it('a critter that naps sets off by itself, and rests on its way', () => {
  const critter = CombatApi.creator.createSceneElement(31, { uid: 9002, pos: { x: 0, y: 0 } })!
  attach(
    critter,
    'sceneElement_1002',
    { distance: 0, time: 8, sleepTime: [2, 2], sleepRandom: [3, 3] },
    {
      td: {
        misc: [
          [
            { x: 400, y: 0 },
            { x: 800, y: 0 },
          ],
        ],
      },
    },
  )
  const way = Array.from({ length: 12 }, () => {
    slices(1, 1000)
    return critter.positionComp.sceneX
  })
  expect(way).toEqual([0, 0, 0, 0, 0, 100, 200, 200, 200, 200, 300, 400])
  CombatApi.creator.removeEntity(critter)
})

it('a sound of scripts is silent behind the results', () => {
  const bell = new OwnSound(SoundEnum.Lingdan)
  bell.keep()
  expect(bell.isPlaying).toBe(true)
  bell.stop()
  GlobalValue.isInSettlement = true
  bell.keep()
  GlobalValue.isInSettlement = false
  expect(bell.isPlaying).toBe(false)
})
