import { ActivityId, ActivityModuleType, GameModeID, GuideSeqType, SelectModeID } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { daysSince } from '#common/serverDays'
import { GlobalDefine } from '#framework/GlobalDefine'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { ActivityCenterDisplayRule } from '#models/activity/ActivityCenterDisplayRule'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { DelayHandler } from '#models/DelayNoticeItem'
import type { DelayState } from '#models/DelayNoticeProxy'
import { DelayNoticeProxy } from '#models/DelayNoticeProxy'
import { CMD } from '#net/CMD'
import { timers } from '#platform/engine/time'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { endWaitForLobby, isRejoining, mayCome, queueInLobby, whenInLobby } from '#session/rules/popups'
import { activityRecord } from '#tables/activityRecord'
import type { ActivityTypeData } from '#tables/readers/ActivityConfig'
import { ACTIVITY_OPEN, ActivityConfig } from '#tables/readers/ActivityConfig'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'

const { STATE_LOGIN, STATE_NORMAL } = DelayNoticeProxy

/** A popup that tells the player about something new that he can use now. Shown once for each account. */
interface UnlockPopup {
  /** The flag in `FrontIndexDefine` that is set when it has been shown. */
  flag: number
  isDue(): boolean
  module: string
  params?: object
}

const unlockPopups = {
  training: {
    flag: FrontIndexDefine.trainningActivationOpen,
    isDue: () => maxStarOfFreeMode() >= (SelectModeConfig.inst.getTypeData(SelectModeID.placeGameHuman)?.condition?.maxStar ?? Number.POSITIVE_INFINITY),
    module: UIDefine.TrainingActivation,
  },
  background: {
    flag: FrontIndexDefine.backgroundActivationOpen,
    isDue: () => maxStarOfFreeMode() >= (unlockedMode(SelectModeID.battlegroundHuman, GameModeID.battleground)?.maxStar ?? Number.POSITIVE_INFINITY),
    module: UIDefine.CustomActiavtion,
    params: { modeID: GameModeID.battleground },
  },
  customMode: newMode(FrontIndexDefine.customActivationOpen, SelectModeID.custom, GameModeID.customRoom),
  Match5v1Mode: newMode(FrontIndexDefine.match5v1ActivationOpen, SelectModeID.match5v1, GameModeID.match5v1),
  newMap35: newMap(FrontIndexDefine.newMapOpen35, ActivityId.PalaceMap, UIDefine.Activity35),
  newMap: newMap(FrontIndexDefine.newMapOpen, ActivityId.FactoryMap, UIDefine.Activity11),
} satisfies Record<string, UnlockPopup>

type UnlockKey = keyof typeof unlockPopups | 'roleLevel'

/** Activities in which a tutorial may have earned a reward: daily tasks, then those of new players. */
const TUTORIAL_REWARDS = [ActivityId.DailyTasks, ActivityId.RoleGoals]

/** The trailer is shown on its first day and the two days after it. */
const TRAILER_DAYS = 3
/** How often a popup looks whether the lobby is free. */
const CHECK_MS = 500
const OFFERED_SKINS = [10803, 11102]
/** Bit of the countdown's `flag`: the player has hidden it. */
const COUNTDOWN_HIDDEN = 2

/** Queues the popups that open by themselves. Called each time the lobby or the room becomes the top window. */
export class AutoPopUpWinMgr {
  private static instance: AutoPopUpWinMgr | undefined

  /** true: the popup is queued, or was shown and the server hasn't confirmed it yet. Meanwhile no other one is queued. */
  private openFlagDic: Partial<Record<UnlockKey, boolean>> | undefined
  /** Modules of advice that hasn't been shown yet. */
  private readonly advice = new Set<string>()

  static getInstance(): AutoPopUpWinMgr {
    AutoPopUpWinMgr.instance ??= new AutoPopUpWinMgr()
    return AutoPopUpWinMgr.instance
  }

