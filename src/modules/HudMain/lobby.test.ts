/** The lobby of a whole client, against the local server. The clock starts on 15 January 2026, at noon in UTC+8. */
import { afterAll, afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { above } from '#common/above'
import {
  AUDIENCE_TYPE,
  ChatContentType,
  CustomizeType,
  GameModeID,
  PersonalTabType,
  RedDotType,
  RoleType,
  SelectModeID,
  StorePage,
  TrainingStateInHud,
} from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { DAY_MS, DAY_SECONDS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { writeTable } from '#content/tables/writeTable'
import { GlobalDefine } from '#framework/GlobalDefine'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { HudBgManage } from '#modules/HudMain/HudBgManage'
import { checkBoxFull, checkGhostEnter, getCurNeicePhase } from '#modules/HudMain/unopened/entryChecks'
import { FirstChargeDot, HudActData } from '#modules/HudMain/unopened/features/HudActData'
import { HudBattlegroundCom } from '#modules/HudMain/unopened/features/HudBattlegroundCom'
import { HudBeStrongerCom } from '#modules/HudMain/unopened/features/HudBeStrongerCom'
import { HudCustomCom } from '#modules/HudMain/unopened/features/HudCustomCom'
import { HudDiscountButton } from '#modules/HudMain/unopened/features/HudDiscountButton'
import { HudPalaceCom } from '#modules/HudMain/unopened/features/HudPalaceCom'
import { InternalTestFeedbackBtn } from '#modules/HudMain/unopened/features/InternalTestFeedbackBtn'
import { NewMapOpenBtn } from '#modules/HudMain/unopened/features/NewMapOpenBtn'
import { SevenDaysPreviewCom } from '#modules/HudMain/unopened/features/SevenDaysPreviewCom'
import { HudBoxCom } from '#modules/HudMain/unopened/HudBoxCom'
import { HudBoxItemCom } from '#modules/HudMain/unopened/HudBoxItemCom'
import { PingMgr } from '#net/PingMgr'
import { LOST } from '#net/reply'
import { storage } from '#platform/engine/storage'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { globals } from '#platform/util/globals'
import type { Body } from '#server/answers'
import { updateUser } from '#server/belongings'
import { SoundMgr } from '#services/sound/SoundMgr'
import { BoxHandler } from '#session/handlers/BoxHandler'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { ServerLogicMediator } from '#session/ServerLogicMediator'
import { Activity20Config } from '#tables/readers/Activity20Config'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { CommConfig } from '#tables/readers/CommConfig'
import { KnockoutFxConfig } from '#tables/readers/KnockoutFxConfig'
import { MoveFxConfig } from '#tables/readers/MoveFxConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'
import { RoleStoryConfig } from '#tables/readers/RoleStoryConfig'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'
import { ShareADConfig } from '#tables/readers/ShareADConfig'
import { ShopBFConfig } from '#tables/readers/ShopBFConfig'
import { StickerConfig } from '#tables/readers/StickerConfig'
import { tableColumns } from '#tables/tableColumns'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { FingerTip } from '#widgets/marks/FingerTip'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'

/**
 * One client and one player serve the whole run, so stars, boxes, chat lines and hints carry over
 * from case to case. Several cases build on what the one before has left, and moving or skipping
 * one can break the next.
 */
let client: Awaited<ReturnType<typeof enterLobby>>
let tester: (typeof client)['tester']
/**
 * Still calls the real `openModule`; it only records the arguments, which `tapOpens` reads.
 */
const opened = vi.spyOn(ModuleMgr, 'openModule')

beforeAll(async () => {
  client = await enterLobby()
  tester = client.tester
})
afterEach(() => {
  // Drops popups of the last case, which would cover the lobby for the next.
  MVCMgr.delayProxy.delDelayNoticeByState('STATE_NORMAL')
  ModuleMgr.disposeAllModule([UIDefine.HudMain, UIDefine.TopLayerModule])
  // Fails a case whose own expectations held if the client has gathered errors or the server has
  // logged something meanwhile.
  expect(client.errors).toEqual([])
  expect(client.serverLog).toEqual([])
})
afterAll(() => client.close())

/**
 * Looked up anew on every call, because `rebuildLobby` replaces the window and a stored reference
 * would point to the disposed one.
 */
const hud = () => ModuleMgr.getOpenedModule(UIDefine.HudMain)!.mainWin!
/**
 * Each name of the path is searched at any depth below the part found before it, so
 * 'avatarBox/box' needs no full path. A last name that isn't there gives null in spite of the
 * type, and some cases below test for just that.
 */
const find = <T = FuiComponent>(path: string) =>
  path.split('/').reduce((part, name) => FuiUtil.findChildRecursive<FuiComponent>(part, name)!, hud().contentPane!) as T
/**
 * The server's clock, so that end times made from it agree with what the server tells the client.
 */
const seconds = () => client.server.game.seconds
const send = (note: string, body?: unknown) => MVCMgr.facade.sendNotification(note, body)
/**
 * The ghost ladder stays at 0, so `humanStar` alone decides the better of the two, unless `more`
 * overrides a field.
 */
const stars = (humanStar: number, more = {}) => ({ modeData: { [GameModeID.free]: { humanStar, ghostStar: 0, ...more } } })
/**
 * Writes the record straight into the client's proxy; the server isn't involved.
 */
const activity = (id: number, record: object) => MVCMgr.activityProxy.updateUserActivityData({ [id]: record })

/** Waits long enough for the push to arrive, and for dots that compete for a place. */
async function push(name: string, body: Body): Promise<void> {
  client.server.game.push(client.player, name, body)
  await tester.wait(300)
}

/**
 * Takes the way through `updateUser` instead of a bare message. A case that changes `guide` here
 * puts the old value back at its end, because later cases use the same player.
 */
async function update(fields: Body): Promise<void> {
  updateUser(client.player, fields, client.server.game)
  await tester.wait(300)
}

function hasDot(owner: string): boolean {
  // Expects the owner to have a `redDotBox` with the dot as its first child, and throws otherwise,
  // so a wrong name can't pass for a missing dot.
  const dot = find(owner).getChild<FuiComponent>('redDotBox')!.getChildAt<FuiComponent>(0)!
  return dot.getController('type')!.selectedIndex !== RedDotType.NONE
}

/** Returns the module that the tap opens, with its start parameters. It isn't really opened, so that the lobby stays in front. */
async function tapOpens(names: string): Promise<unknown[]> {
  const hasModule = vi.spyOn(ModuleMgr, 'hasModule').mockReturnValue(false)
  // Drops earlier calls, so that the first one recorded below belongs to this tap.
  opened.mockClear()
  await tester.tap(names)
  await tester.wait(200)
  hasModule.mockRestore()
  // The second argument is skipped. A tap that opens nothing gives two undefined values.
  const [module, , params] = opened.mock.calls[0] ?? []
  return [module, params]
}

async function rebuildLobby(): Promise<void> {
  // Disposing, unlike closing, makes the next opening build the lobby anew instead of taking it
  // from the cache.
  ModuleMgr.disposeModule(UIDefine.HudMain)
  ModuleMgr.openModule(UIDefine.HudMain)
  await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.HudMain) && !FullViewLoading.instance)
  await tester.wait(300)
  // Popups about new modes cover the lobby.
  ModuleMgr.disposeAllModule([UIDefine.HudMain, UIDefine.TopLayerModule])
  // Taps in the cases need the start button in sight, so the helper returns only then.
  await tester.until(() => tester.sees('btnStartGame'))
}

