/** The small panels, each reached the way a player reaches it. */
import { expect, test, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType } from '#battle/define/EntityType'
import { finger, give, tap } from '#battle/hud/controls/testing'
import { BattlePreItem } from '#battle/hud/notices/BattlePreItem'
import { BattleHpChangeUI } from '#battle/hud/notices/scores/BattleHpChangeUI'
import { loses, onScreen, sees, sightOf } from '#battle/hud/notices/testing'
import { ghostOf, othersOf, play } from '#battle/link/testing'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { BattleLikeType, DamageType, GameModeID } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { rowOf } from '#server/tables'
import { BattlePromptConfig } from '#tables/readers/BattlePromptConfig'

const DEEP_WATER = { x: 1620, y: 2440 }

async function beginToOpenCoffer(battle: TestBattle): Promise<void> {
  const [{ pos, color }] = battle.match.boxes.coffers
  await give(battle, 800, color)
  await battle.place({ x: pos.x, y: pos.y + 70 })
  await battle.wait(500)
  await battle.tester.tap('openBoxBtn')
}

test('a first ranked battle teaches running, the skill, a picked item, flight and what to bring to a coffer', async () => {
  const battle = await enterBattle({ quiet: true, mode: GameModeID.match5v1, roleId: 101 })
  const guide = CombatApi.hud('HUD_HUMAN_CONTROL_UI')!.children.find((child) => 'guideIndex' in child)
  expect(guide).toMatchObject({ visible: true, guideIndex: 0 })
  const thumb = finger(battle, 'runBtn')
  await battle.frames(3)
  expect(guide?.visible).toBe(false)

  // When he is tired he is told to stop, but not with the ghost near.
  battle.hero.attributeComp.power = 100
  await battle.frames(2)
  expect(guide).toMatchObject({ visible: true, guideIndex: 1 })
  const ghost = ghostOf(battle)
  const { sceneX, sceneY } = ghost.positionComp
  const { pos } = battle.seat.hero
  await battle.place({ x: pos.x + 100, y: pos.y }, ghost.ownerBattleUserId)
  await battle.frames(4)
  expect(guide?.visible).toBe(false)
  await battle.place({ x: sceneX, y: sceneY }, ghost.ownerBattleUserId)
  thumb.lift()

  await beginToOpenCoffer(battle)
  await sees(battle, '带上一件道具')
  await loses(battle, '带上一件道具', 6000)
  await battle.walk(Math.PI / 2, 200)

  await battle.tester.tap('skillIconBox')
  await battle.until(() => !!sightOf('skillPromptUI/skillName')?.text, 1000)
  await battle.tester.tap('skillPromptUI/closeBtn')
  expect(sightOf('skillPromptUI')).toBeUndefined()

  // Close to the ghost, nothing is explained.
  await battle.place(DEEP_WATER, ghostOf(battle).ownerBattleUserId)
  const { bags } = battle.match
  const bandage = bags.newItem(rowOf('item', 801)!)
  bags.putDown(bandage, battle.seat.hero.pos)
  await battle.frames(4)
  CombatApi.link.requests.pickItem(bandage.uid, 801)
  await sees(battle, '捡到了纱布')
  await battle.tester.tap('itemUseExplainUI/btn')
  await loses(battle, '捡到了纱布', 100)

  await give(battle, 802)
  const pointedAt = () => [...CombatApi.battleProxy.getMyRoleInfo()!.bagDic.values()].filter((item) => item.showHandMc).map((item) => item.typeData?.id)
  const { x, y } = battle.seat.hero.pos
  await battle.place({ x: x + 100, y }, ghostOf(battle).ownerBattleUserId)
  await play(battle, 'BATTLE_AI_CHASE', { userID: battle.userID })
  expect([pointedAt(), !!sightOf('BattleAiChaseUI')]).toEqual([[802], true])
  await battle.wait(4100)
  expect([pointedAt(), !!sightOf('BattleAiChaseUI')]).toEqual([[], false])

  for (const skill of battle.hero.skillComp.skillDic.values()) skill.endTime = 0
  await battle.frames(3)
  await battle.tester.tap('skillIconBox')
  await battle.frames(3)
  expect([battle.sent('cast').length, sightOf('skillPromptUI')]).toEqual([2, undefined])
  await battle.leave()
})

