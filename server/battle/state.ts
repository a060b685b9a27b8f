/** What a match consists of. Times are battle ms, which count from its start; pushes and snapshots turn them into server ms. */
import type { ClientData } from '#battle/define/pushes'
import type { HeroEntry } from '#battle/define/snapshot'
import type { INTERRUPT_TYPE, RoleType } from '#common/define/Enums'
import type { BattleResult } from '#common/define/settlement'
import type { Body } from '#server/answers'
import type { Obstacle } from '#server/battle/Ground'
import type { Point } from '#server/battle/points'
import type { Row } from '#server/tables'

/** A receiver of pushes that is no player. */
export const RECORD = { userID: 'record' }

/** The player of a seat, as the matchmaker has decided. */
export interface SeatPlan {
  userID: string
  /** What the lobby shows of the player: name, avatar, frames, stars. */
  card: Body
  /** Human or ghost; the team where teams play. */
  camp: number
  roleType: RoleType
  roleId: number
  skinId: number
  isBot: boolean
  /** How well a bot plays here, 1 to 4. */
  botLevel?: number
  itemIds?: readonly number[]
  /** What his equipment and his skin add to the role that he has chosen: by `StatusProp`, or the row of `valueDesc` for a cool-down. */
  bonuses?: Readonly<Record<number, number>>
  /** The steps of a trial name the hero by this number. */
  guideUid?: number
}

export type BagName = 'key' | 'item'

export interface Seat extends SeatPlan {
  hero: Hero
  /** 1 to 5, or 0 without an element. */
  element: number
  bags: Record<BagName, (Item | null)[]>
  /** When the player went out of play. */
  overTime: number | null
  hasFled: boolean
  isTakenOver: boolean
  /** Since when the player is without a battle connection. */
  awaySince: number | null
  idleSince: number
  /** The `idleSince` for which the player has been warned. */
  warnedFor?: number
  downsDealt: number
  eliminations: number
  openings: number
  stages: number
  /** User ids, one for each rescue. */
  rescues: string[]
  knownUsers: string[]
  knownCoffers: string[]
  /** Row of `evaluate` to count and score. */
  evaluate: Record<number, [count: number, score: number]>
  likes: number
  tasks: { taskId: number; cnt: number }[]
  voice: { microphoneStatus: number; loudspeakerStatus: number; shieldList: string[] }
}

export interface Attribs {
  hp: number
  maxHp: number
  power: number
  maxPower: number
  oxygen: number
  soul: number
  maxSoul: number
  moveSpeed: number
  runSpeed: number
  fanScope: number
  dangerWarning: number
}

export interface Hero {
  uid: number
  seat: Seat
  role: Row<'role'>
  roleType: RoleType
  /** Heroes of different sides are enemies. */
  side: number
  ownSkinId: number
  /** Differs from the own one during a disguise. */
  skinId: number
  radius: number
  /** Only for doubles: the hero who has summoned it. */
  owner?: Hero
  pos: Point
  dir: number
  move: Move | null
  /** Whether the hero can't walk, because of a status, a dash or a rescue. */
  isHeld: boolean
  isRunning: boolean
  lastRunStart: number
  attribs: Attribs
  skills: Skill[]
  statuses: Map<number, Status>
  task: Task | null
  cast: Cast | null
  rescuer: Hero | null
  timesRescued: number
  killerID?: string
  /** When a downed hero dies unless he is rescued. */
  dieTime?: number
}

export interface Move {
  from: Point
  target: Point
  rad: number
  id?: number
  pathType: number
  corner?: Point
}

export interface Timer {
  cancel(): void
}

/** Something that takes a hero a while: an opening, a rescue, a handling, an item's wind-up or charge. */
export interface Task {
  kind: 'opening' | 'rescue' | 'handling' | 'item'
  /** Goes on while the hero walks. */
  isMobile?: boolean
  item?: Item
  /** The part of a snapshot's hero entry that describes the task. */
  shown?: Pick<HeroEntry, 'resuceInfo' | 'useItemInfo'>
  timer?: Timer
  /** Undoes the start and tells everybody. */
  cancel(reason?: INTERRUPT_TYPE): void
}

export interface Skill {
  row: Row<'skill'>
  startTime: number
  readyTime: number
  /** -1: no limit. */
  usesLeft: number
  /** Until when its second stage can be used. */
  stageEnd?: number
}

/** A skill in its wind-up or its back-swing. */
export interface Cast {
  skill: Skill
  isWindingUp: boolean
  since: number
  timer: Timer
}

/** The skill or item that something comes from. */
export interface Cause {
  skillId?: number
  itemId?: number
}

/** One use of a skill or item, as its effects see it. */
export interface Use {
  caster: Hero
  cause: Cause
  radian: number
  /** The aimed point, within the range. */
  point?: Point
  doorId?: string
  skinId?: number
  clientData?: ClientData
}

export interface Dash {
  origin: Point
  terminus: Point
  speed: number
}

export interface Status {
  row: Row<'status'>
  giver: Hero
  cause: Cause
  since: number
  /** 0: until it is cleared. */
  duration: number
  layers: number
  dash?: Dash
  timer?: Timer
}

/** In a bag or on the ground; it keeps its uid between the two. */
export interface Item {
  uid: number
  row: Row<'item'>
  /** A key's element, else 0. */
  color: number
  usesLeft: number
  lastUse?: number
  chargeStart?: number
}

export interface GroundItem {
  item: Item
  pos: Point
  droppedBy?: string
  /** Laid out for a novice. */
  isGift?: boolean
}

export interface Box {
  uid: number
  row: Row<'battleBox'>
  pos: Point
  /** A coffer's element, else 0. */
  color: number
  stages: number
  content?: Item
  /** Who sees what is in it, and until when. */
  peeks: Map<Seat, number>
  opening: Opening | null
  seal?: { endTime: number; cause: Cause }
}

export interface Opening {
  hero: Hero
  /** The key that a coffer takes when the stage is done. */
  key?: Item
  isRemote: boolean
  /** Percent at `since`, and percent a second from then on. */
  progress: number
  speed: number
  since: number
}

export interface Door {
  id: string
  shape: Obstacle
  isOpen: boolean
  /** Only `camp` may open it. */
  ban?: { camp: number; startTime: number; endTime: number; timer: Timer }
}

export interface Handling {
  hero: Hero
  startTime: number
  endTime: number
}

/** A shot, a trap or an area. */
export interface PlacedEffect {
  uid: number
  row: Row<'skill_item_effect'>
  use: Use
  pos: Point
  bornPos: Point
  createFrame: number
  endFrame: number
  handling: Handling | null
}

export interface SceneElement {
  uid: number
  row: Row<'sceneElement'>
  pos: Point
  status: number
  handling: Handling | null
  /** Only for candles: how long it burns. */
  igniteEndTime?: number
  /** Only for altars: the last answer, and when the next offering is possible. */
  prayEventId?: number
  readyTime: number
}

export interface Outcome {
  /** By role type, also where teams play. */
  teamResult: Record<number, BattleResult>
  winners: readonly Seat[]
  escape?: { seat: Seat; doorUid: number }
}