describe('the player', () => {
  it('is shown as the server has him, and follows its pushes', async () => {
    expect(tester.textOf('playerCom/nameTxt')).toBe(client.player.userInfo.userName)
    expect(tester.textOf('labUserId')).toBe(`userID:${client.player.userID}`)
    expect(tester.textOf('money')).toBe('10000')
    // The avatar's frame is loaded asynchronously, so its children come some time after the texts.
    await tester.until(() => find('avatarBox').numChildren > 0)

    // The name has seven characters and is cut to six. 12,345,678 is 1234.5678 times 10,000 and
    // reads 1234万, so the rest is dropped and not rounded up to 1235.
    await update({ userName: '七个字的长名字', sex: 2, money: 12_345_678, smoney: 7, emoney: 8 })
    expect(['playerCom/nameTxt', 'money', 'smoney', 'emoney'].map((name) => tester.textOf(name))).toEqual(['七个字的长名', '1234万', '7', '8'])
    expect(find('gender').getController('gender')!.selectedIndex).toBe(2)
  })

  it('keeps his avatar when an update comes while its frame is loading', async () => {
    FrameMgr.instance.removeFrameUi(find('avatarBox'))
    // The second update calls `setFrameUi` again before the load that the first one started has
    // ended; the frame must still appear.
    for (let i = 0; i < 2; i++) send(MainNotes.USER_DATA_UPDATE, { data: {} })
    await tester.until(() => tester.sees('avatarBox/box'), 2000)
  })

  it('has a dot for a new decoration until he looks', async () => {
    // Looking first mutes the dot for older news, so the dot seen below can only come from the new
    // frame.
    await tapOpens('avatarBox')
    expect(hasDot('playerCom')).toBe(false)
    MVCMgr.userProxy.updateFrames({ id: 2, updata: { new: 1, forever: 1 } })
    expect(hasDot('playerCom')).toBe(true)
    expect(await tapOpens('avatarBox')).toEqual([UIDefine.PersonalSet, { type: PersonalTabType.Main }])
    expect(hasDot('playerCom')).toBe(false)
  })

  it('reads what is left of his boosts, by the true time', async () => {
    // 3727 s are 1:02:07. The clock runs on while the popup opens, so the last digit is left out
    // of the text below, and the later 1:01:59 proves that the display counts down. Two and a half
    // days are rounded up to three.
    await update({ douExpCnt: 3, douExpTime: seconds() + 3727, muYanTime: seconds() + 2.5 * DAY_SECONDS })
    await tester.tap('expBtn')
    await tester.reads('双倍经验卡(场数):剩余3胜场\n双倍经验卡(时限):1:02:0')
    await tester.reads(':1:01:59')
    await tester.tap('muYanBtn')
    await tester.reads('幕眼(时限):3天')
    // A tap elsewhere, here on the role, closes the popup.
    await tester.tap('dbComp')
    await tester.until(() => !tester.sees('expCom'), 600)

    await update({ douExpCnt: 0, douExpTime: seconds() + 3, muYanTime: seconds() + 3727 })
    // Waits for the first boost to run out while the other stays. The 3727 s of the second read
    // 1:01: about 8 s after the update, when 1:02:00 has been passed.
    await tester.until(() => !tester.sees('expBtn'), 20_000)
    await tester.tap('muYanBtn')
    await tester.reads('幕眼(时限):1:01:')
    await tester.tap('dbComp')

    await update({ douExpTime: seconds() + 3, muYanTime: 0 })
    await tester.tap('expBtn')
    await tester.reads('双倍经验卡(时限):00:0')
    // Here the popup is open while the time runs out, and both it and the button have to go within
    // 5 s.
    await tester.until(() => !tester.sees('expBtn') && !tester.sees('expCom'), 5000)
    // Asks for more than a hidden button: `find` gives null only once the whole boost panel has
    // been removed.
    await tester.until(() => !find('expBtn'), 16_000)
  })

  it("has a dot for a card's reward until he has looked, and again the next day", async () => {
    const seen = []
    await update({ monthCardRewardCnt: 3, monthCardFlag: 0 })
    seen.push(hasDot('vipCardBtn'))
    // Sets by hand what counts as having opened the cards; the note below makes the lobby work out
    // the dot again.
    GlobalDefine.monthCardRedFlag = true
    send(MainNotes.UPDATE_OPEN_MONTH_WEEK_WIN)
    seen.push(hasDot('vipCardBtn'))
    // The argument is evaluated when the spy is in place but still passes calls through, so it is
    // the true time plus one day. `updateVipCardRed` then finds a new `dayNumber`, resets the flag
    // and shows the dot.
    const tomorrow = vi.spyOn(ServerTime.instance, 'getServerDateValue').mockReturnValue(ServerTime.instance.getServerDateValue() + DAY_MS)
    send(MainNotes.UPDATE_OPEN_MONTH_WEEK_WIN)
    tomorrow.mockRestore()
    seen.push(hasDot('vipCardBtn'))
    await update({ monthCardFlag: 1 })
    // In order: a reward waits, the cards were opened, the next day has come, the reward is taken.
    // The last is false whatever the flag says, because nothing waits any more.
    expect([...seen, hasDot('vipCardBtn')]).toEqual([true, false, true, false])
  })
})

