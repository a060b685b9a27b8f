import { MVCMgr } from '#framework/MVCMgr'
import type { AchievementInfo, OwnedCustomizeInfo } from '#models/vo/userRecords'
import { BaseProxy } from '#platform/notify/BaseProxy'
import { tableHooks } from '#tables/tableHooks'

type Seen = Record<number, boolean>
type OwnedCustomize = Record<number, Record<number, OwnedCustomizeInfo>>

/** Data that screens keep until the end of the run: unfinished forms, and which news the player has seen. */
export class InputCacheProxy extends BaseProxy {
  static override readonly NAME = 'SurveyProxy'

  // --- forms
  /** By question: letters of the options, or the text. */
  surveyAnswers: Record<string, string> = {}
  feedbackSel: Record<string, unknown> = {}
  feedbackDesc = ''
  feedbackQQ = ''
  /** By question: digits of the options. */
  faqTest: Record<string, string> = {}

  // --- red dots: what was seen
  /** 0: not computed yet, 1: shown, 2: cleared. */
  boxDot = 0
  /** The player's avatar in the lobby. 0: follows `UserProxy`, 1: cleared. */
  playerInfoComRed = 0
  sevenDayRed = 0
  passCheckRed = 0
  activityRed: Seen = {}
  /** Kinds by customization. */
  customizeDotMap: Record<number, number> = {}
  advancedTesWaitAward: number[] = []
  oldAdvancedTestStar = -1
  /** Bit id - 1. */
  oldRewardGuide = 0
  newMapDot: number | undefined
  newMapOpenDot: number | undefined
  newMapOpenDot35: number | undefined
  /** Ids of strategies, which may be words. */
  strategyCanGetList: string[] | undefined
  strategyCanGetList2: string[] | undefined
  strategyDot: number | undefined
  /** What the profile has shown. Its screen also stores these on the device. */
  PersonalDecorateNew: Seen | undefined
  PersonalDecorateFrameNew: Seen | undefined
  PersonalAchievementInfo: Partial<AchievementInfo> | undefined
  /** What was owned when the customization was last looked at. */
  haveCustomize: OwnedCustomize = {}
  haveCustomizeHud: OwnedCustomize = {}

  // --- what has already happened in this run
  vipDownNotice = false
  personalSetWindowOpened = false
  hasRequestedMicPermission = false
  videoWwanTip: boolean | undefined

  // --- others
  onlineGift: unknown
  /** ms since the engine started */
  prevConveneTime: number | undefined
  /** The replay that is being fetched. */
  watchWholeRecord: { abort(): void } | undefined
}

tableHooks.strategyDot = () => MVCMgr.inputCacheProxy.strategyDot

MVCMgr.enter('inputCacheProxy', InputCacheProxy)
