import { afterEach, beforeAll, expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import type { BattleData } from '#battle/define/snapshot'
import { BattleTime } from '#common/BattleTime'
import { AUDIENCE_TYPE, ItemId, SelectModeID } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { takeRewards } from '#modules/ItemGain/testing'
import { gymBus } from '#modules/TrainingGym/GymView'
import { formatTrainingBrocastContent } from '#modules/TrainingGym/gameLogic/commentary'
import { heroPushes } from '#modules/TrainingGym/gameLogic/pushes/heroes'
import { skillPushes } from '#modules/TrainingGym/gameLogic/pushes/skills'
import { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import type { TrainingEvent } from '#modules/TrainingGym/gameLogic/TrainingEvent'
import { startingPoint } from '#modules/TrainingGym/gameLogic/TrainingRecordPlayer'
import type { UiHumanState } from '#modules/TrainingGym/replay/UiHumanState'
import { app } from '#platform/engine/App'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { refuse } from '#server/answers'
import { Match } from '#server/battle/Match'
import { addItem, amountHeld, takeItems } from '#server/belongings'
import { campOf } from '#server/gym/camp'
import { progressOf } from '#server/gym/tasks'
import { WispwoldArea } from '#server/handlers/trainingCampHandler'
import { rowOf } from '#server/tables'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { isLoadingScreenOpen } from '#session/battle/loadingScreens'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { RoleConfig } from '#tables/readers/RoleConfig'

let client: Awaited<ReturnType<typeof enterLobby>>

/** The screens of new levels hide the gym, so they are closed meanwhile. */
async function until(done: () => boolean, limit = 60_000): Promise<void> {
  await client.tester.until(() => {
    ModuleMgr.closeModule(UIDefine.RoleLevelImprovement)
    return done()
  }, limit)
}
const tickets = () => amountHeld(client.player, ItemId.TRAINING_GYM_TICKET)
const running = () => campOf(client.player).running!
const isPlaying = () => client.tester.sees('heroLayer/iconBox') && !client.tester.sees('txtProgress') && BattleTime.inst.passedTime > 0

async function tap(...names: string[]): Promise<void> {
  for (const name of names) {
    await client.tester.tap(name)
    await client.tester.wait(500)
  }
}

/** At the first visit the rules come over it. */
async function enterGym(): Promise<void> {
  if (ModuleMgr.moduleIsOpen(UIDefine.TrainingGym)) return
  await tap('trainingGymState')
  ModuleMgr.closeModule(UIDefine.GameRuleModule)
  await client.tester.wait(500)
}

/** Seconds of the battle that one second shows. */
async function speed(): Promise<number> {
  const before = BattleTime.inst.passedTime
  await client.tester.wait(2000)
  return Math.round((BattleTime.inst.passedTime - before) / 2000)
}

/**
 * Plays the match of the next training a second time, in step with its replay. The returned function says how far from their places in the match the replay
 * shows those who walk. Dashes aren't replayed.
 */
function matchBeside(): () => number {
  const { records } = client.server.game
  const play = records.play.bind(records)
  let match: Match
  records.play = (name, plan, startTime) => {
    records.play = play
    match = new Match(plan)
    match.start(startTime)
    return play(name, plan, startTime)
  }
  return () => {
    const { frames, heroList } = TrainingControler.inst
    // The replay shows each step a frame later.
    while (match.frameId < frames.localFrameID - 1) match.step()
    const gaps = heroList.map(({ heroUid, pos }) => {
      const { hero } = match.seats.find((seat) => String(seat.hero.uid) === heroUid)!
      return hero.move ? Math.hypot(pos.x - hero.pos.x, pos.y - hero.pos.y) : 0
    })
    return Math.max(...gaps)
  }
}

/** The device sleeps: only its clock goes on. */
async function stayAway(ms: number): Promise<void> {
  const { clock } = client.ports
  MVCMgr.facade.sendNotification(MainNotes.EVENT_OUT_GAME)
  clock.setWall(clock.wall() + ms)
  MVCMgr.facade.sendNotification(MainNotes.EVENT_BACK_GAME)
  await client.tester.wait(100)
}

beforeAll(async () => {
  client = await enterLobby({ server: { guest: 'seasoned' } })
  await client.tester.wait(6000)
  ModuleMgr.disposeModule(UIDefine.SevenDaysLogin)
  for (const id of [ItemId.TRAINING_GYM_TICKET, ItemId.TRAINING_GYM_SPEED_UP]) addItem(client.player, id, 9, client.server.game)
})

afterEach(() => expect([client.errors.splice(0), client.serverLog.splice(0)]).toEqual([[], []]))

it.each([
  [0, 600, { fileIndex: 1, skip: 0 }],
  [75.5, 600, { fileIndex: 3, skip: 15.5 }],
  [60, 600, { fileIndex: 3, skip: 0 }],
  [10, 700, { fileIndex: 1, skip: 0 }],
  [900, 600, { fileIndex: 20, skip: 29 }],
])('starts a record of 600 s at the right place after %s s of %s', (passed, trainingTime, point) => {
  expect(startingPoint(passed, trainingTime, 600)).toEqual(point)
})

it('fills the placeholders of a line one after another', () => {
  expect(['%s的%s中了%s', '%s中了%s'].map((template) => formatTrainingBrocastContent(template, ['甲', '$&', '丙']))).toEqual(['甲的$&中了丙', '甲中了$&'])
})

it("a player who joins late gets the completed coffers, which decide where the humans' exit is, and the scores; entries may be empty", () => {
  const boxList = [0, 3, 1, 3].map((openedCount, i) => ({ cid: 1, boxId: i + 1, color: i + 1, pos: { x: 0, y: 0 }, openedCount }))
  const heroList = [null, { uid: 1, userID: 5, roleId: 101, pos: { x: 0, y: 0 }, attribs: {} }]
  const userList = [null, { userID: '5', camp: 2, evaluate: { 1: [1, 30], 2: null, 3: 9 } }]
  const gym = TrainingControler.inst
  gym.start({ mapId: 1, heroList, userList, boxList: [null, ...boxList] } as unknown as BattleData, 0)
  expect(gym.cofferBoxList.map(({ openIndex }) => openIndex)).toEqual([0, 0, 0, 1])
  expect(gym.heroList.map(({ camp, score }) => [camp, score])).toEqual([[2, 30]])
  TrainingControler.clear()
})

it('shows the rules once, gives the reward of a task, and renews the team for money and for free', async () => {
  const { tester, player, server } = client
  await tap('trainingGymState')
  await until(() => ModuleMgr.moduleIsOpen(UIDefine.GameRuleModule))
  ModuleMgr.closeModule(UIDefine.GameRuleModule)
  await tester.wait(500)

  const before = tickets()
  expect(tester.sees('taskReadPoint/RedDotCom')).toBe(true)
  await tap('btnTrainingAsset')
  expect(tester.words()).toMatch(/完成2局对战.*领取.*今日在线30分钟.*\/30:00.*已领取/s)
  await tap('task1/btnFinish')
  expect([await takeRewards(tester), tickets()]).toEqual([[expect.stringContaining('入场券')], before + 1])
  const minutesOnline = () => Number(/(\d+):\d+(?:\[\/color\])?\/30:00/.exec(tester.words())?.[1])
  const minutes = minutesOnline()
  await tap('$windowFrame/btnClose')
  expect([tester.textOf('btnTicketNum/title'), tester.sees('taskReadPoint/RedDotCom')]).toEqual([String(before + 1), false])

  // The time online is also counted while its row isn't shown.
  await tester.wait(120_000)
  await tap('btnTrainingAsset')
  expect(minutesOnline()).toBe(minutes + 2)
  await tap('$windowFrame/btnClose')

  const { smoney } = player.userInfo
  await tap('btnFresh')
  await tester.reads('确认花费10青玉更换组合吗？')
  await tap('sureBtn', 'btnFresh')
  await tester.reads('秒后再刷新')
  expect(player.userInfo.smoney).toBe(smoney - 10)

  // The question is closed, because the team in it was replaced.
  await tap('multiOption0/btnStart')
  const { options } = campOf(player)
  server.game.push(player, 'MSG_TRAINING_CAMP_UPDATE', { options: [{ ...options[0], trainingId: 0 }] })
  await until(() => !tester.words().includes('参加训练？'))

  server.game.faults.add({ at: 'WispwoldArea.trainingCampHandler.refreshTraining', reply: { code: 1 }, times: 3 })
  campOf(player).refreshTime = server.game.seconds
  server.game.push(player, 'MSG_TRAINING_CAMP_UPDATE', { refreshTime: server.game.seconds })
  await tester.wait(2000)
  expect(tester.textOf('txtFreshTime')).toBe('00:00')
  await until(() => tester.textOf('txtFreshTime') === '59:58', 4000)
})

it('replays the training of a team: it can be sped up, left and joined again, has the result of the match, and pays once', async () => {
  const { tester, player } = client
  await enterGym()
  const [before, { roleList }] = [tickets(), campOf(player).options[0]]
  const gapToMatch = matchBeside()
  await tap('multiOption0/btnStart')
  const names = roleList.map((id) => RoleConfig.inst.getTypeData(id)!.name)
  expect(tester.words('CostTrainingTicketWindow')).toMatch(new RegExp(`${names.join('、')}.*\n${names.length}$`, 's'))
  await tap('btnStart')
  await until(isPlaying)
  expect([tickets(), tester.count('dirArrow'), await speed()]).toEqual([before - roleList.length, 6, 1])

  const lines: string[] = []
  gymBus().addEventListener('TRAINING_EVENT', ({ evtStr }: TrainingEvent) => lines.push(evtStr), lines)
  const gym = TrainingControler.inst
  skillPushes.BATTLE_EFFECT_CRASH!(gym, { heroUid: gym.heroList[0].heroUid, targetUid: gym.heroList[4].heroUid, effectId: 2013, effectUid: 1, skillId: 2013 })
  expect(lines).toEqual([expect.stringMatching(/^1号的.*命中了.*对手$/)])
  // Each takes the lead.
  const leaders = gym.heroList.slice(1, 3)
  for (const [i, { userID }] of leaders.entries()) heroPushes.BATTLE_EVALUATE!(gym, { userID, evaluateId: 1, score: 500 + i })
  expect.soft(leaders.map(({ index }) => tester.words(`scoreRank${index - 1}`))).toEqual(leaders.map(({ score }) => String(score)))
  const panel = ModuleMgr.getOpenedModule(UIDefine.TrainingGym)!.mainWin!.getChildRecursive<FuiLoader>('panelLoader').component!
  await tester.wait(100)
  const events = FuiUtil.getChildRecursive<FuiList>(panel, 'eventInfoList')
  expect((events.children.at(-1) as FuiComponent).getChild<FuiTextField>('title').color.toHex()).toBe('#f9b43e')
  gym.banners.cofferBoxOpen3(1)
  await tester.reads('玄关已完全开启')

  await tap('human4', 'tag3', 'human2', 'tag1')
  const guesses = ['human4', 'human2'].map((card) => FuiUtil.getChildRecursive<UiHumanState>(panel, card).fiveComp.getController('ctrlElement').selectedIndex)
  expect(guesses).toEqual([3, 1])
  await stayAway(20_000)
  await until(isPlaying)
  expect(Math.abs(BattleTime.inst.passedTime / 1000 - (client.server.game.seconds - running().training.startTime))).toBeLessThan(3)

  expect(tester.textOf('panelLoader/txtTime')).toMatch(/^00:[12]\d$/)
  await tap('btnExit')
  await tester.reads('暂离后将在后台继续训练')
  await tap('sureBtn')
  await tester.wait(15_000)
  await tap('trainingGymState')
  await until(isPlaying)
  expect(Math.abs(BattleTime.inst.passedTime / 1000 - (client.server.game.seconds - running().training.startTime))).toBeLessThan(3)

  // Uses the last card.
  takeItems(player, ItemId.TRAINING_GYM_SPEED_UP, amountHeld(player, ItemId.TRAINING_GYM_SPEED_UP) - 1, client.server.game)
  await tap('btnSpeedUpNor')
  expect([tester.words('btnSpeedUpNor'), tester.words('btnSpeedUpVip')]).toEqual(['加速中\n+', '贵族加速'])
  const speeds = [await speed()]
  await tap('btnSpeedUpVip', 'btnSpeedUpVip')
  expect([...speeds, await speed()]).toEqual([2, 3])

  const { training } = running()
  let gap = 0
  await until(() => {
    gap = Math.max(gap, gapToMatch())
    return tester.words().includes('点击任意位置领取奖励')
  }, 300_000)
  expect(gap).toBeLessThan(30)
  const { heroList, cofferBoxList } = TrainingControler.inst
  const counts = JSON.parse(training.settlement!)
  const own = roleList.map((roleId) => TrainingControler.inst.hero(training.roleIdMapHeroUid![roleId])!)
  expect(own.map(({ openSafeBoxCnt }) => openSafeBoxCnt)).toEqual(roleList.map((roleId) => counts[roleId].openSafeBoxCnt))
  expect(cofferBoxList.reduce((sum, { openTimes }) => sum + openTimes, 0)).toBe(heroList.reduce((sum, { openSafeBoxCnt }) => sum + openSafeBoxCnt, 0))
  expect(Math.ceil(BattleTime.inst.passedTime / 1000)).toBe(training.videoTime)

  const { money } = player.userInfo
  const gold = training.result === 1 ? 120 : 60
  // The panel catches all touches until the reward arrives.
  const { width, height } = app.getCanvasSize()
  client.ports.audio.log.length = 0
  for (const x of [0.4, 0.6]) client.ports.input.tap(x * width, 0.5 * height)
  await until(() => tester.words().includes(`+${gold}`))
  expect(client.ports.audio.log.map(({ clip }) => clip)).toEqual(expect.arrayContaining(['town', 'reward']))
  await tester.wait(200)
  expect(tester.words()).not.toContain('没有进行中的训练')
  expect([player.userInfo.money, tester.count('txtScore1')]).toEqual([money + gold * roleList.length, roleList.length])
  expect(roleList.map((_, i) => [1, 2].map((n) => tester.textOf(`settleInfoBox${i + 1}/txtScore${n}`)))).toEqual(
    roleList.map((roleId) => [counts[roleId].openSafeBoxCnt, counts[roleId].saveCnt].map(String)),
  )
  await tester.wait(2000)
  while (ModuleMgr.moduleIsOpen(UIDefine.RoleLevelImprovement)) {
    ModuleMgr.closeModule(UIDefine.RoleLevelImprovement)
    await tester.wait(1000)
  }
  await tap('txtScore1')
  await until(() => !tester.sees('txtScore1') && tester.sees('btnTrainingGhost'))
})

it('offers to retry if the record is missing or damaged, and pays for a training that has ended meanwhile', async () => {
  await enterGym()
  const { tester, server } = client
  const { records } = server.game
  const play = records.play.bind(records)
  let files: Uint8Array[] = []
  records.play = (name, ...rest) => {
    const match = play(name, ...rest)
    files = records.get(name)!
    records.set(name, [])
    return match
  }
  // The record of a friend's battle is loading meanwhile.
  GlobalValue.watchUserId = '9009'
  TrainingCampHandler.instance.startTraining('308')
  await tester.reads('但当前场馆拥挤')
  expect([GlobalValue.watchUserId, tester.words().includes('暂时无法观战')]).toEqual(['9009', false])
  GlobalValue.watchUserId = null
  // The rewards of earlier trainings may have raised the season pass.
  ModuleMgr.disposeModule(UIDefine.UiPassCheckUpLevel)
  // The question closes with the gym, as when the player goes to a room.
  ModuleMgr.disposeModule(UIDefine.TrainingGym)
  expect(tester.words()).not.toContain('但当前场馆拥挤')
  await enterGym()
  await tester.reads('但当前场馆拥挤')
  records.play = play
  const name = String(running().training.videoId)
  records.set(name, [files[0], Uint8Array.of(1, 2, 3)])
  await tap('sureBtn')
  await tester.reads('但当前场馆拥挤')
  records.set(name, files)
  await tap('sureBtn')
  await until(isPlaying)
  expect([tester.sees('txtMyScore'), tester.sees('ldrScore')]).toEqual([true, false])

  await tap('btnExit', 'sureBtn')
  running().training.startTime -= 1000
  running().earliestEnd -= 1000
  await tap('trainingGymState')
  await until(() => tester.words().includes('淘汰') && tester.sees('txtScore2'))
  expect(campOf(client.player).running).toBeNull()
})

it('stays open for who keeps his seat in a room when the connection is lost, without the end panel if the reward was given meanwhile', async () => {
  const { tester, server, player } = client
  ModuleMgr.disposeModule(UIDefine.RoleLevelImprovement)
  ModuleMgr.disposeModule(UIDefine.TrainingGym)
  CreateRoomRule.inst.openRoomByLastRole()
  await until(() => ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
  await tap('btnLeave')
  await until(() => ModuleMgr.moduleIsOpen(UIDefine.BackRoom))
  await enterGym()
  TrainingCampHandler.instance.startTraining('308')
  await until(isPlaying)
  await stayAway(running().training.trainingTime * 1000)
  await until(() => tester.words().includes('点击任意位置领取奖励'))
  campOf(player).running = null
  server.game.drop(player, 'connector')
  await until(() => !tester.words().includes('点击任意位置领取奖励') && tester.sees('btnTrainingGhost'))

  // A task may lead back to the room.
  CreateRoomRule.inst.openRoomByLastRole()
  await until(() => ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
  expect(ModuleMgr.moduleIsOpen(UIDefine.TrainingGym)).toBe(false)
  MatchHandler.instance.exitTeamRoom()
  await until(() => !ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
})

it('the popup about the new gym opens the mode selection', async () => {
  ModuleMgr.disposeModule(UIDefine.TrainingGym)
  ModuleMgr.openModule(UIDefine.TrainingActivation)
  await tap('btnGoto')
  await until(() => ModuleMgr.moduleIsOpen(UIDefine.SelectMode) && !ModuleMgr.moduleIsOpen(UIDefine.TrainingActivation))
})

it('is closed when a battle is watched, because both use the same clock', async () => {
  TrainingCampHandler.instance.openTrainingCamp()
  await until(() => client.tester.sees('btnTrainingGhost'))
  TrainingCampHandler.instance.startTraining('308')
  await until(isPlaying)
  RecordPlayer.inst.watchSubRecord(`http://127.0.0.1:${client.server.ports.gate}/record?name=sample`, 1, AUDIENCE_TYPE.FRIEND)
  await until(() => ModuleMgr.moduleIsOpen(UIDefine.BattleModule) && !isLoadingScreenOpen())
  expect(BattleTime.inst.battleStartTime).toBeGreaterThan(0)
})

it('gives a beginner neither rewards nor a training', () => {
  const { player, server } = client
  const { modeData } = player.userInfo
  const ask = (name: string, body: object) => WispwoldArea[name](player, body, server.game)
  const tasks = () => Object.values(progressOf(player, server.game).task).some(({ value }) => value > 0)
  expect(tasks()).toBe(true)
  player.userInfo.modeData = {}
  expect([tasks(), ask('finishTrainingTask', { taskId: 1 }), ask('startTraining', { heroId: 101 })]).toEqual([
    false,
    refuse('任务还没有完成'),
    refuse(rowOf('selectMode', SelectModeID.placeGameHuman)!.conditionDesc!),
  ])
  player.userInfo.modeData = modeData
})