describe('buttons', () => {
  // A row without a third entry expects the module to be opened without parameters, since `params`
  // is then undefined on both sides.
  it.each<[button: string, module: string, params?: object]>([
    ['btnStartGame', UIDefine.SelectMode],
    ['fiveElementBtn', UIDefine.SelectMode, { campType: RoleType.HUMAN }],
    ['adjudicatorBtn', UIDefine.SelectMode, { campType: RoleType.GHOST }],
    ['btnVip', UIDefine.VIP],
    ['btnFAQ', UIDefine.FAQ],
    ['btnRank', UIDefine.Rank],
    ['btnMail', UIDefine.Mail],
    ['btnThanks', UIDefine.Thanks],
    ['btnSetting', UIDefine.PersonalSet, { type: PersonalTabType.Setting }],
    ['btnRole', UIDefine.RoleBook],
    ['btnBag', UIDefine.Bag],
    ['btnEquip', UIDefine.RoleEquip, { openType: 1 }],
    ['btnCustomize', UIDefine.Customize],
    ['btnBox', UIDefine.Box, { type: 2 }],
    ['chatCom', UIDefine.Chating, { type: 0 }],
    ['money', UIDefine.Store, { gotoPage: StorePage.Money }],
  ])('%s asks for %s; without that module the lobby says so and stays usable', async (button, module, params) => {
    expect(await tapOpens(button)).toEqual([module, params])
    expect(tester.words()).toContain('功能暂未开启')
    expect(hud().isTop && hud().isVisible() && !FullViewLoading.instance).toBe(true)
    // Waits until the message has gone, or the next row would find this one's and pass without its
    // own.
    await tester.until(() => !tester.words().includes('功能暂未开启'))
  })

  it("the tutorial's parameters open the equipment once", async () => {
    // The stored parameters are merged with `openType` and used up by the first tap, so the second
    // one carries `openType` alone.
    send(MainNotes.GUIDE_SET_OPEN_EQUIP_ARGS, { roleID: 101 })
    expect((await tapOpens('btnEquip'))[1]).toEqual({ roleID: 101, openType: 1 })
    expect((await tapOpens('btnEquip'))[1]).toEqual({ openType: 1 })
  })

  it('a player in the tutorial gets a room instead of the choice of modes', async () => {
    const { guide } = client.player.userInfo
    // Keeps a real room from being made, which would take the client out of the lobby; only the
    // arguments matter here.
    const create = vi.spyOn(MatchHandler.instance, 'createTeamRoom').mockResolvedValue(undefined as never)
    await update({ guide: { id: 1000 } })
    expect((await tapOpens('fiveElementBtn'))[0]).not.toBe(UIDefine.SelectMode)
    expect(create.mock.calls[0].slice(0, 2)).toEqual([RoleType.HUMAN, GameModeID.free])
    create.mockRestore()
    await update({ guide })
  })

  it('fingers point at the start: one in the first games, one from a tutorial that was turned down until it is taken up', async () => {
    // Counts only visible fingers that are direct children of the start button, so a hidden one
    // that is kept for later isn't counted.
    const fingers = () => find('btnStartGame').children.filter((child) => child instanceof FingerTip && child.visible).length
    const seen = [fingers()]
    // The last note is sent twice to show that turning the tutorial down again adds no further
    // finger.
    for (const [note, body] of [
      [MainNotes.HUDWINDOW_FINGERTIP_VISIBLE, { visible: false }],
      [MainNotes.HUMAIN_BTN_HAND_MC],
      [MainNotes.ON_CANCEL_ENTER_AT_GUIDE],
      [MainNotes.ON_CANCEL_ENTER_AT_GUIDE],
    ] as const) {
      send(note, body)
      seen.push(fingers())
    }
    const { guide } = client.player.userInfo
    const create = vi.spyOn(MatchHandler.instance, 'createTeamRoom').mockReturnValue()
    await update({ guide: { id: 1000 } })
    // Taking the tutorial up removes the finger that turning it down had added, and leaves the
    // other.
    await tester.tap('fiveElementBtn')
    create.mockRestore()
    seen.push(fingers())
    // Six games are past the first ones, and the rebuilt lobby starts without a finger.
    await update({ guide, ...stars(0, { totalGameCnt: 6 }) })
    await rebuildLobby()
    expect([...seen, fingers()]).toEqual([1, 0, 1, 2, 2, 1, 0])
  })

  it('hunting shows to those who may hunt, in its hours; the team-up activity has the place otherwise', async () => {
    const hunting = SelectModeConfig.inst.getTypeData(SelectModeID.hunting)!
    const teamUp = vi.spyOn(ActivityConfig.inst.getTypeData(36)!, 'isExpired', 'get').mockReturnValue(false)
    const shown = async (count: number, from: string) => {
      // 15 January 2026 is a Thursday, day 4 of the week, and the clock stands shortly after noon.
      // Hours from 11:00 are therefore open and hours from 19:00 are not.
      hunting.dayOpenTime = { weekList: [4], timeList: [[from, '23:00']] }
      await update(stars(count))
      return ['btnHunting', 'btnTeam'].filter((name) => tester.sees(name))
    }
    hunting.condition!.maxStar = 1
    // One star satisfies the condition set above and none doesn't. So only one star within the
    // hours shows hunting; wrong hours or too few stars leave the place to the team-up activity.
    expect([await shown(1, '11:00'), await shown(1, '19:00'), await shown(0, '11:00')]).toEqual([['btnHunting'], ['btnTeam'], ['btnTeam']])
    teamUp.mockRestore()
    // Without the mock the activity no longer claims the place, and with hunting closed too,
    // neither button is left.
    expect(await shown(0, '19:00')).toEqual([])
  })

  it('a beginner with one ghost gets a room that matches by itself', async () => {
    const create = vi.spyOn(MatchHandler.instance, 'createTeamRoom').mockReturnValue()
    const ghosts = MVCMgr.roleProxy.getGhostRoleList()
    const owned = vi.spyOn(MVCMgr.roleProxy, 'getRoleListByType')
    const enters = async (count: number, ghostGameCnt: number) => {
      await update(stars(0, { ghostGameCnt }))
      // Queued after the update and right before the check, so that nothing the lobby does
      // meanwhile uses up the single value.
      owned.mockReturnValueOnce(Array(count).fill(ghosts[0]))
      return checkGhostEnter()
    }
    // Two ghosts are one too many; one ghost with two games has reached `ghostPlayerMatchCnt`; one
    // ghost with one game passes.
    expect([await enters(2, 0), await enters(1, 2), await enters(1, 1)]).toEqual([false, false, true])
    // A single call in all, so the two refused checks have made no room.
    expect(create.mock.calls).toEqual([[RoleType.GHOST, GameModeID.match5v1, -1, -1, { clientData: { matchUserId: client.player.userID } }]])
    for (const spy of [create, owned]) spy.mockRestore()
  })

  it('the gym shows while there is something in it', async () => {
    const states = [TrainingStateInHud.BONUS, TrainingStateInHud.TRAINING, TrainingStateInHud.IDLE].map((state) => {
      send(MainNotes.UPDATE_TRAINING_STATE_IN_HUD, state)
      // Gives false for a hidden entry and otherwise the page that it shows, so one value covers
      // both questions: the bonus is page 0, training is page 1, and idle hides the entry.
      return tester.sees('trainingGymState') && find('trainingGymState').getControllerAt(0)!.selectedIndex
    })
    expect(states).toEqual([0, 1, false])
  })
})