  autoOpenHud(): void {
    const { activityProxy, delayProxy } = MVCMgr
    const { userInfo } = GlobalValue
    if ((userInfo.isNewPlayer() && userInfo.isGhostGuide()) || activityProxy.activityCenterIsOpening || activityProxy.activityCenterIsOnTop) return
    // The question whether to return to a match lies above the lobby, and that match may follow.
    if (isRejoining()) return
    const isLessonLeft = isSecondTutorialOpen()
    if ((!isLessonLeft && this.doGuideExit()) || CMD.instance.getBattlePomelo()?.isConnected()) return
    endWaitForLobby()
    // News don't wait for the second tutorial: many players never do it.
    if (isLessonLeft) return
    this.showActivityTipQueue()
    // A reward tip that had to wait during the login is shown after these popups.
    const checkRewardTip = (cookie: number) => {
      activityProxy.checkDelayedNewRewardTip()
      delayProxy.delDelayNotice(cookie)
    }
    addToQueue(checkRewardTip, STATE_LOGIN)
    this.openRoleLevel(STATE_LOGIN)
    this.trainingModeOpen(STATE_LOGIN)
    this.backgroundModeOpen(STATE_LOGIN)
    this.newMapOpen35(STATE_LOGIN)
    this.checkCustomModeOpen(STATE_LOGIN)
    this.checkMatch5v1ModeOpen(STATE_LOGIN)
    this.newMapOpen(STATE_LOGIN)
  }

  autoOpenRoom(): void {
    this.openRoleLevel(STATE_NORMAL)
    this.checkCustomModeOpen(STATE_NORMAL)
    this.newMapOpen(STATE_NORMAL)
    this.checkMatch5v1ModeOpen(STATE_NORMAL)
  }

  /** After the ghost's tutorial: opens the activity in which it has earned a reward. true: there was one. */
  doGuideExit(): boolean {
    if (!GlobalValue.isGhostGuideEnter) return false
    GlobalValue.isGhostGuideEnter = false
    const id = TUTORIAL_REWARDS.find(hasReward)
    if (id) ActivityMgr.openActivity(id)
    return !!id
  }

  /** The popup takes its turn among the greetings. It comes only once, so if a match or a trial begins before, it waits for the lobby. */
  advise(module: string, params?: object): void {
    // A lesson that goes on after a lost connection gives it again.
    if (this.advice.has(module)) return
    this.advice.add(module)
    const open = (delayCookie: number) => {
      this.advice.delete(module)
      ModuleMgr.openModule(module, true, { ...params, delayCookie })
    }
    const queue = () => addToQueue(open, STATE_LOGIN, () => whenInLobby(queue))
    queue()
  }

  // --- shown once in a run, after the login

  showActivityTipQueue(force = false): void {
    if (!mayCome('greeting') || (GlobalValue.isActivityTipQueueOpened && !force)) return
    GlobalValue.isActivityTipQueueOpened = true
    const { hasNewSevenDaysReward, loginDay } = GlobalValue.userInfo
    if (hasNewSevenDaysReward) queueGreeting(UIDefine.SevenDaysLogin)
    if (loginDay === 1 && !GlobalDefine.getFrontFlag(FrontIndexDefine.landingTomorrowRule)) queueGreeting(UIDefine.LandingTomorrow)
    this.trailerOpen(STATE_LOGIN)
    this.activity38Open(STATE_LOGIN)
    this.activity39Open(STATE_LOGIN)
    if (isSeasonEnding()) queueActivity(ActivityId.SeasonSprint, STATE_LOGIN, { moduleType: ActivityModuleType.STANDALONE })
    // Behind the last one: a match that begins before all have been shown brings them back.
    const end = (cookie: number) => MVCMgr.delayProxy.delDelayNotice(cookie)
    addToQueue(end, STATE_LOGIN, () => {
      GlobalValue.isActivityTipQueueOpened = false
    })
  }

  /** The player wants to see what one of them offers. The others don't come again. */
  skipGreetings(): void {
    MVCMgr.delayProxy.delDelayNoticeByState(STATE_LOGIN)
    GlobalValue.isActivityTipQueueOpened = true
  }

  trailerOpen(queue: DelayState): void {
    if (!notDismissedToday(ActivityId.Trailer, FrontIndexDefine.trailerIndex)) return
    const record = activityRecord(ActivityId.Trailer)
    if (!record || record.flag) return
    if (daysSince(record.startTime) < TRAILER_DAYS) queueActivity(ActivityId.Trailer, queue)
  }

