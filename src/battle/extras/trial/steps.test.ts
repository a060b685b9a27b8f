/** Steps and scripts that the sample's trials don't use, as rows of their own in one running trial. */
import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { cofferOfColor } from '#battle/context/player'
import { ATGuideDefine } from '#battle/define/ATGuideDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { SceneDefine } from '#battle/define/SceneDefine'
import { heroOf } from '#battle/extras/guide/actors'
import { itemsOf } from '#battle/extras/trial/bag'
import { give, tap } from '#battle/hud/controls/testing'
import { notify } from '#battle/link/common'
import { attach as attachScript, slices } from '#battle/scripts/testing'
import { PRIVILEGE } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import type { Step } from '#content/trials/steps'
import { attach, play, script, step, waitFor } from '#content/trials/steps'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'
import { ATGuideConfig } from '#tables/readers/ATGuideConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'

const COMMANDS = 'WispwoldBattle.battleATHandler.ATHandle'
const [ME, MATE, GHOST] = [1, 2, 3]
const [FLASH, BANDAGE] = [1011, 801]
const { AT_GUIDE_WIN: WIN, AT_GUIDE_FAIL: FAIL, AT_GUIDE_NEXT_STEP: NEXT } = ATGuideDefine
const end = step('TASK_DESC', { desc: '完' })

let battle: TestBattle
let rows: Step[] = []

beforeAll(async () => {
  const asRows = () => rows.map((row, id) => ({ id, staticsID: 0, ...row }) as ATGuideTypeData)
  vi.spyOn(ATGuideConfig.prototype, 'getGuideListByScenario').mockImplementation(asRows)
  battle = await enterBattle({ battleType: TypeDefine.BATTLE_TYPE_ATGUIDE, taskId: 2 })
})

afterEach(() => {
  expect([battle.takeErrors(), battle.client.serverLog]).toEqual([[], []])
})

afterAll(() => battle.quit())

/** In a restarted battle, whose first wait is over at once. */
async function run(...steps: Step[]): Promise<void> {
  rows = [waitFor('BATTLE_ALL_START'), step('TASK_DESC', { desc: '始' }), ...steps]
  battle.client.requests.length = 0
  battle.host.restart()
  await battle.frames(6)
}

const hasEnded = () => battle.tester.textOf('TaskDescUI/desc') === '完'
const onServer = (guideUid: number) => battle.match.seats.find((seat) => seat.guideUid === guideUid)!.hero
const opers = () => battle.sent('ATHandle').map(({ oper }) => oper)
const results = () => battle.sent('ATHandle').flatMap(({ args }) => args.res ?? [])

it('has the server act for any role, from any distance', async () => {
  await run(
    step('SET_CLIENT_CONTROL'),
    step('FLASH_POINT', { guideUid: GHOST, posX: 1380, posY: 960 }),
    step('SER_ROTATION', { guideUid: GHOST, angle: 270 }),
    step('OPEN_DOOR', { guideUid: MATE, doorId: 11 }),
    step('CREATE_KEY', { guideUid: ME, color: 2, pos: { x: 900, y: 960 } }),
    step('ADD_STATUS_TO_SERVER', { guideUid: GHOST, statusId: 201 }),
    waitFor('ADD_STATUS', { guideUid: GHOST, statusId: 201 }),
    step('SET_HP', { guideUid: MATE, hp: 0 }),
    attach(ME, script(1024, { targetGuideUid: MATE })),
    play,
    waitFor('GUIDE_RESCURE_SUCCESS'),
    step('CLOSE_DOOR', { guideUid: MATE, doorId: 11 }),
    step('OPEN_BOX_SERVER', { guideUid: MATE, color: 3 }),
    waitFor('OPEN_COFFER_FINISH'),
    attach(MATE, script(1012, { color: 3, openTime: 200, cnt: 2 })),
    step('CAST_SKILL', { guideUid: GHOST, skillId: 2010 }),
    waitFor('GUIDE_ATTACK_COMPLETE', { skillId: 2010 }),
    end,
  )
  const door = battle.match.doors.all.find(({ id }) => id === 'door_11')!
  expect([door.isOpen, onServer(GHOST).pos.x, battle.match.bags.onGround.length]).toEqual([true, 1380, 1])
  await battle.until(hasEnded, 60_000)
  await battle.wait(500)
  expect([door.isOpen, battle.match.boxes.coffers[2].stages, cofferOfColor(3)?.boxComp?.openCount]).toEqual([false, 2, 2])
  const prompts = CombatApi.hud(EcsDefine.HUD_PROMPT_UI)!
  const task = prompts.parent!.children.find(({ packageItem }) => packageItem?.name === 'TaskDescUI')!
  expect(prompts.y).toBeGreaterThanOrEqual(task.y + task.height)
})

