import type { BattlePlugPkgName, GameModeID, INSTANCE_EXIT_TYPE } from '#common/define/Enums'
import { BattleChatMode } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { derived, indexBy } from '#tables/derived'
import { settingsOf } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A component of a UI package. */
interface FuiRes {
  bundle: string
  resName: string
}

/** What happens once the player has left the battle. */
export interface LeaveData {
  type: INSTANCE_EXIT_TYPE
  moduleName: string
  /** Missing: the loading screen is shown. */
  showLoading?: boolean | number
  param?: object
}

const misc = settingsOf('misc')

/** The settings of battles of one mode and type. */
export class InstanceTypeData extends rowOf<'instance'>() {
  mode!: GameModeID
  /** A battle type of `TypeDefine`. */
  type!: number
  /** UI packages that the battle loads and builds its HUD from. */
  battlePlug!: BattlePlugPkgName[] | null
  leaveData!: LeaveData | null

  // --- loading and connection
  @misc.isPresent() readonly singleLoadBar!: boolean
  /** There is no server: the client plays the battle by itself, with a socket that isn't connected. */
  @misc.isOne(false) readonly guideClientBattle!: boolean
  @misc.isPresent() readonly virtualPomelo!: boolean
  @misc.isPresent() readonly needGuideSys!: boolean
  /** After a lost connection the player leaves the battle without being asked. */
  @misc.isPresent() readonly giveuplogicReconnect!: boolean
  /** Whether players join the voice channel. */
  @misc.isAbsent() readonly joinChannel!: boolean
  @misc.value(0, 'beginType') readonly beginAniType!: number
  @misc.value(0) readonly startMcType!: number

  // --- HUD
  /** 1: the HUD of the player's own side; else that of this `RoleType`. */
  @misc.value(1) readonly showUIbyRoleType!: number
  @misc.value({ bundle: 'battleModule', resName: 'BattleNormalTaskUI' }) readonly taskFuiResData!: FuiRes
  @misc.value({ bundle: 'battleModule', resName: 'DangerousCom' }) readonly warnFuiResData!: FuiRes
  @misc.value('BattleNoticeItem') readonly noticeResName!: string
  @misc.filled(BattleChatMode.DEFAULT) readonly chatMode!: BattleChatMode
  /** Evaluation items that the shoot-out panel counts; undefined: no panel. */
  @misc.value() readonly shootOutList!: [shots: number, eliminations: number] | undefined
  @misc.value(0) readonly iconShowType!: number
  @misc.value(1) readonly smallMapShowType!: number
  /** Eliminations: 1 are announced to all, 2 are shown to the player who made them. */
  @misc.value(1) readonly OutWhoUIType!: number
  /** The status whose remaining time the timer of skin changes shows. */
  @misc.value(0) readonly changeSkinStatusId!: number
  @misc.flag(true) readonly isShowLikeCount!: boolean
  @misc.flag(true) readonly isShowOpenSpeedUp!: boolean
  @misc.flag(true) readonly showGhostNear!: boolean
  @misc.flag(true) readonly showSkillPrompt!: boolean
  @misc.flag(true) readonly canRescure!: boolean
  @misc.flag(false) readonly hideKeySlot!: boolean
  @misc.flag(false) readonly hideGhostItemSlot!: boolean
  /** Whether damage and healing are shown as numbers over the hero. */
  @misc.flag(false) readonly showHpChangeUI!: boolean
  @misc.isNotZero() readonly showIconFive!: boolean
  @misc.isNotZero() readonly showEvaluate!: boolean
  @misc.isNotZero() readonly showFirstOpenBuff!: boolean
  @misc.isAbsent() readonly showDropBtn!: boolean
  @misc.isAbsent() readonly superKeyPormot!: boolean
  @misc.isAbsent('showRemainUI') readonly showRemainTimeUI!: boolean

  // --- who sees what
  @misc.flag(false) readonly showSelfCamp!: boolean
  /** The mark over humans who are down: 0 for all, 1 for their side, 2 for nobody. */
  @misc.value(0) readonly helpMcVisibleType!: number
  /** Heroes who are down: 0 for all, 1 for their side, else for nobody. */
  @misc.value(0) readonly inFloorViewVisibleType!: number
  @misc.isOne(false) readonly infloorMapPointShow!: boolean
  /** 0: the ghost's client makes no items in the scene; 1: it makes them and hides them. */
  @misc.value(0) readonly ghostItemType!: number
  @misc.isAbsent() readonly showAudience!: boolean
  /** Whether a player who is down watches a teammate. */
  @misc.isOne(false) readonly showAudienceOnHurt!: boolean

  // --- effects and sounds; 0: the usual sound for the hero's seat and element
  @misc.value(0) readonly dieEffectId!: number
  @misc.value(0) readonly teamMateEffectId!: number
  @misc.value(0) readonly playOutSoundId!: number
  @misc.value(0) readonly playDownSoundId!: number
  @misc.isAbsent() readonly playInFloorSound!: boolean

  // --- settlement and its steps
  @misc.isAbsent() readonly showSettlement!: boolean
  @misc.isAbsent() readonly showSettlementUI!: boolean
  @misc.isAbsent() readonly showSettlementFourceView!: boolean
  @misc.isAbsent() readonly showSettlementBattleTitle!: boolean
  @misc.isAbsent() readonly showSettlementEvaluate!: boolean
  @misc.isOne(true) readonly showStarChange!: boolean
}

export class InstanceConfig extends BaseConfig<InstanceTypeData> {
  declare static readonly inst: InstanceConfig
  protected readonly typeDataClass = InstanceTypeData

  private readonly byModeAndType = derived((rows: readonly InstanceTypeData[]) =>
    indexBy(
      rows.filter((row) => row.id),
      (row) => `${row.mode}&${row.type}`,
    ),
  )

  /** A missing row isn't reported, because battles don't need one. */
  getTypeDataEx(mode: number | string | null | undefined, type: number | string | null | undefined): InstanceTypeData | null {
    return this.byModeAndType(this.dicList).get(`${Number(mode)}&${Number(type)}`) ?? null
  }
}

registerTable('instance', InstanceConfig)
