import { hasBit } from '#common/CBitOperation'
import { DateUtil } from '#common/DateUtil'
import type { GameModeID } from '#common/define/Enums'
import { CreditLevel, DISPLAY_TYPE, GuideSeqType, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { ServerTime } from '#common/ServerTime'
import { daysSince } from '#common/serverDays'
import { copyInto } from '#models/copyInto'
import { isPunished } from '#models/isPunished'
import { ModeDataInfo } from '#models/vo/ModeDataInfo'
import type { NobleInfo } from '#models/vo/NobleInfo'
import { PassCheckInfo } from '#models/vo/PassCheckInfo'
import type {
  AchievementInfo,
  AdvancedTest,
  BoxInfo,
  BuyCounts,
  CreditChange,
  DayFirstWin,
  ExpiredTitleInfo,
  Flag,
  GiftLog,
  GuideRecord,
  OwnedCustomizeInfo,
  OwnedFrameInfo,
  OwnedTitleInfo,
  ShopBF,
  TaskCalling,
  TaskDaily,
  Treasure,
  UsedRole,
} from '#models/vo/userRecords'
import type { PingHost } from '#net/PingMgr'
import type { Color } from '#platform/util/Color'
import { CreditConfig } from '#tables/readers/CreditConfig'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { SevenDaysLoginConfig } from '#tables/readers/SevenDaysLoginConfig'

/** The row of the credit table that says what leaving early costs. */
const LEAVE_COSTS = 100

/**
 * The logged-in player, available as `GlobalValue.userInfo`. `UserProxy` updates it and sends notifications about changes. Fields have the server's names,
 * and fields that aren't listed here are kept too. Times are time stamps in seconds.
 */
export class UserInfo {
  // --- who it is
  userID = ''
  /** The account's uid. Keys of data on the device begin with it. */
  uid = ''
  accountID = 1
  isWhite: Flag = 0
  loginCookie = ''
  token = ''
  TencentToken = ''
  /** The channel's id of the player. */
  nowPidraw = ''
  userName = ''
  /** See `USER_SEX`. */
  sex = 0
  avatar = ''
  signature = ''
  /** Waits for review and is shown meanwhile. */
  pendingSignature = ''
  city = ''
  province: string | undefined
  country: string | undefined
  inChina!: Flag
  inviteCode: string | undefined
  /** See `PRIVILEGE`. */
  privilege = 0

  // --- logins
  firstLogin = false
  firstLoginTime!: number
  loginTime!: number
  totalLoginDay = 0
  /** s online today before this login. */
  curOnlineTime!: number
  /** Bit day - 1: its reward is taken. */
  sevenDaysFlag = 0
  /** The other set of rewards was chosen. */
  sevenDaysGet: Flag = 0
  isInBattle = false
  battleServerPingInfo: PingHost[] | undefined
  actionLogData: { log?: Flag; types?: Record<number, unknown> } | undefined

  // --- what it owns
  money!: number
  smoney!: number
  emoney!: number
  /** By slot, 1 to 4. */
  boxList: Record<number, BoxInfo> = {}
  /** Won while all slots were taken. */
  storeBoxID: number | undefined
  /** By title id. */
  titles: Record<number, OwnedTitleInfo> | undefined
  historyTitles: Record<number, ExpiredTitleInfo> | undefined
  useTitle: { id: number; lv: number } | undefined
  /** By `CustomizeType`, then by id. */
  haveCustomize: Record<number, Record<number, OwnedCustomizeInfo>> | undefined
  /** By `CustomizeType`; what is in use has a shape of its own for each. */
  useCustomize: Record<number, unknown> | undefined
  randomCustomize: Record<number, Flag> | undefined
  headFrameID = 1
  chatFrameID = 1
  chatContentFrameID = 1
  raceFrameID = 1
  backgroundFrameID: number | undefined
  emakiFrameID: number | undefined
  noble: NobleInfo | undefined
  monthCard = 0
  weeklyCard = 0
  /** Today's reward is taken. */
  monthCardFlag: Flag = 0
  weeklyCardFlag: Flag = 0
  monthCardRewardCnt = 0
  weeklyCardRewardCnt = 0
  /** Wins left with double experience, and its end. */
  douExpCnt = 0
  douExpTime = 0
  /** End of seeing the exits that teammates have found. */
  muYanTime = 0

  // --- roles, games and ranks
  /** "last", and by camp as text. */
  useRole: Record<string, UsedRole | undefined> = {}
  maxRoleLevel = 0
  /** By camp. */
  campMaxRoleLevel: Record<number, number> | undefined
  /** By `GameModeID`. */
  modeData: Record<number, ModeDataInfo> | undefined
  displayType = DISPLAY_TYPE.dan
  /** Counts by title. */
  battleTitles: Record<number, number> | undefined
  achievement: AchievementInfo | undefined
  creditScore = 0
  creditRecord: CreditChange[] | undefined
  credit: { escapeCnt: number } | undefined

  // --- others
  /** Privacy: option n is bit n - 1. */
  friendIndex = 0
  followNum = 0
  fansNum = 0
  likeNum = 0
  newFollowNum = 0
  newFansNum = 0
  newLikeNum = 0
  heroism = 0
  charm = 0
  sendGiftLog: GiftLog = {}
  receiveGiftLog: GiftLog = {}
  giftData: { newCharm?: number } | undefined
  shareTimes = 0
  /** May be recommended to spectators. */
  propelling: Flag = 0
  /** User ids by kind of combat log, then by record. */
  likeInfo: Record<number, Record<string, string[]>> | undefined
  newEmail: Flag | undefined

  // --- penalties; their reasons come in parts separated by "@"
  gagEndTime = 0
  gagReason = ''
  sealEndTime = 0
  sealReason = ''

  // --- tutorials and what has been seen
  guideSeqType = GuideSeqType.GhostFirst
  guide: GuideRecord | undefined
  guideG: GuideRecord | undefined
  /** Only here: a friend's match has ended his lesson, which he can begin anew. */
  hasLostLesson = false
  rewardGuide: { finish?: Record<number, unknown> } | undefined
  /** "1" at n: hint n was shown. */
  skillHintBit: string | undefined
  /** Flag texts, see `FrontIndexDefine`. */
  frontIndex = ''
  frontDayIndex = ''
  redIndex = ''
  serverIndex: Record<number, number> | undefined
  /** How often the new player was to be invited by the computer's players, and whether it has happened. */
  newAIInviteTimes = 0
  recNewAIInvite: Flag = 0

  // --- single features
  /** By `FUNCTION_SWITCH`: closed by the game managers. */
  gmFunctionSwitch: Record<number, Flag> = {}
  taskDaily: TaskDaily | undefined
  taskCalling: Record<number, TaskCalling> | undefined
  advancedTest: AdvancedTest | undefined
  treasure: Treasure | undefined
  shopBF: ShopBF | undefined
  shopLimit: BuyCounts | undefined
  rmbShopLimit: BuyCounts | undefined
  dayFirstWin: DayFirstWin | undefined
  /** Today's uses by action. */
  dayShareAd: Record<number, { cnt: number }> | undefined
  /** See `DayShareGiftStatus`. */
  dayShareGift: Record<number, number> | undefined
  townWiki: { index: number; flag: number } | undefined
  questionNaire: { index: number } | undefined
  communityVideo: { readNew?: Record<number, unknown> } | undefined
  feedBack: { dayCnt: number } | undefined

  // --- sent for every player; the client reads them of others or not at all
  age = 0
  coin = 0
  fcm = 0
  address = ''
  provider = ''
  evaluateA = 0
  evaluateS = 0
  winningStreakCnt = 0
  audienceNum = 0
  watchTime = 0
  combatID = 0
  matchServerID = ''

  private _frames: Record<number, OwnedFrameInfo> | undefined
  private _passCheck: PassCheckInfo | undefined
  /** ms of the servers' clock face. */
  private firstLoginDayTime: number | undefined

  /** Decorations by id. */
  get frames(): Record<number, OwnedFrameInfo> {
    this._frames ??= {}
    return this._frames
  }

  set frames(frames: Record<number, OwnedFrameInfo>) {
    this._frames = frames
  }

  get passCheck(): PassCheckInfo {
    this._passCheck ??= new PassCheckInfo()
    return this._passCheck
  }

  /** Takes over the server's record. */
  set passCheck(record: object) {
    this._passCheck = new PassCheckInfo()
    copyInto(this._passCheck, record)
  }

  get userNameColor(): Color {
    return NoblePrivilegeConfig.inst.getNameColor(this.noble)
  }

  // --- modes

  /** Zeros for a mode that was never played. */
  getModeData(mode: GameModeID): ModeDataInfo {
    return this.modeData?.[mode] ?? new ModeDataInfo()
  }

  updateModeData({ mode, updateData }: { mode: GameModeID; updateData: object }): void {
    this.modeData ??= {}
    this.modeData[mode] ??= new ModeDataInfo()
    copyInto(this.modeData[mode], updateData)
  }

  // --- days and times

  get isFirstLoginDay(): boolean {
    this.firstLoginDayTime ??= DateUtil.stampToDate(this.firstLoginTime).setHours(23, 59, 59, 0)
    return ServerTime.instance.getServerDateValue() < this.firstLoginDayTime
  }

  /** The day of the first login is 1. */
  get loginDay(): number {
    if (!this.firstLoginTime) return 1
    return Math.max(1, daysSince(this.firstLoginTime) + 1)
  }

  /** s */
  get curLoginOnlineTime(): number {
    return Math.trunc(-DateUtil.secondsLeft(this.loginTime))
  }

  /** s */
  get todayOnlineTime(): number {
    return Math.trunc(this.curOnlineTime - DateUtil.secondsLeft(this.loginTime))
  }

  get muYanDay(): number {
    return DateUtil.daysLeft(this.muYanTime)
  }

  // --- rewards of the first seven logins; days count from 1

  isReceivedSevenDaysReward(day: number): boolean {
    return hasBit(this.sevenDaysFlag, day - 1)
  }

  get hasNewSevenDaysReward(): boolean {
    const first = this.firstDayOfNewSevenDaysReward
    return first > 0 && first <= SevenDaysLoginConfig.inst.totalDays
  }

  /** 0: none. */
  get firstDayOfNewSevenDaysReward(): number {
    for (let day = 1; day <= this.totalLoginDay; day++) if (!this.isReceivedSevenDaysReward(day)) return day
    return 0
  }

  get isSevenDaysLoginCompleted(): boolean {
    return this.sevenDaysFlag === 2 ** SevenDaysLoginConfig.inst.totalDays - 1
  }

  // --- tutorials

  get isHumanFirstGuide(): boolean {
    return this.guideSeqType === GuideSeqType.HumanFirst
  }

  get guideId(): number {
    return Number(this.guide?.id) || 0
  }

  get ghostGuideId(): number {
    return Number(this.guideG?.id) || 0
  }

  get roerID(): number {
    return Number(this.guide?.roerID) || 0
  }

  /** The ghost's tutorial isn't over. */
  isGhostGuide(): boolean {
    return !this.guideG?.isOver
  }

  /** He has begun as the ghost, and hasn't wanted to play the humans yet. Until then he plays like everybody else. */
  get isHumanLessonLeft(): boolean {
    return !this.isHumanFirstGuide && !this.isGhostGuide() && !this.guide?.isOver && (this.guideId === 0 || this.hasLostLesson)
  }

  isNewPlayer(): boolean {
    return this.isGuideBefore(TypeDefine.GuideEnd)
  }

  /** In the first part of the human's tutorial. */
  isHumanGuideStep(): boolean {
    return this.isGuideBefore(TypeDefine.GuideEndFirst)
  }

  private isGuideBefore(step: number): boolean {
    return !this.guide?.isOver && this.guideId < step && !this.isHumanLessonLeft
  }

  /** Hints count from 1. */
  getIsSkillHint(hint: number): boolean {
    return this.skillHintBit?.[hint - 1] === '1'
  }

  // --- roles

  get humanMaxLevel(): number {
    return this.campMaxRoleLevel?.[RoleType.HUMAN] || 0
  }

  get ghostMaxLevel(): number {
    return this.campMaxRoleLevel?.[RoleType.GHOST] || 0
  }

  get lastRoleId(): UsedRole | undefined {
    return this.useRole.last
  }

  get lastHumanId(): UsedRole | undefined {
    return this.useRole[RoleType.HUMAN]
  }

  get lastGhostId(): UsedRole | undefined {
    return this.useRole[RoleType.GHOST]
  }

  getBattleTitle(title: number): number {
    return this.battleTitles?.[title] ?? 0
  }

  // --- conduct

  getCreditName(): string {
    if (this.creditScore >= CreditLevel.excellent) return '优秀'
    if (this.creditScore >= CreditLevel.good) return '良好'
    return this.creditScore >= CreditLevel.average ? '一般' : '较低'
  }

  /** Credit that leaving early costs, for the player's `count`th time. */
  getCostScore(count: number): number {
    const { costLmt, cost } = CreditConfig.getInstance().getTypeData(LEAVE_COSTS)!
    return cost[costLmt.findIndex((limit) => count <= limit)] ?? cost[cost.length - 1]
  }

  /** Credit that leaving the present match would cost. */
  get leavingCost(): number {
    return this.getCostScore((this.credit?.escapeCnt ?? 0) + 1)
  }

  /** Gagged: may not write to others. */
  checkGagSpeak(): boolean {
    return isPunished(this.gagEndTime)
  }
}
