import { describe, expect, it, vi } from 'vitest'
import { readWords } from '#app/tour/readScreen'
import { DISPLAY_TYPE, GameModeID, PersonalTabType, USER_SEX } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { DAY_SECONDS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { SettingsMgr } from '#framework/stored/SettingsMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { takeRewards } from '#modules/ItemGain/testing'
import { nextRewards, RewardState } from '#modules/PersonalSet/achievements/achievements'
import { getFrameInfo } from '#modules/PersonalSet/decorations/frameInfo'
import { PersonalDecorateCom, PersonalHeadItemCom } from '#modules/PersonalSet/decorations/unopened/PersonalDecorateCom'
import { markCensored } from '#modules/PersonalSet/main/Signature'
import { outcomeOf } from '#modules/PersonalSet/records/combatRecords'
import { app } from '#platform/engine/App'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { findSight, sightsUnder } from '#platform/ui/sights'
import { tagged } from '#platform/ui/text/Tagged'
import { addItem, give, updateUser } from '#server/belongings'
import { newDay as looksOfNewDay } from '#server/handlers/frameHandler'
import { fullCombatLogOf } from '#server/records/pastBattles'
import { roomForNewcomer } from '#server/residentRooms'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { FrameHandler } from '#session/handlers/FrameHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import type { FrameTypeData } from '#tables/readers/FrameConfig'
import { Town } from '#widgets/features/social/testing'

const town = new Town()
const STARS_OF_GOLD = 30
type GradesOnPage = Record<'fiveGrade' | 'judgeGrade', FuiComponent>

async function tap(...names: string[]): Promise<void> {
  for (const name of names) {
    await town.tester.tap(name)
    await town.tester.wait(350)
  }
}

/** Taps the last one of that name, or beside its middle. */
function tapLast(name: string, aside = 0): void {
  const { x, y } = findSight(sightsUnder(app.scene.root), name)!
  town.client.ports.input.tap((x + aside) * app.getCanvasSize().width, y * app.getCanvasSize().height)
}

async function write(text: string): Promise<void> {
  await town.tester.type('signTxtRich', text)
  await town.tester.wait(100)
}

describe('rules', () => {
  const { Locked, Claimable, Claimed } = RewardState

  it.each([
    [0, 0, 0, [1, Locked, 3, Locked]],
    [5, 3, 0, [3, Claimed, 3, Claimable]],
    [5, 1, 3, [2, Claimable, 3, Claimed]],
    [15, 15, 15, [15, Claimed, 15, Claimed]],
  ])('at level %i, with rewards taken up to %i and big ones up to %i', (level, bonus, bonusLevel, offered) => {
    expect(Object.values(nextRewards({ level, bonusInfo: { bonus, bonusLevel } })).flat()).toEqual(offered)
  })

  it.each([
    [{ rankID: 2, status: 1 }, '第2名'],
    [{ status: 1, teamResult: 1 }, '比赛中'],
    [{ result: 5, teamResult: 7 }, '终止'],
    [{ result: 5, teamResult: 1 }, '逃跑'],
    [{ teamResult: 4 }, '双输'],
  ])('shows the result %j as "%s"', (entry, words) => {
    expect(outcomeOf(entry).words).toBe(words)
  })

  it.each([
    [{ endTime: 1 }, 0, [0, '1天']],
    [{ endTime: 86_401 }, 0, [0, '2天']],
    [{ endTime: -5, day: 3 }, 0, [0, '3天']],
    [{ endTime: -5 }, 0, [1, '永久']],
    [{ forever: 1, endTime: 0 }, 7, [0, '7天']],
  ])('shows the remaining days of a decoration %j', (record, time, [isLocked, dayStr]) => {
    GlobalValue.userInfo.frames[9] = { ...record, endTime: ServerTime.instance.getTimeStamp() / 1000 + record.endTime }
    expect(getFrameInfo({ id: 9, time } as FrameTypeData)).toMatchObject({ isLocked, dayStr })
    delete GlobalValue.userInfo.frames[9]
  })

  it('marks each censored part, and escapes tags', () => {
    expect(markCensored('外挂[b]代练', '**[b]**')).toEqual(tagged`[color=#ff0000]外挂[/color]${'[b]'}[color=#ff0000]代练[/color]`)
  })
})

it('shows as many stars as the player has in his grade', async () => {
  Object.assign(GlobalValue.userInfo.getModeData(GameModeID.match5v1), { humanStar: STARS_OF_GOLD, ghostStar: STARS_OF_GOLD + 2 })
  await tap('avatarBox', 'btnSelect')
  const page = ModuleMgr.getOpenedModule(UIDefine.PersonalSet)!.mainWin!.getChildRecursive<FuiLoader>('uiLoader').component as unknown as GradesOnPage
  const lit = [page.fiveGrade, page.judgeGrade].map((grade) => {
    const stars = FuiUtil.getChildRecursive<FuiList>(grade, 'starList').children as FuiComponent[]
    return stars.map((star) => star.getController('state').selectedIndex).join('')
  })
  expect(lit).toEqual(['10000', '11100'])
})

it('changes signature, sex, avatar and name', async () => {
  const { tester } = town
  await tap('avatarBox')
  await tester.reads('提一盏灯')
  await write('不用外挂')
  await tester.reads('签名出现非法内容')
  await write('今夜月色真好')
  await tester.reads('审核中')
  expect(town.me.pendingSignature).toContain('今夜月色真好')

  town.refuse('WispwoldArea.playerHandler.setDisplayType')
  const isShown = tester.isOn('btnShow')
  await tap('btnShow')
  expect(tester.isOn('btnShow')).toBe(isShown)

  await tap('setSelectBtn', 'changeSexBtn', 'womanBtn', 'confirmBtn')
  await tester.reads('更换性别成功')
  // The dialog begins with what was chosen.
  await tap('setSelectBtn', 'changeSexBtn', 'confirmBtn')
  await tester.reads('性别未改变')
  town.game.faults.add({ at: 'WispwoldArea.playerHandler.changeUserInfo', delay: 4000 })
  await tap('manBtn', 'confirmBtn', 'womanBtn', 'confirmBtn')
  // A later answer would close what is open by then.
  await tester.wait(5000)
  expect(town.me.sex).toBe(USER_SEX.WOMAN)

  await tap('iconHeadCom')
  await tester.reads('永久拥有一款皮肤')
  await tester.wait(400)
  town.refuse('WispwoldArea.playerHandler.changeAvatar')
  tapLast('headPos')
  await tester.reads('服务器繁忙')
  tapLast('headPos')
  await tester.reads('头像更换成功')
  await tap('btnClose', 'setSelectBtn', 'changeNameBtn')

  await town.agree('是否使用背包里的改名卡')
  for (const [name, answer] of [
    ['123 456', '新昵称不能是纯数字'],
    ['卖外挂', '昵称含有敏感词'],
    ['夜航船', '已经有人用了'],
    ['提灯-夜行的七个人', '提灯夜行的七'],
  ]) {
    await town.tester.type('inputName', name)
    await tap('btnOK')
    await tester.reads(answer)
  }
  expect([town.me.userName, town.me.sex, tester.sees('btnOK')]).toEqual(['提灯夜行的七', 2, false])
})

it('marks new decorations as seen, unlocks one only if the server accepts, and wears it', async () => {
  const { tester } = town
  const clearNew = vi.spyOn(FrameHandler.instance, 'clearNew')
  // It came with a login, and its days are over.
  delete GlobalValue.userInfo.frames![12_003]
  await tap('avatarBox')
  expect(MVCMgr.userProxy.decorateRedDot).toBe(true)
  await tap('tabDecorateBtn', 'tabDecoratePaintBtn')
  expect([MVCMgr.userProxy.decorateRedDot, clearNew.mock.calls]).toEqual([false, []])
  await town.tapAt('霜天')
  await tester.reads('已绝版')
  expect(tester.textOf('txtWay')).toBe('第7天的登录奖励')

  // A new one has a dot until its page is opened.
  const tab = () =>
    readWords()
      .get('PersonalSet/PersonalSetUI')!
      .find((line) => line.includes('头像框'))
  give(town.client.player, { frameList: [{ id: 103, forever: 1 }] }, town.game)
  await tester.wait(500)
  const tabs = [tab()]
  await tap('tabDecorateHeadBtn', 'tabDecoratePaintBtn')
  tabs.push(tab())
  expect(tabs).toEqual(['头像框 · (dot)', '头像框'])

  for (const kind of ['Flow', 'ChatColor', 'ChatBubble', 'Barrage', 'Head']) await tap(`tabDecorate${kind}Btn`)
  await town.tapAt('灯会')
  expect(tester.words()).not.toContain('可解锁')
  addItem(town.client.player, 6102, 1, town.game)
  await tester.reads('可解锁')
  town.refuse('WispwoldArea.itemHandler.costItem')
  await tap('btnGet')
  expect(tester.sees('padlock')).toBe(false)
  await tap('btnGet')
  expect(tester.sees('padlock')).toBe(true)
  ModuleMgr.closeModule(UIDefine.ItemGain)
  await tester.wait(500)
  await tap('btnGet')
  await tester.reads('佩戴中')
  expect(town.me.headFrameID).toBe(102)
})

it('the dot of a kind goes off for good with the first look at it, also with several news', async () => {
  give(town.client.player, { frameList: [12_002, 12_004].map((id) => ({ id, forever: 1 })) }, town.game)
  await town.tester.wait(500)
  ModuleMgr.openModule(UIDefine.PersonalSet, true, { type: PersonalTabType.Decorate_paint })
  await town.tester.reads('暮色')
  await town.tester.wait(1000)
  const withoutDot = '[on] · (tab.top) · 绘卷'
  expect(readWords().get('PersonalSet/PersonalSetUI')).toContain(withoutDot)

  // As when a decoration is bought in the shop that its page has opened.
  give(town.client.player, { frameList: [{ id: 12_003, forever: 1 }] }, town.game)
  await town.tester.wait(500)
  expect(readWords().get('PersonalSet/PersonalSetUI')).toContain(withoutDot)
})

it('has a page with four kinds of decorations, where a tap wears an owned one', async () => {
  await tap('avatarBox')
  const window = ModuleMgr.getOpenedModule(UIDefine.PersonalSet)!.mainWin!
  window.registerComponent('DecorateCom', PersonalDecorateCom)
  window.registerComponent('HeadItemCom', PersonalHeadItemCom)
  window.addChild(window.createObject<PersonalDecorateCom>('DecorateCom')!).initData()
  await town.tapAt('灯黄弹幕')
  await town.tester.reads('该比赛弹幕未解锁')
  await town.tapAt('青玉文字')
  await town.tester.reads('成功设置聊天颜色')
})

it('lists gifts with their senders', async () => {
  const { tester } = town
  await tap('avatarBox', 'tabGiftBtn')
  await tester.until(() => tester.sees('receiveTxt'))
  expect([tester.textOf('com/charmTxt'), MVCMgr.userProxy.giftRedDot]).toEqual([expect.any(String), false])
  // Below the gifts stand the senders of the one that was tapped.
  expect(town.textsOf('receiveTxt')).toEqual(['X1'])
  await town.tapAt('一盏清茶')
  expect(town.textsOf('receiveTxt')).toEqual(['X10', 'X1'])
  await tap('headIconCom')
  await tester.reads('玩家名片')
  await tap('btnClose', 'sendBackBtn')
  await tester.reads('赠送礼物')
  expect(readWords().get('Gift/GiftListWindow')).toContain('(face 11501 in frame 102)')
  await tap('btnClose', 'tabGift2Btn')
  await tester.reads('壕气值')
})

it('claims rewards in order, marks new achievements until the page closes, and lets the player present at most four', async () => {
  const { tester } = town
  await tap('avatarBox', 'tabAchiBtn')
  expect([town.me.achievement.newly, town.textsOf('txtAdd')]).toEqual([{}, ['+3', '+2']])
  await tap('btnNextReward')
  expect(await takeRewards(tester)).toEqual(['青玉×20'])
  await tap('btnNextReward', 'btnBigReward')
  expect(await takeRewards(tester)).toContain('铜钱×2000')
  expect(town.me.achievement.bonusInfo).toEqual({ bonus: 3, bonusLevel: 3 })

  await town.tapAt('灯火相传')
  await tester.reads('救起200名倒下的队友')
  // Two of its three levels are reached.
  expect([town.textsOf('txtTime').length, town.tester.words().split('未达成').length - 1]).toEqual([2, 1])
  await tap('btnClose', 'btnReward')
  await tester.reads('每升一级')
  await tap('btnClose', 'btnShow')
  for (const name of ['巧手开关', '风声鹤唳']) await town.tapAt(name)
  await tester.reads('最多展示4个成就')
  await tap('btnOK')
  await tester.reads('修改成功')
  expect(town.me.achievement.show).toEqual([1, 2, 3, 4])

  updateUser(town.client.player, { shareTimes: 5 }, town.game)
  await town.tapAt('灯火相传', 'btnShare')
  await tester.reads('今天已分享5次名片')
  updateUser(town.client.player, { shareTimes: 0 }, town.game)
  await town.tapAt('灯火相传', 'btnShare')
  await town.agree('今日还可发送5次名片')
  expect([MVCMgr.chatingProxy.shareContent, ModuleMgr.moduleIsOpen(UIDefine.PersonalSet)]).toEqual([expect.objectContaining({ achID: 1, achLevel: 2 }), false])
})

it('the server counts events for achievements; overnight it accepts signatures', () => {
  const { player } = town.client
  town.game.emit(player, { type: 'sendGift', count: 2 })
  expect([town.me.achievement.ach[7], town.me.achievement.level]).toEqual([{ num: 5, times: [town.game.seconds] }, 8])

  town.me.pendingSignature = '明天见'
  expect(looksOfNewDay(player)).toEqual({ signature: '明天见', pendingSignature: '' })
})

it('resets all settings except those of the network', async () => {
  SettingsMgr.inst.setOpenWanSpeed(true)
  await tap('btnSetting', 'btnRenew')
  // A tip would cover the first sliders.
  ModuleMgr.disposeModule(UIDefine.TopLayerModule)
  const settings = () => readWords().get('PersonalSet/PersonalSetUI')!
  const defaults = settings()
  for (const slider of ['mute', 'bgSound', 'camera', 'joystick', 'skill']) {
    tapLast(`${slider}Slider`, -0.05)
    await town.tester.wait(100)
  }
  await tap('btnLikeSound', 'btnMute', 'btnBgSound', 'btnFrame', 'btnAntiAlias', 'btnPic0', 'btnOp0')
  expect(settings().filter((line) => defaults.includes(line) && /of 100|switch.on/.test(line))).toEqual([])
  const stored = () => ['joystickMode', 'likeSound', 'SceneScale', 'openWanKey'].map((name) => LocalStorageMgr.instance.getLocalStorage(name))
  expect(stored()).toEqual(['Free', 'close', '1.2', '1'])
  await tap('btnRenew')
  expect([stored(), settings()]).toEqual([['Normal', 'open', '1.1', '1'], defaults])
  await tap('backBtn')
  expect(ModuleMgr.moduleIsOpen(UIDefine.PersonalSet)).toBe(false)
})

it('lists usual battles and those of other modes; the download of a replay can be cancelled, or fail; old battles have no replay', async () => {
  const { tester } = town
  const abort = vi.fn()
  const watch = vi.spyOn(RecordPlayer.inst, 'watchWholeRecord').mockReturnValue({ abort })
  await tap('avatarBox', 'tabRecordBtn')
  await tester.until(() => tester.count('btnReplay') === 5)
  await tap('btnFeedback')
  // The report names the match: when it was, and his role.
  await tester.until(() => /比赛场次:[\d/]+ [\d:]+ \S+\]/.test(tester.words()))
  ModuleMgr.closeModule(UIDefine.Feedback)
  await tap('btnReplay')
  await tester.reads('正在下载回放')
  await tap('maskCom')
  expect([watch.mock.calls[0][0], abort.mock.calls.length]).toEqual([expect.stringContaining('/record?name='), 1])

  watch.mockRestore()
  const load = vi.spyOn(town.game.records, 'load').mockResolvedValue(undefined)
  await tap('btnReplay')
  await tester.reads('回放文件正在生成中')
  expect(tester.words()).not.toContain('正在下载回放')
  await tap('sureBtn')
  load.mockRestore()

  const { userInfo } = town.client.player
  userInfo.firstLoginTime -= 8 * DAY_SECONDS
  await tap('tabRecord2Btn')
  await tester.until(() => tester.count('btnReplay') === 3)
  await tap('tabRecord1Btn', 'btnReplay')
  await tester.reads('比赛已超过7天')
  expect(tester.count('btnReplay')).toBe(0)
  userInfo.firstLoginTime += 8 * DAY_SECONDS
})

