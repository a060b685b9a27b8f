/** The loading screens by themselves: the test plays the servers, and the preloading. */
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import type { OnlineClient, Tester } from '#app/testing'
import { enterLobby } from '#app/testing'
import type { CallBackVo } from '#common/CallBackVo'
import { GameModeID, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { MemberRecord } from '#models/vo/rooms'
import { CMD } from '#net/CMD'
import { fuiConfig } from '#platform/ui/config'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { BattleLoadOpenParams, LoadUser } from '#services/battleLoad/records'
import { BattlePreloadMgr } from '#services/preload/BattlePreloadMgr'
import { abandonLoading } from '#session/battle/loadingScreens'
import { ServerLogicMediator } from '#session/ServerLogicMediator'

// Packages may lack the panel that offers a refresh.
fuiConfig.skipsOptional = false

const BATTLE = { mode: GameModeID.match5v1, battleType: 3, battleStatus: 1 }
let tester: Tester
let errors: unknown[]
let ports: OnlineClient['ports']
let preloads: CallBackVo[]
let users: LoadUser[]

const send = (name: string, body?: unknown) => MVCMgr.facade.sendNotification(name, body)
const user = (userID: string, userName: string, more?: Partial<LoadUser>): LoadUser => ({ userID, userName, camp: 1, roleID: 101, skinID: 10101, ...more })
const namesOn = (...paths: string[]) => paths.map((path) => tester.textOf(path))
const humanNames = () => namesOn(...[0, 1, 2, 3, 4].map((i) => `imgItem${i}/nameTxt`))

async function open(params?: BattleLoadOpenParams, id: string = UIDefine.BattleLoadModule): Promise<void> {
  ModuleMgr.openModule(id, true, params)
  await tester.until(() => GlobalValue.battleLoadFlag.has(id))
  await tester.wait(400)
}

/** Plays the part of the battle module, too. */
async function finishResources(): Promise<void> {
  const opened = vi.spyOn(ModuleMgr, 'openModule').mockImplementation(() => {})
  preloads[0].apply(100)
  await tester.until(() => opened.mock.calls.length > 0)
  expect(opened.mock.calls).toEqual([[UIDefine.BattleModule, false, BATTLE]])
  opened.mockRestore()
}

beforeAll(async () => {
  ;({ tester, errors, ports } = await enterLobby({ server: { guest: 'seasoned' } }))
})

beforeEach(() => {
  preloads = []
  vi.spyOn(BattlePreloadMgr.getInstance(), 'load').mockImplementation((_battle, callback) => void preloads.push(callback))
  const now = ServerTime.instance.getTimeStamp() / 1000
  Object.assign(MVCMgr.roomProxy, { camp: 0, mode: GameModeID.match5v1, roomStartGameTime: 0, startMatchTime: now, endMatchTime: now + 1.2 })
  users = [
    user(GlobalValue.userInfo.userID, '阿桃'),
    user('AI7', '小满', { aiLevel: 4 }),
    user('920', '一二三四五六七'),
    user('910', '[b]云间[/b]'),
    user('930', '老陶罐'),
    user('940', '守夜人', { camp: RoleType.GHOST, roleID: 301, skinID: 30101 }),
  ]
})

afterEach(() => {
  abandonLoading()
  vi.restoreAllMocks()
  expect(errors.splice(0)).toEqual([])
})

describe('the way to the battle', () => {
  it('reports steps of progress, says ready once, and names who is waited for', async () => {
    const reports = vi.spyOn(CMD.instance, 'broadcastLoadProgress').mockImplementation(() => {})
    const ready = vi.spyOn(CMD.instance, 'resReadyOk').mockImplementation(() => {})
    // How long the others are waited for is counted anew each time.
    await open()
    await tester.wait(5000)
    send(MainNotes.ROOM_CANCLE_MATCH)
    await open()
    send(MainNotes.GET_INIT_USERINFO, users)
    send(MainNotes.GET_PREPARE_START_BATTLE, BATTLE)
    await tester.until(() => preloads.length > 0, 2500)
    expect(tester.textOf('txtTips')).toContain('残灯')

    const random = vi.spyOn(Math, 'random').mockReturnValue(0)
    for (const percent of [5, 8, 10, 6]) preloads[0].apply(percent)
    random.mockRestore()
    expect([reports.mock.calls.flat(), tester.textOf('txtProgress')]).toEqual([[4, 8], '加载中8%'])

    await finishResources()
    send(MainNotes.MESH_MAP_PROGRESS, 0.5)
    send(MainNotes.MODULE_OPEN_COMPLETE, UIDefine.RoomModule)
    expect(tester.textOf('txtProgress')).toBe('加载中87%')
    send(MainNotes.MODULE_OPEN_COMPLETE, UIDefine.BattleModule)
    expect(ready).not.toHaveBeenCalled()
    for (let i = 0; i < 2; i++) send(MainNotes.MESH_MAP_INITED)
    expect([ready.mock.calls.length, reports.mock.lastCall]).toEqual([1, [100]])

    // The lowest id comes first, and its name is no markup.
    expect(tester.textOf('txtProgress')).toBe('正在等待玩家[b]云间[/b](60秒)')
    await tester.reads('(59秒)')
    for (const userID of ['910', '920', '930', '940']) send(MainNotes.OTHER_BATTLE_LOAD_PROGRESS, { userID, progress: 100 })
    await tester.until(() => tester.textOf('txtProgress') === '加载完毕，即将进入比赛', 12_000)
  })

  it.each<[string, () => Promise<void>]>([
    ['in the start record', () => open({ loadType: 1, loadInfo: { loadData: { usersInfo: users }, battleData: BATTLE } })],
    ['beside it', () => open({ loadType: 2, usersInfo: users, battleData: BATTLE })],
    [
      'before the screen',
      () => {
        Object.assign(ServerLogicMediator.instance, { loadDataUserData: { usersInfo: users }, prepareStartBattleData: BATTLE })
        return open()
      },
    ],
    [
      'twice, with reconnects',
      async () => {
        await open()
        for (let i = 0; i < 2; i++) send(MainNotes.RECONNECT_LOAD_RES, { loadInfo: { loadData: { usersInfo: users }, battleData: BATTLE } })
      },
    ],
  ])('loads a battle that comes %s once, and in that showing only', async (_, arrive) => {
    await arrive()
    await tester.wait(1500)
    expect(humanNames()).toEqual(['老陶罐', '[b]云间[/b]', '一二三四五六', '修罗机器人', '阿桃'])
    expect(namesOn('imgItem3/processTxt', 'ghostItem0/processTxt')).toEqual(['100%', '100%'])
    send(MainNotes.ROOM_CANCLE_MATCH)
    await open()
    expect([preloads.length, tester.textOf('ghostItem0/nameTxt')]).toEqual([1, '审判者匹配中'])
  })

  it('stops the preloading of a cancelled match, and is deaf to its end', async () => {
    const stop = vi.spyOn(BattlePreloadMgr.getInstance(), 'stopload')
    await open({ loadType: 2, usersInfo: users, battleData: BATTLE })
    send(MainNotes.ROOM_CANCLE_MATCH)
    await open()
    const opened = vi.spyOn(ModuleMgr, 'openModule')
    preloads[0].apply(100)
    expect([stop.mock.calls.length, opened.mock.calls]).toEqual([1, []])
  })

  it('shows a seat whose figure is missing, and loads without it after three seconds', async () => {
    Object.assign(users[4], { roleID: 1, skinID: 1 })
    await open()
    send(MainNotes.GET_INIT_USERINFO, users)
    send(MainNotes.GET_PREPARE_START_BATTLE, BATTLE)
    await tester.wait(2800)
    expect([preloads.length, humanNames()[0]]).toEqual([0, '老陶罐'])
    await tester.wait(300)
    expect(preloads).toHaveLength(1)
  })

  it('tells once that it is late, and offers a refresh when the bar stands still', async () => {
    const late = vi.spyOn(CMD.instance, 'loadOut40').mockImplementation(() => {})
    const stalled = vi.spyOn(CMD.instance, 'clientErrorLog').mockImplementation(() => {})
    MVCMgr.roomProxy.roomStartGameTime = ServerTime.instance.getTimeStamp() - 35_000
    await open({ loadType: 2, usersInfo: users, battleData: BATTLE })
    preloads[0].apply(50)
    await tester.wait(3500)
    expect([late.mock.calls.length, tester.sees('refreshCom')]).toEqual([0, false])
    await tester.wait(27_000)
    expect([late.mock.calls.length, tester.sees('refreshCom')]).toEqual([1, true])
    expect(stalled.mock.calls).toEqual([[8, { totalProgress: 40, resProgress: 50, meshProgress: 0, battleDataProgress: 0 }]])
    const restart = vi.spyOn(GlobalValue, 'refreshGame').mockImplementation(() => {})
    await tester.tap('refreshCom/btn')
    expect(restart).toHaveBeenCalledOnce()
  })
})

describe('what is shown', () => {
  it('counts the time of the matching, and says when it is longer than expected', async () => {
    await open()
    expect([tester.textOf('txtTime'), tester.words().includes('比预计的久')]).toEqual(['00:02', false])
    await tester.reads('比预计的久')
    expect(tester.textOf('preTimeLable/title')).toBe('00:03')
  })

  it('shows who joins the room while it searches, but takes nobody off his seat once all are known', async () => {
    const { roomProxy } = MVCMgr
    Object.assign(roomProxy, { camp: RoleType.HUMAN })
    await open()
    const friend = { ...user('920', '云间'), pos: 2 } as MemberRecord
    roomProxy.enterGameSeats({ userInfo: friend })
    await tester.until(() => humanNames()[1] === '云间')
    send(MainNotes.GET_INIT_USERINFO, users)
    await tester.wait(2000)
    const names = humanNames()
    roomProxy.leaveRoom(friend)
    await tester.wait(2000)
    expect(humanNames()).toEqual(names)
  })

  it('keeps a tip for five seconds, also after taps', async () => {
    let next = 0
    vi.spyOn(Math, 'random').mockImplementation(() => (next++ % 5) / 5)
    await open()
    for (let taps = 0; taps < 3; taps++) {
      await tester.tap('txtTips')
      await tester.wait(1000)
    }
    const tip = tester.textOf('txtTips')
    await tester.wait(3500)
    expect(tester.textOf('txtTips')).toBe(tip)
    await tester.wait(1000)
    expect(tester.textOf('txtTips')).not.toBe(tip)
  })

  it.each([
    [GameModeID.free, RoleType.GHOST, 'imgGhostList'],
    [GameModeID.free, RoleType.HUMAN, 'imgItem0'],
    [GameModeID.match5v1, RoleType.GHOST, 'imgItem0'],
  ])('in mode %i a player of camp %i who is new as a ghost sees %s', async (mode, camp, part) => {
    Object.assign(GlobalValue.userInfo.getModeData(GameModeID.free), { humanStar: 30, ghostStar: 0 })
    Object.assign(MVCMgr.roomProxy, { mode, camp })
    await open()
    expect(tester.sees(part)).toBe(true)
  })

  it('begins the rules at the first card, wherever they were left', async () => {
    Object.assign(GlobalValue.userInfo.getModeData(GameModeID.free), { ghostStar: 0 })
    Object.assign(MVCMgr.roomProxy, { mode: GameModeID.free, camp: RoleType.GHOST })
    const cards = () => ModuleMgr.getOpenedModule(UIDefine.BattleLoadModule)!.mainWin!.getChildRecursive<FuiComponent>('imgGhostList').scrollPane!
    await open()
    cards().posX = 300
    send(MainNotes.ROOM_CANCLE_MATCH)
    await open()
    expect(cards().posX).toBe(0)
  })

  it.each([
    [1280, true],
    [1560, false],
  ])('on a screen %i wide, shows whoever sees the rules for the first time how to push them aside: %s', async (width, isShown) => {
    ports.screen.resize(width, 720)
    Object.assign(GlobalValue.userInfo.getModeData(GameModeID.free), { humanStar: 0 })
    Object.assign(MVCMgr.roomProxy, { mode: GameModeID.free, camp: RoleType.HUMAN })
    vi.spyOn(GlobalDefine, 'getFrontFlag').mockReturnValue(false)
    await open()
    expect([tester.sees('SpecialLoadUI'), tester.sees('HandMoveAni')]).toEqual([true, isShown])
    ports.screen.resize(1280, 720)
  })

  it.each([
    [UIDefine.BattleHuntingLoad, ['守夜人', '[b]云间[/b]', '老陶罐', '小满', '一二三四五六', '阿桃']],
    [UIDefine.BattlegroundLoad, ['一二三四五六', '阿桃']],
  ])('%s ends its row with the own team and the player', async (id, names) => {
    const usersInfo = [2, 1, 2, 3, 1, 3].map((teamID, i) => ({ ...users[i], teamID }))
    await open({ loadType: 2, usersInfo, battleData: BATTLE }, id)
    const shown = tester.words().split('\n')
    expect(shown).not.toContain('匹配中')
    expect(shown.filter((word) => names.includes(word) || word === '老陶罐')).toEqual(names)
  })
})
