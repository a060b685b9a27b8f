/** Every sample trial, from the lobby and by the HUD's controls. The cases build on each other. */

import { afterEach, beforeAll, expect, it } from 'vitest'
import type { BattleClient, TestBattle } from '#app/battles/testing'
import { battleClient, beginBattleBy } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { finger, tap } from '#battle/hud/controls/testing'
import { KICK_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { showAlert } from '#framework/ui/alerts'
import { takeRewards } from '#modules/ItemGain/testing'
import { app } from '#platform/engine/App'
import type { FuiList } from '#platform/ui/FuiList'
import { sightsUnder } from '#platform/ui/sights'
import { takeAllMatches } from '#server/battle/testing'
import { battleHostOf } from '#server/battles'
import { rowOf } from '#server/tables'

const [RIGHT, DOWN] = [0, Math.PI / 2]

let client: BattleClient

beforeAll(async () => {
  client = await battleClient({ server: { guest: 'seasoned' } })
  // He is to earn it here.
  delete client.player.userInfo.titles[1]
})

afterEach(() => {
  expect([client.errors, client.serverLog]).toEqual([[], []])
})

const record = () => client.player.userInfo.advancedTest
const isFree = (battle: TestBattle) => battle.tester.sees('TaskDescUI') && !battle.hero.statusComp.hasStatus(11)

async function openTrials(...taps: string[]): Promise<void> {
  ModuleMgr.disposeModule(UIDefine.AdvancedTest)
  ModuleMgr.openModule(UIDefine.AdvancedTest)
  for (const names of ['btnTabNew', ...taps]) await client.tester.tap(names)
}

function tapTopmost(name: string): void {
  const [{ x, y }] = sightsUnder(app.scene.root)
    .filter(({ path }) => path.at(-1) === name)
    .sort((a, b) => a.y - b.y)
  const { width, height } = app.getCanvasSize()
  client.ports.input.release(client.ports.input.press(x * width, y * height))
}

/** The first open one of the list that those taps show. */
async function enter(taskId: number, ...taps: string[]): Promise<TestBattle> {
  ModuleMgr.disposeModule(UIDefine.AdvancedTest)
  const battle = await beginBattleBy(async ({ tester, server, player }) => {
    await openTrials(...taps)
    tapTopmost('btnEnter')
    await tester.until(() => !!battleHostOf(player, server.game))
    return battleHostOf(player, server.game)!
  })
  expect(battle.match.plan.taskId).toBe(taskId)
  await battle.until(() => isFree(battle), 60_000)
  return battle
}

/** The trial opens its list again, which is closed here so that it doesn't count as something that the battle has left. */
async function backInList(battle: TestBattle): Promise<void> {
  await battle.until(() => !ModuleMgr.moduleIsOpen(UIDefine.BattleModule) && battle.tester.sees('btnTabNew'))
  const { task } = rowOf('ATTask', battle.match.plan.taskId)!
  await battle.tester.reads(task!)
  expect(GlobalValue.leaveInstanceCBList).toEqual([])
  await battle.tester.tap('btnBack')
  // The lobby's tips, which any activity may have brought meanwhile.
  ModuleMgr.disposeModule(UIDefine.TopLayerModule)
  await battle.leave()
  await openTrials()
}

async function passed(battle: TestBattle): Promise<void> {
  await battle.until(() => battle.tester.sees('GuidePass'))
  battle.release()
  expect(record().waitAward).toContain(battle.match.plan.taskId)
  await backInList(battle)
}

async function claim(names = 'btnRecv'): Promise<string[]> {
  await client.tester.tap(names)
  return takeRewards(client.tester)
}

async function walkTo(battle: TestBattle, x: number, y: number, near = 40): Promise<void> {
  await battle.until(() => {
    const { pos } = battle.seat.hero
    battle.steer(Math.atan2(y - pos.y, x - pos.x))
    return Math.hypot(y - pos.y, x - pos.x) < near || GlobalValue.isInSettlement
  })
  battle.release()
  await battle.frames(6)
}

/** Runs after the only human and strikes, until the trial is decided. */
async function hunt(battle: TestBattle): Promise<void> {
  const prey = () => battle.match.seats.find((seat) => seat !== battle.seat)!.hero.pos
  while (!GlobalValue.isInSettlement) {
    const { pos } = battle.seat.hero
    battle.steer(Math.atan2(prey().y - pos.y, prey().x - pos.x))
    if (Math.hypot(prey().y - pos.y, prey().x - pos.x) < 70) tap(battle, 'attackComp')
    await battle.frames(3)
  }
}

async function failAndTryAgain(battle: TestBattle): Promise<void> {
  const first = battle.match
  await battle.until(() => battle.tester.sees('GuideFail'), 40_000)
  expect([battle.tester.sees('GiveUpUI'), CombatApi.creator.getEntity('pointer')]).toEqual([false, undefined])
  await battle.wait(500)
  await battle.tester.tap('restartBtn')
  await battle.until(() => battle.tester.sees('GuideBegin'), 1000)
  expect([battle.match === first, battle.tester.sees('GuideFail'), battle.tester.sees('PlayStory')]).toEqual([false, false, false])
  await battle.until(() => isFree(battle))
}

async function giveUp(battle: TestBattle): Promise<void> {
  await battle.until(() => battle.tester.sees('GiveUpUI/btn'))
  await battle.tester.tap('GiveUpUI/btn')
  await battle.tester.reads('是否放弃本次试炼？')
  await battle.tester.tap('sureBtn')
  await backInList(battle)
  expect(record().finishTask).not.toContain(battle.match.plan.taskId)
}

it('the tasks stay in view when the screen becomes lower', async () => {
  const { screen } = client.ports
  screen.resize(1280, 960)
  await openTrials()
  screen.resize(1280, 720)
  await client.tester.wait(500)
  const tasks = ModuleMgr.getOpenedModule(UIDefine.AdvancedTest)!.mainWin!.getChildRecursive<FuiList>('lstTaskNew')
  expect(tasks.numChildren).toBe(3)
})

it('one that ends while its battle is still being set up leads back to the lobby', async () => {
  const { tester, player, server } = client
  await openTrials()
  await tester.wait(1000)
  tapTopmost('btnEnter')
  await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
  battleHostOf(player, server.game)!.endWithoutSettlement(KICK_TYPE.GAME_OVER)
  server.game.kick(player, KICK_TYPE.GAME_OVER, 'battle')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.BattleModule) && ModuleMgr.moduleIsOpen(UIDefine.HudMain))
})

