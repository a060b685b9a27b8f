import { anyOf } from '#common/ArrayUtil'
import { Config } from '#common/Config'
import { RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { BaseConfig } from '#tables/BaseConfig'
import { getter } from '#tables/getters'
import { listOf } from '#tables/listOf'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { registerTable } from '#tables/registry'

// biome-ignore lint/suspicious/noExplicitAny: each constant has a shape of its own, which its getter or its reader names
type Value = any

/** One tuning constant of the game. */
export class CommTypeData {
  id!: string
  list: Value
  value: Value
  num: Value = 0

  /** The column that is filled; 0 counts as empty, except in `num`. */
  get dataValue(): Value {
    return this.list || this.value || this.num
  }
}

/** The value of the row that has the getter's name. */
const constant = getter<CommConfig>((config, name) => config.getTypeData(name)?.dataValue)

export class CommConfig extends BaseConfig<CommTypeData> {
  declare static readonly inst: CommConfig
  protected readonly typeDataClass = CommTypeData
  private lastMusic = -1

  // Waits and durations: ms
  @constant readonly battleLoadResTimeOut!: number
  @constant readonly twoSkillPromptShowTime!: number
  @constant readonly backToRoomTipStartTime!: number
  // s
  @constant readonly battleLoadWaitTime!: number
  @constant readonly lowFrameRateDuration!: number
  @constant readonly battleGiftRecordTimeLimit!: number
  @constant readonly battleChatRecordTimeLimit!: number
  @constant readonly audienceSwitchChannelCd!: number
  @constant readonly barrageReportPauseTime!: number
  @constant readonly acNewRewardTipDuration!: number
  @constant readonly audienceTVIconSeriseTime!: number
  @constant readonly surrenderCdSec!: number
  // ms of the battle clock
  @constant readonly smallMapCd!: number
  @constant readonly openDoorCd!: number
  // ms of updates added up
  @constant readonly battleNewPlayerSpecRuleTime!: number
  @constant readonly battleSkillTipsTime!: number
  @constant readonly battleItemTipsTime!: number

  // Distances in the scene, squared
  @constant readonly pickDistance!: number
  @constant readonly rescueDistance!: number
  @constant readonly rescuePromptDistance!: number
  @constant readonly aiChaseDistance!: number

  // Pixels
  @constant readonly soundPxLimit!: number
  @constant readonly nativeJoystickRadius!: number
  @constant readonly pcJoystickRadius!: number
  @constant readonly pcJoystickRadiusDown!: number
  @constant readonly wheelSideMaxDic!: number
  @constant readonly skillSideMaxDic!: number
  /** Width and height. */
  @constant readonly openRemoteBoxTipAreaSize!: [number, number]

  // Stars, and bands of stars, of the free mode
  @constant readonly showKnowColorGhostStar!: number
  @constant readonly freeNewPlayerTip!: number
  @constant readonly specialLoadOpenStarId!: number
  @constant readonly createCircleFreeLevel!: number

  // Counts and limits
  /** Characters; double-byte ones count twice against twice the limit. */
  @constant readonly barrageLengthLimit!: number
  @constant readonly battlePromptDispLimit!: number
  @constant readonly battleGiftRecordDispLimit!: number
  @constant readonly battleChatRecordDispLimit!: number
  @constant readonly complainPrev!: number
  @constant readonly complainAfter!: number
  @constant readonly strategyFirstUnlock!: number
  @constant readonly strategyNewUnlock!: number
  @constant readonly smallCircleMaxMembers!: number
  @constant readonly jionSmallCircleMaxNum!: number
  @constant readonly movePredictFrameCnt!: number
  @constant readonly movePredictSpeedScale!: number
  @constant readonly audienceMaxNum!: number
  @constant readonly giveUpCost!: number
  @constant readonly powerRecoverLimit!: number
  @constant readonly badNetworkCheckFreq!: number
  @constant readonly badNetworkTipFirstTimes!: number
  @constant readonly badNetworkTipOtherTimes!: number
  /** Per cent of the normal speed. */
  @constant readonly battleQuickenPercent!: number
  /** The chance of a sound, in per cent. */
  @constant readonly goGrassSoundRate!: number

  // Flags
  @constant readonly enableCampChat!: number
  @constant readonly enableEntireChat!: number
  @constant readonly enableAudienceChat!: number
  @constant readonly acShowRedeemPrize!: number
  @constant readonly acShowOfficialAccount!: number
  @constant readonly acShowAnnouncement!: number
  @constant readonly acEnableNewRewardTip!: number
  /** The rule for who sees a diving enemy. */
  @constant readonly diveSeeType!: number

  // Lists and records
  @constant readonly itemPromptParam!: { num: number; itemList?: number[]; desc: string; time: number }
  @constant readonly aiChaseItemList!: number[]
  @constant readonly battleGroundGuideItemList!: number[]
  /** yyyyMMddHHmmss, ascending. */
  @constant readonly switchHudBgTime!: (number | string)[]
  /** Paths of skeletons, one for each moment of `switchHudBgTime`. */
  @constant readonly switchHudDragonRole!: string[]
  /** Roles that cause no ripples in water. */
  @constant readonly noWaterEffect!: number[]
  /** How many dots an area shows at once, at the area's number. */
  @constant readonly redDotLimit!: number[]

  get smallMapGuideShowTime(): number {
    return this.value('smallMapGuideShowTime') ?? 5000
  }

  /** s */
  get LoadOutTime(): number {
    return this.value('LoadOutTime') ?? 40
  }

  /** A ping that counts as bad. */
  get openWanPingValue(): number {
    return this.list('wanSpeedData')?.ping ?? 250
  }

  get openWanTime(): number {
    return this.list('wanSpeedData')?.time ?? 60
  }

  get openWanNum(): number {
    return this.list('wanSpeedData')?.num ?? 5
  }

  get openWanContinuousTime(): number {
    return this.list('wanSpeedData')?.continuousTime ?? 2
  }

  get isOpenRecord(): number {
    return this.value('openRecord')
  }

  get boxGuideStar(): number {
    return this.value('boxGuide')
  }

  get ghostKillTaskNum(): number | undefined {
    return this.value('ghostKillTask')
  }

  get battleBronze(): number | undefined {
    return this.value('battleBronze')
  }

  get iosAppVersionNoRmb(): string {
    return Config.isIOS ? this.value('iosNoRmbVer') : ''
  }

  /** Hex digits. */
  get envColor(): string {
    return this.list('envColor')?.color ?? ''
  }

  /** Hex digits. */
  get jiangsiAirColor(): string {
    return this.list('jiangsiAirColor')?.color ?? ''
  }

  get battleOpenGuanCaiUI(): { desc: string; itemList?: number[] } {
    return this.list('battleOpenGuanCaiUI')
  }

  get runGuideTimes(): number {
    return this.list('battleRunGuide')?.runGuideTimes
  }

  get runGuideTime(): number {
    return this.list('battleRunGuide')?.runGuideTime
  }

  get stopGuideTimes(): number {
    return this.list('battleRunGuide')?.stopGuideTimes
  }

  get stopGuideTime(): number {
    return this.list('battleRunGuide')?.stopGuideTime
  }

  get runGuideCnt(): number {
    return this.list('battleRunGuide')?.runGuideCnt
  }

  get limitReasons(): Value {
    return this.list('tipOff')?.limitReasons
  }

  get tipOffDayLimit(): number {
    return this.list('tipOff')?.dayLimit
  }

  /** s between two taps that buy. */
  get buyCD(): number {
    return this.getTypeData('buyCD')?.value
  }

  get minAndroidMemoryMaxFrame(): number {
    return this.getTypeData('minAndroidMemoryMaxFrame')?.num
  }

  get minIosMemoryMaxFrame(): number {
    return this.getTypeData('minIosMemoryMaxFrame')?.num
  }

  get shareTimes(): number {
    return this.getTypeData('shareTimes')?.num
  }

  get shareStar(): number {
    return this.getTypeData('shareStar')?.num
  }

  get acShowShareGift(): boolean {
    return Boolean(this.value('acShowShareGift'))
  }

  get shadowMapScale(): number {
    return this.value('shadowMapScale') / 100
  }

  /** Experience that a role can gain in a week; VIP players have more. */
  get roleWeekExpLimit(): number {
    const base = this.value('roleWeekExpLimit')
    return Math.round(base * (1 + 0.01 * vipValue(4)))
  }

  /** VIP players have more. */
  get bagMaxSize(): number {
    return this.value('bagMaxSize') + vipValue(10)
  }

  /** A random one, but not the last one again. */
  get lobbyMusic(): number {
    const list = [...listOf<number>(this.list('lobbyMusic'))]
    const last = list.indexOf(this.lastMusic)
    if (last >= 0 && list.length > 1) list.splice(last, 1)
    this.lastMusic = list[Math.floor(1_000_000 * Math.random()) % list.length]
    return this.lastMusic
  }

  get goGrassSound(): number {
    return anyOf(listOf<number>(this.list('goGrassSound')))!
  }

  /** Places for one element's coffer in the ghost's tutorial: the key box, the keys and the walks. */
  getGuideColor(color: number): { keyBox?: unknown; keyPos?: unknown[]; moveData?: unknown[] } | undefined {
    return this.value(`guideColor${color}`) || undefined
  }

  isUdpHost(host: string): boolean {
    return listOf<{ host: string }>(this.list('UdpHostList')).some((one) => one.host === host)
  }

  getGiveUpDisableTimeSec(roleType: RoleType): number {
    return this.value(roleType === RoleType.GHOST ? 'ghostGiveUpDisableTimeSec' : 'humanGiveUpDisableTimeSec')
  }

  getSurrenderDisableTimeSec(roleType: RoleType): number {
    return this.value(roleType === RoleType.GHOST ? 'ghostSurrenderDisableTimeSec' : 'humanSurrenderDisableTimeSec')
  }

  private value(id: string): Value {
    return this.getTypeData(id)?.dataValue
  }

  private list(id: string): Value {
    return this.getTypeData(id)?.list
  }
}

/** What a VIP privilege adds for the player; 0 for those who don't have it. */
function vipValue(privilege: number): number {
  return NoblePrivilegeConfig.inst.getTypeData(privilege, false)?.valueAt(GlobalValue.userInfo?.noble?.level ?? 0) ?? 0
}

registerTable('comm', CommConfig)
