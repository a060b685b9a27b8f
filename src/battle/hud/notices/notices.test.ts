import { expect, test } from 'vitest'
import { battleClient, enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType } from '#battle/define/EntityType'
import { GongStationType } from '#battle/define/GongStationType'
import { loses, onScreen, sees, sightOf } from '#battle/hud/notices/testing'
import { ghostOf, othersOf, play } from '#battle/link/testing'
import { passedTime } from '#common/BattleTime'
import { DamageType, GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { TestClient } from '#server/testing'

test('a standard battle tells its goal, warns of the ghost, gets through a burst, and does so again after a reconnect', async () => {
  const battle = await enterBattle({ quiet: true })
  const hub = CombatApi.hud('HUD_MISC_UI')!
  const [mate, ghost] = [othersOf(battle)[0].ownerBattleUserId, ghostOf(battle).ownerBattleUserId]
  await sees(battle, '[目标]开启任意3座玄关(0/3)')
  expect(sightOf('greenCom/txtTime')?.text).toMatch(/^00:0\d$/)

  for (let i = 0; i < 50; i++) {
    hub.WhoRescuedWho(battle.userID, mate)
    CombatApi.hud('HUD_PROMPT_UI')!.addInfo(CombatDefine.PROMPT_TYPE_BATTLE_GROUND_OUT_WHO, mate, { desc: `第$&${i}条` })
  }
  await sees(battle, '号救起了')
  expect(onScreen().match(/第\$&\d+条/g)).toHaveLength(4)
  hub.WhoKillWho(ghost, mate)
  await sees(battle, '号被击倒', 600)
  await battle.wait(800)
  expect([onScreen(), sightOf('txtIndex')?.text]).toEqual([expect.stringContaining('号被击倒'), String(CombatApi.battleProxy.getRoleInfo(mate)?.index)])
  await battle.wait(26_000)
  expect(onScreen()).not.toMatch(/号救起了|第\$&/)

  await battle.reconnect()
  await sees(battle, '(0/3)')
  const { x, y } = battle.seat.hero.pos
  await battle.place({ x: x + 100, y }, ghost)
  expect(CombatApi.hud('HUD_DANGER_WARN_UI')?.parent).toBeTruthy()
  hub.WhoOutWho(ghost, mate)
  hub.addCofeBoxOpen(2)
  hub.showGuanCaiItemUI(mate, [805])
  hub.OnGetEvaluate({ userID: battle.userID, evaluateId: 1, score: 100, curScore: 100 })
  for (const words of ['+100', '开棺得到', '有人被淘汰', '木玄关已完全开启', '开玄关变快了']) await sees(battle, words)
  await loses(battle, '开玄关变快了')

  CombatApi.sceneProxy.endTime = CombatApi.sceneProxy.beginTime + passedTime() + 20_000
  await battle.frames(3)
  expect(sightOf('redCom/txtTime')?.text).toBe('00:19')
  await battle.leave()
})

test('a novice is pointed to the minimap, and gets his tasks, and rule cards with the newest first', async () => {
  const battle = await enterBattle({ quiet: true, battleType: TypeDefine.BATTLE_TYPE_NOVICEHUMAN })
  await sees(battle, '看左上角的小地图')
  await sees(battle, '[第一步]捡起一把钥匙(0/1)')
  await play(battle, 'BATTLE_UPDATE_BATTLE_TASK', { userID: battle.userID, battleTasks: [{ taskId: 11, cnt: 1 }] })
  await sees(battle, '[第二步]')
  for (const id of [1, 2]) CombatApi.hud('HUD_MISC_UI')!.addNewPlayerSpecRuleData(id)
  await sees(battle, '按顺序处决', 500)
  await sees(battle, '轮到谁，谁危险', 7000)
  await battle.wait(1500)
  expect(onScreen()).toContain('轮到谁，谁危险')
  // The second hint has its own ten seconds.
  for (const fiveElemId of [4, 5]) {
    await play(battle, 'BATTLE_NEW_PLAYER_RULE_HINT', { id: 1, fiveElemId, userID: battle.userID })
    await battle.wait(6000)
  }
  expect(onScreen()).toContain('接下来轮到处决土')

  const { match, seat } = battle
  const [mate] = match.campOf(seat.camp).filter((one) => one !== seat)
  match.life.damage(seat.hero, 9999, DamageType.DenseFog)
  await sees(battle, '爬向队友')
  await battle.place(seat.hero.pos, mate.userID)
  match.act(mate.userID, 'rescue', { targetHeroUid: seat.hero.uid, radian: 0 })
  await loses(battle, '爬向队友', 1000)
  await battle.leave()
})

test('a new ghost is shown one reveal after the other, and a reset blocks none', async () => {
  const battle = await enterBattle({ as: 'ghost', quiet: true, battleType: TypeDefine.BATTLE_TYPE_NOVICEGHOST })
  const hub = CombatApi.hud('HUD_MISC_UI')!
  const humans = othersOf(battle).slice(0, 3)
  const reveal = (i: number) => hub.showKnowFive({ dieColor: i + 1, nextUid: humans[i].key })
  reveal(0)
  await sees(battle, '击倒了|金|，下一位|木|暴露了')
  hub.restAllUI()
  reveal(1)
  reveal(2)
  await battle.wait(8000)
  expect(humans.map(({ attributeComp }) => attributeComp.preFallDownKnowFive)).toEqual([2, 2, 2])
  expect(onScreen()).not.toContain('，下一位')
  await battle.leave()
})

test.each([
  ['hunt', TypeDefine.BATTLE_TYPE_BATTLE_HUNTING, ['即将随机恢复审判者', '0分', '第1/3回合']],
  ['battleground', TypeDefine.BATTLE_TYPE_BATTLE_GROUND, ['对手还剩', '先找件道具', '毒雾已扩散']],
])('a %s has its own panels', async (_, battleType, lines) => {
  const battle = await enterBattle({ quiet: true, battleType })
  for (const words of lines) {
    for (let second = 0; second < 120 && !onScreen().includes(words); second++) await battle.wait(1000)
    expect(onScreen()).toContain(words)
  }
  await battle.leave()
})

test('who restarts the game in the middle of the fog is not told that it has just spread', async () => {
  const battle = await enterBattle({ quiet: true, battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND })
  await sees(battle, '毒雾已扩散', 120_000)
  await loses(battle, '毒雾已扩散', 20_000)
  await battle.joinAnew()
  await battle.wait(1000)
  expect(onScreen()).not.toContain('毒雾已扩散')
  await battle.leave()
})

test('the last fog is announced like the others, though its clock goes', async () => {
  const battle = await enterBattle({ quiet: true, battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND })
  const { frameId } = battle.match
  await play(battle, 'BATTLE_ROUND', { roundNum: 5, duWuStartFrameId: frameId + 60, duWuEndFrameId: frameId + 3000 })
  await sees(battle, '哪里都不安全')
  await battle.leave()
})

test('in a hunt a fall names the players, and its hunter gets no button to kill with', async () => {
  const battle = await enterBattle({ quiet: true, battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING })
  const { match, seat } = battle
  await battle.until(() => seat.hero.roleType === RoleType.GHOST, 300_000)
  const hider = match.seats.find(({ camp }) => camp !== seat.camp)!
  await battle.place(seat.hero.pos, hider.userID)
  match.life.hit(hider.hero, 10_000, { caster: seat.hero, cause: {}, radian: 0 })
  await battle.until(() => sightOf('outComp/nameTxt')?.text === hider.card.userName)
  expect(battle.tester.sees('killBtn')).toBe(false)
  await battle.leave()
})

test('the altar takes an offering, opens for a late event, and answers a dialogue that has run out', async () => {
  const battle = await enterBattle({ quiet: true, itemIds: [801] })
  const altar = CombatApi.creator.getEntitysBysubType(EntitySubType.GongStation)[0]
  const { sceneX: x, sceneY: y } = altar.positionComp!
  await battle.place({ x, y: y + 70 })
  CombatApi.link.elements.openGongStation(altar)
  await sees(battle, '选一件道具')
  await battle.tester.tap('itemList/imgContainer')
  await battle.until(() => /新增:|移除:/.test(onScreen()), 2000)
  CombatApi.hud('HUD_GONG_STATION_UI')!.closeSelf()
  await loses(battle, '贡台')

  CombatApi.facade.sendNotification(CombatDefine.EVT_GONG_STATION_GHOST_BOY, { remainTime: 2000, gongStationEntity: altar })
  await sees(battle, '捉迷藏')
  await loses(battle, '贡台')
  await battle.frames(3)
  expect(battle.sent('dialogue')).toMatchObject([{ option: 0 }])

  CombatApi.facade.sendNotification(CombatDefine.EVT_OPEN_GONG_STATION, { type: GongStationType.UnableSacrifice, data: { time: 0, entity: altar } })
  await battle.wait(500)
  expect(battle.sent('openGongStation')).toHaveLength(1)
  await battle.wait(800)
  expect(battle.sent('openGongStation')).toHaveLength(2)
  await battle.leave()
})

test('names a player on a winning streak, and tells him by how many he is watched', async () => {
  const { player, server, ports } = await battleClient()
  const { free } = GameModeID
  player.userInfo.modeData[free] = { ...player.userInfo.modeData[free], humanWinningStreak: 5 }
  const battle = await enterBattle({ quiet: true })
  const viewer = await TestClient.logIn(server, ports.clock, 'viewer')
  expect(await viewer.area('audienceTVHandler.enterAudienceTVRoom', { audienceUserID: battle.userID })).toMatchObject({ code: 0 })
  await battle.frames(3)
  expect.soft(sightOf('lblAudienceNum')?.text).toBe('1')
  viewer.stopListening()
  await sees(battle, '6连胜', 30_000)
  await battle.leave()
})

test('explains the heartbeat to a beginner when the ghost comes near', async () => {
  const battle = await enterBattle({ quiet: true })
  const { x, y } = battle.seat.hero.pos
  await battle.place({ x: x + 100, y }, ghostOf(battle).ownerBattleUserId)
  await sees(battle, '心跳越快')
  await battle.leave()
})
