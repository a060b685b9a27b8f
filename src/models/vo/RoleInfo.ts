import { DateUtil } from '#common/DateUtil'
import type { RoleType } from '#common/define/Enums'
import { ItemFilterType, ItemSubType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { copyInto } from '#models/copyInto'
import { EquipModel } from '#models/EquipModel'
import { RoleSkinInfo } from '#models/vo/RoleSkinInfo'
import { RoleTalentInfo } from '#models/vo/RoleTalentInfo'
import { OWNED_FOR_EVER } from '#models/vo/userRecords'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'

/** Slots for equipment that belongs to one role. */
const OWN_SLOTS: readonly number[] = [ItemSubType.ShuFive, ItemSubType.ShuJudge]
const COMMON_SLOTS: readonly number[] = [ItemSubType.Dao, ItemSubType.Gui]

/** A role of the player. Records of the server are copied onto it, key by key. */
export class RoleInfo {
  id = 0
  level = 0
  exp = 0
  weekExp = 0
  gameCnt = 0
  winCnt = 0
  /** 0: only a record. */
  canUse = 1
  /** End of owning it for a time, s; 0: none. */
  endTime = 0
  forever: number | undefined
  /** How much its equipment is worth in a fight. */
  equipsValue = 0
  /** `rid` of the item by slot. */
  equipList: Record<number, string> = {}
  /** 1: a slot has opened. */
  newSlot = 0
  /** By `CustomizeType`. */
  useCustomize: Record<number, unknown> | undefined

  private _day = 0
  private _useSkinID = 0
  private _skins: Record<number, RoleSkinInfo> = {}
  private talents: Record<number, RoleTalentInfo> = {}

  get typeData(): RoleTypeData {
    return RoleConfig.getInstance().getTypeData(this.id)!
  }

  get type(): RoleType | undefined {
    return this.typeData?.type
  }

  // --- owning it

  /** Days left. Days that were won while it is owned for a time are added to those until its end. */
  get day(): number {
    return this.endTime ? DateUtil.daysLeft(this.endTime) + this._day : this._day
  }

  set day(day: number) {
    this._day = day
    if (day === OWNED_FOR_EVER) this.forever = 1
  }

  get hasRole(): boolean {
    return !!this.forever || this.day > 0
  }

  // --- skins

  get useSkinID(): number {
    this._useSkinID ||= this.defaultSkin
    return this._useSkinID
  }

  set useSkinID(id: number | null | undefined) {
    this._useSkinID = id || this.defaultSkin
  }

  /** By skin id. */
  get skins(): Record<number, RoleSkinInfo> {
    return this._skins
  }

  /** Takes over the server's records. */
  set skins(records: Record<number, object | null>) {
    this._skins = {}
    for (const [id, record] of Object.entries(records ?? {})) {
      if (!record) continue
      const skin = copyInto(new RoleSkinInfo(), record)
      skin.id = Number(id)
      this._skins[skin.id] = skin
    }
    this.setDefaultSkin()
  }

  /** Ascending. */
  get skinList(): number[] {
    this.setDefaultSkin()
    return Object.keys(this._skins).map(Number)
  }

  getRoleSkinInfo(skinID: number): RoleSkinInfo | undefined {
    this.setDefaultSkin()
    return this._skins[skinID]
  }

  /**
   * The first skin comes with the role, also when the server doesn't list it, and is owned as long as that. Brought up to date for each question, because
   * the server's fields come one by one.
   */
  setDefaultSkin(): void {
    const id = this.defaultSkin
    if (!id) return
    this._skins[id] ??= new RoleSkinInfo()
    Object.assign(this._skins[id], { id, endTime: this.endTime, forever: this.forever ?? 0, day: this._day })
  }

  private get defaultSkin(): number {
    return this.typeData?.defaultSkin ?? 0
  }

  // --- equipment

  /** The slot that holds the item, or -1. */
  findEquip(rid: string): number {
    const slot = Object.keys(this.equipList).find((key) => this.equipList[Number(key)] === rid)
    return slot === undefined ? -1 : Number(slot)
  }

  /** A slot has opened and the bag has something for it. */
  get useNewSlot(): boolean {
    return !!this.newSlot && this.hasRole && this.canWearMore
  }

  /** Whether the player has equipment for one of its slots that no role wears. */
  get canWearMore(): boolean {
    const subTypes = new Set(EquipModel.inst.getSlotConfig(this.type).dicList.map((slot) => slot.subType))
    return [...subTypes].some((subType) => this.hasItemFor(subType))
  }

  private hasItemFor(subType: ItemSubType): boolean {
    const isOwn = OWN_SLOTS.includes(subType)
    if (!isOwn && !COMMON_SLOTS.includes(subType)) return false
    const filters = [
      { filter: ItemFilterType.UN_EQUIP_ON_ROLE, data: this.id },
      { filter: ItemFilterType.SUBTYPE, data: subType },
    ]
    if (isOwn) filters.push({ filter: ItemFilterType.ROLE, data: this.id })
    return MVCMgr.itemProxy.getItemListByFilter(filters).some(({ expried }) => !expried)
  }

  // --- talents

  /** Levels by talent. */
  set talent(levels: Record<number, number | string>) {
    this.talents = {}
    for (const [id, level] of Object.entries(levels ?? {})) this.getTalentInfo(Number(id)).talentLevel = Number(level)
  }

  getTalentInfo(talentId: number): RoleTalentInfo {
    this.talents[talentId] ??= Object.assign(new RoleTalentInfo(), { talentId, roleId: this.id })
    return this.talents[talentId]
  }

  setTalent(record: { talentId: number; talentLevel: number } | null | undefined): void {
    if (record) this.getTalentInfo(record.talentId).talentLevel = record.talentLevel
  }
}
