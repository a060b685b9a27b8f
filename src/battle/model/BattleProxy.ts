import { CombatApi } from '#battle/context/CombatApi'
import type { BagEntry, BagKind, HeroEntry, Id, UserEntry, UserUpdate } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { BattleChat } from '#battle/model/BattleChat'
import { BattleHeroInfo } from '#battle/model/BattleHeroInfo'
import type { BagAddition } from '#battle/model/BattleRoleInfo'
import { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { ElementDeduction } from '#battle/model/ElementDeduction'
import { DebugValue } from '#common/DebugValue'
import { GameModeID, RoleSubType, RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { BaseProxy } from '#platform/notify/BaseProxy'
import { globals } from '#platform/util/globals'
import type { InstanceTypeData } from '#tables/readers/InstanceConfig'
import { ModeConfig } from '#tables/readers/ModeConfig'

const ELEMENTS = [1, 2, 3, 4, 5]

type MaybeId = Id | null | undefined

/** The players with their camps, elements, heroes and bags, and what the local player has learned about the others. */
export class BattleProxy extends BaseProxy {
  static override readonly NAME = 'BattleProxy'

  readonly chat = new BattleChat(this)
  readonly deduction = new ElementDeduction()

  battleID: Id = ''
  battleType = 1
  mode = GameModeID.free
  /** The switches of this mode and type; battles get by without a row. */
  instanceTypeData: InstanceTypeData | null = null
  voiceID = ''
  weather = 0
  /** Progress of the tutorial; it goes back to the server as a whole. */
  serverGuideData: Record<string, unknown> = {}

  /** The ground item that the player wants in exchange for something in his bag. */
  pickClickEntity: CoreEntity | null = null
  /** Set when the player taps while walking: the opening or the rescue is sent if the hero stops before this battle time. */
  controlOpenBoxEndTime = 0
  controlCureEndTime = 0
  sendMapSignalCdEndTime = 0
  /** Items picked up in a first game as a human. */
  pickItemNum = 0
  /** The settlement will tell the player that his credit was cut. */
  isIllegalBehavior = false
  /** The next snapshot restarts the battle instead of continuing it. */
  restStartGameFlag = false
  /** A fully opened coffer is announced. */
  showAllOpen = true
  /** User id of the player who was liked at the settlement. */
  likedUserId: string | undefined

  huntingRoundNum = 0
  huntingRoundStartTime = 0
  huntingRoundFinishTime = 0
  huntingFullViewStartTime = 0
  huntingFullViewFinishTime = 0
  huntingFullViewNextTime = 0

  // Records, not maps: callers pick players by position, and rely on numeric ids coming first, in ascending order.
  private roleDic: Record<string, BattleRoleInfo> = Object.create(null)
  private heroDic: Record<string, BattleHeroInfo> = Object.create(null)
  private _roles: readonly BattleRoleInfo[] = []
  /** Kept, because fog and ambience read it in every frame. */
  private _hasJiangShi = false
  private readonly cofferIds: string[] = []
  private readonly moveEntities = new Map<string, CoreEntity>()

  constructor() {
    super()
    CombatApi.battleProxy = this
    if (DebugValue.isDebug) globals.publish(BattleProxy.NAME, this)
  }

  override onRemove(): void {
    this.forgetPlayers()
    this.cofferIds.length = 0
    this.moveEntities.clear()
    this.chat.isChatChannelBlocked = {}
    this.isIllegalBehavior = false
    this.restStartGameFlag = false
  }

  /** Resets what a restart in the same place has to begin anew. */
  restData(): void {
    this.forgetPlayers()
    this.removeControlEndTime()
    this.deduction.clearHelpDesc()
    this.deduction.forecastFiveElemId = 0
    this.showAllOpen = true
    this.pickClickEntity = null
    this.sendMapSignalCdEndTime = 0
    this.chat.endCooldowns()
    this.isIllegalBehavior = false
  }

  removeControlEndTime(): void {
    this.controlOpenBoxEndTime = 0
    this.controlCureEndTime = 0
  }

  private forgetPlayers(): void {
    this.roleDic = Object.create(null)
    this.heroDic = Object.create(null)
    this._hasJiangShi = false
    this._roles = []
  }

  // --- what the server tells; records that are missing here are ignored

  /** Seats follow the order of the newest list; players whom it lacks stay. */
  initUsersData(userList: readonly (UserEntry | null)[] | null | undefined): void {
    if (!userList) {
      Log.e('BattleProxy/initRoleData/userList为空')
      return
    }
    const seats: Record<number, number> = {}
    for (const entry of userList) {
      if (entry?.userID === undefined) continue
      const role = this.getRoleInfo(entry.userID) ?? new BattleRoleInfo(String(entry.userID))
      seats[entry.camp] = (seats[entry.camp] ?? 0) + 1
      role.camp = entry.camp
      role.index = seats[entry.camp]
      role.initTask(entry.battleTasks)
      role.doUserData(entry)
      role.doUserBag(entry)
      this.roleDic[role.userID] = role
    }
    this._roles = Object.values(this.roleDic)
  }

  userDataUpdate(update: UserUpdate): void {
    this.getRoleInfo(update.userID)?.doUserData(update)
  }

  setUserOver(userId: Id): void {
    this.userDataUpdate({ userID: userId, isOver: true })
  }

  addItem(userId: Id, addition: BagAddition): BagItemInfo | undefined {
    return this.getRoleInfo(userId)?.addItem(addition)
  }

  updateItem(userId: Id, entry: BagEntry): void {
    this.getRoleInfo(userId)?.updateItem(entry)
  }

  removeBagItem(userId: Id, itemUid: Id): BagItemInfo | undefined {
    return this.getRoleInfo(userId)?.removeBagItem(itemUid)
  }

  moveItem(userId: Id, bag: BagKind, from: number, to: number): void {
    this.getRoleInfo(userId)?.moveBagItem(bag, from, to)
  }

  initHeroData(heroList: readonly (HeroEntry | null)[] | null | undefined): void {
    if (!heroList) {
      Log.e('BattleProxy/initRoleData/heroList为空')
      return
    }
    this.heroDic = Object.create(null)
    this._hasJiangShi = false
    for (const entry of heroList) if (entry) this.addHeroInfo(entry)
  }

  addHeroInfo(entry: Partial<HeroEntry> & { uid: Id }): void {
    this.heroDic[entry.uid] ??= new BattleHeroInfo(String(entry.uid))
    this.heroDic[entry.uid].doHeroData(entry)
    this.noteHeroes()
  }

  removeHeorInfo(uid: Id): void {
    delete this.heroDic[uid]
    this.noteHeroes()
  }

  private noteHeroes(): void {
    this._hasJiangShi = Object.values(this.heroDic).some(({ roleTypeData }) => roleTypeData?.subType === RoleSubType.JiangShi)
  }

  // --- players

  /** All players in the order of `getAllRoles`; for frames, which must not make a list. */
  get roles(): readonly BattleRoleInfo[] {
    return this._roles
  }

  /** By user id. */
  getAllRoles(): Readonly<Record<string, BattleRoleInfo>> {
    return this.roleDic
  }

  getRoleInfo(userId: MaybeId): BattleRoleInfo | undefined {
    return this.roleDic[userId ?? '']
  }

  /** The watched player for a spectator, else the signed-in one. */
  getMyRoleInfo(): BattleRoleInfo | undefined {
    return this.getRoleInfo(GlobalValue.watchUserId) ?? this.getRoleInfo(GlobalValue.userInfo.userID)
  }

  getRoleInfoByGuideUid(guideUid: number): BattleRoleInfo | undefined {
    return this._roles.find((role) => role.guideUid === guideUid)
  }

  getRolesByCamp(camp: number): BattleRoleInfo[] {
    return this._roles.filter((role) => role.camp === camp)
  }

  getDiffCampRoles(camp: number): BattleRoleInfo[] {
    return this._roles.filter((role) => role.camp !== camp)
  }

  getRolesByType(roleType: RoleType): BattleRoleInfo[] {
    return this._roles.filter((role) => role.roleType === roleType)
  }

  getAliveRolesByCamp(camp: number): BattleRoleInfo[] {
    return this._roles.filter((role) => role.camp === camp && !role.isOver)
  }

  getAliveRolesByRoleType(roleType: RoleType): BattleRoleInfo[] {
    return this._roles.filter((role) => role.roleType === roleType && !role.isOver)
  }

  getAliveHumNum(): number {
    let count = 0
    for (const role of this._roles) if (role.roleType === RoleType.HUMAN && !role.isOver) count++
    return count
  }

  getCampNum(): number {
    return new Set(this._roles.map((role) => role.camp)).size
  }

  getEnemyCamp(camp: number): number[] {
    return [...new Set(this.getDiffCampRoles(camp).map((role) => role.camp))]
  }

  getHeroInfoByUid(uid: MaybeId): BattleHeroInfo | undefined {
    return this.heroDic[uid ?? '']
  }

  getHeroDic(): Readonly<Record<string, BattleHeroInfo>> {
    return this.heroDic
  }

  get hasJiangShi(): boolean {
    return this._hasJiangShi
  }

  /** A player who goes down watches a teammate. */
  get showAudienceOnHurt(): boolean {
    if (!this.instanceTypeData) return false
    if (this.instanceTypeData.showAudienceOnHurt) return true
    return this.battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND && (ModeConfig.inst.getTypeData(this.mode)?.humanNum ?? 0) >= 2
  }

  /** Humans go by their seat. So does a disguised ghost if `checkYiRong` is asked: its hero carries the seat that it imitates. */
  getRoleIndexName(userId: MaybeId, ghostByRoleName = false, options?: { checkYiRong?: boolean }): string | undefined {
    const role = this.getRoleInfo(userId)
    if (!role) return undefined
    const hero = CombatApi.creator?.getEntity(role.heroUid)
    const disguised = options?.checkYiRong && hero?.statusComp?.hasClientRuleType(StatusDefine.STATUS_TYPE_SKILL_YIRONG)
    if (role.roleType === RoleType.GHOST && !disguised) return (ghostByRoleName && this.getHeroInfoByUid(role.heroUid)?.roleTypeData?.name) || '审判者'
    if (!hero?.attributeComp) Log.e('getRoleIndexName', 'attComp is null')
    return `${hero?.attributeComp?.index || role.index}号`
  }

  // --- elements

  /** The only element that the ghost may eliminate now; 0: none. */
  getCurKillFiveElem(): number {
    for (const element of ELEMENTS) if (this.getRollInfoByColor(element)?.isOver === false) return element
    return 0
  }

  getRollInfoByColor(element: number): BattleRoleInfo | undefined {
    for (const role of this._roles) if (role.roleType === RoleType.HUMAN && role.fiveElemId === element) return role
    return undefined
  }

  /** A player's element, if the local player knows it or a fall has revealed it. */
  getFiveElementId(userId: MaybeId): number | undefined {
    const role = this.getRoleInfo(userId)
    const me = this.getMyRoleInfo()
    if (!role || !me) return undefined
    const attributes = CombatApi.creator?.getEntity(role.heroUid)?.attributeComp
    const hasFallen = attributes && (attributes.hurtInfloor || attributes.beRescueCount > 0)
    return hasFallen || me.getFiveElemId(role.userID) ? role.fiveElemId : undefined
  }

  getNextFiveRole(userId: MaybeId): BattleRoleInfo | undefined {
    const role = this.getRoleInfo(userId)
    if (!role?.fiveElemId || role.roleType === RoleType.GHOST) return undefined
    const next = (role.fiveElemId % ELEMENTS.length) + 1
    return this._roles.find((other) => other.roleType !== RoleType.GHOST && other.fiveElemId === next)
  }

  getHelpData(): Pick<ElementDeduction, 'meList' | 'descList'> {
    return this.deduction
  }

  // --- coffers and escape doors, and who has seen them

  addCofferBoxId(boxId: Id): void {
    addOnce(this.cofferIds, boxId)
  }

  /** In the order of creation. */
  getCofferboxIdList(): string[] {
    return this.cofferIds
  }

  setCofferInView(userId: MaybeId, key: Id, seen: boolean): void {
    const role = this.getRoleInfo(userId)
    if (!role) return
    if (seen) addOnce(role.knowColorList, key)
    else role.knowColorList = role.knowColorList.filter((known) => known !== String(key))
  }

  getCofferView(userId: MaybeId, key: Id): boolean {
    return this.getRoleInfo(userId)?.knowColorList.includes(String(key)) ?? false
  }

  /** The users who have seen it. */
  getCofferViewByBoxKey(key: Id): Set<string> {
    return new Set(this._roles.filter((role) => this.getCofferView(role.userID, key)).map((role) => role.userID))
  }

  setEscapeDoorInView(userId: MaybeId, key: Id): void {
    const role = this.getRoleInfo(userId)
    if (role) addOnce(role.knowEscapeDoorList, key)
  }

  getEscapeDoorView(userId: MaybeId, key: Id): boolean {
    return this.getRoleInfo(userId)?.knowEscapeDoorList.includes(String(key)) ?? false
  }

  // --- entities that the server's frames move

  addMoveEntity(entity: CoreEntity): void {
    this.moveEntities.set(entity.key, entity)
  }

  removeMoveEntity(key: Id): void {
    this.moveEntities.delete(String(key))
  }

  /** By entity key. */
  getMoveEnityData(): ReadonlyMap<string, CoreEntity> {
    return this.moveEntities
  }
}

function addOnce(list: string[], id: Id): void {
  if (!list.includes(String(id))) list.push(String(id))
}
