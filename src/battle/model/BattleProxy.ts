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
import { ELEMENTS, GameModeID, RoleSubType, RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { BaseProxy } from '#platform/notify/BaseProxy'
import { globals } from '#platform/util/globals'
import type { InstanceTypeData } from '#tables/readers/InstanceConfig'
import { ModeConfig } from '#tables/readers/ModeConfig'

type MaybeId = Id | null | undefined

/** The players with their camps, elements, heroes and bags, and what the local player has learned about the others. */
export class BattleProxy extends BaseProxy {
  static override readonly NAME = 'BattleProxy'

  readonly chat = new BattleChat(this)
  readonly deduction = new ElementDeduction()

  battleID: Id = ''
  battleType = 1
  mode = GameModeID.free
  /** The settings of this mode and type of battle. There may be none. */
  instanceTypeData: InstanceTypeData | null = null
  voiceID = ''
  weather = 0
  /** The tutorial's progress, which is always sent to the server as a whole. */
  serverGuideData: Record<string, unknown> = {}

  /** The ground item for which the player is choosing something in his bag to exchange. */
  pickClickEntity: CoreEntity | null = null
  /** Set when the player taps while his hero walks. If the hero stops before this battle time, the opening or the rescue is requested. */
  controlOpenBoxEndTime = 0
  controlCureEndTime = 0
  sendMapSignalCdEndTime = 0
  /** Items picked up in a first game as a human. */
  pickItemNum = 0
  /** Whether the player has lost credit, which the settlement will show. */
  isIllegalBehavior = false
  /** Whether the next snapshot restarts the battle. */
  restStartGameFlag = false
  /** Whether a fully opened coffer is announced. */
  showAllOpen = true
  /** User id of the player who was liked at the settlement. */
  likedUserId: string | undefined

  huntingRoundNum = 0
  huntingRoundStartTime = 0
  huntingRoundFinishTime = 0
  huntingFullViewStartTime = 0
  huntingFullViewFinishTime = 0
  huntingFullViewNextTime = 0

  // Records instead of maps, because their numeric keys come first and in rising order. Callers rely on that order of players.
  private roleDic: Record<string, BattleRoleInfo> = Object.create(null)
  private heroDic: Record<string, BattleHeroInfo> = Object.create(null)
  private _roles: readonly BattleRoleInfo[] = []
  /** Stored, because it is read in every frame. */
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

  /** Resets the model for a restart of the battle. */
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

  // --- data of the server; updates of unknown players are ignored

  /** Players get their seats in the order of the list. Those who aren't in the list stay as they are. */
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
    this.updateHasJiangShi()
  }

  removeHeorInfo(uid: Id): void {
    delete this.heroDic[uid]
    this.updateHasJiangShi()
  }

  private updateHasJiangShi(): void {
    this._hasJiangShi = Object.values(this.heroDic).some(({ roleTypeData }) => roleTypeData?.subType === RoleSubType.JiangShi)
  }

  // --- players

  /** All players in the order of `getAllRoles`, without allocating a list. */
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

  /** For a spectator the watched player, otherwise the signed-in one. */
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

  /** Whether a player who is down watches a teammate. */
  get showAudienceOnHurt(): boolean {
    if (!this.instanceTypeData) return false
    if (this.instanceTypeData.showAudienceOnHurt) return true
    return this.battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND && (ModeConfig.inst.getTypeData(this.mode)?.humanNum ?? 0) >= 2
  }

  /** Humans are named by their seat. With `checkYiRong` a disguised ghost is, too, by the seat of the imitated player. */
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

  /** A player's element, if the local player knows it. A fall reveals it to everybody. */
  getFiveElementId(userId: MaybeId): number | undefined {
    const role = this.getRoleInfo(userId)
    const me = this.getMyRoleInfo()
    if (!role || !me) return undefined
    const attributes = CombatApi.creator?.getEntity(role.heroUid)?.attributeComp
    return attributes?.isElementExposed || me.getFiveElemId(role.userID) ? role.fiveElemId : undefined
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

  // --- coffers, escape doors and the players who have found them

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

  /** The users who have found the coffer. */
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