test('a coffin asks before it is opened, explains what it may hold, and tells what it gave', async () => {
  const battle = await enterBattle({ quiet: true })
  const [coffin] = CombatApi.creator.getEntitysBysubType(EntitySubType.GuanCai)
  const { sceneX: x, sceneY: y } = coffin.positionComp!
  await battle.place({ x: x - 65, y })
  await battle.wait(500)
  await battle.tester.tap('commOperationBtn')
  await sees(battle, '开启棺椁')
  await battle.wait(500)
  const held = finger(battle, 'list/boxComp')
  await sees(battle, '纸伞', 500)
  held.lift()
  await battle.tester.tap('skin/openBtn')
  expect(onScreen()).not.toContain('开启棺椁')
  await battle.until(() => coffin.sceneElementComp?.status === 1)
  await sees(battle, '开棺得到', 500)
  await loses(battle, '开棺得到', 2200)
  await battle.leave()
})

test('openings, likes, the content of a box and the escape door are all shown', async () => {
  const battle = await enterBattle({ quiet: true })
  const { match } = battle
  await beginToOpenCoffer(battle)
  await battle.until(() => !!sightOf('bgCom/txtBuff')?.text, 60_000)
  // One stage isn't a coffer yet.
  expect([sightOf('avatarComp/numTxt')?.text, onScreen()]).toEqual([String(CombatApi.battleProxy.getMyRoleInfo()?.index), expect.stringContaining('(0/3)')])

  const mate = othersOf(battle)[0].ownerBattleUserId
  await play(battle, 'BATTLE_BRO_BEHAVIOR_LIKE', { userID: mate, likeUserID: battle.userID, likeType: BattleLikeType.LIKE, index: 0 })
  await battle.until(() => /^\d号：./.test(sightOf('msgTxt')?.text ?? ''), 5000)

  const pops = vi.spyOn(BattlePreItem.prototype, 'setUIData')
  const box = match.boxes.all.find((one) => !match.boxes.coffers.includes(one))!
  await battle.place({ x: box.pos.x, y: box.pos.y + 60 })
  await play(battle, 'BATTLE_BRO_ITEM_PRE_SHOW', { showInfo: [{ boxUid: box.uid, endTime: match.toServerTime() + 1000, preItem: [{ cid: 801 }] }] })
  await battle.until(() => pops.mock.contexts.some((pop) => (pop as BattlePreItem).visible), 500)
  await battle.until(() => pops.mock.contexts.every((pop) => (pop as BattlePreItem).isDisposed), 1500)

  match.elements.callEscapeDoor()
  await battle.until(() => sightOf('timeCom/timeLab')?.text === '18', 2500)
  tap(battle, 'timeCom/timeLab')
  expect(sightOf('timeCom/timeLab')).toBeUndefined()
  await battle.leave()
})

test('a like is announced where a rescue is', async () => {
  const battle = await enterBattle({ quiet: true })
  const [one, other] = othersOf(battle).map(({ ownerBattleUserId }) => ownerBattleUserId)
  const placeOf = async (banner: string) => {
    await battle.until(() => !!sightOf(banner), 5000)
    const { x, y } = sightOf(banner)!
    return [Math.round(x), Math.round(y)]
  }
  CombatApi.hud('HUD_MISC_UI')!.WhoRescuedWho(one, other)
  const ofRescue = await placeOf('whoRescuedUI')
  battle.match.act(one, 'behaviorLike', { userID: other, likeType: BattleLikeType.LIKE })
  expect(await placeOf('BattleHintComp')).toEqual(ofRescue)
  await battle.leave()
})

test('a ghost is not told of the likes among the humans', async () => {
  const battle = await enterBattle({ as: 'ghost', quiet: true })
  const [one, other] = othersOf(battle).map(({ ownerBattleUserId }) => ownerBattleUserId)
  battle.match.act(one, 'behaviorLike', { userID: other, likeType: BattleLikeType.LIKE })
  await battle.wait(500)
  expect(sightOf('BattleHintComp')).toBeUndefined()
  await battle.leave()
})

