import { DateUtil } from '#common/DateUtil'
import type { RoleType } from '#common/define/Enums'
import { CustomizeType, CustomizeUseSubType, CustomizeUseType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { OwnedCustomizeInfo } from '#models/vo/userRecords'
import type { BaseCustomizeTypeData } from '#tables/BaseCustomizeTypeData'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { CustomizeConfig } from '#tables/readers/CustomizeConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'

/** The pages of the screen. Each is one less than its kind. */
export enum CustomizePage {
  MOVE_FX,
  ITEM_FX,
  HALLWAY_FX,
  HONOR_TIP,
  STICKER,
  REVIVE_FX,
  KNOCKOUT_FX,
  SPRAY_PAINT,
}

export interface CustomizeOpenParams {
  /** The kind whose page opens, and the entry to select on it. */
  type?: CustomizeType
  id?: number
}

/** Body of `CUSTOMIZE_ROLE_CHANGED`. */
export interface RoleChoice {
  roleType: RoleType
  roleId: number
  skinId: number
}

/** A row of any kind's table. */
export type EntryRow = BaseCustomizeTypeData & { specRoleId?: number; subId?: number }

/** The default honour tips of the two camps count as one. */
const DEFAULT_HONOR_TIPS = [1, 2]

export function isSlotKind(kind: CustomizeType): boolean {
  return kind === CustomizeType.sticker || kind === CustomizeType.sprayPaint
}

export function isRandomOn(kind: CustomizeType): boolean {
  return Number(GlobalValue.userInfo.randomCustomize?.[kind]) === 1
}

/** An entry of the list. It stores no state: all answers come from the player's records. */
export class CustomizeData {
  readonly id: number

  constructor(
    readonly customizeType: CustomizeType,
    readonly typeData: EntryRow,
    readonly selectedRoleId = 0,
  ) {
    this.id = typeData.id
  }

  get ownedInfo(): OwnedCustomizeInfo | undefined {
    return this.typeData.default ? { forever: 1 } : GlobalValue.userInfo.haveCustomize?.[this.customizeType]?.[this.id]
  }

  get isOwned(): boolean {
    const { ownedInfo } = this
    return !!ownedInfo && (!ownedInfo.endTime || DateUtil.secondsLeft(ownedInfo.endTime) > 0)
  }

  get isUsing(): boolean {
    const kind = CustomizeConfig.inst.getTypeData(this.customizeType)
    if (!kind || isSlotKind(this.customizeType)) return false
    const owner = kind.useType === CustomizeUseType.ROLE ? MVCMgr.roleProxy.getRoleInfo(this.selectedRoleId) : GlobalValue.userInfo
    const record = owner?.useCustomize?.[this.customizeType]
    if (!record || (typeof record === 'object' && Object.keys(record).length === 0)) return !!this.typeData.default
    const used = Number(this.choiceIn(record, kind.useSubType))
    const areBothDefault = this.customizeType === CustomizeType.honorTip && [used, this.id].every((id) => DEFAULT_HONOR_TIPS.includes(id))
    return areBothDefault || used === this.id
  }

  private choiceIn(record: NonNullable<unknown>, shape: CustomizeUseSubType): unknown {
    if (shape === CustomizeUseSubType.COMM) return record
    if (shape === CustomizeUseSubType.ITEM) return Reflect.get(record, this.typeData.subId ?? 0)
    if (shape === CustomizeUseSubType.ROLE_TYPE) return Reflect.get(record, RoleConfig.inst.getTypeData(this.selectedRoleId)?.type ?? 0)
    return undefined
  }

  get materialHeld(): number {
    return this.typeData.materialId ? MVCMgr.itemProxy.getCanItemTotalAmount(this.typeData.materialId) : 0
  }

  get canCombine(): boolean {
    return MVCMgr.itemProxy.hasPiecesFor(this.typeData)
  }

  /** Whether the bag has a card for this entry. Its cards have the entry's own id and the eight that follow. */
  get hasCard(): boolean {
    return !this.typeData.default && MVCMgr.itemProxy.getCustomizeItem(this.id)
  }

  get canGo2Get(): boolean {
    const { module, shop, activity } = this.typeData.go2GetArgs ?? {}
    return !!(module || shop || (activity && ActivityConfig.inst.getTypeData(activity, false)?.isDisplay))
  }
}

/** Sort keys, the most important one first. Higher values come first. */
const ORDER: ((entry: CustomizeData) => number | boolean)[] = [
  (entry) => entry.isUsing,
  (entry) => !entry.isOwned && entry.canCombine,
  (entry) => entry.isOwned,
  ({ typeData: { itemId } }) => !!itemId && MVCMgr.itemProxy.getCanItemTotalAmount(itemId) > 0,
  (entry) => !entry.isOwned && entry.canGo2Get,
  ({ typeData }) => !!typeData.specRoleId,
  ({ typeData }) => typeData.quality,
  ({ id }) => -id,
]

export function compareEntries(a: CustomizeData, b: CustomizeData): number {
  return ORDER.map((key) => Number(key(b)) - Number(key(a))).find(Boolean) ?? 0
}