it('hides the button for giving up behind the settings, and keeps the hero where he is while it asks', async () => {
  await run({ ...step('TRIAL_BEGIN', { lastTime: 100 }), staticsID: 1 }, play, end)
  await battle.until(() => battle.tester.sees('GiveUpUI/btn'))
  await battle.tester.tap('settingBtn')
  await battle.until(() => !battle.tester.sees('GiveUpUI/btn'))
  ModuleMgr.closeModule(UIDefine.BattleSettingModule)
  await battle.until(() => battle.tester.sees('GiveUpUI/btn'))
  await battle.tester.tap('GiveUpUI/btn')
  await battle.tester.reads('是否放弃本次试炼？')
  await battle.walk(0, 500)
  expect(battle.sent('startMove')).toEqual([])
  await battle.tester.tap('cancelBtn')
})

it('stops the hero whose stick is let go while the camera shows the escape door', async () => {
  await run()
  battle.steer(0)
  await battle.frames(6)
  attachScript(battle.hero, 'ATGuide_1027', { delaytime: 300 })
  await battle.frames(3)
  battle.release()
  await battle.wait(1000)
  expect([CombatApi.viewEntity === battle.hero, battle.hero.roleMoveComp.userHandle]).toEqual([true, false])
})

it('passes over whatever is missing, and over a script that nobody knows', async () => {
  const kinds = Object.keys(ATGuideDefine).slice(0, 64) as Step['typeFun'][]
  const withRole = kinds.slice(kinds.indexOf('ADD_STATUS_LIST'), -1).filter((kind) => kind !== 'GUIDE_STOP_MOVE')
  await run(
    ...withRole.map((kind) => step(kind, { guideUid: 9, list: [9] })),
    step('CLOSE_DOOR', { guideUid: ME, doorId: 11 }),
    step('SET_HP', { guideUid: ME, hp: 600 }),
    step('RESET_ITEM_CD', { guideUid: ME, itemId: 801 }),
    step('PLAY_STORY', { msg: '只讲一遍', lastTime: 9000, reSetNoPlay: 0 }),
    attach(ME, script(9999)),
    end,
  )
  expect([hasEnded(), opers(), String(battle.takeErrors())]).toEqual([true, [], expect.stringContaining('ATGuide_9999')])
  battle.client.serverLog.length = 0
})

it('waits for every walk that was added, and reports a last wait only once', async () => {
  const walk = (guideUid: number, posX: number, posY: number) => step('MOVE_TO_POINT', { guideUid, posX, posY, add: 1 })
  await run(walk(MATE, 1350, 960), walk(GHOST, 1800, 2760), { ...waitFor('GUIDE_ROLE_MOVE_POINT'), staticsID: 1 })
  await battle.until(() => onServer(MATE).pos.x === 1350)
  expect(battle.sent('addStep')).toEqual([])
  await battle.until(() => onServer(GHOST).pos.x === 1800)
  notify(ATGuideDefine.AT_STOP_CLICK_MOVE, { guideUid: MATE })
  await battle.frames(3)
  expect(battle.sent('addStep')).toEqual([{ id: 4 }])
})

it('goes on waiting in its last row when another step reports its end late', async () => {
  await run({ ...waitFor('GUIDE_OPEN_MINMAP'), staticsID: 1 })
  notify(NEXT)
  notify('GUIDE_OPEN_MINMAP')
  await battle.frames(3)
  expect(battle.sent('addStep')).toHaveLength(1)
})

it('a story without a duration also ends the wait for its end', async () => {
  await run(step('PLAY_STORY', { msg: '一闪而过' }), waitFor('AT_GUIDE_NEXT_STEP'), end)
  expect(hasEnded()).toBe(true)
})

it('lets neither a timer nor a script of one run into the next', async () => {
  await run(attach(ME, script(1016, { time: 1500 })), step('SETTIMEOUT', { delayTime: 1500 }))
  await run(play, end)
  await battle.wait(2500)
  expect([hasEnded(), battle.tester.sees('GuideFail')]).toEqual([false, false])
})