test('the oxygen bar falls during a dive and goes when the breath is back', async () => {
  const battle = await enterBattle({ quiet: true })
  const widget = CombatApi.hud('HUD_OXYGEN_PROGRESSBAR')!
  const bar = widget.getChild<FuiLoader>('barLoader').component as FuiComponent & { value: number }
  await battle.place(DEEP_WATER)
  await battle.wait(500)
  battle.match.water.dive(battle.seat.hero)
  await battle.wait(3000)
  expect(widget.visible).toBe(true)
  expect(bar.value).toBeLessThan(95)
  expect(bar.value).toBeGreaterThan(battle.seat.hero.attribs.oxygen - 3)
  battle.match.water.surface(battle.seat.hero)
  await battle.until(() => !widget.visible)
  await battle.leave()
})

test('the oxygen bar shows the breath of the player who is watched, even if he dives already', async () => {
  const battle = await enterBattle({ quiet: true })
  const { match, seat } = battle
  const [mate] = match.campOf(seat.camp).filter((other) => other !== seat)
  const widget = CombatApi.hud('HUD_OXYGEN_PROGRESSBAR')!
  const bar = widget.getChild<FuiLoader>('barLoader').component as FuiComponent & { value: number }
  await battle.place(DEEP_WATER)
  await battle.place(DEEP_WATER, mate.userID)
  match.heroes.update(seat.hero, { oxygen: 30 })
  await battle.wait(500)
  match.water.dive(seat.hero)
  await battle.wait(1000)
  expect(bar.value).toBeLessThan(50)
  match.life.eliminate(seat.hero)
  match.water.dive(mate.hero)
  await battle.until(() => CombatApi.viewEntity?.ownerBattleUserId === mate.userID)
  await battle.frames(3)
  expect([widget.visible, bar.value]).toEqual([true, expect.closeTo(mate.hero.attribs.oxygen, -1)])
  await battle.leave()
})

test('an eliminated player gets the map and the prompts of the teammate whom he follows', async () => {
  const battle = await enterBattle({ quiet: true })
  const { match, seat } = battle
  match.life.eliminate(seat.hero)
  await battle.wait(3000)
  const prompts = CombatApi.hud('HUD_PROMPT_UI')!
  const own = BattlePromptConfig.inst.dicList.find(({ showType, times }) => showType === 0 && times > 0)!
  const got = []
  for (const { userID, hero } of match.campOf(seat.camp).filter((other) => other !== seat)) {
    CombatApi.facade.sendNotification(CombatDefine.EVT_CHANGE_WATCH_ALIVE, CombatApi.battleProxy.getRoleInfo(userID))
    await battle.frames(3)
    got.push([prompts.getInfo(own.id), CombatApi.hud('HUD_SMALL_MAP_UI')!.mapComp.points.mine?.entityKey === String(hero.uid)])
    prompts.addInfo(own.id, userID)
    expect(prompts.getInfo(own.id)).not.toBeNull()
  }
  expect(got).toEqual(got.map(() => [null, true]))
  await battle.leave()
})

test('in the battleground a wound floats up as a number, the next one takes the same pop, and a banner has the colours of whoever is watched', async () => {
  const battle = await enterBattle({ quiet: true, battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND })
  const shown = vi.spyOn(BattleHpChangeUI.prototype, 'setData')
  for (const damage of [12, 30]) {
    battle.match.life.damage(battle.seat.hero, damage, DamageType.DenseFog)
    await battle.frames(3)
    const pop = shown.mock.contexts[0] as BattleHpChangeUI
    expect([pop.getChild('txt').text, !!pop.parent]).toEqual([`-${damage}`, true])
    await battle.until(() => !pop.parent, 1600)
  }

  // A spectator may change the team while a banner waits. It has the colours of the team that he watches then.
  const opponent = battle.heroOf(battle.match.seats.find(({ camp }) => camp !== battle.seat.camp)!.userID)
  CombatApi.hud('HUD_MISC_UI')!.WhoKillWho(opponent.ownerBattleUserId, battle.userID)
  CombatApi.viewEntity = opponent
  await battle.until(() => !!sightOf('outComp/nameTxt'))
  expect(sightOf('myCampKillWhoComp')).toBeDefined()
  CombatApi.viewEntity = battle.hero
  await battle.leave()
})

