/*
 * Checks which popups open by themselves when a signed-in player is in the lobby, in what order,
 * and what holds them back. A test sets tables, the player's record and global flags, then calls
 * pass, which lets the popups open and closes them one after the other while noting their names.
 * Greetings are due while GlobalValue.isActivityTipQueueOpened is false; popups about newly opened
 * things don't depend on it. The player, the proxies and the popup manager are shared by the
 * tests, so the setup before a test puts back what they change, and some tests clean up the
 * player's record themselves.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { closePopup, watchPlayer } from '#app/player/testing'
import { ByteTool } from '#common/ByteTool'
import { DateUtil } from '#common/DateUtil'
import { GameModeID } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { DAY_SECONDS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { GlobalDefine } from '#framework/GlobalDefine'
import { FullViewLoading, LoadItemData, LoadingViewType } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import { showAlert } from '#framework/ui/alerts'
import { AutoPopUpWinMgr } from '#models/AutoPopUpWinMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { setTables } from '#models/testing'

/**
 * One player serves the whole file, so changes to player.userInfo outlive a test.
 */
const { opened, push, ask, player, tester } = await watchPlayer()
const { activityProxy, delayProxy, userProxy, roleProxy } = MVCMgr
const popups = AutoPopUpWinMgr.getInstance()
const canGetReward = vi.spyOn(ActivityMgr, 'canGetReward')

/**
 * In seconds, while the server's time stamp is in milliseconds.
 */
const daysAgo = (days: number) => Math.floor(ServerTime.instance.getTimeStamp() / 1000) - days * DAY_SECONDS
/**
 * Starts from the player's record, and the given fields win because they are spread last.
 */
const signIn = (fields: object = {}) => userProxy.init({ ...player.userInfo, frontDayIndex: '', ...fields })
const withStars = (humanStar: number) => signIn({ modeData: { [GameModeID.free]: { humanStar } } })

function seasonEndsIn(days: number): void {
  // The day is counted from the server's date, but the season ends at 12:00:00 on it, whatever the
  // time is now.
  const endTime = DateUtil.millisecondsToDate(ServerTime.instance.getServerDateValue() + days * DAY_SECONDS * 1000, 'yyyy~M~d~12~0~0')
  setTables({ starSeason: [{ id: 1, startTime: '2020~1~1~0~0~0', endTime }] })
}

/** The player closes one popup after the other. */
function shown(): string[] {
  // Closing a popup can bring the next, so the open ones are read anew in each round. Two at once
  // fail the test. The mode is added to the name: CustomActiavtion with modeID 5 is noted as
  // "CustomActiavtion5".
  const names: string[] = []
  for (let open = opened(); open.length > 0; open = opened()) {
    expect(open).toHaveLength(1)
    const [module, , params] = open[0]
    names.push(module + (params?.modeID ?? ''))
    closePopup(open[0])
  }
  return names
}

function pass(): string[] {
  popups.autoOpenHud()
  return shown()
}

// Tables and player have to be there before initAutoOpen. With the season's end 30 days off, no
// test gets the season's notice by accident.
beforeEach(() => {
  const running = { isOpen: 1, moduleType: 0, startTime: '2020~1~1', endTime: '2999~1~1' }
  setTables({ activity: [7, 14, 26, 38, 39].map((id) => ({ ...running, id, activityID: id, moduleName: `Activity${id}` })) })
  seasonEndsIn(30)
  signIn()
  popups.initAutoOpen()
  // Greetings count as shown already, so that tests of other popups don't meet them. The helper
  // greeted sets this to false.
  GlobalValue.isActivityTipQueueOpened = true
  GlobalDefine.roleLevelUpData = undefined
  canGetReward.mockReturnValue(0)
})

