/*
 * Keeps one user's state in the battle and merges the entries that arrive for it. `doUserData`
 * overwrites just the fields that an entry contains, while `doUserBag` takes its lists as complete
 * and drops whatever they no longer mention. Both bags share one map by item uid, so a slot is
 * only the `bag` and `index` on the item's record, and a look-up by slot scans the map. The
 * methods that change a bag set `bagDirty`, and nothing here resets it.
 */
import { CombatDefine } from '#battle/define/CombatDefine'
import type { BagEntry, BagKind, Id, TaskEntry, UserEntry, UserFields, UserUpdate } from '#battle/define/snapshot'
import { BagItemInfo } from '#battle/model/BagItemInfo'
import { BattleTaskInfo } from '#battle/model/BattleTaskInfo'
import { RoleType } from '#common/define/Enums'
import { ItemConfig } from '#tables/readers/ItemConfig'

const ITEM_SLOTS = 4
const KEY_SLOTS = 2

/** Copied without changes. */
const PLAIN_FIELDS = [
  'uid',
  'userName',
  'avatar',
  'roleType',
  'fiveElemId',
  'guideUid',
  'AIType',
  'roomID',
  'killNum',
  'openItemBoxCnt',
  'openSafeBoxCnt',
  'evaluate',
  'humanWinningStreak',
  'ghostWinningStreak',
  'headFrameID',
  'chatFrameID',
  'emakiFrameID',
  'raceFrameID',
  'noble',
  'useCustomize',
  'useTitle',
  'useRoleInfo',
  'audienceTVrecommendTypes',
  'agoraToken',
  'microphoneStatus',
  'loudspeakerStatus',
] as const satisfies (keyof UserFields & keyof BattleRoleInfo)[]

/** Lists of ids, which are converted to text. */
const ID_LISTS = ['rescues', 'knowFiveElemIdUserList', 'knowColorList', 'shieldList'] as const

/** An item that enters a slot of a bag. */
export interface BagAddition {
  bag: BagKind
  index: number
  /**
   * Without it, `addItem` changes nothing and returns undefined.
   */
  item?: BagEntry | null
}

/** A player in the battle. `UserFields` explains the fields that the server sends. */
export class BattleRoleInfo {
  camp = 0
  /** The seat within the camp, from 1. */
  index = 0
  heroUid = ''
  roleType = RoleType.ALL
  fiveElemId = 0
  isOver = false
  isAiTakeOver = false
  AIType = 0
  guideUid = 0
  /** Actions that the tutorial forbids. */
  guideForbidAction: number[] | null = null

  uid = ''
  userName = ''
  avatar = ''
  headFrameID?: number
  chatFrameID?: number
  emakiFrameID?: number
  raceFrameID?: number
  noble?: UserFields['noble']
  useCustomize?: UserFields['useCustomize']
  useTitle?: UserFields['useTitle']
  useRoleInfo?: UserFields['useRoleInfo']
  humanWinningStreak = 0
  ghostWinningStreak = 0
  audienceTVrecommendTypes?: number[]

  roomID = 0
  agoraToken = ''
  microphoneStatus?: number
  loudspeakerStatus?: number
  shieldList: string[] = []

  killNum = 0
  openItemBoxCnt = 0
  openSafeBoxCnt = 0
  rescues: string[] = []
  evaluate: UserFields['evaluate'] = {}
  readonly taskDic: Record<number, BattleTaskInfo> = {}

  knowFiveElemIdUserList: string[] = []
  knowColorList: string[] = []
  readonly knowEscapeDoorList: string[] = []
  /** Players whose element this client has worked out by itself. */
  private readonly guessedUsers = new Set<string>()

  /** Both bags, by item uid as text. */
  readonly bagDic = new Map<string, BagItemInfo>()
  /** Whether a bag has changed since the action panel has drawn it. */
  bagDirty = false

  constructor(readonly userID: string) {}

  /** Fields that are missing in the entry keep their values. */
  doUserData(entry: UserUpdate): void {
    // Only undefined means "not sent": a null is copied over the old value, which is why
    // `evaluateTotalScore` allows for a missing `evaluate`.
    for (const name of PLAIN_FIELDS) if (entry[name] !== undefined) Object.assign(this, { [name]: entry[name] })
    // Here null empties the list. Text is needed because the look-ups compare text: [7, 8] becomes
    // ['7', '8'], so asking for 7 or '7' finds the same user.
    for (const name of ID_LISTS) if (entry[name] !== undefined) this[name] = entry[name]?.map(String) ?? []
    // Unlike the plain fields, these three keep their value on null as well. `??` still lets false
    // and 0 through, so a flag can be switched off again.
    this.heroUid = String(entry.heroUid ?? this.heroUid)
    this.isOver = Boolean(entry.isOver ?? this.isOver)
    this.isAiTakeOver = Boolean(entry.isAiTakeOver ?? this.isAiTakeOver)
  }

  // --- bags

