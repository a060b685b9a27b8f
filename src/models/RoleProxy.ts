import { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ObjUtil } from '#common/ObjUtil'
import { PropertyMapping } from '#common/PropertyMapping'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { EquipModel } from '#models/EquipModel'
import { RoleInfo } from '#models/vo/RoleInfo'
import type { RoleSkinInfo } from '#models/vo/RoleSkinInfo'
import type { RoleTalentInfo } from '#models/vo/RoleTalentInfo'
import type { StoryVoteInfo } from '#models/vo/StoryVoteInfo'
import { BaseProxy } from '#platform/notify/BaseProxy'
import { mayCome, queueInLobby } from '#session/rules/popups'
import type { BaseEquipSlotTypeData } from '#tables/BaseEquipSlotConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { tableHooks } from '#tables/tableHooks'

/** A role as the server sends it: fields of `RoleInfo`, all of them or those that have changed. */
export interface RoleRecord {
  id: number
  [field: string]: unknown
}

/** A copy of a role's stored fields from before a change, without getters. */
export type OldRoleInfo = Pick<
  RoleInfo,
  'id' | 'level' | 'exp' | 'weekExp' | 'gameCnt' | 'winCnt' | 'canUse' | 'endTime' | 'forever' | 'equipsValue' | 'equipList' | 'newSlot' | 'useCustomize'
>

export interface RoleChange {
  info: RoleInfo
  oldInfo: OldRoleInfo
}

/** A role has reached a new level. The start record of module "RoleLevelImprovement". */
export interface RoleLevelUpData extends RoleChange {
  /** Only if the level has opened a slot: that slot, and the one before it. */
  soltTD?: BaseEquipSlotTypeData
  lastSoltTD?: BaseEquipSlotTypeData
  delayCookie?: number
}

/** Bits by role: chapter n is bit n - 1. */
type StoryBits = Record<number, number>
type StoryVotes = Record<number, Record<number, StoryVoteInfo>>

const UNKNOWN_ROLE = '更新的角色不存在！'

/** The player's roles. Lists are sorted by id. */
export class RoleProxy extends BaseProxy {
  static override readonly NAME = 'RoleProxy'

  /** Set when the login has brought the roles. */
  isInited = false
  /** All roles that the server has sent, owned or not. After the login a newer server may add some that the client's table lacks. */
  private readonly m_pDic: Record<number, RoleInfo> = {}
  /** Roles that are owned for a limited time. */
  private readonly lastDic: Record<number, RoleInfo> = {}
  private readonly customDataDic = new Map<string, object>()
  private roleStoryAwards: StoryBits | undefined
  private storyVoteAward: StoryBits | undefined
  private votes: StoryVotes | undefined

  override onRegister(): void {
    tableHooks.roles = this
  }

  // --- updates by the server

  initRole(roleData: Record<string, RoleRecord>): void {
    this.isInited = true
    for (const record of Object.values(roleData ?? {})) if (RoleConfig.inst.getTypeData(record.id)) this.trackExpiry(this.createInfo(record))
  }

  /** Called after a reconnect. */
  updateRoleInfo(userData: { roleData?: Record<string, Partial<RoleRecord>> } | null | undefined): void {
    for (const [key, record] of Object.entries(userData?.roleData ?? {})) {
      const id = Number(key)
      this.m_pDic[id] ??= newRole(id)
      copyOnto(this.m_pDic[id], record)
      this.trackExpiry(this.m_pDic[id])
    }
    if (userData?.roleData) this.sendNotification(MainNotes.ROLE_DATA_UPDATE)
  }

  AddRole(record: RoleRecord): void {
    const info = this.createInfo(record)
    if (!info.canUse) return
    this.trackExpiry(info)
    this.sendNotification(MainNotes.ROLE_DATA_ADD, { info })
  }

  DeleteRole(record: { id: number } | null | undefined): void {
    if (!record) return
    delete this.lastDic[record.id]
    delete this.m_pDic[record.id]
    this.sendNotification(MainNotes.ROLE_DATA_DEL, { id: record.id })
    this.sendNotification(MainNotes.ROLE_DATA_UPDATE)
  }

  UpdateRole(record: RoleRecord): void {
    const info = this.m_pDic[record.id]
    if (!info) {
      console.warn(UNKNOWN_ROLE + record.id)
      return
    }
    const oldInfo = ObjUtil.deepCopy<OldRoleInfo>(info)
    copyOnto(info, record)
    // The role may have expired, and is renewed now.
    this.trackExpiry(info)
    this.sendNotification(MainNotes.ROLE_DATA_UPDATE, { info, oldInfo } satisfies RoleChange)
    this.openNewRoleEquipSolt(info, oldInfo)
  }