test('a hider sees his points ripen, and is told when he is out', async () => {
  const battle = await enterBattle({ quiet: true, battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING })
  const rings = CombatApi.hud('HUD_EVALUATE_COUNT_UI')!
  const startFrameId = battle.match.frameId
  await play(battle, 'BATTLE_EVALUATE_COUNTDOWN', { triggerId: 1, evaluateId: 1, startFrameId, finishFrameId: startFrameId + 60, addScore: 7 })
  await battle.frames(28)
  expect(onScreen()).toContain('+7')
  expect(rings.getChild<FuiComponent>('list').getChildAt<FuiComponent>(0)?.getChild<FuiImage>('img').fillAmount).toBeCloseTo(0.5, 1)
  await battle.frames(35)
  expect(rings.visible).toBe(false)

  CombatApi.hud('HUD_MISC_UI')!.WhoOutWho('0', battle.userID)
  await battle.tester.tap('battleMiscUI/skin/btn')
  await battle.until(() => !sightOf('battleMiscUI/skin'), 1000)
  await battle.leave()
})

test('the old man answers with a part of the map or an element, and the ghost boy counts his meetings', async () => {
  const battle = await enterBattle({ quiet: true })
  const [gongStationEntity] = CombatApi.creator.getEntitysBysubType(EntitySubType.GongStation)
  const tell = (name: string, body: unknown) => CombatApi.facade.sendNotification(name, body)
  const page = () => CombatApi.hud('HUD_GONG_STATION_UI')!.getChild<FuiLoader>('contentLoader').component!
  tell(CombatDefine.EVT_GONG_STATION_OLD_MAN, { remainTime: 8000, gongStationEntity, itemIds: [1, 2, 3] })
  await sees(battle, '7s')
  tap(battle, 'contentLoader/btn2')
  tell(CombatDefine.EVT_GONG_STATION_OLD_MAN_ANSWER, { data: { itemId: 801, pos: { x: CombatApi.meshMap.baseMapWidth, y: 10 } } })
  expect([onScreen().includes('纱布'), page().getController('ctrlLocation').selectedIndex]).toEqual([true, 2])
  tell(CombatDefine.EVT_GONG_STATION_OLD_MAN_ANSWER, { data: { heroUid: 7003, fiveElemId: 4 } })
  expect(onScreen()).toContain('4号队友的五行是')
  expect(page().getChild<FuiComponent>('fiveProp').getController('ctrlType').selectedIndex).toBe(4)
  await battle.frames(3)
  expect([battle.sent('dialogue'), battle.sent('cancelDialogue')]).toMatchObject([[{ option: 2 }], []])

  tap(battle, 'joystickUI/bg')
  await battle.until(() => !sightOf('dbBox'), 1000)
  tell(CombatDefine.EVT_FIND_GHOST_BOY, 3)
  await battle.until(() => !!sightOf('dbBox'), 1000)
  tap(battle, 'joystickUI/bg')
  await battle.until(() => !sightOf('dbBox'), 1000)
  await battle.leave()
})

test('a question to the old man that is lost with the connection can be asked again', async () => {
  const battle = await enterBattle({ quiet: true })
  const [gongStationEntity] = CombatApi.creator.getEntitysBysubType(EntitySubType.GongStation)
  CombatApi.facade.sendNotification(CombatDefine.EVT_GONG_STATION_OLD_MAN, { remainTime: 10_000, gongStationEntity, itemIds: [1, 2, 3] })
  await sees(battle, '9s')
  battle.client.server.game.faults.add({ at: BattleServerRoute.dialogue, drop: true })
  tap(battle, 'contentLoader/btn2')
  await battle.until(() => battle.sent('loginBattle').length > 0 && battle.isRunning)
  await battle.wait(1000)
  expect(sightOf('contentLoader/btn2')).toBeDefined()
  tap(battle, 'contentLoader/btn2')
  await battle.frames(3)
  expect(battle.sent('dialogue')).toHaveLength(2)
  await battle.leave()
})
