import type { HeroEntry, Id, UserEntry } from '#battle/define/snapshot'
import { RoleType } from '#common/define/Enums'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import type { Vec2 } from '#platform/util/geometry'
import type { AudioItem } from '#services/sound/AudioItem'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { totalScoreOf } from '#widgets/features/results/record'

export enum TrainingMoveState {
  Stop,
  Moving,
  Running,
}

export const LIVES = 3
const ROLES_WITHOUT_ATTACK_COMMENTS = [12, 13]

/** One playing role of the replayed battle. Ids are kept as text. */
export class Hero {
  readonly heroUid: string
  readonly userID: string
  readonly roleId: number
  readonly heroName: string
  readonly roleType: RoleType
  readonly camp: number
  readonly useSkinID: number
  readonly isUserControl: boolean
  /** -1 for a playing role. */
  readonly summonType: number
  readonly maxHp: number
  fiveElements: number
  /** How often he can still be knocked down. */
  life: number
  isOver: boolean
  killNum: number
  openSafeBoxCnt: number
  score: number
  readonly statusList = new Set<string>()
  /** By skill id, and by status id. */
  readonly skillSounds = new Map<number, AudioItem | undefined>()
  readonly statusSounds = new Map<number, AudioItem | undefined>()

  // --- movement, in map units

  readonly pos: Vec2
  targetPos: Vec2 | undefined
  /** Where the current move began. */
  readonly syncBeginPos: Vec2 = { x: 0, y: 0 }
  /** Whole degrees, clockwise from straight up. */
  rotation = 0
  moveState: TrainingMoveState | undefined
  moveSpeed: number
  runSpeed: number
  isForbidMove = false
  /** This frame's displacement, what has been applied of it, and the ms spent in the frame. */
  readonly frameOffsetData = { x: 0, y: 0, syncDx: 0, syncDy: 0, syncFrameTime: 0 }

  private _hp: number
  private _isRunning: boolean

  /** `index` is the seat, from 1. */
  constructor(
    readonly index: number,
    entry: HeroEntry,
    user: UserEntry | undefined,
  ) {
    const { hp = 0, maxHp = hp, moveSpeed = 100, runSpeed = 0 } = entry.attribs
    this.heroUid = String(entry.uid)
    this.userID = String(entry.userID)
    this.roleId = entry.roleId
    this.heroName = RoleConfig.inst.getTypeData(entry.roleId)?.name ?? ''
    this.roleType = entry.roleType
    this.camp = user?.camp ?? 0
    this.useSkinID = entry.skinId
    this.isUserControl = Boolean(entry.userID)
    this.summonType = entry.summonType || -1
    this._hp = hp
    this.maxHp = maxHp
    this.fiveElements = entry.FiveElements ?? 0
    this.life = LIVES - (entry.beRescueCount ?? 0) - Number(hp <= 0)
    this.isOver = Boolean(entry.isOver)
    this.killNum = user?.killNum ?? 0
    this.openSafeBoxCnt = user?.openSafeBoxCnt ?? 0
    this.score = totalScoreOf(user ?? {})
    this.pos = { ...entry.pos }
    this.moveSpeed = moveSpeed
    this.runSpeed = runSpeed
    this._isRunning = entry.moveInfo?.moveState === TrainingMoveState.Running
  }

  get isHuman(): boolean {
    return this.roleType === RoleType.HUMAN
  }

  get dobrocast(): boolean {
    return !ROLES_WITHOUT_ATTACK_COMMENTS.includes(this.roleId)
  }

  get hp(): number {
    return this._hp
  }

  /** Setting 0 or less takes a life. */
  set hp(newHp: number) {
    const oldHp = this._hp
    this._hp = newHp
    sendGymNote('HUMAN_HP_UPDATE', { hero: this, oldHp, newHp })
    if (newHp > 0) return
    this.life--
    sendGymNote('FIVE_ELEMENT_EXPLO', this)
    if (!this.isOver) sendGymNote('HUMAN_FALL', this)
  }

  get isRunning(): boolean {
    return this._isRunning
  }

  set isRunning(isRunning: boolean) {
    this._isRunning = isRunning
    if (this.moveState) this.startMoving()
  }

  get currSpeed(): number {
    if (!this.moveState) return 0
    return this.moveState === TrainingMoveState.Running ? this.runSpeed : this.moveSpeed
  }

  startMoving(): void {
    this.moveState = this._isRunning ? TrainingMoveState.Running : TrainingMoveState.Moving
  }

  /** Copies the point, because the hero's own `pos` changes in every slice. */
  placeAt({ x, y }: Vec2): void {
    this.pos.x = x
    this.pos.y = y
  }

  resetSyncFrameOffsetData(): void {
    const offset = this.frameOffsetData
    offset.x = offset.y = offset.syncDx = offset.syncDy = offset.syncFrameTime = 0
  }

  addStatus(statusId: Id): void {
    this.statusList.add(String(statusId))
  }

  removeStatus(statusId: Id): void {
    this.statusList.delete(String(statusId))
  }

  stopAllSound(): void {
    for (const sounds of [this.skillSounds, this.statusSounds]) {
      for (const sound of sounds.values()) sound?.stopAllEffect()
      sounds.clear()
    }
  }
}
