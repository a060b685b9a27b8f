import type { BattlePushes, CreateEffectPush } from '#battle/define/pushes'
import type { BattleData, Id } from '#battle/define/snapshot'
import { BattleTime } from '#common/BattleTime'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { RoleType, TrainingSpeedUpType } from '#common/define/Enums'
import { parseJson } from '#common/parseJson'
import { isSameUser } from '#common/users'
import type { Training } from '#models/vo/trainingCamp'
import { BrocastMgr } from '#modules/TrainingGym/gameLogic/BrocastMgr'
import { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import { cofferPushes } from '#modules/TrainingGym/gameLogic/pushes/coffers'
import { heroPushes } from '#modules/TrainingGym/gameLogic/pushes/heroes'
import { movePushes } from '#modules/TrainingGym/gameLogic/pushes/moves'
import { skillPushes } from '#modules/TrainingGym/gameLogic/pushes/skills'
import { TrainingCofferBox } from '#modules/TrainingGym/gameLogic/TrainingCofferBox'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import { TrainingFrameMgr } from '#modules/TrainingGym/gameLogic/TrainingFrameMgr'
import { TrainingRecordPlayer } from '#modules/TrainingGym/gameLogic/TrainingRecordPlayer'
import type { TrainingBonus, TrainingSettlementData } from '#modules/TrainingGym/gameLogic/TrainingSettlementData'
import { settlementOf } from '#modules/TrainingGym/gameLogic/TrainingSettlementData'
import { PomeloSocketFactory } from '#net/PomeloSocketFactory'
import { entriesOf } from '#services/preload/run/snapshot'
import { ShakeMgr } from '#services/scene/ShakeMgr'
import type { AudioItem } from '#services/sound/AudioItem'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { TrainingCampConfig } from '#tables/readers/TrainingCampConfig'

/** `cid` of a box. */
const COFFER = 1
const WON = 1

type Settlement = BattlePushes['BATTLE_SETTLEMENT']

const HANDLERS = { ...movePushes, ...heroPushes, ...skillPushes, ...cofferPushes } as Record<string, (gym: TrainingControler, body: unknown) => void>

/** One replay: its heroes and coffers, and an unconnected socket that passes the record's pushes on to them. */
export class TrainingControler {
  private static _inst: TrainingControler | undefined

  readonly pomeloScoket = PomeloSocketFactory.createBattlePomelo('', 0)
  readonly record = new TrainingRecordPlayer()
  readonly frames: TrainingFrameMgr = new TrainingFrameMgr(this)
  readonly banners: BrocastMgr = new BrocastMgr(this)

  // --- of the training's record

  trainingCamp = RoleType.HUMAN
  /** By seat, from 0. */
  aiNames: readonly string[] = []
  private myHeroUidArr: readonly string[] = []
  private _trainingData: Partial<Training> = {}

  // --- of the battle

  mapId = 0
  /** All heroes except summoned ones. */
  readonly heroList: Hero[] = []
  readonly cofferBoxList: TrainingCofferBox[] = []
  /** What lies on the map, by effect uid. */
  readonly m_pEffectDic = new Map<string, CreateEffectPush>()
  /** Users who are opening the coffer of their own element. */
  readonly quietOpeners = new Set<string>()
  manDownSoundList: readonly number[] = []
  knockOutSoundList: readonly number[] = []
  rescueSound: AudioItem | undefined
  private readonly heroMap = new Map<string, Hero>()
  private readonly heroMapByUserId = new Map<string, Hero>()
  private readonly boxMap = new Map<string, TrainingCofferBox>()

  static get inst(): TrainingControler {
    TrainingControler._inst ??= new TrainingControler()
    return TrainingControler._inst
  }

  /** The next access to `inst` creates a new one. */
  static clear(): void {
    TrainingControler._inst?.dispose()
    TrainingControler._inst = undefined
  }

  private constructor() {
    const { pomeloScoket: socket, frames } = this
    socket.useLocalProtosConfig()
    socket.debug = false
    this.record.setSimPomelo(socket)
    for (const [route, handle] of Object.entries(HANDLERS)) this.BroadcastSyncFrame(route, (body) => handle(this, body))
    socket.Broadcast(BattleServerRoute.BATTLE_BRO_FRAME, (frame) => frames.onFrameUpdate(frame))
    this.BroadcastSyncFrameSettlement(BattleServerRoute.BATTLE_SETTLEMENT, (settlement?: Settlement) => this.onSettlement(settlement))
  }

  /** The handler runs together with the other pushes of its frame. */
  BroadcastSyncFrame<Body>(route: string, handler: (body: Body) => void): void {
    this.pomeloScoket.Broadcast(route, (body) => this.frames.addBattleData(route, body, handler))
  }

  /** For a push that no frame push follows: it also ends the current frame. */
  BroadcastSyncFrameSettlement<Body>(route: string, handler: (body: Body) => void): void {
    this.pomeloScoket.Broadcast(route, (body) => {
      this.frames.addBattleData(route, body, handler)
      this.frames.onFrameUpdate(body ?? {})
    })
  }

  get trainingData(): Partial<Training> {
    return this._trainingData
  }

  /** An idle camp has an empty record, which leaves speed, camp and names as they are. */
  set trainingData(training: Partial<Training> | undefined) {
    this._trainingData = training ?? {}
    const { roleList, roleIdMapHeroUid, speedUp = [], AINames } = this._trainingData
    if (!roleList?.length) return
    const { itemSpeedUpValue, vipSpeedUpValue } = TrainingCampConfig.inst
    const factors = { [TrainingSpeedUpType.ITEM_SPEED_UP]: itemSpeedUpValue, [TrainingSpeedUpType.VIP_SPEED_UP]: vipSpeedUpValue }
    this.frames.timeSpeed = speedUp.reduce<number>((speed, type) => speed * (factors[type] ?? 1), 1)
    this.myHeroUidArr = roleList.map((roleId) => String(roleIdMapHeroUid?.[roleId]))
    this.trainingCamp = (roleList.length === 1 && RoleConfig.inst.getTypeData(roleList[0])?.type) || RoleType.HUMAN
    this.aiNames = AINames ?? this.aiNames
  }

  get isGhostTraining(): boolean {
    return this.trainingCamp === RoleType.GHOST
  }

  // --- heroes and coffers

  hero(heroUid: Id | undefined): Hero | undefined {
    return this.heroMap.get(String(heroUid))
  }

  heroOfUser(userID: Id): Hero | undefined {
    return this.heroMapByUserId.get(String(userID))
  }

  coffer(boxId: Id): TrainingCofferBox | undefined {
    return this.boxMap.get(String(boxId))
  }

  isMine(heroUid: Id | undefined): boolean {
    return this.myHeroUidArr.includes(String(heroUid))
  }

  getGhost(): Hero | undefined {
    return this.heroList.find(({ roleType }) => roleType === RoleType.GHOST)
  }

  getOpenBox3Cnt(): number {
    let count = 0
    for (const coffer of this.cofferBoxList) if (coffer.isFull) count++
    return count
  }

  /** The best of all heroes, the first on a tie, if he is the player's. */
  getMyMvpHero(): Hero | undefined {
    const best = Math.max(...this.heroList.map(({ score }) => score))
    const mvp = this.heroList.find(({ score }) => score === best && score > 0)
    return this.isMine(mvp?.heroUid) ? mvp : undefined
  }

  // --- beginning and end

  /** Builds the battle from the snapshot, and then fast-forwards by `skip` seconds. */
  start({ startTime = 0, mapId, heroList, userList, boxList }: BattleData, skip: number): void {
    BattleTime.inst.setBattleStartTime(startTime)
    this.mapId = mapId
    for (const [i, entry] of entriesOf(heroList).entries()) {
      if (entry.summonType) continue
      const user = entriesOf(userList).find(({ userID }) => isSameUser(userID, entry.userID))
      const hero = new Hero(i + 1, entry, user)
      this.heroList.push(hero)
      this.heroMap.set(hero.heroUid, hero)
      this.heroMapByUserId.set(hero.userID, hero)
      if (entry.moveInfo) this.frames.startMove(entry.uid, entry.moveInfo)
    }
    for (const entry of entriesOf(boxList)) if (entry.cid === COFFER) this.boxMap.set(String(entry.boxId), new TrainingCofferBox(entry))
    this.cofferBoxList.push(...this.boxMap.values())
    // The snapshot doesn't contain their real order, but each needs a place: the humans' exit lights up at the last one.
    for (const [i, coffer] of this.cofferBoxList.filter(({ isFull }) => isFull).entries()) coffer.openIndex = i
    sendGymNote('TRAINING_RECORD_LOADED')

    this.frames.quickPass = skip > 0
    this.frames.quickPassTime = skip
    if (skip > 0) this.record.getFrame()
    else sendGymNote('TRAINING_RECORD_PLAY_ENABLE')
  }

  handleTrainingReward(bonus: TrainingBonus): { isWin: boolean; settleDataArr: TrainingSettlementData[] } {
    const { roleList = [], settlement, result } = this._trainingData
    const counts = parseJson<Record<number, object>>(settlement)
    return { isWin: result === WON, settleDataArr: roleList.map((roleId) => settlementOf(roleId, counts?.[roleId], bonus?.[roleId])) }
  }

  /** The settlement of a single player doesn't end the replay. */
  private onSettlement(settlement: Settlement | undefined): void {
    if (!settlement || settlement.settlementUserID) return
    this.stopAllSound()
    sendGymNote('TRAINING_PLAY_END', settlement)
  }

  private stopAllSound(): void {
    for (const hero of this.heroList) hero.stopAllSound()
    for (const { sound } of this.cofferBoxList) sound?.stopEffect()
    this.rescueSound?.stopAllEffect()
  }

  private dispose(): void {
    this.banners.dispose()
    this.stopAllSound()
    this.pomeloScoket.removeAllListeners()
    this.record.dispose()
    // The battle uses them too, so they are only reset if this gym has replayed something.
    if (this.heroList.length === 0) return
    BattleTime.inst.dispose()
    ShakeMgr.inst.dispose()
  }
}