it('one that finds all matches taken leaves the lobby free when the wait is over', async () => {
  const { tester, server } = client
  const giveBack = takeAllMatches(server.game)
  await openTrials()
  await tester.wait(1000)
  tapTopmost('btnEnter')
  await tester.until(() => tester.sees('waitTime'))
  giveBack()
  server.game.pushAll('MSG_CANCEL_MATCH_WAIT')
  await tester.until(() => !tester.sees('waitTime'))
  await tester.wait(1000)
  expect(tester.words()).not.toContain('加载中')
})

it('a message that comes after a failure can be closed', async () => {
  const battle = await enter(1)
  await battle.until(() => battle.tester.sees('GuideFail'), 40_000)
  await battle.wait(500)
  showAlert('连接已断开')
  await battle.tester.tap('sureBtn')
  await battle.until(() => !battle.tester.sees('sureBtn'), 3000)
  await battle.tester.tap('exitBtn')
  await backInList(battle)
})

it('a human gives up, fails and leaves, then fails, tries again and passes', async () => {
  const { tester, player } = client
  const before = structuredClone([player.userInfo.modeData, player.userInfo.credit])
  await giveUp(await enter(1))

  let battle = await enter(1)
  await battle.until(() => tester.sees('GuideFail'), 40_000)
  await battle.wait(500)
  await tester.tap('exitBtn')
  await backInList(battle)

  battle = await enter(1)
  await walkTo(battle, 1000, 960)
  expect(tester.textOf('TaskDescUI/desc')).toBe('依次走到光圈1/3')
  await failAndTryAgain(battle)
  expect([tester.textOf('TaskDescUI/desc'), battle.hero.positionComp.x]).toEqual(['依次走到光圈', 700])
  await walkTo(battle, 1000, 960)
  await battle.reconnect()
  await walkTo(battle, 1400, 1040)
  await walkTo(battle, 1750, 900)
  expect(battle.sent('addStep')).toHaveLength(2)
  await passed(battle)

  expect([tester.textOf('txtNewProg'), await claim()]).toEqual(['1/5', ['铜钱×300']])
  expect([player.userInfo.modeData, player.userInfo.credit]).toEqual(before)
})