  /** Takes the fighting values of the roles' equipment. At an unknown role it stops, without a notification. */
  updateRoleFighting(values: Record<number, number> | null | undefined): void {
    if (!values) return
    const changes: Record<number, RoleChange> = {}
    for (const id of Object.keys(values).map(Number)) {
      const info = this.m_pDic[id]
      if (!info) {
        console.warn(UNKNOWN_ROLE + id)
        return
      }
      changes[id] = { info, oldInfo: ObjUtil.deepCopy<OldRoleInfo>(info) }
      info.equipsValue = values[id]
    }
    this.sendNotification(MainNotes.ROLE_EQUIP_FIGHTING, changes)
  }

  /** Sends notifications for roles that have expired. Their records are kept. */
  updateOutlineRole(): void {
    const expired = Object.values(this.lastDic).filter((info) => info.day <= 0)
    for (const { id } of expired) delete this.lastDic[id]
    // Roles that were bought for ever in the meantime stay.
    const roleIdList = expired.filter((info) => !info.forever).map((info) => info.id)
    if (roleIdList.length === 0) return
    this.sendNotification(MainNotes.ROLE_DATA_OUTLINE, { roleIdList })
    this.sendNotification(MainNotes.ROLE_DATA_UPDATE)
  }

  updateTalent(record: { roleId: number; talentId: number; talentLevel: number } | null | undefined): void {
    if (!record) return
    this.m_pDic[record.roleId]?.setTalent(record)
    this.sendNotification(MainNotes.UPDATE_ROLE_UP_TALENT, { data: record })
  }

  setRoleStory(record: { roleStoryAwards?: StoryBits; roleStoryVoteAwards?: StoryBits } | null | undefined): void {
    if (!record) return
    this.roleStoryAwards = record.roleStoryAwards ?? {}
    this.storyVoteAward = record.roleStoryVoteAwards ?? {}
    this.sendNotification(MainNotes.UPDATE_ROLE_STORY, { data: record })
  }

  updateRoleStory(record: { roleId: number; storyAward?: number; storyVoteAward?: number; votes?: Record<number, StoryVoteInfo> } | null | undefined): void {
    if (!record) return
    const { roleId, storyAward, storyVoteAward, votes } = record
    this.roleStoryAwards ??= {}
    this.storyVoteAward ??= {}
    this.votes ??= {}
    if (storyAward !== undefined) this.roleStoryAwards[roleId] = storyAward
    if (storyVoteAward !== undefined) this.storyVoteAward[roleId] = storyVoteAward
    if (votes !== undefined) this.votes[roleId] = votes
    this.sendNotification(MainNotes.UPDATE_ROLE_STORY, { data: record })
  }

  private createInfo(record: RoleRecord): RoleInfo {
    const info = newRole(record.id)
    copyOnto(info, record)
    this.m_pDic[info.id] = info
    // Otherwise the end of the earlier record would count for the new one.
    delete this.lastDic[info.id]
    return info
  }

  private trackExpiry(info: RoleInfo): void {
    if (info.day > 0) this.lastDic[info.id] = info
  }

  // --- questions

  getRoleInfo(roleID: number | string): RoleInfo | undefined {
    return this.m_pDic[Number(roleID)]
  }

  hasRole(roleID: number | string): boolean {
    return this.getRoleInfo(roleID)?.hasRole ?? false
  }

  getSkinInfo(skinID: number): RoleSkinInfo | undefined {
    const skin = RoleSkinConfig.getInstance().getTypeData(skinID)
    return skin ? this.getRoleInfo(skin.roleID)?.getRoleSkinInfo(skinID) : undefined
  }

  /** Level 0 for a role that the player doesn't have. */
  getRoleTalentInfo(roleID: number, talentID: number): RoleTalentInfo {
    return (this.getRoleInfo(roleID) ?? newRole(roleID)).getTalentInfo(talentID)
  }

  /** `use`: the wanted value of `canUse`, or `USE_TYPE_ALL` for all roles. */
  getAllRoleList(use: number = TypeDefine.USE_TYPE_CAN_USE): RoleInfo[] {
    return Object.values(this.m_pDic).filter((info) => use === TypeDefine.USE_TYPE_ALL || info.canUse === use)
  }