it('keeps the script of a row that is played only once', async () => {
  await run()
  CombatApi.isRestBattle = false
  rows = [step('ADD_SCRIPT_LIST', { guideUid: ME, list: [script(1016, { time: 90_000 })], reSetNoPlay: 1 })]
  notify(ATGuideDefine.AT_GUIDE_RESTART)
  battle.host.restart()
  await battle.frames(6)
  const { scriptComp } = battle.hero
  expect(scriptComp.hasScript('ATGuide_1016')).toBe(true)
  scriptComp.removeScript('ATGuide_1016')
})

it('turns the clock red towards the end, and green again for the next attempt', async () => {
  const isRed: boolean[] = []
  for (const time of [70_000, 30_000, 70_000]) {
    await run(step('CREATE_TIME_UI', { time }))
    isRed.push(battle.tester.sees('RemainTimeUI/redCom'))
  }
  expect(isRed).toEqual([false, true, false])
})

it('shows a page until its time is up and it is tapped, and a mask that says why', async () => {
  const { tester } = battle
  await run(
    step('PLAY_MOVIE', { resName: 'MovieDescMc1', lastTime: 2500 }),
    step('SET_FORBIT_MASK_UI', { desc: '先看一看' }),
    step('CREATE_TIME_UI', { time: 65_000 }),
  )
  tap(battle, 'MovieDescMc1/img')
  expect(tester.textOf('numTxt')).toBe('点击开始试炼 2')
  await battle.wait(2000)
  tap(battle, 'MovieDescMc1/img')
  await battle.walk(0, 300)
  await tester.reads('先看一看')
  expect([onServer(ME).pos.x, [0, 1, 2, 3].map((i) => tester.textOf(`greenCom/txt${i}`)).join('')]).toEqual([1000, '0105'])
})

const skill = () => battle.hero.skillComp.getSkillInfo(FLASH)!
const bandage = () => itemsOf(CombatApi.battleProxy.getMyRoleInfo(), BANDAGE)[0]
const note = { name: '看这里', desc: '看这里', packName: 'ATGuide', type: 1, centerX: 1, posY: 200 }
const spot = { key: 'spot', effectId: 60, posX: 900, posY: 960 }

const lasting: [on: Step, off: Step, holds: () => unknown][] = [
  [step('HIDE_GAME_UI'), step('SHOW_GAME_UI'), () => !battle.tester.sees('joystickUI/bg')],
  [step('HIDE_DROP_BTN'), step('SHOW_DROP_BTN'), () => !battle.tester.sees('btnDrop')],
  [step('SET_FORBIT_MASK_UI', {}), step('REMOVE_FORBIT_MASK_UI'), () => battle.tester.sees('ForibMaskUI/img')],
  [step('CREATE_UIPANLE_GUI', note), step('REMOVE_UIPANLE_GUI', note), () => battle.tester.words().includes(note.desc)],
  [step('CREATE_EFFECT', spot), step('REMOVE_EFFECT', spot), () => CombatApi.creator.getEntity(spot.key)],
  [
    step('PLAY_SOUND', { soundId: 3001 }),
    step('PLAY_SOUND'),
    () => battle.client.ports.audio.playing.some(({ clip }) => clip === MusicConfig.inst.dic[3001].url),
  ],
  [step('CHANGE_BG_SOUND_VOLUME', { volume: 0 }), step('CHANGE_BG_SOUND_VOLUME', { volume: 1 }), () => CombatApi.sceneProxy.bgVolume === 0],
  [step('HIDE_ROLE', { list: [MATE] }), step('SHOW_ROLE', { list: [MATE] }), () => !heroOf(MATE)!.visibleComp?.visible],
  [step('SET_SKILL_FORBID', { guideUid: ME, list: [FLASH] }), step('REMOVE_SKILL_FORBID', { guideUid: ME, list: [FLASH] }), () => skill().isForbided.value],
  [
    step('SET_CAST_DATA', { guideUid: ME, skillId: FLASH, param: { radian: 0 } }),
    step('REMOVE_CAST_DATA', { guideUid: ME, skillId: FLASH }),
    () => skill().castDataByTable,
  ],
  [step('SET_USE_ITEM_DATA', { itemId: BANDAGE, sendData: {} }), step('REMOVE_USE_ITEM_DATA', { itemId: BANDAGE }), () => bandage().ATSendData],
  [step('SET_OPEN_THREE_COFFER_MC', {}), step('SET_OPEN_THREE_COFFER_MC', { threeOpen: 1 }), () => !CombatApi.battleProxy.showAllOpen],
  [step('AT_GUIDE_ESCAPE_DOOR', { hideEscapeDoor: 1 }), step('AT_GUIDE_ESCAPE_DOOR', {}), () => CombatApi.hideEscapeDoor],
  [step('AT_GUIDE_KILL_KNOW_COLOR_UI', { hideDieKnowColor: 1 }), step('AT_GUIDE_KILL_KNOW_COLOR_UI', {}), () => CombatApi.hideDieKnowColor],
]