it('a human rescues a mate whom the steps have downed', async () => {
  const battle = await enter(2)
  await walkTo(battle, 1270, 960)
  await passed(battle)
  await claim()
})

it('a ghost gives up, then fails, tries again and passes; the next grade comes with the last reward', async () => {
  await giveUp(await enter(3))
  const battle = await enter(3)
  await walkTo(battle, 1250, 960)
  tap(battle, 'attackComp')
  await battle.until(() => battle.heroOf('AI1').attributeComp.hp < 600)
  await failAndTryAgain(battle)
  expect(battle.heroOf('AI1').attributeComp.hp).toBe(600)
  await hunt(battle)
  await passed(battle)
  expect(client.tester.words()).toContain('击倒一名五行者')
  expect(await claim()).toEqual(expect.arrayContaining(['铜钱×300', '青玉×10']))
  expect(client.tester.words()).toContain('用钥匙开启一次玄关')
})

it('the second grade earns the pass reward, once, also after a refusal', async () => {
  let battle = await enter(4)
  await walkTo(battle, 1680, 1370, 20)
  tap(battle, 'openBoxBtn')
  await passed(battle)
  battle = await enter(5)
  await hunt(battle)
  await passed(battle)

  client.server.game.faults.add({ at: 'WispwoldArea.advancedTestHandler.getPassReward', reply: { code: 1, errMsg: '服务器繁忙' } })
  await client.tester.tap('btnGetNew')
  await client.tester.reads('服务器繁忙')
  expect(await claim('btnGetNew')).toContain('铜钱×2000')
  expect(record().index).toBe(1)
})

it("the humans' camp: walking is too slow, and a bandage is pointed out", async () => {
  let battle = await enter(11, 'btnTabTest', 'btnTestHuman')
  battle.steer(RIGHT)
  await battle.until(() => GlobalValue.isInSettlement)
  battle.release()
  await failAndTryAgain(battle)
  battle.steer(RIGHT)
  await battle.frames(3)
  const running = finger(battle, 'runBtn')
  await battle.until(() => GlobalValue.isInSettlement)
  running.lift()
  await passed(battle)

  battle = await enter(12, 'btnTabTest')
  await battle.until(() => battle.tester.sees('HandWaveCom/finger'))
  const hurt = battle.hero.attributeComp.hp
  tap(battle, 'itemIconBox0')
  await battle.tester.reads('回到广场')
  expect(battle.hero.attributeComp.hp).toBeGreaterThan(hurt)
  expect(battle.tester.sees('HandWaveCom/finger')).toBe(false)
  battle.steer(DOWN)
  await passed(battle)
  for (const names of ['btnTabTest', 'btnTestHuman', 'btnGetTitleHuman']) await client.tester.tap(names)
  await client.tester.reads('前往查看')
  await client.tester.tap('btnClose')
  await client.tester.wait(1000)
  expect(record().index).toBe(3)
})

it("the ghost's camp: webs on the marks, and an opener who is disturbed", async () => {
  let battle = await enter(21, 'btnTabTest')
  for (const x of [1050, 1700]) {
    await walkTo(battle, x - 30, 960, 20)
    await battle.until(() => battle.tester.sees('HandWaveCom/finger'))
    await battle.wait(300)
    tap(battle, 'skillIconBox1')
    await battle.wait(2000)
  }
  await passed(battle)
  battle = await enter(22, 'btnTabTest')
  await walkTo(battle, 1750, 1400)
  await hunt(battle)
  await passed(battle)
  await client.tester.tap('btnTabTest')
  expect(client.tester.words()).toContain('两个阵营都已出师')
})

it('the invitation leads to the trials, unless it is declined twice', async () => {
  const { tester } = client
  for (const [taps, leadsThere] of [
    [['enterBtn'], true],
    [['exitBtn', 'cancelBtn'], true],
    [['exitBtn', 'sureBtn'], false],
  ] as const) {
    await tester.tap('btnBack')
    ModuleMgr.openModule(UIDefine.ATGuideUIModule)
    await tester.reads('初级经验书')
    for (const names of taps) {
      await tester.tap(names)
      // The role that passing all graded trials has brought above.
      if (names === 'exitBtn') await tester.reads('新五行者松涛哦')
    }
    await tester.wait(1500)
    expect([tester.sees('enterBtn'), tester.sees('btnTabNew')]).toEqual([false, leadsThere])
  }
})
