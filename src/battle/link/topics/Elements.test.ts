import { expect, it, vi } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { playSound } from '#battle/context/sounds'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType } from '#battle/define/EntityType'
import { GongStationType } from '#battle/define/GongStationType'
import type { EntityWith } from '#battle/ecs/CoreEntity'
import { ghostOf, othersOf, play, shownEffects, stampIn, watchHud, watchNotification, watchToasts } from '#battle/link/testing'
import { rowLike } from '#battle/world/testing'
import { GongStationLight, PrayEventId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import type { Reply } from '#net/reply'
import { MusicConfig } from '#tables/readers/MusicConfig'

function elementOf(subType: EntitySubType): EntityWith<'sceneElementComp' | 'positionComp'> {
  return CombatApi.creator.getEntitysBysubType(subType)[0] as EntityWith<'sceneElementComp' | 'positionComp'>
}

it("opens the altar's offer only when the server has accepted", async () => {
  const battle = await enterBattle({ quiet: true })
  const [offers, toasts] = [watchNotification(CombatDefine.EVT_OPEN_GONG_STATION), watchToasts()]
  const replies: Reply[] = [{ code: 200, errMsg: '网络异常' }, { code: 1 }, { code: 2, errMsg: '4000' }, { code: 0 }]
  for (const reply of replies) {
    vi.spyOn(CombatApi.link, 'RequestSyncFrame').mockImplementationOnce((_route, _msg, answered) => answered?.(reply))
    CombatApi.link.elements.openGongStation(elementOf(EntitySubType.GongStation))
  }
  const { UnableSacrifice, SacrificeEvent } = GongStationType
  expect(offers).toMatchObject([{ type: UnableSacrifice }, { type: UnableSacrifice, data: { time: 4000 } }, { type: SacrificeEvent }])
  // Somebody else was faster: the reply's text is the time that is left.
  const refused = vi.fn()
  vi.spyOn(CombatApi.link, 'RequestSyncFrame').mockImplementationOnce((_route, _msg, answered) => answered?.({ code: 2, errMsg: '29034' }))
  CombatApi.link.elements.pray(elementOf(EntitySubType.GongStation), 7, refused)
  expect([toasts, refused.mock.calls.length]).toEqual([['网络异常', '刚才有人点过蜡烛'], 1])
  await battle.leave()
})

it('lights the altar for everybody, opens its panel for the one who has offered, and marks an encounter until its result', async () => {
  const battle = await enterBattle({ quiet: true })
  const { key: uid, sceneElementComp: altar } = elementOf(EntitySubType.GongStation)
  const [blessings, encounters] = [watchNotification(CombatDefine.EVT_GONG_STATION_ADD_BUFF), watchNotification(CombatDefine.EVT_GONG_STATION_GHOST_BOY)]
  await play(battle, 'BATTLE_BRO_GONG_STATION_EVENT', { uid, userID: othersOf(battle)[0].ownerBattleUserId, eventId: PrayEventId.addBuff })
  expect([altar.light, blessings, shownEffects().includes(76)]).toEqual([GongStationLight.green, [], false])

  const meeting = { uid, userID: battle.userID, eventId: PrayEventId.ghostBoy }
  await play(battle, 'BATTLE_BRO_GONG_STATION_EVENT', { ...meeting, eventData: { eventDialogueBeginTime: stampIn(0), eventDialogueEndTime: stampIn(9000) } })
  expect([altar.light, encounters, shownEffects().includes(76)]).toMatchObject([GongStationLight.red, [{ remainTime: 9000 }], true])
  const made = vi.spyOn(CombatApi.creator, 'createEffect')
  await play(battle, 'BATTLE_BRO_GONG_STATION_EVENT_RESULT', meeting)
  const boy = made.mock.results[0].value.key
  const left = () => [`openGongStation${battle.hero.key}`, boy].filter((key) => CombatApi.creator.getEntity(key))
  expect(left()).toContain(boy)
  await battle.until(() => left().length === 0, 4000)
  await battle.leave()
})

it('silences a generator for good when nobody turns it any more', async () => {
  const battle = await enterBattle({ quiet: true })
  const { key: uid, positionComp: at, sceneElementComp: generator } = elementOf(EntitySubType.ElectricGenerator)
  const startSound = rowLike(MusicConfig.inst, SoundEnum.Scene_Wind, { isDynamic: true, loopNum: 0, soundRange: 300 })
  generator.typeData = Object.create(generator.typeData, { startSound: { value: startSound } })
  const turning = { uid, userID: othersOf(battle)[0].ownerBattleUserId, handleStartTime: stampIn(0), handleEndTime: stampIn(3000) }
  await battle.place({ x: at.sceneX, y: at.sceneY + 60 })
  await play(battle, 'BATTLE_BRO_SCENE_ELEMENT_START_HANDLE', turning)
  const sound = generator.startAudio!
  await battle.until(() => sound.getState() === 'playing', 2000)
  await play(battle, 'BATTLE_BRO_SCENE_ELEMENT_FINISH_HANDLE', turning)
  for (const distance of [1000, 60]) await battle.place({ x: at.sceneX, y: at.sceneY + distance })
  expect(sound.getState()).not.toBe('playing')
  await battle.leave()
})

it('switches the generator and its lamps on the server, with the bar of the direction', async () => {
  const battle = await enterBattle({ quiet: true })
  const generator = elementOf(EntitySubType.ElectricGenerator)
  const lamp = elementOf(EntitySubType.Lamp)
  const [calls, toasts] = [watchHud('HUD_PROGRESS_BAR'), watchToasts()]
  const wasOn = generator.sceneElementComp.status === 1
  CombatApi.link.elements.sceneHandle(generator)
  await battle.place({ x: generator.positionComp.x, y: generator.positionComp.y + 60 })
  for (let i = 0; i < 2; i++) {
    await battle.frames(2)
    CombatApi.link.elements.sceneHandle(generator)
    await battle.wait(3300)
    expect(lamp.pointViewComp?.enable).toBe(generator.sceneElementComp.status === 1)
  }
  const looks = wasOn ? [7, 6] : [6, 7]
  expect(calls('setData')).toMatchObject(looks.flatMap((type) => [[{ type }], [{ isRemove: 1 }]]))
  expect(toasts).toHaveLength(3)
  await battle.leave()
})

it('silences only the generator whose handling has ended', async () => {
  const battle = await enterBattle({ quiet: true })
  const generator = elementOf(EntitySubType.ElectricGenerator)
  const { sceneElementComp: state } = generator
  await battle.place({ x: generator.positionComp.x, y: generator.positionComp.y + 60 })
  CombatApi.link.elements.playstartAudio(state, generator)
  const another = playSound(state.typeData.startSound!, { ignoreDistance: true })
  expect(state.startAudio?.getStopFlag()).toBe(false)
  state.audioDispose()
  expect(another?.getStopFlag()).toBe(false)
  await battle.leave()
})

it("tells the opener's camp what the coffin's candle looks like", async () => {
  const battle = await enterBattle({ quiet: true })
  const calls = watchHud('HUD_NOTICE_UI')
  await play(battle, 'BATTLE_BRO_SCENE_ELEMENT_UPDATE', { uid: elementOf(EntitySubType.LaZu).key, status: 2 })
  for (const { ownerBattleUserId: userID } of [ghostOf(battle), othersOf(battle)[0]]) {
    const uid = elementOf(EntitySubType.GuanCai).key
    await play(battle, 'BATTLE_BRO_SCENE_ELEMENT_START_HANDLE', { uid, userID, handleStartTime: stampIn(0), handleEndTime: stampIn(3000) })
  }
  expect(calls('addBarrageNotice')).toMatchObject([[{ desc: '蜡烛泛绿光，开棺迎接大粽子' }]])
  await battle.leave()
})