describe('greetings', () => {
  const greeted = (fields?: object) => {
    signIn(fields)
    GlobalValue.isActivityTipQueueOpened = false
    return pass()
  }

  it('are shown one at a time, in their order, once in a run', async () => {
    await push('msgActivityUpdate', { 14: { flag: 0 }, 26: { startTime: daysAgo(2) } })
    seasonEndsIn(7)
    expect(greeted({ sevenDaysFlag: 0, frontIndex: '' })).toEqual(['SevenDaysLogin', 'LandingTomorrow', 'Activity26', 'Activity39', 'Activity14'])
    // The first pass has used up the greetings, and nobody has set the flag back.
    expect(pass()).toEqual([])
  })

  // The limits lie just beyond those of the test before: activity 26 began three days ago instead
  // of two, and the season ends in eight days instead of seven. Activity26 and Activity14 are both
  // gone.
  it('aren’t shown outside their time, or when the player has hidden them for today', async () => {
    await push('msgActivityUpdate', { 26: { startTime: daysAgo(3) } })
    seasonEndsIn(8)
    const secondDay = { firstLoginTime: daysAgo(1), frontIndex: '' }
    expect(greeted(secondDay)).toEqual(['Activity38', 'Activity39'])
    // The one bit hides Activity38 for today, and Activity39 still comes.
    expect(greeted({ ...secondDay, frontDayIndex: ByteTool.setBytesBit('', FrontIndexDefine.activity38index + 1, 1) })).toEqual(['Activity39'])
    setTables({ activity: [38, 39].map((id) => ({ id, isOpen: 1, startTime: '2999~1~1', endTime: '2999~2~1' })) })
    expect(greeted(secondDay)).toEqual([])
  })

  it('wait for the end of a battle, the tutorials and the activity center', () => {
    GlobalValue.isInBattle = true
    expect(greeted()).toEqual([])
    GlobalValue.isInBattle = false
    expect(greeted({ guideG: {} })).toEqual([])
    activityProxy.activityCenterIsOpening = true
    expect(greeted()).toEqual([])
    activityProxy.activityCenterIsOpening = false
    // Calls pass, not greeted, so the flag isn't set anew: the greeting that was held back is
    // still due.
    expect(pass()).toEqual(['Activity39'])
  })

  it('wait for rewards, also for one that comes between them', () => {
    // An open delay handler stands for a reward that is being shown. Deleting it lets the
    // greetings go on without another call of autoOpenHud.
    const reward = delayProxy.addDelayHandler(() => {})
    expect(greeted({ sevenDaysFlag: 0, frontIndex: '' })).toEqual([])
    delayProxy.delDelayNotice(reward)
    const [greeting] = opened()
    const next = delayProxy.addDelayHandler(() => {})
    closePopup(greeting)
    expect([greeting[0], shown()]).toEqual(['SevenDaysLogin', []])
    delayProxy.delDelayNotice(next)
    expect(shown()).toEqual(['LandingTomorrow', 'Activity39'])
  })

  it('come after a match that has begun while they waited, for a reward or for one another', () => {
    const reward = delayProxy.addDelayHandler(() => {})
    expect(greeted({ sevenDaysFlag: 0, frontIndex: '' })).toEqual([])
    // Dropping what waits for STATE_LOGIN is what a beginning match does. Ending the reward then
    // brings nothing by itself, so autoOpenHud has to be called again.
    delayProxy.delDelayNoticeByState('STATE_LOGIN')
    delayProxy.delDelayNotice(reward)
    popups.autoOpenHud()
    const [greeting] = opened()
    delayProxy.delDelayNoticeByState('STATE_LOGIN')
    closePopup(greeting)
    // The round was broken off after its first popup, so it starts over and SevenDaysLogin comes a
    // second time. Only a complete round is followed by an empty one.
    expect([greeting[0], pass(), pass()]).toEqual(['SevenDaysLogin', ['SevenDaysLogin', 'LandingTomorrow', 'Activity39'], []])
  })

  it('bring the advice of a tutorial, once, also if the player begins a match or a trial before', () => {
    const reward = delayProxy.addDelayHandler(() => {})
    // The advice is kept when the waiting greetings are dropped, and comes before them in the next
    // round.
    popups.advise('RoleAbilityUp')
    expect(greeted({ sevenDaysFlag: 0 })).toEqual([])
    delayProxy.delDelayNoticeByState('STATE_LOGIN')
    delayProxy.delDelayNotice(reward)
    expect([pass(), pass()]).toEqual([['RoleAbilityUp', 'SevenDaysLogin', 'Activity39'], []])
  })

  it('don’t come again once one of them was looked at, unlike what has newly opened', async () => {
    // Kept to be put back at the end, because popups that were looked at are noted in this record.
    const { frontIndex } = player.userInfo
    withStars(5)
    GlobalValue.isActivityTipQueueOpened = false
    popups.autoOpenHud()
    const [notice] = opened()
    // Skips the remaining greetings while the first is still open. CustomActiavtion5, which the
    // five stars have opened, is no greeting and still comes.
    popups.skipGreetings()
    closePopup(notice)
    expect([notice[0], pass()]).toEqual(['Activity39', ['CustomActiavtion5']])
    // A round trip to the server, after which the popup has been noted; putting the record back
    // earlier could be undone by that note.
    await ask('connector.playerHandler.getCurrentTime')
    player.userInfo.frontIndex = frontIndex
  })

  it('wait while another screen is opening, and for the answer to a question', async () => {
    const loading = FullViewLoading.loadings
    loading.set('trials', new LoadItemData(LoadingViewType.TINY, '', ''))
    expect(greeted({ sevenDaysFlag: 0, frontIndex: '' })).toEqual([])
    // The question is asked before the loading ends, so there is no gap between the two in which a
    // greeting could open.
    const question = showAlert('')
    loading.clear()
    await tester.wait(1000)
    expect(shown()).toEqual([])
    question.hideNow()
    await tester.wait(1000)
    expect([shown(), pass()]).toEqual([['SevenDaysLogin', 'LandingTomorrow', 'Activity39'], []])
  })

  it('make way for a reward that the tutorial has earned', () => {
    GlobalValue.isGhostGuideEnter = true
    canGetReward.mockImplementation((id) => Number(id === 7))
    // The reward takes the first pass for itself, and the greeting is only put off to the next.
    expect([greeted(), pass()]).toEqual([['Activity7'], ['Activity39']])
  })
})