it.each(lasting.map((row) => [row[0].typeFun, ...row] as const))('%s holds until it is taken back', async (_, on, off, holds) => {
  await run(play, on, play, off, end)
  await give(battle, BANDAGE)
  const seen = [holds()]
  for (let i = 0; i < 2; i++) {
    notify(NEXT)
    await battle.frames(8)
    seen.push(holds())
  }
  expect([...seen.map(Boolean), hasEnded()]).toEqual([false, true, false, true])
})

it('tells the player why he may neither walk nor open yet, and notices when he is where he should be', async () => {
  await run(
    step('ADD_STATUS_LIST', { guideUid: ME, list: [303] }),
    step('SET_FORBIT_MOVE_DESC', { guideUid: ME, desc: '先别走' }),
    play,
    step('REMOVE_FORBIT_MOVE_DESC', { guideUid: ME }),
    step('REMOVE_STATUS_LIST', { guideUid: ME, list: [303] }),
    step('SET_OPEN_COFFER_DATA', { guideUid: ME, num: 2, desc: '等同伴先开' }),
    step('CREATE_KEY', { guideUid: ME, color: 1 }),
    step('ADD_POINT_RECT', { guideUid: ME, posX: 1600, posY: 1300, width: 200, height: 200 }),
    waitFor('GUIDE_ROLE_MOVE_POINT'),
    end,
  )
  await battle.walk(0, 200)
  await battle.tester.reads('先别走')
  notify(NEXT)
  await battle.frames(4)
  expect([hasEnded(), onServer(ME).pos.x]).toEqual([false, 1000])
  await battle.place({ x: 1680, y: 1370 })
  expect(hasEnded()).toBe(true)
  tap(battle, 'openBoxBtn')
  await battle.tester.reads('等同伴先开')
})

it('stops whoever walks, the player too, and keeps a role where the client has put it', async () => {
  await run(
    step('MOVE_TO_POINT', { guideUid: MATE, posX: 2000, posY: 960 }),
    play,
    step('STOP_MOVE_POINT', { guideUid: MATE }),
    step('GUIDE_STOP_MOVE'),
    step('SET_RECONNECT_POS', { guideUid: GHOST }),
    play,
    step('REMOVE_RECONNECT_POS', { guideUid: GHOST }),
    play,
    end,
  )
  battle.steer(0)
  await battle.wait(600)
  notify(NEXT)
  await battle.frames(4)
  const stopped = [ME, MATE].map((guideUid) => heroOf(guideUid)!.positionComp.x)
  await battle.wait(600)
  battle.release()
  expect([ME, MATE].map((guideUid) => heroOf(guideUid)!.positionComp.x)).toEqual(stopped)
  expect(stopped[1]).toBeLessThan(1900)

  const ghost = heroOf(GHOST)!.positionComp
  const { x } = onServer(GHOST).pos
  ghost.jumpTo(x + 200, ghost.y)
  await battle.reconnect()
  const kept = ghost.x
  notify(NEXT)
  await battle.reconnect()
  expect([kept, ghost.x]).toEqual([x + 200, x])
})

it('has a role rescue, use its skill again and open a coffer from afar; a manager may be moved', async () => {
  const { userInfo } = battle.client.player
  await run(
    play,
    step('SET_HP', { guideUid: MATE, hp: 0 }),
    step('RESCURE', { guideUid: ME, targetGuideUid: MATE }),
    waitFor('GUIDE_RESCURE_SUCCESS'),
    step('RESET_SKILL_CD', { guideUid: ME, skillId: FLASH }),
    step('REMOVE_CLIENT_CONTROL', { guideUid: MATE }),
    step('OPEN_BOX_BY_ITEM', { guideUid: ME, itemId: 2001 }),
    waitFor('OPEN_COFFER_FINISH'),
    step('TEST_SEND_POINT', { xpos: 1200, ypos: 960 }),
    end,
  )
  const flash = onServer(ME).skills.find(({ row }) => row.id === FLASH)!
  flash.readyTime = battle.match.time + 100_000
  await give(battle, 2001)
  const { privilege } = userInfo
  userInfo.privilege = PRIVILEGE.G_MANAGE
  notify(NEXT)
  await battle.until(hasEnded, 60_000)
  await battle.frames(4)
  userInfo.privilege = privilege
  expect([onServer(MATE).attribs.hp > 0, flash.readyTime, battle.match.boxes.coffers[0].stages, onServer(ME).pos.x]).toEqual([true, 0, 1, 1200])
})

