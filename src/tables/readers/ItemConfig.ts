import { DateUtil } from '#common/DateUtil'
import { ActivityId, INTERRUPT_TYPE, ItemId, ItemSubType, ItemType, MoneyName, MoneyType } from '#common/define/Enums'
import { getQualityColor, qualityLightColor } from '#common/qualityColors'
import { ServerTime } from '#common/ServerTime'
import { BaseConfig } from '#tables/BaseConfig'
import { derived, groupBy } from '#tables/derived'
import { settingsOf } from '#tables/getters'
import { listOf } from '#tables/listOf'
import type { ActivityConfig } from '#tables/readers/ActivityConfig'
import { registerTable, tableReader } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import type { ScriptRef } from '#tables/ScriptRef'

/** An amount of one currency. */
export type Price = Partial<Record<MoneyType, number>>

/** Bonuses that equipment gives: rows of the table of value descriptions, with an ordinary and an alternative value. */
export interface DivDesc {
  title?: string
  descList: { id: number; value: number; value1?: number }[]
}

/** The client shows a slightly smaller radius than the server accepts. */
const RADIUS_MARGIN = 10

const CURRENCIES = [MoneyType.money, MoneyType.smoney, MoneyType.emoney] as const

const UPGRADE_CARDS: readonly number[] = [ItemSubType.ShuFiveUpgradeCard, ItemSubType.ShuJudgeUpgradeCard]

const ARTS: Readonly<Record<number, string>> = {
  [ItemSubType.Dao]: '道术',
  [ItemSubType.ShuFive]: '道术',
  [ItemSubType.Gui]: '诡术',
  [ItemSubType.ShuJudge]: '诡术',
}

const misc = settingsOf('misc')
const useArg = settingsOf('useArg')
const exData = settingsOf('exData')
const entryMisc = settingsOf('entryMisc')
const clientArg = settingsOf('clientArg')

/** Anything that players own, use or wear, and the currencies. */
export class ItemTypeData extends rowOf<'item'>() {
  /** Not 0: several can be used or bought at a time. */
  isBatch = 0
  /** Items that are upgraded form a chain: its first item, and the one after this. */
  subID!: number
  nextID!: number
  /** The only role that can have it. */
  owner!: number
  /** `ItemPageType` */
  pageType!: number
  /** `level`: the role level that it requires. `exp`: the experience that it adds to the season pass. */
  judgeArg!: { level?: number; exp?: number } | null
  requireArg!: { radius?: number } | null
  divDesc!: DivDesc | null
  couponsPrice!: Price | null
  /** The price of one piece. */
  sellPrice!: Price | null

  // --- in battles
  /** How often one piece can be used. */
  useCnt = 1
  /** ms */
  useTime = 0
  /** Rows of `SkillItemEffectConfig`. */
  effects: number[] | null = null
  /** A second piece adds its uses to the first. */
  pickAccumulate = false
  interruptTypes!: INTERRUPT_TYPE[] | null
  /** An effect that shows it in the scene. */
  skinId!: number
  /** The item's next state, for items that change with each use. */
  upID!: number
  preUseItemClientScripts!: ScriptRef[] | null
  useItemClientScripts!: ScriptRef[] | null
  canclePreClientScripts!: ScriptRef[] | null
  startEnergyClientScripts!: ScriptRef[] | null
  cancelEnergyClientScripts!: ScriptRef[] | null
  backwardBeginClientScripts!: ScriptRef[] | null
  backwardFinishClientScripts!: ScriptRef[] | null
  /** Scripts of the item's slot: the input, and the reminder to use the item. */
  doUseItemClientScripts!: ScriptRef | null
  useItemPromptClientScript!: ScriptRef | null

  @misc.value('') readonly battleItemUsePkgName!: string
  @misc.value('') readonly useDesc!: string
  @misc.value('') readonly gymItemUseResName!: string
  @misc.value('') readonly areaCircleName!: string
  /** Prompts that its use shows. */
  @misc.list() readonly promptList!: number[] | undefined
  @misc.value() readonly arrowName!: string | undefined
  @misc.value() readonly arrowName_s!: string | undefined
  @misc.value() readonly keyColor!: string | number | undefined
  @misc.value(0) readonly blockEffectId!: number
  @misc.value(0) readonly clearStatusProType!: number
  @misc.number(0) readonly itemArrowAreaSmallRad!: number
  @misc.isPresent() readonly cdShowTips!: boolean
  @misc.flag(false) readonly isKey!: boolean
  @misc.flag(false) readonly isSuperKey!: boolean
  @misc.flag(false) readonly needJoystick!: boolean
  /** The item expires on that date. */
  @misc.value() private readonly vanishDate!: string | undefined
  @misc.number(-1, 'bar_type') private readonly barType!: number
  @misc.number(0, 'bar_sound') private readonly barSound!: number

  @useArg.value(0) readonly insuranceNum!: number
  /** How many pieces make a whole item, the price of making it, and the value of one piece. */
  @useArg.value(0, 'amount') readonly totalPiece!: number
  @useArg.value(undefined, 'make') readonly precePriceType!: Price | undefined
  @useArg.value(0, 'pro') readonly preceExchPro!: number

  @exData.value(false) readonly noFeed!: boolean
  @exData.value(0) readonly day!: number
  @exData.value(undefined, 'titleId') readonly refTitleId!: number | undefined
  @exData.value() readonly refCustomize!: { type: number; id: number } | undefined
  @exData.list() readonly customizeList!: { customizeType: number; id: number; date?: string }[] | undefined
  @exData.value(0) private readonly customize!: number

  @entryMisc.list([]) readonly lockList!: readonly number[]