it('news that came during a match reach a player who leaves out the second tutorial, but not in the middle of the first', async () => {
  setTables({ activity: [{ id: 24, activityID: 24, isOpen: 1, startTime: '2020~1~1', endTime: '2999~1~1' }] })
  GlobalValue.isInBattle = true
  await push('msgPaySuc', {})
  GlobalValue.isInBattle = false
  const shownAfter = (lessons: object) => {
    signIn(lessons)
    return pass()
  }
  // The same news is tried twice: the first refusal must not use it up. An unfinished guideG alone
  // doesn't hold it back, though it does hold back greetings.
  expect([shownAfter({ guide: {}, guideG: {} }), shownAfter({ guideG: {} })]).toEqual([[], ['RechargeRebate']])
})

describe('what has newly opened', () => {
  // The level rises while the battle flag is set, so its popup has to be kept until the player is
  // in the lobby.
  const levelUpInBattle = () => {
    GlobalValue.isInBattle = true
    roleProxy.UpdateRole({ id: 101, level: roleProxy.getRoleInfo(101)!.level + 1 })
    GlobalValue.isInBattle = false
  }

  it('is told one by one, each when the server has noted the one before', async () => {
    withStars(20)
    canGetReward.mockImplementation((id) => Number(id === 11))
    levelUpInBattle()
    expect(pass()).toEqual(['RoleLevelImprovement'])
    for (const popup of ['TrainingActivation', 'CustomActiavtion4', 'CustomActiavtion5', 'CustomActiavtion1', 'Activity11']) {
      // The second pass stays empty until the server has answered, which proves that the next
      // popup waits for the note of this one. RoleLevelImprovement above needs no such wait.
      expect([pass(), pass()]).toEqual([[popup], []])
      await ask('connector.playerHandler.getCurrentTime')
    }
    expect(pass()).toEqual([])
    // Otherwise CustomActiavtion5 would count as seen in the next test, which expects it.
    player.userInfo.frontIndex = ''
  })

  it('is shown again if its first turn was lost', () => {
    withStars(5)
    // The waiting popup is thrown away together with this handler, before anybody has seen it. It
    // must not count as shown.
    delayProxy.addDelayHandler(() => {}, null, 'STATE_LOGIN')
    expect(pass()).toEqual([])
    delayProxy.delDelayNoticeByState('STATE_LOGIN')

    levelUpInBattle()
    MVCMgr.roomProxy.isMatching = true
    // While the room is matching, the level-up popup doesn't open there either; it is kept for the
    // lobby.
    popups.autoOpenRoom()
    expect(shown()).toEqual([])
    MVCMgr.roomProxy.isMatching = false
    expect([pass(), pass()]).toEqual([['RoleLevelImprovement'], ['CustomActiavtion5']])
  })
})