it('plays a replay, then returns to the list of battles and from there to the lobby', async () => {
  const { tester } = town
  const log = fullCombatLogOf(town.client.player, town.game)
  // After a match a finger shows where its replay is.
  ModuleMgr.openModule(UIDefine.PersonalSet, true, { type: PersonalTabType.Record, videoID: log[1].videoID })
  await tester.until(() => tester.sees('uiLoader/FingerTip'))
  const sights = sightsUnder(app.scene.root)
  const finger = findSight(sights, 'uiLoader/FingerTip')!
  expect(sights.filter(({ path, y }) => path.at(-1) === 'btnReplay' && y < finger.y)).toHaveLength(2)
  await tap('btnReplay')
  await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.BattleModule) && !ModuleMgr.moduleIsOpen(UIDefine.BattleLoadModule))
  await tester.reads('00:02')
  expect(log.map(({ id }) => id)).toContain(GlobalValue.watchCombatLogId)

  await tap('btnExit', 'sureBtn')
  await tester.until(() => tester.count('btnReplay') === 5 && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
  await tap('backBtn')
  await tester.until(() => tester.sees('btnStartGame') && !ModuleMgr.moduleIsOpen(UIDefine.PersonalSet))
})

it('whoever posts a card after a replay and then closes the chat is back in the lobby', async () => {
  const { tester } = town
  await tap('avatarBox', 'tabRecordBtn', 'btnReplay')
  await tester.reads('00:02')
  await tap('btnExit', 'sureBtn')
  await tester.until(() => tester.count('btnReplay') === 5 && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
  await tap('tabMainBtn', 'btnTitleSetting', 'btnShare')
  await town.agree('称号名片')
  await tap('backBtn')
  await tester.until(() => tester.sees('btnStartGame'))
})

it('who ticks the box for his grades and unticks it at once shows others what the box says', async () => {
  const { tester } = town
  await tap('avatarBox')
  town.game.faults.add({ at: 'WispwoldArea.playerHandler.setDisplayType', delay: 500 })
  await tester.tap('btnShow')
  await tester.tap('btnShow')
  await tester.wait(4000)
  expect(town.me.displayType === (tester.isOn('btnSelect') ? DISPLAY_TYPE.dan : DISPLAY_TYPE.free)).toBe(tester.isOn('btnShow'))
})

it('who has tapped a replay and then accepts an invitation stays in the room', async () => {
  const { tester, game } = town
  const tv = AudienceTvHandler.instance
  const ask = tv.getVideoUrl.bind(tv)
  // The replay's address comes when the player is in the room, whose screen is still being loaded.
  vi.spyOn(tv, 'getVideoUrl').mockImplementationOnce(async (...args) => {
    const reply = await ask(...args)
    while (!MVCMgr.roomProxy.roomId) await new Promise(setImmediate)
    return reply
  })
  await tap('avatarBox', 'tabRecordBtn')
  await tester.tap('btnReplay')
  void MatchHandler.instance.enterTeamRoom(roomForNewcomer(town.client.player, game)!.roomID)
  await tester.wait(15_000)
  expect([ModuleMgr.moduleIsOpen(UIDefine.BattleModule), tester.sees('btnLeave')]).toEqual([false, true])
})

it('the dialog for a new name takes no taps while the server thinks', async () => {
  const { tester } = town
  ModuleMgr.openModule(UIDefine.UserRename, false, {})
  await tester.type('inputName', '守夜的人')
  town.game.faults.add({ at: 'WispwoldArea.playerHandler.changeUserInfo', delay: 1500 })
  await tester.tap('btnOK')
  await tester.tap('btnCancel')
  await tester.wait(100)
  expect(ModuleMgr.moduleIsOpen(UIDefine.UserRename)).toBe(true)
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.UserRename))
})