  @clientArg.value(0) readonly skinID!: number
  @clientArg.value(0) readonly roleID!: number
  @clientArg.value(0) readonly forever!: number
  @clientArg.value(0) readonly superposition!: number
  @clientArg.value(0, 'day') readonly experienceDay!: number
  @clientArg.value(undefined, 'date') readonly endDate!: string | undefined
  /** Seconds by which a box ticket shortens the waiting time. */
  @clientArg.value(0) readonly reduceTime!: number

  // --- looks

  get iconUrl(): string {
    return this.icon
  }

  get battleBagIcon(): string {
    return `${this.icon}_b`
  }

  get itemName(): string {
    const art = ARTS[this.subType]
    return art ? `${this.level}级${art}-${this.name}` : this.name
  }

  get qualityColor(): string {
    return getQualityColor(this.quality)
  }

  get qualityLightColor(): string {
    return qualityLightColor(this.quality)
  }

  // --- prices

  get precePriceName(): string | undefined {
    const price = this.precePriceType
    return price && MoneyName[currencyOf(price) ?? MoneyType.emoney]
  }

  get showCouponsPrice(): number {
    const currency = currencyOf(this.couponsPrice)
    return (currency && Number(this.couponsPrice?.[currency])) || 0
  }

  get priceUnit(): string {
    const currency = currencyOf(this.couponsPrice)
    return currency ? MoneyName[currency] : ''
  }

  get showCurrencyType(): MoneyType | '' {
    return this.couponsPrice ? (currencyOf(this.couponsPrice) ?? MoneyType.money) : ''
  }

  get priceType(): MoneyType | '' {
    if (!this.couponsPrice) return ''
    return currencyOf(this.couponsPrice) ?? (MoneyType.stone in this.couponsPrice ? MoneyType.stone : '')
  }

  // --- use in battles

  get isMoveBreak(): boolean {
    return listOf(this.interruptTypes).includes(INTERRUPT_TYPE.MOVE)
  }

  get isCastSkillBreak(): boolean {
    return listOf(this.interruptTypes).includes(INTERRUPT_TYPE.CAST_SKILL)
  }

  get radius(): number {
    return this.requireArg?.radius === undefined ? 0 : this.requireArg.radius - RADIUS_MARGIN
  }

  /** -1: no bar. */
  getBarType(): number {
    return this.barType
  }

  getBarSound(): number {
    return this.barSound
  }

  // --- equipment

  get equipValue(): number {
    return this.divDesc?.descList?.[0]?.value ?? 0
  }

  get daoAndShuFive(): boolean {
    return this.isEquipWithBonus(ItemSubType.Dao, ItemSubType.ShuFive)
  }

  get guiAndShuJudge(): boolean {
    return this.isEquipWithBonus(ItemSubType.Gui, ItemSubType.ShuJudge)
  }

  get equipUpgradeCard(): boolean {
    return this.type === ItemType.EQUIP && UPGRADE_CARDS.includes(this.subType)
  }

  get sortUpCardId(): number {
    return UPGRADE_CARDS.includes(this.subType) ? this.quality : 0
  }

  /** Players may choose how it looks in battles. */
  get canCustomize(): boolean {
    return this.customize === 1
  }

  // --- end

  get expired(): boolean {
    const end = this.vanishDate ? DateUtil.configToMillisecond(this.vanishDate) : 0
    if (end > 0 && end <= ServerTime.instance.getServerDateValue()) return true
    return this.id === ItemId.TAOWA_KEY && !!tableReader<ActivityConfig>('activity').getTypeData(ActivityId.NestingDolls)?.isExpired
  }

  get expiredTimeStr(): string {
    return this.vanishDate?.split('~').slice(0, 3).join('.') ?? ''
  }

  private isEquipWithBonus(...subTypes: ItemSubType[]): boolean {
    return this.type === ItemType.EQUIP && subTypes.includes(this.subType) && !!this.divDesc
  }
}

/** The first currency that the price names. */
function currencyOf(price: Price | null): (typeof CURRENCIES)[number] | undefined {
  return price ? CURRENCIES.find((currency) => currency in price) : undefined
}

export class ItemConfig extends BaseConfig<ItemTypeData> {
  declare static readonly inst: ItemConfig
  protected readonly typeDataClass = ItemTypeData

  private readonly mapForType = derived((rows: readonly ItemTypeData[]) => groupBy(rows, (row) => row.type))
  private readonly coupons = derived((rows: readonly ItemTypeData[]) => rows.filter((row) => row.subType === ItemSubType.Quan))
  private readonly experienceCards = derived((rows: readonly ItemTypeData[]) =>
    groupBy(
      rows.filter((row) => row.subType === ItemSubType.RoleExperienceCard),
      (row) => row.roleID,
    ),
  )

  getAllEquips(): readonly ItemTypeData[] {
    return this.mapForType(this.dicList).get(ItemType.EQUIP) ?? []
  }

  getTypeDataByAttrib(name: string): ItemTypeData | null {
    return this.dicList.find((row) => row.attribName === name) ?? null
  }

  /** The first item of the upgrade chain. */
  getItemLevel0(id: number): ItemTypeData | null {
    const row = this.getTypeData(id)
    return row && this.getTypeData(row.subID)
  }

  get customizeItems(): ItemTypeData[] {
    return this.dicList.filter((row) => row.canCustomize)
  }

  get couponsList(): readonly ItemTypeData[] {
    return this.coupons(this.dicList)
  }

  /** Cards that let players use the role for some days. */
  getTykListByRoleId(roleId: number): readonly ItemTypeData[] {
    return this.experienceCards(this.dicList).get(roleId) ?? []
  }
}

registerTable('item', ItemConfig)
