import { BonusType, CustomizeType, ItemId, RewardType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { ItemInfo, ItemMisc } from '#models/vo/ItemInfo'
import { queuePassCheckUp } from '#session/rules/popups'
import type { BaseConfig } from '#tables/BaseConfig'
import type { BaseCustomizeTypeData } from '#tables/BaseCustomizeTypeData'
import { BoxConfig } from '#tables/readers/BoxConfig'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { GiftConfig } from '#tables/readers/GiftConfig'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { TitleConfig } from '#tables/readers/TitleConfig'
import { tableReader } from '#tables/registry'
import { tableHooks } from '#tables/tableHooks'

/** An entry in a list of a bonus record; `id` is a row in the table of its kind. */
export interface BonusEntry {
  id: number
  name?: string
  amount?: number
  quality?: number
  forever?: number
  order?: number
  gift?: unknown
  misc?: ItemMisc
  customizeType?: CustomizeType
}

type Currency = 'money' | 'smoney' | 'emoney'
type ListKind = Exclude<`${BonusType}`, Currency>

/** Rewards as tables and servers write them, under the keys of `BonusType`. */
export interface Bonus extends Partial<Record<ListKind, readonly BonusEntry[]>>, Partial<Record<Currency | `${Currency}Order`, number>> {
  /** Not shown, because the server has announced it in another way. */
  isTip?: boolean
}

/** Fields of the `ItemInfo` that a reward becomes. */
type Reward = Partial<Omit<ItemInfo, 'itemTypeData'>> & { id: number; itemTypeData: ItemTypeData | null | undefined }

/** Returns nothing for an entry that isn't to be listed. */
type ReadEntry = (entry: BonusEntry) => Reward | null | undefined

const LAST_ORDER = 9999

/** A missing row is reported. */
const withRow = (id: number) => ({ id, itemTypeData: ItemConfig.inst.getTypeData(id) })
/** The row may be missing. */
const withRowIfAny = (id: number) => ({ id, itemTypeData: ItemConfig.inst.getTypeData(id, false) })

const withName = ({ name }: BonusEntry, item: Reward) => ({ ...item, name: name || item.itemTypeData?.name })
const lightsOf = ({ quality, forever }: BonusEntry) => ({ qualityLight: quality, foreverLight: forever })

const readRole: ReadEntry = (entry) => {
  const role = RoleConfig.inst.getTypeData(entry.id)
  const skin = role && RoleSkinConfig.inst.getTypeData(role.skinList?.[0])
  if (!role || !skin) return null
  return { ...withName(entry, withRow(skin.itemId)), ...lightsOf(entry), gift: entry.gift, amount: entry.amount || 1, type: RewardType.role, roleID: role.id }
}

const readSkin: ReadEntry = (entry) => {
  const skin = RoleSkinConfig.inst.getTypeData(entry.id)
  if (!skin) return null
  const { amount, gift } = entry
  return { ...withName(entry, withRow(skin.itemId)), ...lightsOf(entry), gift, amount, type: RewardType.skin, roleID: skin.roleID, skinID: skin.id }
}

/** The portrait that comes with a skin that is won for ever. */
const readPortrait: ReadEntry = (entry) => {
  const skin = Number(entry.forever) === 1 ? RoleSkinConfig.inst.getTypeData(entry.id) : null
  if (!skin) return null
  if (!skin.avatarItemId) console.error(`skin.csv id=${skin.id} 未配置avatarItemId！`)
  return { ...withName(entry, withRow(skin.avatarItemId)), ...lightsOf(entry), amount: 1, type: RewardType.head, roleID: skin.roleID, skinID: skin.id }
}

const readGift: ReadEntry = (entry) => {
  const row = GiftConfig.inst.getTypeData(entry.id)
  const { amount, gift, quality } = entry
  return row && { ...withName(entry, withRowIfAny(row.itemID)), qualityLight: quality, gift, amount, type: RewardType.gift, giftID: row.giftID }
}

const readItem: ReadEntry = (entry) => {
  if (RewardUtil.specialShowBonus(entry.id)) return null
  const item = withName(entry, withRow(Number(entry.id)))
  const { amount, gift, misc } = entry
  return { ...item, ...lightsOf(entry), gift, amount, misc, forever: item.itemTypeData?.forever, type: RewardType.item }
}

const readTitle: ReadEntry = ({ id, forever }) => {
  const row = TitleConfig.inst.getTypeData(id)
  return row && { ...withRowIfAny(row.itemId), amount: 1, type: RewardType.title, titleID: id, forever }
}

const readFrame: ReadEntry = ({ id, forever }) => {
  const row = FrameConfig.inst.getTypeData(id)
  return row && { ...withRowIfAny(row.itemID), amount: 1, type: RewardType.frame, frameType: row.type, frameID: row.id, forever }
}

const readBox: ReadEntry = ({ id, amount }) => {
  const row = BoxConfig.getInstance().getTypeData(id)
  return row && { ...withRow(row.itemID), amount, type: RewardType.box }
}

const readCustomize: ReadEntry = ({ id, customizeType, forever }) => {
  // Kinds are named after their tables.
  const table = CustomizeType[Number(customizeType)]
  if (!table) throw new Error(`customizeType类型无效：${customizeType}`)
  const row = tableReader<BaseConfig<BaseCustomizeTypeData>>(table).getTypeData(id)
  return row && { ...withRow(row.itemId), amount: 1, type: RewardType.customize, forever }
}

function listOf(kind: ListKind, read: ReadEntry): (bonus: Bonus) => Reward[] {
  return (bonus) =>
    // An empty list of a table literal reads as an empty record.
    Object.values(bonus[kind] ?? []).flatMap((entry) => {
      const reward = entry && read(entry)
      return reward ? [{ ...reward, order: entry.order || LAST_ORDER }] : []
    })
}

function amountOf(currency: Currency, id: ItemId): (bonus: Bonus) => Reward[] {
  return (bonus) =>
    bonus[currency] ? [{ ...withRowIfAny(id), amount: bonus[currency], type: RewardType.item, order: bonus[`${currency}Order`] || LAST_ORDER }] : []
}

const PORTRAITS = 'heads'

/** Rewards with the same `order` are listed in this sequence. */
const kinds: readonly [kind: BonusType | typeof PORTRAITS, read: (bonus: Bonus) => Reward[]][] = [
  [BonusType.ROLE, listOf(BonusType.ROLE, readRole)],
  [BonusType.SKIN, listOf(BonusType.SKIN, readSkin)],
  [PORTRAITS, listOf(BonusType.SKIN, readPortrait)],
  [BonusType.MONEY, amountOf(BonusType.MONEY, ItemId.MONEY)],
  [BonusType.SMONEY, amountOf(BonusType.SMONEY, ItemId.SMONEY)],
  [BonusType.EMONEY, amountOf(BonusType.EMONEY, ItemId.EMONEY)],
  [BonusType.GIFT, listOf(BonusType.GIFT, readGift)],
  [BonusType.ITEM, listOf(BonusType.ITEM, readItem)],
  [BonusType.TITLE, listOf(BonusType.TITLE, readTitle)],
  [BonusType.FRAME, listOf(BonusType.FRAME, readFrame)],
  [BonusType.BOX, listOf(BonusType.BOX, readBox)],
  [BonusType.CUSTOMIZE, listOf(BonusType.CUSTOMIZE, readCustomize)],
]

/** Fields that the reward lacks keep their defaults. */
function toItemInfo(reward: Reward): ItemInfo {
  return Object.assign(MVCMgr.itemProxy.newItemInfo(), Object.fromEntries(Object.entries(reward).filter(([, value]) => value != null)))
}

type Excluded = readonly BonusType[] | null

/** Turns bonus records into what lists, popups and prompts show. */
export class RewardUtil {
  /** Sorted by `order`. An advanced season pass isn't listed, but its popups are queued. */
  static analysisBonus(bonus: Bonus, without?: Excluded, withHeads?: boolean): ItemInfo[]
  static analysisBonus(bonus: Bonus | null | undefined, without?: Excluded, withHeads?: boolean): ItemInfo[] | null
  static analysisBonus(bonus: Bonus | null | undefined, without: Excluded = null, withHeads = false): ItemInfo[] | null {
    if (!bonus) return null
    return kinds
      .filter(([kind]) => (kind === PORTRAITS ? withHeads : !without?.includes(kind)))
      .flatMap(([, read]) => read(bonus).map(toItemInfo))
      .sort((a, b) => a.order - b.order)
  }

  /** Leaves out roles, skins and titles, which have screens of their own. */
  static analysisBonusForItemGain(bonus: Bonus | null | undefined, withHeads = false): ItemInfo[] | null {
    return RewardUtil.analysisBonus(bonus, [BonusType.ROLE, BonusType.SKIN, BonusType.TITLE], withHeads)
  }

  /** All rewards in one line; null when there are none. */
  static toString(bonus?: Bonus | null, without: Excluded = null, withHeads = false, compare?: (a: ItemInfo, b: ItemInfo) => number): string | null {
    const list = RewardUtil.analysisBonus(bonus, without, withHeads)
    if (!list?.length) return null
    if (compare) list.sort(compare)
    return list.map((item) => `${item.itemTypeData.name ?? item.name}x${item.amount}`).join('，')
  }

  /** true: the item is shown by popups of its own, which are queued now. */
  static specialShowBonus(itemId: number | string): boolean {
    const withExp = Number(itemId) === ItemId.EXP_ADV_PASS_CHECK
    if (!withExp && Number(itemId) !== ItemId.ORDINARY_ADV_PASS_CHECK) return false
    RewardUtil.showAdvPassCheck(withExp)
    return true
  }

  static showAdvPassCheck(withExp: boolean): void {
    queuePassCheckUp(() => ({ type: 1, showLockAni: !withExp }))
    if (withExp) queuePassCheckUp(() => ({ type: 0, level: GlobalValue.userInfo.passCheck.level || 0, showLockAni: true }))
  }
}

tableHooks.analysisBonus = (bonus) => RewardUtil.analysisBonus(bonus)