describe('dots', () => {
  it('mail and strategies', async () => {
    await update({ newEmail: 1, townWiki: { index: 4, flag: 0 } })
    expect([hasDot('btnMail'), hasDot('btnFAQ')]).toEqual([true, false])
    // Three games bring a strategy, and with it the dot on the FAQ.
    await update({ newEmail: 0, ...stars(0, { humanNomalCnt: 3, totalGameCnt: 3 }) })
    expect([hasDot('btnMail'), hasDot('btnFAQ')]).toEqual([false, true])

    expect(await tapOpens('btnFAQ')).toEqual([UIDefine.FAQ, { type: 3 }])
    // The flag marks the strategy as opened, and it may arrive after the tap. Only then is the
    // next tap expected to open the plain page; with five games it leads to a strategy again.
    await tester.until(() => GlobalDefine.getFrontFlag(FrontIndexDefine.newStrategyOpen))
    expect(await tapOpens('btnFAQ')).toEqual([UIDefine.FAQ, undefined])
    await update(stars(0, { humanNomalCnt: 5, totalGameCnt: 5 }))
    expect(await tapOpens('btnFAQ')).toEqual([UIDefine.FAQ, { type: 3 }])
  })

  it("a role's story, from the level that opens its reward until the player looks", async () => {
    const chapter = (storyId: number, value: number) => ({ roleId: 101, storyId, unlockConditon: { value }, storyBonus: { money: 1 } })
    // Replaces the table with two chapters of role 101, whose rewards open at levels 2 and 3, so
    // that the levels below don't depend on the real content.
    RoleStoryConfig.init(writeTable('roleStory', tableColumns.roleStory, [chapter(1, 2), chapter(2, 3)]))
    const dotAt = async (level: number) => {
      MVCMgr.roleProxy.getRoleInfo(101)!.level = level
      send(MainNotes.UPDATE_ROLE_STORY)
      await tester.wait(300)
      return hasDot('btnRole')
    }
    expect([await dotAt(1), await dotAt(2)]).toEqual([false, true])
    await tapOpens('btnRole')
    // Evaluated from left to right: looking has cleared the dot, level 2 doesn't bring it back,
    // and level 3 does, because it opens the second chapter.
    expect([hasDot('btnRole'), await dotAt(2), await dotAt(3)]).toEqual([false, false, true])
    // Looks once more, so that the next case starts without this dot.
    await tapOpens('btnRole')
  })

  it("the shop's comes with the day's first refresh and leads to its page", async () => {
    const { misc } = ShopBFConfig.inst.getTypeData('config')!
    // Two hours ahead of the clock. The last refresh was a day ago, yet nothing new is due, so the
    // shop opens on its usual page.
    misc.refreshTime = ['14:00']
    await update({ shopBF: { freshTime: seconds() - DAY_SECONDS } })
    expect((await tapOpens('btnShop'))[1]).toBeUndefined()
    misc.refreshTime = ['12:00']
    // No push follows the changed hour; the lobby has to notice by itself, within about a second,
    // that the refresh is due.
    await tester.wait(1100)
    expect((await tapOpens('btnShop'))[1]).toEqual({ gotoPage: StorePage.BinFen })
    // Just after midnight in UTC+8, which is still yesterday in UTC.
    await update({ shopBF: { freshTime: Date.UTC(2026, 0, 14, 16, 1) / 1000 } })
    // A refresh at 00:01 of the same day in UTC+8 counts as today's, so the shop has nothing to
    // point at although 12:00 has passed. Counting days in UTC would give the wrong answer here.
    expect((await tapOpens('btnShop'))[1]).toBeUndefined()
  })

  it('a customization is told of once when it can be made, and once when it is new', async () => {
    const row = MoveFxConfig.inst.dicList.find((one) => !one.default && one.materialId)!
    // Reads the dot first and taps afterwards, so every call also counts as a look. Calling it
    // twice in a row shows whether a dot comes only once.
    const dotThenTap = async () => {
      await tester.wait(1300)
      const shown = hasDot('btnCustomize')
      await tapOpens('btnCustomize')
      return shown
    }
    expect(await dotThenTap()).toBe(false)
    // Exactly the amount that one piece takes, the smallest that makes it possible.
    MVCMgr.itemProxy.updateItem([{ rid: 'shards', id: row.materialId, amount: row.materialRequire }])
    expect([await dotThenTap(), await dotThenTap()]).toEqual([true, false])
    // Another kind is found by its item, because ids of different kinds may be equal.
    const sticker = StickerConfig.inst.dicList.find(({ itemId }) => itemId)!
    MVCMgr.itemProxy.updateItem([{ rid: 'sticker', id: sticker.itemId, amount: 1 }])
    expect([await dotThenTap(), await dotThenTap()]).toEqual([true, false])
    // What has been told of is remembered by its id, with the kind as the value.
    expect(MVCMgr.inputCacheProxy.customizeDotMap).toEqual({ [row.id]: CustomizeType.moveFx, [sticker.id]: CustomizeType.sticker })
    // Owning the effect as new is separate news from being able to make it, so the same id gets a
    // dot once more.
    await update({ haveCustomize: { [CustomizeType.moveFx]: { [row.id]: { new: 1 } } } })
    expect([await dotThenTap(), await dotThenTap()]).toEqual([true, false])
    // The screen shows no knockout effects.
    const [made, given] = KnockoutFxConfig.inst.dicList.filter((one) => !one.default)
    // Two effects other than the default: one can now be made and the other is given as new.
    // Neither may raise a dot.
    MVCMgr.itemProxy.updateItem([{ rid: 'embers', id: made.materialId, amount: made.materialRequire }])
    await update({ haveCustomize: { [CustomizeType.knockoutFx]: { [given.id]: { new: 1 } } } })
    expect(await dotThenTap()).toBe(false)
  })
})