  /** Updates both bags from a snapshot. Items that are still there keep their record and their slot. */
  doUserBag({ keyList, itemList }: UserEntry): void {
    // Starts with every uid held, and each one met in the snapshot is struck off. With 5 and 6 in
    // the bags and a snapshot of 6 and 9, 6 is updated, 9 is added, and 5 is left over and
    // removed. A missing list counts as empty, so its bag's items go too.
    const gone = new Set(this.bagDic.keys())
    const merge = (bag: BagKind, slots: UserEntry['keyList']) =>
      slots?.forEach((item, index) => {
        // An empty slot still counts in `index`, so the items after it get their right slots.
        if (!item) return
        if (gone.delete(String(item.uid))) this.updateItem(item)
        else this.addItem({ bag, index, item })
      })
    merge(CombatDefine.BAG_TYPE_KEY, keyList)
    merge(CombatDefine.BAG_TYPE_ITEM, itemList)
    for (const uid of gone) this.removeBagItem(uid)
  }

  addItem({ bag, index, item }: BagAddition): BagItemInfo | undefined {
    if (!item) return undefined
    // A uid that is already held keeps its record, so references to it stay valid, but its slot
    // and use state are set anew. `doItemData` runs after these defaults, so that what it takes
    // from the entry wins.
    const info = this.getItemByUid(item.uid) ?? new BagItemInfo(item.uid)
    Object.assign(info, { bag, index, typeData: ItemConfig.inst.getTypeData(item.cid), useCnt: 1, useCD: 0 })
    info.doItemData(item)
    this.addBagItem(info)
    return info
  }

  updateItem(entry: BagEntry): void {
    const info = this.getItemByUid(entry.uid)
    // An unknown uid can't be added here, because the entry alone doesn't tell the slot.
    if (!info) return
    info.doItemData(entry)
    this.bagDirty = true
  }

  addBagItem(item: BagItemInfo): void {
    this.bagDic.set(String(item.uid), item)
    this.bagDirty = true
  }

  removeBagItem(uid: Id): BagItemInfo | undefined {
    const item = this.getItemByUid(uid)
    if (!item) return undefined
    // Whoever still holds the record sees that no use is left.
    item.useCnt = 0
    this.bagDic.delete(String(uid))
    this.bagDirty = true
    return item
  }

  /** Swaps two slots; either may be empty. */
  moveBagItem(bag: BagKind, from: number, to: number): void {
    // Both look-ups must come before the writes. After `moved.index = to`, two records would claim
    // slot `to`, and the second look-up could return the moved item itself.
    const moved = this.getItemByIndex(bag, from)
    const displaced = this.getItemByIndex(bag, to)
    if (moved) moved.index = to
    if (displaced) displaced.index = from
    this.bagDirty = true
  }

  getItemByUid(uid: Id | null | undefined): BagItemInfo | undefined {
    return this.bagDic.get(String(uid))
  }

  getItemByIndex(bag: BagKind, index: number): BagItemInfo | undefined {
    for (const item of this.bagDic.values()) if (item.bag === bag && item.index === index) return item
    return undefined
  }

  getAllItemByType(bag: BagKind): BagItemInfo[] {
    return [...this.bagDic.values()].filter((item) => item.bag === bag)
  }

  getBagNum(bag: BagKind): number {
    return this.getAllItemByType(bag).length
  }

  checkBagFull(bag: BagKind): boolean {
    // `addItem` doesn't check this limit, so the count may exceed it; hence `>=`.
    return this.getBagNum(bag) >= (bag === CombatDefine.BAG_TYPE_ITEM ? ITEM_SLOTS : KEY_SLOTS)
  }

  hasKeyColor(color: number): boolean {
    for (const item of this.bagDic.values()) if (item.bag === CombatDefine.BAG_TYPE_KEY && item.color === color) return true
    return false
  }

  hasItemById(id: number): boolean {
    for (const item of this.bagDic.values()) if (item.bag === CombatDefine.BAG_TYPE_ITEM && item.typeData?.id === id) return true
    return false
  }

  // --- tasks and score

  initTask(tasks: readonly TaskEntry[] | null | undefined): void {
    for (const task of tasks ?? []) this.updateTask(task)
  }

  updateTask({ taskId, cnt }: TaskEntry): void {
    this.taskDic[taskId] ??= new BattleTaskInfo(taskId)
    // The count is replaced, not added up: 2 followed by 3 leaves 3.
    this.taskDic[taskId].cnt = cnt
  }

  getTaskByStep(step: number): BattleTaskInfo | undefined {
    return Object.values(this.taskDic).find((task) => task.typeData?.step === step)
  }

  get evaluateTotalScore(): number {
    // Only a pair of exactly two adds to the score, with its second number: [1, 5] and [2] give 5.
    return Object.values(this.evaluate ?? {}).reduce((sum, pair) => sum + (pair?.length === 2 ? pair[1] : 0), 0)
  }

  // --- whose element this player knows

  getServerKnowFiveElemId(userId: Id): boolean {
    return this.knowFiveElemIdUserList.includes(String(userId))
  }

  getGuessFiveElemId(userId: Id): boolean {
    return this.guessedUsers.has(String(userId))
  }

  getFiveElemId(userId: Id): boolean {
    return this.getServerKnowFiveElemId(userId) || this.getGuessFiveElemId(userId)
  }

  setGuessFiveElemId(userId: Id): void {
    // Kept apart from `knowFiveElemIdUserList`, because `doUserData` replaces that list as a whole
    // and would wipe the guesses.
    this.guessedUsers.add(String(userId))
  }
}
