/** The settings window of battles, over the lobby of a whole client. The battle that it asks about is the test's. */
import { afterAll, afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { Config } from '#common/Config'
import { GameModeID, RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { disableRootTouches, resetRootTouches } from '#framework/ui/rootTouches'
import type { BattleSettingData } from '#modules/BattleSettingModule/BattleSettingData'
import { CMD } from '#net/CMD'
import { app } from '#platform/engine/App'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { FuiSlider } from '#platform/ui/FuiSlider'
import { settingHooks } from '#services/settings/settingHooks'
import { SoundMgr } from '#services/sound/SoundMgr'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { MyGameMediator } from '#session/MyGameMediator'

const ID = UIDefine.BattleSettingModule

let client: Awaited<ReturnType<typeof enterLobby>>
let tester: (typeof client)['tester']
const notes: [string, unknown][] = []

const part = <T extends FuiObject = FuiComponent>(name: string) => ModuleMgr.getOpenedModule(ID)!.mainWin!.getChildRecursive<T>(name)!
const stored = (name: string) => LocalStorageMgr.instance.getLocalStorage(name)
const storedVolume = () => stored(`${GlobalValue.userInfo.uid}effectVolume`)

async function open(data?: BattleSettingData): Promise<void> {
  ModuleMgr.openModule(ID, true, data)
  await tester.until(() => tester.sees('settingList'))
  await tester.wait(300)
}

/** What a battle hands over, and what it says of itself from then on. */
function inBattle({ isDead = false, ...given }: Partial<BattleSettingData> & { isDead?: boolean } = {}): BattleSettingData {
  const usual = {
    meList: [0, 0, 0, 0, 0],
    descList: [],
    roleType: RoleType.HUMAN,
    die: Number(isDead),
    beginTime: 0,
    battleType: 3,
    battleMode: GameModeID.match5v1,
  }
  const data = { ...usual, ...given }
  vi.spyOn(settingHooks, 'isDie').mockReturnValue(isDead)
  vi.spyOn(settingHooks, 'battleProxy').mockReturnValue({
    battleType: data.battleType,
    mode: data.battleMode,
    getMyRoleInfo: () => ({ roleType: data.roleType, heroUid: 7 }),
    getHeroInfoByUid: () => ({ roleId: 101, skinId: 10102 }),
  })
  return data
}

/** Pulls the grip to that part of the slider's range, and holds it until the result is called. */
async function pull(name: string, fraction: number): Promise<() => void> {
  const slider = part<FuiSlider>(name)
  const grip = slider.getChild('grip')!
  const scale = app.getCanvasSize().width / FuiRoot.inst.width
  const { x, y } = grip.localToGlobal(grip.width / 2, grip.height / 2)
  const way = (fraction - slider.value / slider.max) * (slider.width - 36)
  const finger = client.ports.input.press(x * scale, y * scale)
  client.ports.input.move(finger, (x + way) * scale, y * scale)
  await tester.wait(1)
  return () => client.ports.input.release(finger)
}

beforeAll(async () => {
  client = await enterLobby()
  tester = client.tester
  const observer = { context: notes, notify: ({ name, body }: { name: string; body: unknown }) => void notes.push([name, body]) }
  for (const name of ['EXIT_BATTLE', 'DISCONNECT_BATTLE', 'GUIDE_SKIN_COMBAT_SUCCESS', 'JOYSTICK_MODE_CHANGE', 'JOYSTICK_POS_CHANGE', 'SKILL_POS_CHANGE'])
    MVCMgr.facade.subscribe(name, observer)
  await tester.wait(1000)
})
afterEach(async () => {
  ModuleMgr.closeModule(ID)
  await tester.wait(300)
  vi.restoreAllMocks()
  GlobalValue.isAudience = GlobalValue.isInBattle = false
  notes.length = 0
  expect(client.errors).toEqual([])
})
afterAll(() => client.close())

describe('the panel', () => {
  it('a volume is heard while it moves, in tenths, and stored when it is let go; without sound its controls rest', async () => {
    await open()
    expect(notes).toEqual([])
    ;(await pull('muteSlider', 0.44))()
    expect(storedVolume()).toBe('0.4')
    const letGo = await pull('muteSlider', 0.76)
    expect([SoundMgr.instance.getEffectsVolume(), storedVolume()]).toEqual([0.8, '0.4'])
    letGo()
    ;(await pull('bgSoundSlider', 0.3))()
    await tester.tap('btnBgSound')
    ;(await pull('bgSoundSlider', 0.9))()
    ModuleMgr.closeModule(ID)
    const track = SoundMgr.instance.playMusic(SoundEnum.Matching)!
    await tester.until(() => track.loadComplete)
    await open()
    expect([tester.isOn('btnBgSound'), client.ports.audio.playing.map(({ clip, volume }) => [clip, volume])]).toEqual([false, [['waiting', 0]]])
    await tester.tap('btnBgSound')
    expect(SoundMgr.instance.getMusicVolume()).toBe(0.3)

    await tester.tap('btnMute')
    ;(await pull('muteSlider', 0.1))()
    await tester.tap('btnLikeSound')
    expect([FuiRoot.inst.volumeScale, storedVolume(), LocalStorageMgr.instance.getLikeSound()]).toEqual([0, '0.8', 'open'])
    await tester.tap('btnMute')
    await tester.tap('btnLikeSound')
    expect([FuiRoot.inst.volumeScale, stored('likeSound')]).toEqual([0.8, 'close'])
  })

  it('picture, camera and controls apply at once, tell the battle, and show again in a new window', async () => {
    const shadows = vi.spyOn(settingHooks, 'setUseHighShadow')
    await open()
    for (const name of ['btnPic0', 'btnAntiAlias', 'btnNear', 'btnOp1']) await tester.tap(name)
    expect([Config.useInteractiveGrass, shadows.mock.calls, stored('SceneScale'), stored('joystickMode')]).toEqual([false, [[0]], '1.2', 'Follow'])
    const letGo = await pull('cameraSlider', 0.5)
    expect([Config.SCENE_SCALE_BASE, stored('SceneScale')]).toEqual([1.15, '1.2'])
    letGo()
    ;(await pull('joystickSlider', 1))()
    ;(await pull('skillSlider', 0.2))()
    expect(notes.map(([name]) => name)).toEqual(['JOYSTICK_MODE_CHANGE', 'JOYSTICK_POS_CHANGE', 'SKILL_POS_CHANGE'])

    ModuleMgr.disposeModule(ID)
    await open()
    const chosen = ['btnPic0', 'btnAntiAlias', 'btnOp1'].map((name) => part<FuiButton>(name).selected)
    expect([...chosen, part<FuiSlider>('cameraSlider').value, part('joystickCom').width, part('skilCom').width]).toEqual([true, false, true, 50, 220, 60])
    expect(notes).toHaveLength(3)
  })

  it('a browser changes its frame rate at once; a phone asks before going up, and closing leaves it as it was', async () => {
    const rates = vi.spyOn(app, 'setFrameRate')
    await open()
    for (let i = 0; i < 3; i++) await tester.tap('btnFrame')
    expect(rates.mock.calls.flat()).toEqual([30, 59, 30])

    vi.spyOn(app, 'isNative', 'get').mockReturnValue(true)
    const answer = async (button: string) => {
      await tester.tap('btnFrame')
      await tester.reads('高配模式会加快手机耗电发热')
      if (button) await tester.tap(button)
      else ModuleMgr.closeModule(ID)
      await tester.until(() => !tester.sees('sureBtn'))
      await open()
      return [stored('WispframeRate'), part<FuiButton>('btnFrame').selected]
    }
    expect(await answer('cancelBtn')).toEqual(['frame_30_test', false])
    expect(await answer('')).toEqual(['frame_30_test', false])
    expect(await answer('sureBtn')).toEqual(['frame_60_test', true])
  })

  it.each(['the lobby', 'a battle'])('over %s, a tip goes with a second tap on its button, or a touch beside it, and outlives the window', async (place) => {
    // Buttons that are made during a battle hear touches in another way.
    ModuleMgr.disposeModule(ID)
    GlobalValue.isInBattle = place === 'a battle'
    const tipAfter = async (name: string) => {
      await tester.tap(name)
      return tester.textOf('SettingTips/txtDesc')?.slice(0, 3)
    }
    await open()
    const seen = []
    for (const name of ['btnFrameTips', 'btnFrameTips', 'btnFrameTips', 'btnPicTips', 'SettingTips', 'opCom']) seen.push(await tipAfter(name))
    expect(seen).toEqual(['60帧', undefined, '60帧', '画面卡', '画面卡', undefined])
    ModuleMgr.disposeModule(ID)
    await open()
    expect(await tipAfter('btnPicTips')).toBe('画面卡')
    GlobalValue.isInBattle = false
    ModuleMgr.disposeModule(ID)
  })
})

describe('the window', () => {
  const lines = { descList: ['3号倒地，暴露五行:金'] }

  it.each([
    ['a human who has learned something', lines, 0, 1],
    ['a human who has not', {}, 3, 2],
    ['the ghost', { ...lines, roleType: RoleType.GHOST }, 3, 2],
    ['a hunt', { ...lines, battleType: 9 }, 4, 4],
    ['a ghost without help lists', { roleType: RoleType.GHOST, meList: undefined, descList: undefined }, 3, 2],
    ['no start data', undefined, 0, 2],
  ])('has its page for %s', async (_, given, usual, forNewPlayer) => {
    const isNew = vi.spyOn(GlobalValue.userInfo, 'isNewPlayer')
    const pageWith = async (newPlayer: boolean, spectator: boolean) => {
      isNew.mockReturnValue(newPlayer)
      GlobalValue.isAudience = spectator
      await open(given && inBattle(given))
      return part('frame').getController('stateCtrl')!.selectedIndex
    }
    expect([await pageWith(false, false), await pageWith(true, false), await pageWith(true, true)]).toEqual([usual, forNewPlayer, 3])
  })

  it('shows the newest help only, and the rules of the battle', async () => {
    await open(inBattle({ descList: ['一', '二'] }))
    await open(inBattle({ ...lines, meList: [1, 0, 2, 0, 0] }))
    expect(['sheng0', 'ke1', 'ke2'].map((name) => `${tester.textOf(`${name}/txt`)}${part(name).getController('c1')!.selectedIndex}`)).toEqual([
      '金1',
      '木0',
      '水2',
    ])
    expect([tester.textOf('txt0'), tester.textOf('txt1'), tester.sees('point0'), tester.sees('point1')]).toEqual([lines.descList[0], '', true, false])

    const opened = vi.spyOn(ModuleMgr, 'openModule')
    await tester.tap('btnRule')
    expect(opened).toHaveBeenLastCalledWith('GameRuleModule', true, { showBg: 1, roleType: RoleType.HUMAN })
    await tester.tap('btnKnow')
    await open(inBattle({ battleType: 8 }))
    await tester.tap('btnRule')
    expect(opened).toHaveBeenLastCalledWith('GameRuleModule', false, { moduleName: 'battleground' })
    await tester.tap('btnKnow')
  })

  it('works while the battle locks the screen, closes once, and locks it again', async () => {
    disableRootTouches('start')
    await open()
    const closed = vi.spyOn(ModuleMgr, 'closeModule')
    for (let i = 0; i < 2; i++) client.ports.input.tap(4, 4)
    await tester.wait(600)
    expect([closed.mock.calls, FuiRoot.inst.touchable]).toEqual([[[ID]], false])
    resetRootTouches()
  })
})

describe('leaving', () => {
  it('is locked for the first minute by the true time, wherever the device stands, except where it costs nothing', async () => {
    const stamp = vi.spyOn(ServerTime.instance, 'getTimeStamp')
    vi.spyOn(ServerTime.instance, 'getServerDateValue').mockReturnValue(8 * 3_600_000)
    const lockAt = async (ms: number, given = {}) => {
      stamp.mockReturnValue(ms)
      await open(inBattle(given))
      return [tester.textOf('btnExit/txtTime'), part('btnExit').touchable]
    }
    expect(await lockAt(500)).toEqual(['60', false])
    expect(await lockAt(60_000)).toEqual(['1', false])
    stamp.mockReturnValue(60_001)
    await tester.until(() => part('btnExit').touchable && !tester.sees('txtTime'))
    for (const given of [{ battleType: 7 }, { battleMode: GameModeID.customRoom }]) expect(await lockAt(500, given)).toEqual([undefined, true])
  })

  const EXIT = ['EXIT_BATTLE', undefined]
  const COST = '你确定要离开游戏吗？\n中途离开将扣除信誉'

  /** Leaves the battle up to its last request, without what would follow. */
  async function leave(data: BattleSettingData, question: string) {
    vi.spyOn(MyGameMediator.prototype, 'exitBattle').mockReturnValue()
    const room = vi.spyOn(MatchHandler.instance, 'exitTeamRoom').mockImplementation((done) => done?.({ code: 0 }))
    const log = vi.spyOn(CMD.instance, 'operlog')
    GlobalValue.isInBattle = true
    await open(data)
    await tester.tap('btnExit')
    if (question) {
      await tester.tap('cancelBtn')
      await tester.wait(300)
      expect(notes).toEqual([])
      await tester.tap('btnExit')
      expect(tester.textOf('uiCom/txtContent')).toBe(question)
      await tester.tap('sureBtn')
    }
    await tester.until(() => !ModuleMgr.moduleIsOpen(ID))
    return { leftRoom: room.mock.calls.length === 1, logged: log.mock.calls.find(([id]) => id === 1108)?.[2]?.[0], notes }
  }

  it('tells what the next escape costs', async () => {
    const { userInfo } = GlobalValue
    userInfo.credit = { escapeCnt: 2 }
    vi.spyOn(userInfo, 'getCostScore').mockImplementation((count) => count * 11)
    expect(await leave(inBattle(), `${COST}33分,影响后续体验`)).toEqual({ leftRoom: true, logged: '逃跑', notes: [EXIT] })
  })

  it.each([
    ['the dead', { isDead: true }, '你确定要退出观战吗？', { leftRoom: true, logged: '被淘汰', notes: [] }],
    ['a hunt', { battleType: 9, battleMode: GameModeID.hunting }, '你确定要离开游戏吗？', { leftRoom: true, logged: '逃跑', notes: [EXIT] }],
    ["a beginner's trial", { battleType: 6 }, '你确定要离开游戏吗？', { leftRoom: true, logged: '逃跑', notes: [EXIT] }],
    ["a human's lesson", { battleType: 1 }, '要跳过剩下的教学吗？', { leftRoom: false, notes: [['GUIDE_SKIN_COMBAT_SUCCESS', undefined]] }],
    ["the ghost's tutorial", { battleType: 5, isDead: true }, '你确定要退出观战吗？', { leftRoom: false, notes: [['GUIDE_SKIN_COMBAT_SUCCESS', undefined]] }],
    ['a trial', { battleType: 7 }, '', { leftRoom: true, notes: [['EXIT_BATTLE', { battleType: 7, roleID: 101, skinID: 10102 }]] }],
  ])('has its way for %s', async (_, given, question, result) => {
    expect(await leave(inBattle(given), question)).toMatchObject(result)
  })

  it('shows his results to a player who is eliminated while he reads the question', async () => {
    const data = inBattle()
    const room = vi.spyOn(MatchHandler.instance, 'exitTeamRoom').mockImplementation((done) => done?.({ code: 0 }))
    await open(data)
    await tester.tap('btnExit')
    vi.spyOn(settingHooks, 'isDie').mockReturnValue(true)
    await tester.tap('sureBtn')
    await tester.until(() => !ModuleMgr.moduleIsOpen(ID))
    expect([room.mock.calls.length, notes]).toEqual([1, []])
  })

  it('asks no longer when the settings have closed, as they do at the end of a battle', async () => {
    await open(inBattle())
    await tester.tap('btnExit')
    await tester.until(() => tester.sees('sureBtn'))
    ModuleMgr.closeModule(ID)
    await tester.wait(300)
    expect(tester.sees('sureBtn')).toBe(false)
  })

  it('costs nothing in a custom room', async () => {
    await leave(inBattle({ battleMode: GameModeID.customRoom }), '你确定要离开游戏吗？\n(最后1位真人参赛者离开后,比赛将立即结束)')
    await tester.reads('自定义退出，不扣信誉分')
  })

  it('takes a spectator out at any time', async () => {
    GlobalValue.isAudience = true
    const told = vi.spyOn(AudienceTvHandler.instance, 'exitAudience').mockReturnValue()
    const data = inBattle({ beginTime: ServerTime.instance.getTimeStamp() })
    const ways = [
      ['EXIT_BATTLE', data],
      ['DISCONNECT_BATTLE', undefined],
    ]
    expect(await leave(data, '你确定要退出观战吗？')).toEqual({ leftRoom: false, logged: undefined, notes: ways })
    expect(told).toHaveBeenCalledOnce()
  })
})