describe('boxes', () => {
  // Without `time` a box hasn't been started. A moment ahead means that it is counting down, and
  // one in the past that it is ready.
  const box = (pos: number, time?: number, id = 1) => ({ id, pos, cd: 3600, cTime: 0, time })

  it('count down without a dot, and have one when they are ready until the player looks', async () => {
    await update({ boxList: { 1: box(1, seconds() + 3726), 2: box(2) } })
    // 3726 s are 01:02:06, and one or two seconds have gone by when the text is read. The second
    // box, not started yet, gives no dot either.
    expect(tester.textOf('btnBox/labTime')).toMatch(/^01:02:0[45]$/)
    expect(hasDot('btnBox')).toBe(false)
    await update({ boxList: { 1: box(1, seconds() + 2), 2: box(2) } })
    await tester.until(() => hasDot('btnBox') && !tester.sees('labTime'), 3000)
    await tapOpens('btnBox')
    await tester.wait(500)
    expect(hasDot('btnBox')).toBe(false)
    await rebuildLobby()
    // Having looked is forgotten with the window: the same ready box has its dot again in a new
    // lobby.
    expect(hasDot('btnBox')).toBe(true)
  })

  it('without any, the free one of the day has the dot', async () => {
    await tapOpens('btnBox')
    // With a limit of one, a count of 1 uses up the day's free box, and the empty record further
    // down makes it available again.
    ShareADConfig.inst.getTypeData(1)!.dayLimit = 1
    await update({ boxList: {}, dayShareAd: { 1: { cnt: 1 } } })
    MVCMgr.inputCacheProxy.boxDot = 0
    await tester.wait(300)
    expect(hasDot('btnBox')).toBe(false)
    await update({ dayShareAd: {} })
    expect(hasDot('btnBox')).toBe(true)
  })

  it('as slots: the light is on the one to see to next', async () => {
    const slots = async (...boxes: ReturnType<typeof box>[]) => {
      await update({ boxList: Object.fromEntries(boxes.map((one) => [one.pos, one])) })
      // Sums up each slot in one string: its text, the content of `labBoxSMoney`, and a star if
      // its light is on.
      return boxes.map((one, i) => {
        const slot = HudBoxItemCom.create(one, one.pos, i)
        // Called by hand, because the slot isn't part of a window here and its texts have to be
        // filled before they are read.
        slot.onFrame()
        const text = (name: string) => FuiUtil.findChildRecursive(slot, name)!.text
        return text('labBoxText') + text('labBoxSMoney') + (slot.getChild('comLight')!.visible ? '*' : '')
      })
    }
    // None is started, as a `time` of 0 counts like a missing one. The light goes to the box with
    // id 2 in the lower place, passing over the one with id 1 before it.
    expect(await slots(box(1), box(2, 0, 2), box(3, 0, 2))).toEqual(['点击解锁', '点击解锁*', '点击解锁'])
    // While the second counts down the first is locked, and the second offers to open at once for
    // 4. The last two ended long ago, and the first of them has the light.
    expect(await slots(box(1), box(2, seconds() + 700), box(3, 1), box(4, 1))).toEqual(['未解锁', '立即打开4', '点击开启*', '点击开启'])
  })

  it('as a list: it folds out, a box opens its screen, and the free one is fetched', async () => {
    const list = hud().addChild(FuiUtil.createObject(UIDefine.HudMain, 'HudBoxCom', HudBoxCom)!)
    const fetch = vi.spyOn(BoxHandler.instance, 'watchShare').mockReturnValue(undefined as never)
    const { boxList } = GlobalValue.userInfo
    // Uses the box in place 1 that the case before has left in the player's list.
    list.lstBox.addChild(HudBoxItemCom.create(boxList[1], 1, 0)).name = 'owned'
    list.lstBox.addChild(HudBoxItemCom.create(null, 2, 1, true)).name = 'free'
    list.visible = true
    await tester.tap('btnExpand')
    expect(await tapOpens('lstBox/owned')).toEqual([UIDefine.Box, boxList[1]])
    await tester.tap('lstBox/free')
    await tester.tap('btnExpand')
    // Read after the second tap on `btnExpand`; the free slot has asked for its box exactly once.
    expect([fetch.mock.calls.length, list.width]).toEqual([1, 123])
    list.dispose()
  })

  it('four of them are warned of, unless the player has said not today', () => {
    // The four boxes are still those of the slot case above, so `BOX_SLOTS` is reached. The moment
    // is stored in milliseconds, because `checkBoxFull` divides by 1000.
    const goesOn = (silencedAt: number) => {
      const onGo = vi.fn()
      storage.setItem(`boxLimitNoPrompt${client.player.userID}`, String(silencedAt * 1000))
      checkBoxFull(onGo)
      return onGo.mock.calls.length === 1
    }
    // Silenced a day ago, the warning opens and `onGo` isn't called. Silenced an hour ago, which
    // is still today as the clock stands past noon, the game goes on.
    expect([goesOn(seconds() - DAY_SECONDS), goesOn(seconds() - 3600)]).toEqual([false, true])
  })
})

describe('the chat strip', () => {
  // Names the pages of the strip in the order of its `state` controller, from 0 to 2.
  const page = () => ['lines', 'quiet', 'closed'][find('chatCom').getController('state')!.selectedIndex]
  // A line comes from player 7 unless `line` says otherwise, as its fields are spread last.
  const say = (line: Body) => push('msgWorldChat', { userID: '7', userName: '小满', ...line })
  const lines = () => {
    // Sorted by height, because the order of the children needn't be the order on the screen. Rows
    // faded out completely are left out, and `alpha` is returned to check the fading of older
    // lines.
    const rows = [...find<FuiList>('msgList').children].filter((row) => row.alpha > 0).sort((a, b) => a.y - b.y) as FuiComponent[]
    return rows.map((row) => [row.children.flatMap((text) => (text.visible ? text.text : [])).join(''), row.alpha])
  }

  it("shows the last three lines; only the game's own have tags, whatever a player calls his", async () => {
    expect(page()).toBe('quiet')
    ChatHandler.instance.convene({ content: '有人吗' } as never)
    await tester.reads('有人吗')
    // Claims to be a notice but carries a user, so its tags must appear as plain text. The message
    // below has no user and is the game's own, so its tags take effect.
    await say({ chatType: ChatContentType.NOTICE, content: '[color=#ff0000]红[/color]' })
    await push('msgWorldChat', { chatType: ChatContentType.NOTICE, content: '[b]公告[/b]' })
    await say({ chatType: ChatContentType.CONVENE, mode: GameModeID.hunting, curNum: 3, totalNum: 6, roomID: 99 })
    // The first line of the case has dropped out as the fourth from the end. The others fade with
    // age, from 1 for the newest to 0.5 for the oldest.
    expect(lines()).toEqual([
      ['小满:[color=#ff0000]红[/color]', 0.5],
      ['公告', 0.8],
      ['小满:幽分狩猎·人数（3/6）', 1],
    ])
  })

  it('gives up a team call whose room is gone, but not while the connection is', async () => {
    // With 0.5 the first question about the room has to come after 19 s and within 41 s.
    CommConfig.inst.getTypeData('hudConveneCheckTime')!.value = 0.5
    const asks = vi.spyOn(MatchHandler.instance, 'canJoinRoom').mockResolvedValueOnce(LOST)
    await tester.wait(19_000)
    expect(asks).not.toHaveBeenCalled()
    await tester.until(() => asks.mock.calls.length === 1, 22_000)
    await tester.wait(100)
    // `LOST` says nothing about the room, so the call stays. The next question gets the server's
    // real answer, that there is no room 99, and the call expires.
    expect(page()).toBe('lines')
    await tester.until(() => page() === 'quiet', 42_000)
    expect(MVCMgr.chatingProxy.worldDataList.at(-1)?.expired).toBe(true)
  })

  it('goes on when the history is full', async () => {
    // Pushed without waiting in between. The count starts at 0, so the last of the 55 is 第54句, the
    // line right before the final one.
    for (let i = 0; i < 55; i++) client.server.game.push(client.player, 'msgWorldChat', { userID: '7', userName: '小满', content: `第${i}句` })
    await say({ content: '最后' })
    expect(lines().map(([words]) => words)).toEqual(['小满:第53句', '小满:第54句', '小满:最后'])
  })

  it('never shows a hidden line, cuts a long one, and closes on order', async () => {
    // The player still sees his own hidden line; the strip leaves its lines only when another
    // player's hidden one comes last.
    await say({ content: '自己的', hide: 1, userID: client.player.userID })
    expect(page()).toBe('lines')
    await say({ content: '广告', hide: 1 })
    expect(page()).toBe('quiet')
    await say({ content: '长\n'.repeat(60) })
    // Two rows and not three, because the hidden line still takes one of the last three places. In
    // the long one line breaks become spaces, and the cut is marked by an ellipsis.
    expect(lines().map(([words]) => words)).toEqual(['小满:自己的', expect.stringMatching(/^小满:[长 ]{8,40}…$/)])

    await update({ gmFunctionSwitch: { 1: 1 } })
    send(MainNotes.GM_FUNCTION_SWITCH)
    expect(page()).toBe('closed')
  })
})