it('has the ghost finish whoever lies there, and goes on when that is done', async () => {
  await run(
    play,
    step('FLASH_POINT', { guideUid: GHOST, posX: 1350, posY: 960 }),
    step('SET_HP', { guideUid: MATE, hp: 0 }),
    attach(GHOST, script(1026, { skillId: 2019 })),
    play,
    end,
  )
  // The order of the elements makes the mate the first.
  onServer(ME).seat.element = 5
  notify(NEXT)
  await battle.until(hasEnded)
  expect([onServer(MATE).seat.overTime !== null, opers().filter((oper) => oper === 'cast').length]).toEqual([true, 1])
})

it('sends all commands again, in their order, that a lost connection has left unanswered', async () => {
  await run(
    play,
    step('SET_HP', { guideUid: MATE, hp: 0 }),
    step('OPEN_DOOR', { guideUid: ME, doorId: 12 }),
    attach(GHOST, script(1025, { posX: 900, posY: 2760 })),
    play,
    end,
    play,
    step('TASK_DESC'),
  )
  // They never reach the server, whose snapshot then knows nothing of them.
  battle.client.server.game.faults.add({ at: COMMANDS, reply: { code: 0 }, silent: true, times: 3 })
  notify(NEXT)
  await battle.frames(4)
  await battle.reconnect()
  await battle.frames(6)
  expect([opers().slice(-3), hasEnded()]).toEqual([['setHpByClient', 'openDoorByClient', 'setHeroPosByClient'], true])
  expect(heroOf(GHOST)!.positionComp).toMatchObject(onServer(GHOST).pos)
})

it('counts only the first outcome of a run', async () => {
  await run(step('HIDE_GAME_UI'), waitFor(ATGuideDefine.AT_GUIDE_STATUS_CLEAR, { type: 1, statusId: 201, skillId: 1011 }))
  notify(ATGuideDefine.AT_GUIDE_STATUS_CLEAR, { statusId: 201, params: {} })
  expect(battle.tester.sees('GuideFail')).toBe(false)
  const sounds = vi.spyOn(SoundMgr.instance, 'playEffect')
  notify(ATGuideDefine.AT_GUIDE_STATUS_CLEAR, { statusId: 201, params: { skillId: 1021 } })
  notify(WIN)
  await battle.frames(10)
  expect([battle.tester.sees('GuideFail'), results()]).toEqual([true, []])
  expect(sounds.mock.calls.map(([id]) => id)).toContain(SoundEnum.Five_Fail)
})

it('is passed by a close miss, but shows no pass that the server has refused', async () => {
  await run(
    step('FLASH_POINT', { guideUid: GHOST, posX: 1100, posY: 960 }),
    waitFor(ATGuideDefine.AT_GUIDE_SKILL_HIT, { type: 1, skillId: 2010, guideUid: ME, distance: 101 }),
  )
  const blow = { heroUid: onServer(GHOST).uid, skillId: 2010 }
  notify(ATGuideDefine.AT_GUIDE_SKILL_HIT, { ...blow, targetHeroUids: [onServer(ME).uid] })
  await battle.frames(2)
  expect(results()).toEqual([])
  battle.client.server.game.faults.add({ at: COMMANDS, reply: { code: 1, errMsg: '请稍后再试' }, times: 2 })
  notify(ATGuideDefine.AT_GUIDE_SKILL_HIT, blow)
  notify(WIN)
  await battle.tester.reads('请稍后再试')
  expect(battle.tester.sees('GuidePass')).toBe(false)
})

const setHp = (guideUid: number, hp: number) => () => Object.assign(heroOf(guideUid)!.attributeComp, { hp })
const openStages =
  (...colors: number[]) =>
  () => {
    for (const color of colors) cofferOfColor(color)!.boxComp!.openCount++
  }
const nothing = () => {}
const lastMoment = { guideUid: MATE, time: 34 }
const besideCoffer = { endColor: 2, posX: 1680, posY: 1450 }