  /** Unlike in `getAllRoleList`, `USE_TYPE_CAN_USE` means roles that are owned for ever. */
  getRoleListByType(roleType: RoleType, use: number = TypeDefine.USE_TYPE_CAN_USE): RoleInfo[] {
    return Object.values(this.m_pDic).filter((info) => info.type === roleType && matchesUse(info, use))
  }

  /** Whether the player has a role of that camp, for ever or for a time. */
  ownsRoleOf(camp: RoleType): boolean {
    return this.getRoleListByType(camp, TypeDefine.USE_TYPE_HAS_ROLE).length > 0
  }

  getHumanRoleList(use?: number): RoleInfo[] {
    return this.getRoleListByType(RoleType.HUMAN, use)
  }

  getGhostRoleList(use?: number): RoleInfo[] {
    return this.getRoleListByType(RoleType.GHOST, use)
  }

  // --- stories: claimed rewards and votes

  getRoleStoryReward(roleID: number): number | undefined {
    return this.roleStoryAwards ? this.roleStoryAwards[roleID] : 0
  }

  getRolePlotVotes(roleID: number): number | undefined {
    return this.storyVoteAward ? this.storyVoteAward[roleID] : 0
  }

  getRolePlotVoteInfo(roleID: number, storyID: number): StoryVoteInfo | undefined {
    return this.votes ? this.votes[roleID]?.[storyID] : {}
  }

  // --- data of the role book, kept for this run

  /** Without `data` the key is removed. */
  setCustomData(key: number | string, data?: object | null): void {
    if (data) this.customDataDic.set(String(key), data)
    else this.customDataDic.delete(String(key))
    this.sendNotification(MainNotes.UPDATE_ROLE_BOOK_CUSTOM_DATA, { roleID: key, data })
  }

  // biome-ignore lint/suspicious/noExplicitAny: each key has a record of its own
  getCustomData(key: number | string): any {
    return this.customDataDic.get(String(key))
  }

  // --- levels

  /** Shows a new level, now or when the player is back in the lobby. */
  openNewRoleEquipSolt(info: RoleInfo, oldInfo: OldRoleInfo): void {
    const { userInfo } = GlobalValue
    if (userInfo.isGhostGuide() || userInfo.isHumanGuideStep() || info.level === oldInfo.level) return
    const data: RoleLevelUpData = { info, oldInfo, ...openedSlot(info, oldInfo.level) }
    if (!mayCome('levelUp')) {
      GlobalDefine.roleLevelUpData = data
      return
    }
    queueInLobby((delayCookie) => ModuleMgr.openModule(UIDefine.RoleLevelImprovement, false, Object.assign(data, { delayCookie })))
  }
}

/** Some servers send ids as texts; the tables have numbers. */
function copyOnto(info: RoleInfo, record: Partial<RoleRecord>): void {
  PropertyMapping.commMapping(info, record, PropertyMapping.ROLE_INFO_MAP, false)
  info.id = Number(info.id)
}

/** Sets the id first, because other fields read the role's table row when they are set. */
function newRole(id: number | string): RoleInfo {
  return Object.assign(new RoleInfo(), { id: Number(id) })
}

function matchesUse(info: RoleInfo, use: number): boolean {
  if (use === TypeDefine.USE_TYPE_ALL) return true
  if (use === TypeDefine.USE_TYPE_HAS_ROLE) return info.hasRole
  if (use === TypeDefine.USE_TYPE_CAN_USE) return !!info.forever
  return info.canUse === use
}

function openedSlot(info: RoleInfo, oldLevel: number): { soltTD?: BaseEquipSlotTypeData; lastSoltTD?: BaseEquipSlotTypeData } {
  const soltTD = openSlotTD(info.level, info)
  const lastSoltTD = openSlotTD(oldLevel, info)
  return soltTD && lastSoltTD && soltTD.slotId > lastSoltTD.slotId ? { soltTD, lastSoltTD } : {}
}

/** The last slot that a role of that level has. */
function openSlotTD(level: number, info: RoleInfo): BaseEquipSlotTypeData | undefined {
  const config = EquipModel.inst.getSlotConfig(info.type)
  const reached = Object.keys(config.mapForLevel)
    .map(Number)
    .filter((opensAt) => opensAt <= level)
  return config.getSlotDataByLevel(Math.max(1, ...reached))?.at(-1)
}

MVCMgr.enter('roleProxy', RoleProxy)