describe('hints', () => {
  /** From the bottom up, once they have come to rest. */
  async function hints(): Promise<string[]> {
    await tester.wait(2200)
    // y grows downwards, so the greatest y is the lowest hint and comes first.
    const shown = [...find('leftCom').children].sort((a, b) => b.y - a.y) as FuiComponent[]
    return shown.map((hint) =>
      hint.children
        .filter((part) => part.node.active)
        .map((part) => part.text)
        .join(''),
    )
  }

  it('come one after another, two at most and one of each kind', async () => {
    await update({ newFansNum: 3, newLikeNum: 2, giftData: { newCharm: 5 } })
    // Three kinds change at once but only two hints have room, so the one for new fans is missing.
    expect(await hints()).toEqual(['魅力值+5', '获赞+2'])
    await update({ newLikeNum: 4, giftData: { newCharm: 6 } })
    // New numbers replace the hints of the same kind instead of adding further ones.
    expect(await hints()).toEqual(['魅力值+6', '获赞+4'])
    await update({ giftData: { newCharm: 0 } })
    // A count of 0 takes its hint away, and the other one stays.
    expect(await hints()).toEqual(['获赞+4'])
  })

  it('go with a tap, which opens their list', async () => {
    await update({ newFansNum: 1 })
    // The likes are left over from the case before; the new hint takes the place at the bottom.
    expect(await hints()).toEqual(['粉丝+1', '获赞+4'])
    expect(await tapOpens('txtLike')).toEqual([UIDefine.Friend, 4])
    expect(await hints()).toEqual(['粉丝+1'])
  })

  it('keep their distance from the lower edge when the screen changes under a move', async () => {
    send(MainNotes.USER_DATA_UPDATE, { data: { newLikeNum: 7 } })
    // Short enough for the hint to be still on its way when the size changes.
    await tester.wait(100)
    client.ports.screen.resize(960, 720)
    await hints()
    const lowest = Math.max(...find('leftCom').children.map((hint) => hint.y))
    // Read before the size is put back, since the distance belongs to the narrower screen.
    const { height } = GlobalValue.getScreenSize()
    // Comes before the expectation, so that a failure doesn't leave the wrong size to the cases
    // after it.
    client.ports.screen.resize(1280, 720)
    await tester.wait(300)
    send(MainNotes.USER_DATA_UPDATE, { data: { giftData: { newCharm: 9 } } })
    expect([height - lowest, await hints()]).toEqual([200, ['魅力值+9', '获赞+7']])
  })

  it("a gift's announcement outlives the window that it stood in", async () => {
    const gift = { sendData: { userID: '7', userName: '送礼的', giftID: 1, num: 2 }, receiveData: { userName: '收礼的' } }
    // The first round rebuilds the lobby under a standing announcement; the second proves that
    // another one can still be shown afterwards.
    for (let i = 0; i < 2; i++) {
      send(MainNotes.CHATING_GIFT_CHAT, gift)
      await tester.reads('送礼的')
      await rebuildLobby()
    }
  })
})

describe('the icon of the next mode', () => {
  // The name tells both the mode and whether the icon moves: here the moving pictures end in Ani.
  // It is undefined while the place is empty.
  const picture = () => find('resPos').getChildAt(0)?.packageItem?.name

  it('moves until its tip is read, and again with the next tip', async () => {
    await update(stars(2))
    expect(picture()).toBe('CustomAni')
    await tester.tap('resPos')
    await tester.reads('云起3解锁自定义')
    await tester.until(() => picture() === 'Custom')
    await update(stars(4))
    // Four stars still belong to the tip that has been read, so the picture stays still. The fifth
    // brings the next mode, whose tip is unread, and movement with it.
    expect(picture()).toBe('Custom')
    await update(stars(5))
    expect(picture()).toBe('BattlegroundAni')
    // Shortly before they are due, the gifts for maps.
    const later = []
    for (const count of [9, 12, 14, 16]) {
      await update(stars(count))
      later.push(picture())
    }
    expect(later).toEqual(['PalaceMapAni', 'TrainingAni', 'FactoryMapAni', 'Match5v1Ani'])
    await tester.until(() => !GlobalDefine.getFrontFlag(FrontIndexDefine.showModeOrMapAn))
  })

  it("points at a map's reward, and leads to it, until it is taken", async () => {
    activity(35, { flag: 1 })
    await update(stars(99))
    // A waiting reward comes before the star count: with 99 stars the palace is still shown,
    // together with the finger.
    expect([picture(), tester.sees('fingerBox/tipCom')]).toEqual(['PalaceMapAni', true])
    expect(await tapOpens('resPos')).toEqual([UIDefine.Activity35, { type: 1 }])
    activity(35, { flag: 1, reward: 1 })
    await update(stars(19))
    expect([picture(), tester.sees('fingerBox/tipCom')]).toEqual(['Match5v1Ani', false])
  })

  it('goes for good when everything is open', async () => {
    await update(stars(20))
    // Has to stay the last case of its group, because the ones above look inside `resPos`, which
    // no longer exists after this.
    expect(find('resPos')).toBeNull()
  })
})