  activity38Open(queue: DelayState): void {
    if (!notDismissedToday(ActivityId.SkinOffer, FrontIndexDefine.activity38index) || GlobalValue.userInfo.isFirstLoginDay) return
    if (!OFFERED_SKINS.every((id) => MVCMgr.roleProxy.getSkinInfo(id)?.forever)) queueActivity(ActivityId.SkinOffer, queue)
  }

  activity39Open(queue: DelayState): void {
    const teaser = notDismissedToday(ActivityId.RebateTeaser, FrontIndexDefine.activity39index)
    if (!teaser) return
    // The teaser's display rule is checked for the rebate.
    const rebate = ActivityConfig.inst.getTypeData(ActivityId.Rebate, false)
    if (!teaser.displayRule || (rebate && ActivityCenterDisplayRule.passes(teaser.displayRule, rebate))) queueActivity(ActivityId.RebateTeaser, queue)
  }

  // --- what the player can use now, one popup at a time

  /** A level that a role reached while the player was busy. */
  openRoleLevel(queue: DelayState): void {
    if (GlobalValue.userInfo.isGhostGuide() || GlobalValue.userInfo.isHumanGuideStep()) return
    if (!GlobalDefine.roleLevelUpData) this.setOpenFlag('roleLevel', false)
    else if (!this.getOpenFlag()) this.queueUnlock('roleLevel', queue, (cookie) => this.showRoleLevel(cookie))
  }

  trainingModeOpen(queue: DelayState): void {
    this.checkUnlock('training', queue)
  }

  backgroundModeOpen(queue: DelayState): void {
    this.checkUnlock('background', queue)
  }

  checkCustomModeOpen(queue: DelayState): void {
    this.checkUnlock('customMode', queue)
  }

  checkMatch5v1ModeOpen(queue: DelayState): void {
    this.checkUnlock('Match5v1Mode', queue)
  }

  newMapOpen35(queue: DelayState): void {
    this.checkUnlock('newMap35', queue)
  }

  newMapOpen(queue: DelayState): void {
    this.checkUnlock('newMap', queue)
  }

  /** Whether one of these popups is queued. */
  getOpenFlag(): boolean {
    return Object.values(this.openFlagDic ?? {}).includes(true)
  }

  setOpenFlag(key: UnlockKey, value: boolean): void {
    this.openFlagDic = { ...this.openFlagDic, [key]: value }
  }

  initAutoOpen(): void {
    this.openFlagDic = undefined
    this.advice.clear()
  }

  private checkUnlock(key: keyof typeof unlockPopups, queue: DelayState): void {
    const { flag, isDue, module, params }: UnlockPopup = unlockPopups[key]
    if (GlobalDefine.getFrontFlag(flag)) this.setOpenFlag(key, false)
    else if (!this.getOpenFlag() && isDue()) {
      this.queueUnlock(key, queue, (delayCookie) => {
        PlayerHandler.instance.setFrontIndex(flag, 1)
        ModuleMgr.openModule(module, true, { ...params, delayCookie })
      })
    }
  }

  /** Whoever misses it, because of a match, gets it the next time that the lobby or the room is on top. */
  private queueUnlock(key: UnlockKey, queue: DelayState, open: DelayHandler): void {
    this.setOpenFlag(key, true)
    if (queue === STATE_LOGIN) waitForLobby()
    queueInLobby(open, { queue, missed: () => this.setOpenFlag(key, false) })
  }

  private showRoleLevel(delayCookie: number): void {
    const data = GlobalDefine.roleLevelUpData
    if (!data) {
      this.setOpenFlag('roleLevel', false)
      MVCMgr.delayProxy.delDelayNotice(delayCookie)
      return
    }
    // Cleared first: if the module can't be opened, this level must not block other popups for the rest of the run.
    GlobalDefine.roleLevelUpData = undefined
    ModuleMgr.openModule(UIDefine.RoleLevelImprovement, false, Object.assign(data, { delayCookie }))
  }
}

