import { expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { battleClient, beginBattle, enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { SceneMediator } from '#battle/scene/SceneMediator'
import { Config } from '#common/Config'
import { BATTLE_STATUS, KICK_TYPE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { globalBus } from '#framework/LocalEventDispatcher'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { showAlert } from '#framework/ui/alerts'
import { CMD } from '#net/CMD'
import { app } from '#platform/engine/App'
import { countTextures } from '#platform/engine/render/Texture'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { BattlePreloadMgr } from '#services/preload/BattlePreloadMgr'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'
import { isLoadingBattle } from '#session/battle/loadingScreens'
import { TERMS_BUTTONS } from '#widgets/web/AgreeWindow'

const activeCameras = () => ['Main Camera', 'CutThroughCamera', 'CutThroughUICamera'].filter((name) => app.scene.find('Canvas')?.find(name)?.active)

it('a hero walks by the joystick, on the server as on the screen', async () => {
  const battle = await enterBattle({ quiet: true })
  const { x, y } = battle.seat.hero.pos
  await battle.walk(0, 500)
  const { pos } = battle.seat.hero
  expect(pos.x - x).toBeGreaterThan(50)
  expect([pos.y, battle.hero.positionComp.x]).toEqual([y, expect.closeTo(pos.x, -0.5)])
  expect([CombatApi.controlEntity, CombatApi.viewEntity].every((entity) => entity === battle.hero)).toBe(true)
  await battle.leave()
})

it.for([
  ['human', ['五行者的目标', '审判者的目标']],
  ['ghost', ['审判者的目标', '五行者的目标']],
] as const)('the opening pass shows a %s his own goal first, and gives the battle its view back', async ([as, goals]) => {
  const battle = await beginBattle({ as, quiet: true })
  const { screen } = battle.client.ports
  const middle = () => FuiRoot.inst.children.find(({ packageItem }) => packageItem?.name.endsWith('GoalAnim'))?.x
  for (const goal of goals) {
    await battle.until(() => battle.tester.words().includes(goal))
    screen.resize(1560, 720)
    expect(middle()).toBe(780)
    screen.resize(1280, 720)
  }
  expect([activeCameras(), battle.tester.sees('unameTxt'), battle.sent('prepareBattle')]).toEqual([['CutThroughCamera', 'CutThroughUICamera'], false, []])
  await battle.until(() => battle.isRunning)
  expect([activeCameras(), battle.tester.sees('unameTxt'), battle.sent('prepareBattle').length]).toEqual([['Main Camera'], true, 1])
  expect([CombatDefine.roleResBool.value, CombatDefine.SEE_ALL_DOOR]).toEqual([false, false])
  expect(SceneViewPortMgr.inst.getSceneScale()).toBeCloseTo(Config.SCENE_SCALE_BASE)
  await battle.leave()
})

it.for<[string, beginAniType: number, startsEarly: boolean, panels: string[]]>([
  ['of the curtain only', 1, false, ['CurtainAnim']],
  ['of nothing', 2, false, []],
  ['of the map only', 3, false, ['CurtainAnim', 'StartMc']],
  ['that the start cuts short', 0, true, ['CurtainAnim', 'StartMc']],
])('an opening %s ends in a battle that can be played', async ([, beginAniType, startsEarly, panels]) => {
  const battle = await beginBattle({ quiet: true })
  await battle.until(() => battle.window?.snapshot !== undefined)
  const { battleProxy } = CombatApi
  battleProxy.instanceTypeData = Object.create(battleProxy.instanceTypeData, { beginAniType: { value: beginAniType } })
  const seen = new Set<string>()
  if (startsEarly) {
    await battle.until(() => battle.window?.pass.isPlaying === true)
    CMD.instance.prepareBattle()
  }
  await battle.until(() => {
    for (const { packageItem } of FuiRoot.inst.children) if (packageItem && /Anim|StartMc/.test(packageItem.name)) seen.add(packageItem.name)
    return battle.isRunning
  })
  await battle.walk(0, 300)
  expect([[...seen], activeCameras(), battle.sent('startMove').length > 0]).toEqual([panels, ['Main Camera'], true])
  await battle.leave()
})

it('an opening that is played again, because the player was away before the start, hides the HUD again', async () => {
  const battle = await beginBattle({ quiet: true })
  battle.client.server.game.faults.add({ at: 'WispwoldBattle.battleHandler.prepareBattle', reply: { code: 1 } })
  await battle.until(() => battle.tester.sees('unameTxt'))
  CombatApi.facade.sendNotification(MainNotes.EVENT_BACK_GAME)
  expect([battle.window?.pass.isPlaying, battle.tester.sees('unameTxt')]).toEqual([true, false])
  await battle.until(() => battle.isRunning && !battle.window?.pass.isPlaying)
  expect(battle.tester.sees('unameTxt')).toBe(true)
  await battle.leave()
})

it('a battle that closes in the middle of its opening pass gives camera and touches back to the lobby', async () => {
  const battle = await beginBattle({ quiet: true })
  await battle.until(() => battle.tester.words().includes('五行者的目标'))
  await battle.leave()
  expect([activeCameras(), FuiRoot.inst.touchable, CombatDefine.SHOW_ALL_MAP_NODE]).toEqual([['Main Camera'], true, false])
})

it('a battle that is disposed while it loads never opens its window', async () => {
  const battle = await beginBattle({ quiet: true })
  await battle.until(() => ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
  ModuleMgr.disposeModule(UIDefine.BattleModule)
  await battle.wait(1000)
  expect([CombatApi.scope.closed, CombatApi.creator, battle.tester.count('gameUIComp')]).toEqual([true, null, 0])
  await battle.quit()
})

it.for(['sureBtn', 'cancelBtn'])('a battle that cannot be built can be tried again, or left (%s)', async (answer) => {
  vi.spyOn(SceneMediator.prototype, 'createScene').mockImplementationOnce(() => {
    throw new Error('地图不存在！')
  })
  const battle = await beginBattle({ quiet: true })
  await battle.tester.reads('对局加载失败')
  await battle.tester.tap(`AlertManager/${answer}`)
  if (answer === 'sureBtn') await battle.until(() => battle.isRunning)
  else {
    await battle.until(() => !battle.tester.words().includes('加载中') && battle.tester.sees('btnStartGame'))
    expect([GlobalValue.isInBattle, CombatApi.creator]).toEqual([false, null])
  }
  expect(battle.takeErrors()).toMatchObject([{ message: '地图不存在！' }])
  await battle.leave()
})

const callOff = ({ host }: TestBattle) => host.abort()
const dismiss = ({ host }: TestBattle) => host.endWithoutSettlement(KICK_TYPE.NO_BATTLE_OBJ)
const cutAndCallOff = ({ host, client }: TestBattle) => {
  client.server.game.drop(client.player, 'battle')
  host.abort()
}

it.for<[string, (battle: TestBattle) => boolean, (typeof callOff)[]]>([
  ['its bar shows', isLoadingBattle, [callOff, dismiss, cutAndCallOff]],
  ['its assets are there', () => BattlePreloadMgr.getInstance().loaded, [callOff]],
  ['its module opens', () => ModuleMgr.moduleIsOpen(UIDefine.BattleModule), [callOff, dismiss, cutAndCallOff]],
  ['its window stands behind the bar', ({ window }) => window?.snapshot !== undefined, [callOff, dismiss, cutAndCallOff]],
  ['its opening pass plays', ({ window }) => window?.pass.isPlaying === true, [callOff, dismiss, cutAndCallOff]],
])('a player is told of a battle that ends when %s, and led out of it', async ([, isThere, ends]) => {
  for (const end of ends) {
    const battle = await beginBattle({ quiet: true })
    await battle.until(() => isThere(battle))
    end(battle)
    const seesResults = () => ModuleMgr.moduleIsOpen(UIDefine.Evaluate)
    await battle.until(() => seesResults() || battle.tester.words().includes('游戏已结束'))
    if (!seesResults()) await battle.until(() => !isLoadingBattle() && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule) && battle.tester.sees('btnStartGame'))
    expect([GlobalValue.isInBattle, activeCameras()]).toEqual([seesResults(), ['Main Camera']])
    await battle.leave()
  }
})

it('ten battles leave no more behind than one', async () => {
  const { ports } = await battleClient()
  const living: number[] = []
  const kept: { textures: number; listeners: number }[] = []
  for (let round = 0; round < 10; round++) {
    const battle = await enterBattle({ as: round % 2 ? 'ghost' : 'human', seed: round })
    await battle.walk(round, 2000)
    await battle.leave()
    // Unlike the count of the scene's nodes, this includes nodes that were taken off the scene and never destroyed.
    living.push(ports.draw!.livingCount)
    kept.push({ textures: countTextures(), listeners: globalBus().numListeners })
  }
  // The lobby differs by a node or two from visit to visit; a leak would add at least one with every battle.
  expect(living[9] - living[1]).toBeLessThan(8)
  // A picture that a later battle shows for the first time stays loaded, once.
  expect(kept[9].textures - kept[1].textures).toBeLessThan(4)
  expect(kept[9].listeners).toBe(kept[1].listeners)
})

it('a legal text that is being read when the match begins does not cover the battle', async () => {
  await battleClient()
  TERMS_BUTTONS.btnPrivacy()
  const battle = await enterBattle({ quiet: true })
  expect(battle.tester.sees('btnCloseWeb')).toBe(false)
  await battle.leave()
})

it('a message after the end of the ghost’s lesson can be closed', async () => {
  const battle = await enterBattle({ quiet: true })
  CombatApi.battleProxy.battleType = TypeDefine.BATTLE_TYPE_GUIDEGHOST
  battle.push('BATTLE_SETTLEMENT', { battleStatus: BATTLE_STATUS.ENDED, userData: {} })
  await battle.frames(3)
  expect(GlobalValue.isInSettlement).toBe(true)
  showAlert('连接已断开')
  await battle.tester.tap('sureBtn')
  await battle.until(() => !battle.tester.sees('sureBtn'), 3000)
  await battle.leave()
})