describe('entries of single features', () => {
  // The last two columns are the lowest and highest counts that show the entry, both included.
  // `hasStarsBetween(2, 4)` thus becomes 2 and 3, and `hasStarsBetween(7, 11)` becomes 7 and 10.
  it.each([
    ['HudBattlegroundCom', HudBattlegroundCom, 2, 3],
    ['HudCustomCom', HudCustomCom, 7, 10],
    ['HudPalaceCom', HudPalaceCom, 7, 10],
    ['NewMapOpenBtn', NewMapOpenBtn, 11, 14],
  ] as const)('%s shows for a few stars', (item, Type, first, last) => {
    // Tests both edges from either side; for 2 and 3 the counts are 1, 2, 3 and 4.
    const shown = [first - 1, first, last, last + 1].map((count) => {
      // Has to come before `initView`, which decides at once whether the button is visible.
      MVCMgr.userProxy.initModeData(stars(count).modeData)
      const button = FuiUtil.createObject<InstanceType<typeof Type>>(UIDefine.HudMain, item, Type)!
      button.initView()
      return button.visible
    })
    expect(shown).toEqual([false, true, true, false])
  })

  it("the tasks follow the factory's reward, the test's reward waits until it is taken, the discounts tell of a gift", () => {
    const stronger = FuiUtil.createObject(UIDefine.HudMain, 'HudBeStrongerCom', HudBeStrongerCom)!
    const thanks = FuiUtil.createObject(UIDefine.HudMain, 'InternalTestFeedbackBtn', InternalTestFeedbackBtn)!
    const shown = (button: typeof stronger | typeof thanks, id: number, record: object) => {
      activity(id, record)
      button.updateActivityData()
      return button.visible
    }
    // The ids of the whole table, so the record below says that no task is left to do.
    const finish = Activity20Config.inst.dicList.map(({ id }) => id)
    // The order counts, because the records stay in the proxy: the reward of activity 11 shows the
    // button, and finishing the tasks of activity 20 hides it although that reward still stands.
    expect([shown(stronger, 11, { flag: 1 }), shown(stronger, 11, { reward: 1 }), shown(stronger, 20, { finish })]).toEqual([false, true, false])

    // A `time` of 0 counts as not having taken part, and a set `flag` as having taken the reward.
    expect([{ time: 0 }, { time: 1 }, { time: 1, flag: 1 }].map((record) => shown(thanks, 28, record))).toEqual([false, true, false])

    const discounts = FuiUtil.createObject(UIDefine.HudMain, 'HudDiscountButton', HudDiscountButton)!
    MVCMgr.inputCacheProxy.onlineGift = 1
    expect([discounts.updateDot(), discounts.redDot.type]).toEqual([true, RedDotType.EXCLAM])
    discounts.hideDot()
    // Switches off the tips of the activities, so that nothing else can keep the dot alive after
    // `hideDot`.
    const tips = vi.spyOn(MVCMgr.activityProxy, 'isShowActivityTip').mockReturnValue(0)
    expect([discounts.updateDot(), discounts.redDot.type]).toEqual([false, RedDotType.NONE])
    tips.mockRestore()
  })

  it('the phase of the closed test includes its last day', () => {
    const phaseEnding = (endTime: number) => {
      ActivityConfig.inst.getTypeData(8)!.activityRuleArg.neiCeTime[2] = { startTime: 20260101, endTime }
      return getCurNeicePhase()
    }
    // Today is 20260115. A phase that ended the day before isn't found and gives 0; one that ends
    // today still counts, and its key 2 is returned.
    expect([20260114, 20260115].map(phaseEnding)).toEqual([0, 2])
  })

  it('the preview counts to the next great reward', () => {
    // Set on the client only: the second login day, with the two lowest bits of the flag set.
    Object.assign(GlobalValue.userInfo, { sevenDaysFlag: 0b11, totalLoginDay: 2 })
    const preview = FuiUtil.createObject(UIDefine.HudMain, 'SevenDaysPreviewCom', SevenDaysPreviewCom)!
    preview.initView()
    expect(['role', 'daysRemain'].map((name) => preview.getController(name)!.selectedIndex)).toEqual([1, 1])
  })

  // The limit is 6, so 5 gives no dot. Having reached it shows one; with a `flag` of 1 it stays
  // away on the same day and comes back a day later, and with 3 the matter is finished.
  it.each([
    [{ value: 5 }, 0, FirstChargeDot.NONE],
    [{ value: 6 }, 0, FirstChargeDot.SHOWN],
    [{ value: 6, flag: 1 }, 0, FirstChargeDot.NONE],
    [{ value: 6, flag: 1 }, 1, FirstChargeDot.SHOWN],
    [{ value: 6, flag: 3 }, 1, FirstChargeDot.FINISHED],
  ])('the first charge with %o, %i days ago', (record, days, dot) => {
    // Both fakes answer a single call, so only the check below gets them and the lobby around it
    // goes on with the real data.
    vi.spyOn(ActivityConfig.inst, 'getTypeData').mockReturnValueOnce({ IsOpen: 1, isExpired: false, activityRuleArg: { maxValue: 6 } } as never)
    vi.spyOn(MVCMgr.activityProxy, 'getActivityData').mockReturnValueOnce({ activityData: { ...record, time: seconds() - days * DAY_SECONDS } } as never)
    expect(HudActData.showtFirstChrageRedPoint()).toBe(dot)
  })
})