function isSecondTutorialOpen(): boolean {
  const { userInfo } = GlobalValue
  if (userInfo.guideSeqType === GuideSeqType.HumanFirst) return userInfo.isGhostGuide()
  return userInfo.guideSeqType === GuideSeqType.GhostFirst && userInfo.isNewPlayer()
}

function maxStarOfFreeMode(): number {
  return GlobalValue.userInfo.getModeData(GameModeID.free).maxStar
}

/** The row of a mode that the player has unlocked; null also for a mode that is open from the start. */
function unlockedMode(entry: SelectModeID, mode: GameModeID) {
  const row = SelectModeConfig.inst.getTypeData(entry)?.checkModeIsOpen() ? ModeConfig.inst.getTypeData(mode) : null
  return row?.openCondition ? row : null
}

function newMode(flag: number, entry: SelectModeID, modeID: GameModeID): UnlockPopup {
  return { flag, isDue: () => !!unlockedMode(entry, modeID)?.checkModeIsOpenByDan(), module: UIDefine.CustomActiavtion, params: { modeID } }
}

function newMap(flag: number, activity: number, module: string): UnlockPopup {
  return { flag, isDue: () => hasReward(activity), module, params: { type: 1 } }
}

function hasReward(activity: number): boolean {
  return !!ActivityMgr.canGetReward(activity)
}

/** The row of a running activity that the player hasn't dismissed for today. */
function notDismissedToday(activity: number, dayFlag: number): ActivityTypeData | null {
  const row = GlobalDefine.getFrontDayFlag(dayFlag) ? null : ActivityConfig.inst.getTypeData(activity)
  return row?.isUnderway ? row : null
}

function isSeasonEnding(): boolean {
  const row = ActivityConfig.inst.getTypeData(ActivityId.SeasonSprint, false)
  if (row?.IsOpen !== ACTIVITY_OPEN || ActivityMgr.getActivityFlagBit(ActivityId.SeasonSprint, 'flag', COUNTDOWN_HIDDEN)) return false
  return ActivityCenterDisplayRule.act_14(row)
}

function queueActivity(id: number, queue: DelayState, params?: { moduleType: ActivityModuleType }): void {
  addToQueue((delayCookie) => ActivityMgr.openActivity(id, { ...params, delayCookie }), queue)
}

/** The popup opens when rewards and news have been seen and no other screen covers the lobby. A match that begins before drops it. */
function queueGreeting(module: string): void {
  addToQueue((delayCookie) => ModuleMgr.openModule(module, true, { delayCookie }), STATE_LOGIN)
}

/** By a room, another full screen or a question, or soon by a screen that is still loading. */
function isLobbyCovered(): boolean {
  const { windowLayer, gameMessageLayer } = MyLayerMgr.instance
  return (
    FullViewLoading.loadings.size > 0 ||
    [...windowLayer.children, ...gameMessageLayer.children].some((one) => one instanceof MyAlertWindow) ||
    ModuleMgr.moduleIsOpen(UIDefine.RoomModule) ||
    ModuleMgr.getOpenedModule(UIDefine.HudMain)?.mainWin?.visible === false
  )
}

function once(isTrue: () => boolean, act: () => void): void {
  if (isTrue()) act()
  else timers.once(() => once(isTrue, act), CHECK_MS)
}

/** `missed`: called if a match empties the queue before its turn. */
function addToQueue(open: DelayHandler, queue: DelayState, missed?: () => void): void {
  if (queue === STATE_LOGIN) waitForLobby()
  MVCMgr.delayProxy.addDelayHandler(open, null, queue, missed)
}

/** The queues of logins and rewards run side by side, so an entry before each popup of the login waits for the rewards, and for the lobby. */
function waitForLobby(): void {
  const { delayProxy } = MVCMgr
  const isFree = () => !isLobbyCovered()
  const waitForTurn = (cookie: number) =>
    delayProxy.whenIdle(STATE_NORMAL, () => {
      if (isFree()) delayProxy.delDelayNotice(cookie)
      else once(isFree, () => waitForTurn(cookie))
    })
  delayProxy.addDelayHandler(waitForTurn, null, STATE_LOGIN)
}
