/** Snapshots that differ from what the client has, given to its window as after a reconnect. */
import { expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { FallKnowFive } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { BattleData } from '#battle/define/snapshot'
import { HinderType } from '#battle/geometry/HinderType'
import { othersOf, play, shownEffects, stampIn } from '#battle/link/testing'
import { showSkillEffect } from '#battle/scripts/skillEffects'
import { PrayEventId, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { rowOf } from '#server/tables'
import { SoundMgr } from '#services/sound/SoundMgr'
import { FiveElemConfig } from '#tables/readers/FiveElemConfig'

const { FIVE_NAME } = CombatDefine

type Snapshot = Required<BattleData>

function rebuildWith<T>(battle: TestBattle, change: (snapshot: Snapshot, now: number) => T): T {
  const snapshot = structuredClone(battle.match.snapshot()) as Snapshot
  const result = change(snapshot, snapshot.startTime + snapshot.frameId * 34)
  CombatApi.facade.sendNotification(MainNotes.RECONNECT_GET_BATTLE_DATA, snapshot)
  return result
}

const entity = (key: string | number) => CombatApi.creator.getEntity(key)
const isCoffer = ({ boxId }: { boxId: string | number }) => entity(boxId)?.type === EntityType.CofferBox

it('removes what is no longer listed, except coffers, and keeps the entities of the rest', async () => {
  const battle = await enterBattle({ quiet: true })
  const { hashCode } = battle.hero
  const { hero, coffer, box } = rebuildWith(battle, (snapshot) => {
    const gone = { hero: snapshot.heroList.pop()!, coffer: snapshot.boxList.find(isCoffer)!, box: snapshot.boxList.find((one) => !isCoffer(one))! }
    snapshot.boxList = snapshot.boxList.filter((one) => one !== gone.coffer && one !== gone.box)
    snapshot.itemList = [null as never, { uid: 900, cid: 800, pos: gone.box.pos, color: 2 }]
    return gone
  })
  expect([hero.uid, box.boxId, coffer.boxId, 900].map((key) => entity(key) !== undefined)).toEqual([false, false, true, true])
  expect([battle.hero.hashCode, CombatApi.battleProxy.getMoveEnityData().has(String(hero.uid))]).toEqual([hashCode, false])

  rebuildWith(battle, () => {})
  expect([hero.uid, box.boxId, 900].map((key) => entity(key) !== undefined)).toEqual([true, true, false])
  await battle.frames(3)
  await battle.leave()
})

it('gives a box that it has to create its openers and its seal as well', async () => {
  const battle = await enterBattle({ quiet: true })
  const opener = rebuildWith(battle, (snapshot, now) => {
    const other = snapshot.userList.find(({ userID }) => userID !== battle.userID)!.userID
    snapshot.boxList.push({ ...snapshot.boxList.find(isCoffer)!, boxId: 901, openerIds: [other], blockEndTime: now + 5000, blcokType: 'skill' })
    return other
  })
  expect(entity(901)?.boxComp).toMatchObject({ openUserIdList: [opener], isLock: true, blockType: 'skill' })
  await battle.frames(3)
  await battle.leave()
})

it.for([EntityType.ItemBox, EntityType.CofferBox])(
  'ends an opening that the snapshot no longer has, and goes on with one that it has: box type %i',
  async (type) => {
    const battle = await enterBattle({ quiet: true })
    const { creator, sceneProxy, battleProxy } = CombatApi
    const key = battle.match.bags.newItem(rowOf('item', 2000 + battle.hero.attributeComp.FiveElements)!)
    battle.match.bags.add(battle.seat, key)
    const heroes = [battle.hero, ...othersOf(battle).slice(0, 1)]
    const [{ key: boxId }] = creator.getEntitysByType(type)
    const openers = heroes.map(({ ownerBattleUserId }) => ownerBattleUserId)
    for (const userID of openers) battle.push('BATTLE_BRO_OPEN_BOX', { userID, boxId, isUseItemOpen: true, itemUid: key.uid })
    battle.push('BATTLE_OPEN_BOX_SPEED', { heroUid: battle.hero.key, boxId, progress: 0, speed: 5 })
    const state = () => [
      ...heroes.map(({ displayComp, roleActionComp }) => [displayComp.angleBool, roleActionComp.actionTypeData !== null]),
      battle.hero.attributeComp.openBoxUid,
      sceneProxy.openRemoteBoxTipAreaData !== undefined,
      battleProxy.getMyRoleInfo()!.getItemByUid(key.uid)!.useEndTime > 0,
    ]
    const busy = [[false, true], [false, true], boxId, true, true]
    await battle.frames(3)
    expect(state()).toEqual(busy)
    rebuildWith(battle, ({ boxList }) => {
      Object.assign(boxList.find((box) => String(box.boxId) === boxId)!, { openerIds: openers, isUseItemOpen: true, progress: 10, speed: 5 })
    })
    await battle.frames(3)
    expect(state()).toEqual(busy)
    rebuildWith(battle, () => {})
    await battle.frames(3)
    expect(state()).toEqual([[true, false], [true, false], '', false, false])
    await battle.leave()
  },
)

it.for(['ghost', 'human'] as const)('gives a ghost who was a %s no boxes and items, but shows him who is opening a box', async (as) => {
  const battle = await enterBattle({ as, quiet: true })
  const [{ displayComp, roleActionComp, ownerBattleUserId }] = othersOf(battle)
  const putItem = ({ boxList, itemList }: Snapshot) => itemList.push({ uid: 900, cid: 800, pos: boxList[0].pos, color: 2 })
  rebuildWith(battle, putItem)
  const boxId = rebuildWith(battle, (snapshot) => {
    putItem(snapshot)
    snapshot.userList.find(({ userID }) => userID === battle.userID)!.roleType = RoleType.GHOST
    const box = snapshot.boxList.find((one) => !isCoffer(one))!
    box.openerIds = [ownerBattleUserId]
    return box.boxId
  })
  await battle.frames(3)
  expect([entity(boxId), entity(900), displayComp.angleBool, roleActionComp.actionTypeData?.id]).toEqual([
    undefined,
    undefined,
    false,
    roleActionComp.humanTypeData?.openBoxAni,
  ])
  await battle.leave()
})

it('ends a charge, a handling and a cast that the snapshot no longer has', async () => {
  const battle = await enterBattle({ quiet: true, roleId: 102, itemIds: [806] })
  const { hero } = battle
  const [lamp] = CombatApi.creator.getEntitysBysubType(EntitySubType.ElectricGenerator)
  const item = CombatApi.battleProxy.getMyRoleInfo()!.getItemByIndex('item', 0)!
  const isCharging = () => [hero.scriptComp.hasScript('item_2001'), shownEffects().includes(8061), item.energyStorageTimeoutTime > 0]
  const charge = { heroUid: hero.key, itemId: 806, itemUid: item.uid, energyStorageStartTime: stampIn(0), energyStorageTimeoutTime: stampIn(10_000) }
  await play(battle, 'BATTLE_BEGIN_ITEM_ENERGY_STORAGE', charge)
  expect(isCharging()).toEqual([true, true, true])
  rebuildWith(battle, () => {})
  await battle.frames(3)
  expect(isCharging()).toEqual([false, false, false])

  const handling = { uid: lamp.key, userID: battle.userID, handleStartTime: stampIn(0), handleEndTime: stampIn(5000) }
  await play(battle, 'BATTLE_BRO_SCENE_ELEMENT_START_HANDLE', handling)
  hero.skillComp.curSkillInfo = hero.skillComp.getSkillInfo(1021)
  showSkillEffect(10_211, hero, { skillId: 1021 })
  const isBusy = () => [hero.roleActionComp.actionTypeData?.name, hero.skillComp.curSkillInfo !== null || shownEffects().includes(10_211)]
  expect(isBusy()).toEqual(['work', true])
  rebuildWith(battle, ({ sceneList, frameId }) => {
    const now = frameId * 34
    Object.assign(sceneList.find(({ uid }) => String(uid) === lamp.key)!, { handleUserID: battle.userID, handleStartTime: now, handleEndTime: now + 4000 })
  })
  await battle.frames(3)
  expect(isBusy()).toEqual(['work', false])
  rebuildWith(battle, () => {})
  await battle.frames(3)
  expect(isBusy()).toEqual([undefined, false])
  await battle.leave()
})

it('shows a role again whom the missed end of his skill would have shown', async () => {
  const battle = await enterBattle({ quiet: true })
  const { scriptComp, skillComp, visibleComp } = battle.hero
  const [skill] = skillComp.skillDic.values()
  Object.assign(skill, { skillTypeData: Object.assign(Object.create(skill.skillTypeData), { endClientScripts: [{ name: 'comm_1002' }] }) })
  scriptComp.addScript({ name: 'comm_1001', param: {} })
  expect(visibleComp.visibleBool.value).toBe(false)
  rebuildWith(battle, () => {})
  expect(visibleComp.visibleBool.value).toBe(true)
  await battle.leave()
})

it('lets a coffer that is just moving appear at its new place, puts other boxes there at once, and names no next victim who may be out', async () => {
  const battle = await enterBattle({ quiet: true })
  const coffer = CombatApi.creator.getEntitysByType(EntityType.CofferBox)[0]
  const [chest] = CombatApi.creator.getEntitysByType(EntityType.ItemBox)
  const { sceneX: x, sceneY: y } = coffer.positionComp!
  await battle.place({ x, y: y + 70 })
  chest.boxComp!.changePox = { x, y }
  coffer.boxComp!.changePox = { x: x + 40, y }
  const shown = () => coffer.displayComp?.content.curretnAnimationName
  await battle.until(() => shown() === 'openDisappear0', 1000)
  const prompts = CombatApi.hud(EcsDefine.HUD_PROMPT_UI)!
  prompts.addInfo(CombatDefine.PROMPT_TYPE_OUT)
  rebuildWith(battle, () => {})
  expect(prompts.getInfo(CombatDefine.PROMPT_TYPE_OUT)).not.toBeNull()
  rebuildWith(battle, ({ boxList, userList }) => {
    for (const { key } of [coffer, chest]) boxList.find(({ boxId }) => String(boxId) === key)!.pos = { x: x + 40, y }
    userList.find(({ userID }) => userID === othersOf(battle)[0].ownerBattleUserId)!.isOver = true
  })
  expect(prompts.getInfo(CombatDefine.PROMPT_TYPE_OUT)).toBeNull()
  expect([coffer, chest].map(({ positionComp: at }) => at?.x)).toEqual([x, x + 40])
  await battle.until(() => shown() === 'idle', 2000)
  expect(coffer.positionComp?.x).toBe(x + 40)
  await battle.leave()
})

it('opens, closes and bars doors; a ban that is all but over bars nothing', async () => {
  const battle = await enterBattle({ quiet: true })
  const state = (id: string) => [entity(id)?.doorComp?.opened, entity(id)?.doorComp?.poly?.hinderType]
  const ids = rebuildWith(battle, ({ doorList: [open, barred, lapsing] }, now) => {
    open.isOpen = true
    barred.doorBan = { camp: 1, startTime: now - 1000, endTime: now + 101 }
    lapsing.doorBan = { camp: 1, startTime: now - 1000, endTime: now + 100 }
    return [open.id, barred.id, lapsing.id]
  })
  expect(ids.map(state)).toEqual([
    [true, undefined],
    [false, HinderType.LOCK_DOOR],
    [false, HinderType.DOOR],
  ])
  rebuildWith(battle, () => {})
  expect(ids.map(state)).toEqual(Array(3).fill([false, HinderType.DOOR]))
  await battle.leave()
})

it("switches lamps, and takes up the player's talk at the altar and his offering at a candle", async () => {
  const battle = await enterBattle({ quiet: true })
  const bars = vi.spyOn(CombatApi.link, 'setProgressBarUIData')
  const talkMark = () => entity(EcsDefine.openGongStation + battle.hero.key)
  const lamp = rebuildWith(battle, ({ sceneList, frameId }, now) => {
    const first = (subType: number) => sceneList.find(({ uid }) => entity(uid!)?.subType === subType)!
    const dialogueInfo = { eventDialogueUserID: battle.userID, eventDialogueBeginTime: now - 1000, eventDialogueEndTime: now + 5000 }
    Object.assign(first(EntitySubType.GongStation), { prayEventId: PrayEventId.ghostMan, dialogueInfo })
    Object.assign(first(EntitySubType.LaZu), { handleUserID: battle.userID, handleStartTime: frameId * 34 - 1000, handleEndTime: frameId * 34 + 3000 })
    first(EntitySubType.Lamp).status = 0
    return entity(first(EntitySubType.Lamp).uid!)
  })
  expect(bars).toHaveBeenCalledWith(expect.objectContaining({ userId: battle.userID, progress: 25, totalTime: 4000 }))
  await battle.frames(3)
  expect([lamp?.pointViewComp?.enable, CombatApi.hud('HUD_GONG_STATION_UI')?.onStage, talkMark() !== undefined]).toEqual([false, true, true])

  rebuildWith(battle, () => {})
  expect([lamp?.pointViewComp?.enable, talkMark()]).toEqual([true, undefined])
  await battle.leave()
})

it('puts elements and effects that have moved meanwhile where they are now, and leaves the others', async () => {
  const battle = await enterBattle({ quiet: true })
  const [stays, moves] = CombatApi.creator.getEntitysByType(EntityType.ELEMENT)
  const effect = { effectId: 302_101, heroUid: battle.hero.key, createFrame: 0, endFrame: 99_999 }
  const makeEffects = (x: number) => (snapshot: Snapshot) => {
    snapshot.effectList = [901, 902].map((effectUid) => ({ ...effect, effectUid, pos: { x: effectUid === 901 ? 500 : x, y: 600 } }))
    snapshot.sceneList.find(({ uid }) => String(uid) === moves.key)!.pos = { x, y: 700 }
  }
  const places = () => [stays.key, moves.key, 901, 902].map((key) => [entity(key)!.positionComp!.x, entity(key)!.positionComp!.y])
  rebuildWith(battle, makeEffects(300))
  // As critters do, which the server doesn't follow.
  entity(stays.key)!.positionComp!.moveTo(800, 800)
  const before = places()
  rebuildWith(battle, makeEffects(420))
  expect(places()).toEqual([before[0], [before[1][0] + 120, before[1][1]], before[2], [before[3][0] + 120, before[3][1]]])
  await battle.frames(3)
  await battle.leave()
})

it('works out from falls and rescues what the player knows of the elements', async () => {
  const battle = await enterBattle({ quiet: true })
  const { battleProxy } = CombatApi
  const own = battleProxy.getMyRoleInfo()!.fiveElemId
  const related = FiveElemConfig.inst.getRelationById(own, 1)
  const unrelated = [1, 2, 3, 4, 5].find((element) => ![own, related, FiveElemConfig.inst.getRelationById(own, 2)].includes(element))!
  const rescue = (element: number) =>
    rebuildWith(battle, ({ userList, heroList }) => {
      const rescued = battleProxy.getRollInfoByColor(element)!
      userList.find(({ userID }) => userID === battle.userID)!.rescues = [rescued.userID]
      heroList.find(({ userID }) => userID === rescued.userID)!.beRescueCount = 1
      return rescued
    })

  const first = rescue(unrelated)
  const ruledOut = FiveElemConfig.inst.getNoElem(unrelated)
  expect(battleProxy.getHelpData()).toMatchObject({
    descList: [
      `${first.index}号倒地，暴露五行:${FIVE_NAME[unrelated]}`,
      `救了${FIVE_NAME[unrelated]}，无相生相克，你不是${FIVE_NAME[ruledOut[1]]}/${FIVE_NAME[ruledOut[0]]}`,
    ],
    meList: [1, 2, 3, 4, 5].map((element) => Number(element === unrelated || ruledOut.includes(element))),
  })
  expect(battle.heroOf(battleProxy.getNextFiveRole(first.userID)!.userID).attributeComp.preFallDownKnowFive).toBe(FallKnowFive.knowShow)

  rescue(related)
  expect(battleProxy.deduction.descList.at(-1)).toBe(`救了${FIVE_NAME[related]}，与之相生，你是${FIVE_NAME[own]}`)
  expect([battleProxy.deduction.forecastFiveElemId, battleProxy.getFiveElementId(battle.userID)]).toEqual([own, own])
  await battle.leave()
})

it('a restart makes the coffers anew with their marks, begins the music again and leaves the player in control', async () => {
  const battle = await enterBattle({ quiet: true, as: 'ghost', roleId: 301 })
  const marks = () => CombatApi.creator.getEntityList().filter(({ effectComp }) => effectComp?.typeData.id === 20_134).length
  await battle.until(() => SoundMgr.instance.getBgItem()?.getStopFlag() === false)
  const before = marks()
  const [key] = CombatApi.battleProxy.getCofferboxIdList()
  entity(key)!.boxComp!.openCount = 3
  CombatApi.battleProxy.restStartGameFlag = true
  rebuildWith(battle, () => {})
  await battle.frames(3)
  expect([entity(key)?.boxComp?.openCount, CombatApi.battleProxy.getCofferboxIdList().length, marks(), CombatApi.isRestBattle]).toEqual([0, 5, before, true])
  expect(SoundMgr.instance.getBgItem()?.getStopFlag()).toBe(false)
  const { x } = battle.seat.hero.pos
  await battle.walk(0, 300)
  expect(battle.seat.hero.pos.x).toBeGreaterThan(x)
  await battle.leave()
})