it.each<[string, id: number, param: object, change: () => unknown, heard: string[]]>([
  ['an edge is outside', 1001, { time: 999, rectangle: [1000, 900, 100, 100] }, nothing, []],
  ['downed on the way', 1001, { time: 999, rectangle: [0, 0, 1, 1] }, setHp(ME, 0), [FAIL]],
  ['a free slot, and no help left', 1002, { guideUid: ME, itemId: 816, effectId: 47 }, () => slices(15), [NEXT, FAIL]],
  ['an empty route', 1004, { time: 1 }, nothing, [WIN]],
  ['a blow in the last moment', 1005, lastMoment, setHp(MATE, 0), [FAIL]],
  ['a blow in the last moment', 1008, lastMoment, setHp(MATE, 0), [WIN]],
  ['nobody to strike', 1008, { guideUid: 9, time: 1 }, nothing, []],
  ['two other coffers', 1013, besideCoffer, openStages(1, 3), [WIN]],
  ['the end coffer second', 1013, besideCoffer, openStages(1, 2), [FAIL]],
  ['the end coffer third', 1013, besideCoffer, openStages(1, 2, 3), [WIN]],
  ['downed', 1015, { time: 999 }, setHp(ME, 0), [FAIL]],
  ['no such status', 1017, { time: 999, statusId: 201 }, nothing, [WIN]],
  ['the status comes', 1018, { statusId: 201 }, () => battle.hero.statusComp.addStatus(201), [NEXT]],
  ['just off the point', 1019, { x: 1003, y: 961 }, nothing, []],
  ['on the point', 1019, { x: 1003, y: 960 }, nothing, [NEXT]],
  ['no trap', 1020, {}, nothing, []],
  ['an empty slot', 1021, { itemId: 801 }, nothing, [NEXT]],
  ['no rescue', 1022, {}, nothing, [NEXT]],
  ['no item', 1023, { itemId: 801 }, nothing, [ATGuideDefine.AT_GUIDE_USE_ITEM_SUCCESS]],
  ['there and back', 1027, { delaytime: 0 }, () => slices(1), [SceneDefine.CHANGE_VIEW_ROLE, SceneDefine.CHANGE_VIEW_ROLE, NEXT]],
  ['three full coffers', 1028, { delaytime: 999 }, openStages(1, 1, 1, 2, 2, 2, 3, 3, 3), [WIN]],
  ['too late', 1028, { delaytime: 0 }, nothing, [FAIL]],
])('%s: script %i', async (_, id, param, change, heard) => {
  await run()
  const mediator = CombatApi.facade.retrieveMediator('ATGuideMediator')!
  const reports: string[] = []
  const muted = vi.spyOn(mediator, 'handleNotification').mockImplementation(({ name }) => void reports.push(name))
  const stop = CombatApi.scope.listen(CombatApi.facade, SceneDefine.CHANGE_VIEW_ROLE, () => reports.push(SceneDefine.CHANGE_VIEW_ROLE))
  attachScript(battle.hero, `ATGuide_${id}`, param)
  change()
  slices(1)
  battle.hero.scriptComp.removeScript(`ATGuide_${id}`)
  muted.mockRestore()
  stop()
  expect(reports).toEqual(heard)
})

it('shows a hand in place of the arrow while the player touches its role, and lets an item be used again at once', async () => {
  await run(
    attach(ME, script(1011, { effectId: 47, guideUid: MATE, hand: { parent: 'HumanControlUI' } })),
    play,
    step('RESET_ITEM_CD', { guideUid: ME, itemId: 801 }),
  )
  expect(battle.tester.sees('HandWaveCom/finger')).toBe(false)
  await battle.place({ x: 1280, y: 960 })
  await battle.until(() => battle.tester.sees('HandWaveCom/finger'), 1000)
  const item = Object.assign(await give(battle, 801), { lastUse: battle.match.time })
  notify(NEXT)
  await battle.frames(3)
  expect(battle.match.items.isReady(item)).toBe(true)
})

it('can be tried again by a player whose connection is lost while he reads that he has failed', async () => {
  await run(step('HIDE_GAME_UI'))
  const { match } = battle
  notify(FAIL)
  await battle.until(() => battle.tester.sees('GuideFail'))
  await battle.reconnect()
  await battle.tester.tap('restartBtn')
  await battle.until(() => battle.match !== match, 2000)
})