describe('the lobby', () => {
  it('shows the role that the player uses, and the feast with the first clock sync after its moment', async () => {
    // Reads two things together: which skins stand on the stage, and which page the background
    // shows.
    const stage = () => [
      find<FuiLoader>('dbComp')
        .component!.getChild<FuiComponent>('dbBoxComp')!
        .children.map((skin) => (skin as AniDbSkin).path),
      find<FuiLoader>('bgComp').component!.getController('bgC')!.selectedIndex,
    ]
    const { switchHudBgTime, switchHudDragonRole } = CommConfig.inst
    expect(stage()).toEqual([[`skin${GlobalValue.userInfo.lastRoleId?.skinID}`], 0])
    PlayerHandler.instance.setUseRole(102, 10201)
    await tester.until(() => GlobalValue.userInfo.lastRoleId?.roleID === 102)
    expect(stage()).toEqual([['skin10201'], 0])

    // Shifts the moment by eight hours and prints it as UTC, which gives the digits of the time in
    // UTC+8. Twenty seconds after the clock's start at noon this would be 20260115120020.
    switchHudBgTime[1] = new Date((seconds() + 20 + 8 * 3600) * 1000).toISOString().replace(/\D/g, '').slice(0, 14)
    await tester.wait(18_000)
    // 18 s have passed and the moment is 20 s off, so nothing may have changed. After another 18 s
    // a clock sync has come since, and both the role and the background have switched.
    expect(stage()[1]).toBe(0)
    await tester.wait(18_000)
    expect(stage()).toEqual([[switchHudDragonRole[1]], 1])
    // An end equal to the beginning is already over, so the next sync brings back the usual
    // background and the player's role.
    switchHudBgTime[2] = switchHudBgTime[1]
    await tester.until(() => stage()[1] === 0)
    expect(stage()[0]).toEqual(['skin10201'])
  })

  it('plays its music, stops it when it goes, and lets a track of its own play on', async () => {
    const sound = SoundMgr.instance
    const playsLobbyMusic = () => !sound.getBgItem()?.getStopFlag() && MusicConfig.inst.isLobbyBgm(sound.getBgItem()?.soundUrl ?? '')
    expect(playsLobbyMusic()).toBe(true)
    ModuleMgr.disposeModule(UIDefine.HudMain)
    expect(playsLobbyMusic()).toBe(false)

    sound.playMusic(CommConfig.inst.lobbyMusic)
    // Placed after the track has been started by hand, so it counts only what the lobby itself
    // plays.
    const play = vi.spyOn(sound, 'playMusic')
    await rebuildLobby()
    expect(play).not.toHaveBeenCalled()
    expect(playsLobbyMusic()).toBe(true)
  })

  it('keeps a moving background until it goes', async () => {
    const place = find<FuiLoader>('bgComp').component!
    const before = place.numChildren
    for (const path of ['', 'skin10102']) HudBgManage.inst.createBgSkin(path, place)
    // Two calls may leave only one new child, so `others` has to be empty; the rebuilt lobby must
    // then have removed that one from its place.
    const [skin, ...others] = place.children.slice(before)
    await rebuildLobby()
    expect([others.length, skin.parent === place]).toEqual([0, false])
  })

  it('plays the record that its page names, once, and says when it is broken', async () => {
    // Reports a broken record at once through the callback, without loading anything, and returns
    // something that can be aborted.
    const watch = vi.spyOn(above.RecordPlayer!.inst, 'watchWholeRecord').mockImplementation((_url, _user, _type, done) => {
      done?.(500, false)
      return { abort() {} }
    })
    globals.publish('_videoUrl', 'records/7')
    globals.publish('_videoCamp', '1')
    await rebuildLobby()
    await tester.reads('本场比赛回放文件异常')
    // The page's variables are still set, but the record has been asked for already, so this
    // second lobby must not start it again.
    await rebuildLobby()
    expect([watch.mock.calls, GlobalValue.debugRecord]).toEqual([[['records/7', null, AUDIENCE_TYPE.RECORD, expect.any(Function)]], 1])
  })

  it('is up to date when it comes back from the cache', async () => {
    // Closing keeps the window in the cache, so the update below arrives while the lobby isn't
    // shown, and the texts must be right when it returns.
    ModuleMgr.closeModule(UIDefine.HudMain)
    await update({ money: 55, userName: '刚改的' })
    ModuleMgr.openModule(UIDefine.HudMain)
    await tester.until(() => tester.sees('btnStartGame') && !FullViewLoading.instance)
    expect([tester.textOf('money'), tester.textOf('playerCom/nameTxt')]).toEqual(['55', '刚改的'])
  })

  it('shows fresh data after a cut connection', async () => {
    client.server.game.drop(client.player)
    // Changed on the server without a push, so the client can only learn of it by fetching the
    // data after it has connected again.
    Object.assign(client.player.userInfo, { userName: '回来了', money: 4321 })
    await tester.until(() => tester.textOf('playerCom/nameTxt') === '回来了' && tester.textOf('money') === '4321')
    await tester.until(() => !GlobalValue.isReconnecting)
    // Closes the popups about modes that the stars of the tests before have unlocked.
    await tester.wait(1000)
    // Closing one popup may bring up the next, so this goes on until none is left. The tap on the
    // bag then shows that the lobby can be used again.
    while (ModuleMgr.moduleIsOpen(UIDefine.CustomActiavtion)) {
      await tester.tap('btnClose')
      await tester.wait(1000)
    }
    expect((await tapOpens('btnBag'))[0]).toBe(UIDefine.Bag)
  })

  it('keeps clear of a notch on both sides of a wide screen', async () => {
    const places = () => ['avatarBox', 'btnFAQ', 'btnRole', 'iconPanel', 'btnSetting', 'btnStartGame'].map((name) => find(name).localToGlobal().x)
    const panelEnd = () => find('iconPanel').x + find('iconPanel').width
    const before = [...places(), panelEnd()]
    GlobalValue.screenPaddingWidth = 40
    // Keeps the resize from working out the padding again and overwriting the 40 set above.
    vi.spyOn(GlobalValue, 'updateScreenPaddingWidth').mockReturnValue()
    client.ports.screen.resize(1560, 720)
    await tester.wait(1000)
    // The screen grows by 280. What hangs on the left moves by the padding of 40, and what hangs
    // on the right by 280 less 40, which is 240. The icon panel starts with the left group and
    // ends with the right one, so it becomes 200 wider.
    expect([...places(), panelEnd()].map((x, i) => Math.round(x - before[i]))).toEqual([40, 40, 40, 40, 240, 240, 240])
  })

  it('stays on top and usable whichever of its other buttons and icons is tapped', async () => {
    const hidden = ['btnHunting', 'btnTeam', 'neiceBtn', 'shiLianBtn', 'shiLianBtn2', 'trainingGymState']
    const icons = find('iconPanel')
      .getChildAt<FuiComponent>(0)!
      .children.flatMap((area) => (area as FuiComponent).children)
    const buttons = [...hidden.map((name) => find(name)), ...icons.filter((icon) => icon instanceof FuiButton)]
    // Makes sure that icons were found at all; otherwise the loop would test only the buttons
    // named above and still pass.
    expect(buttons.length).toBeGreaterThan(hidden.length)
    // Pings can't be measured on a stepped clock.
    vi.spyOn(PingMgr.instance, 'allHostIsBad').mockReturnValue(false)
    const hasModule = vi.spyOn(ModuleMgr, 'hasModule').mockReturnValue(false)
    // Some of these entries share a place.
    for (const name of hidden) find(name).visible = false
    for (const button of buttons) {
      button.visible = true
      const { x, y } = button.localToGlobal(button.width / 2, button.height / 2)
      const tapped = vi.fn()
      button.onClick(tapped)
      // A player has seen it before.
      await tester.wait(600)
      // Taps a point of the screen and not the object, so a button that is covered by something
      // else gets no tap and fails.
      client.ports.input.tap(x, y)
      await tester.wait(1200)
      // The name stands on both sides so that a failure tells which button it was.
      expect([button.node.name, tapped.mock.calls.length, hud().isTop, FullViewLoading.instance]).toEqual([button.node.name, 1, true, null])
      if (hidden.includes(button.name)) button.visible = false
    }
    hasModule.mockRestore()
  })

  it('asks about an unfinished battle each time that the session wants it to', async () => {
    const session = ServerLogicMediator.instance
    expect(session.selectReconnectFlag).toBe(true)
    // The next two answers are a plain success, one for each round of the loop, so closing the
    // question is accepted both times.
    client.server.game.faults.add({ at: 'WispwoldArea.playerHandler.selectReconnect', times: 2, reply: { code: 0 } })
    for (let i = 0; i < 2; i++) {
      session.beReconnect = true
      send(MainNotes.BE_SELECT_RECONNECT)
      await tester.tap('winComp/btnClose')
      await tester.until(() => !tester.sees('winComp'))
    }

    // The server refuses, because there is no battle to go back into.
    session.beReconnect = true
    send(MainNotes.BE_SELECT_RECONNECT)
    await tester.tap('winComp/sureBtn')
    await tester.reads('战斗已结束')
    // The refusal leaves the question open and the session waiting, until the push below ends
    // both.
    expect([tester.sees('winComp'), session.beReconnect]).toEqual([true, true])
    // The question closes as soon as the battle is over.
    client.server.game.push(client.player, 'BATTLE_OVER')
    await tester.until(() => !tester.sees('winComp'))
    expect(session.beReconnect).toBe(false)
    // The same message is expected again further down, so the old one has to be gone first.
    await tester.until(() => !tester.words().includes('战斗已结束'))

    // A refusal that is still on its way then doesn't bring the question back.
    client.server.game.faults.add({ at: 'WispwoldArea.playerHandler.selectReconnect', delay: 500 })
    session.beReconnect = true
    send(MainNotes.BE_SELECT_RECONNECT)
    await tester.tap('winComp/sureBtn')
    // Raised in the client itself, so that it is certain to come before the refusal, which is held
    // back for 500 ms. The message still appears then, but the question stays closed.
    session.m_pClientPomelo.emit('BATTLE_OVER')
    await tester.reads('战斗已结束')
    expect([tester.sees('winComp'), session.beReconnect]).toEqual([false, false])
  })
})
