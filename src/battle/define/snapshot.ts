/**
 * A snapshot is the server's record of the whole battle. It is sent at the start, and again after every reconnect or restart.
 * Times are server time stamps in ms, unless a comment says otherwise. `…FrameId` and `…Frame` count frames.
 */
import type { GameModeID, MovePathType, PrayEventId, RoleType } from '#common/define/Enums'
import type { NobleInfo } from '#models/vo/NobleInfo'
import type { Vec2 } from '#platform/util/geometry'
import type { Customizations } from '#tables/readers/EffectSuffixConfig'

/** Servers send ids as numbers or as text; the client compares them as text. */
export type Id = string | number

export type BagKind = 'key' | 'item'

/** A key or an item in a bag. Updates hold only `uid` and what has changed. */
export interface BagEntry {
  uid: Id
  /** Row of the item table. */
  cid?: number
  amount?: number
  /** The element of a key; 0 for items. */
  color?: number
  useCnt?: number
  /** Start and end of the cool-down. */
  useTime?: number
  useCD?: number
  energyStorageStartTime?: number
  energyStorageTimeoutTime?: number
  /** Another row that the item has turned into. */
  itemId?: number
}

export interface TaskEntry {
  taskId: number
  cnt: number
}

export interface RankTitle {
  rankName?: string
  rankID?: number
}

/** The fields of a player that the battle model copies from the server. */
export interface UserFields {
  /** The account's uid. */
  uid: string
  userName: string
  avatar: string
  roleType: RoleType
  /** 1 to 5; 0 for the ghost. */
  fiveElemId: number
  killNum: number
  openItemBoxCnt: number
  openSafeBoxCnt: number
  /** Players whom this one has rescued. */
  rescues: Id[]
  knowFiveElemIdUserList: Id[]
  /** Coffers that this player has seen. */
  knowColorList: Id[]
  /** Count and score by evaluation id. */
  evaluate: Record<string, number[]>
  guideUid: number
  /** 1: a computer player. */
  AIType: number
  isAiTakeOver: boolean | number
  humanWinningStreak: number
  ghostWinningStreak: number
  audienceTVrecommendTypes: number[]
  headFrameID: number
  chatFrameID: number
  emakiFrameID: number
  raceFrameID: number
  noble: NobleInfo
  useCustomize: Customizations
  useTitle: { id: number; lv: number }
  useRoleInfo: { roleId: number; skinId: number }
  /** The team room that the player came from. */
  roomID: number
  agoraToken: string
  microphoneStatus: number
  loudspeakerStatus: number
  shieldList: Id[]
}

/** Some fields of a player; the others keep their values. */
export interface UserUpdate extends Partial<UserFields> {
  userID: Id
  heroUid?: Id
  isOver?: boolean | number
}

export interface UserEntry extends UserUpdate {
  camp: number
  battleTasks?: TaskEntry[]
  /** By slot. */
  keyList?: (BagEntry | null)[]
  itemList?: (BagEntry | null)[]
  rankTitles?: RankTitle
}

export interface HeroAttribs {
  hp: number
  maxHp: number
  power: number
  maxPower: number
  oxygen: number
  maxOxygen: number
  soul: number
  maxSoul: number
  /** Units a second. */
  moveSpeed: number
  runSpeed: number
  basicsMoveSpeed: number
  basicsRunSpeed: number
  fanScope: number
  centerScope: number
  viewRangeAngle: number
  itemScope: number
  boxScope: number
  dangerWarning: number
  scaling: number
}

export interface SkillEntry {
  skillId: number
  /** The stage; 0 is the base skill. */
  status?: number
  startTime?: number
  cdEndTime?: number
  nextUseEndTime?: number
  backTime?: number
  distance?: number
  /** -1: no limit. */
  remainTimes?: number
  limitNum?: number
  lastUseItemId?: number
  handleEffects?: Id[]
}

export interface StatusParams {
  applyTime?: number
  /** 0: it lasts. */
  endTime?: number
  keepTime?: number
  statusProps?: [property: number, value: number][]
  floor?: number
  skillId?: number
  itemId?: number
  sceneId?: number
  triggerHeroUid?: Id
  isBreak?: boolean | number
  isClientRemove?: boolean
  /** Only for a dash: the place where it began. */
  origin?: Vec2
  terminus?: Vec2
  speed?: number
}

export interface StatusEntry {
  statusId: number
  /** The hero who has given the status. */
  heroUid?: Id
  params?: StatusParams
}

export interface MoveInfo {
  /** The place where the move began. */
  pos: Vec2
  rad: number
  target: Vec2
  /** A factor. */
  speed: number
  moveState: number
  movePathType: MovePathType
  cornerPos?: Vec2
}

export interface RescueInfo {
  heroUid?: Id
  targetHeroUid: Id
  startTime: number
  finishTime: number
  radian?: number
}

export interface UseItemInfo {
  /** Row of the item table. */
  itemId: number
  itemUid: Id
  useStartTime: number
  useEndTime: number
  energyStorageTimeoutTime?: number
}

export interface HeroEntry {
  uid: Id
  userID: Id
  roleId: number
  roleType: RoleType
  skinId: number
  camp: number
  heroType?: string
  FiveElements?: number
  pos: Vec2
  /** Radians, y down. */
  dir?: number
  moveState?: number
  /** 1: moved by the client. */
  clientMove?: number
  isOver?: boolean | number
  beRescueCount?: number
  useCustomize?: Customizations
  attribs: Partial<HeroAttribs>
  /** Some servers send a map by skill id. */
  skills?: SkillEntry[] | Record<string, SkillEntry>
  status?: StatusEntry[]
  /** The partitions that the hero stands in; ["null"] for none. */
  parcloses?: string[]
  /** Replaces the point view's range of the role's row. */
  centerScope?: number
  moveInfo?: MoveInfo
  /** Set on the rescuer. */
  resuceInfo?: RescueInfo
  useItemInfo?: UseItemInfo
  killUserID?: Id
  tragetUserId?: Id
  dieTime?: number
  guideUid?: number
  /** Only for summoned roles: the hero who has summoned it. */
  onwerHeroUid?: Id
  summonType?: number
  crowStatus?: number
  touchDistance?: number
}

/** An item that a box is announced to hold. */
export interface PreItem {
  cid: number
  color?: number
}

export interface BoxEntry {
  boxId: Id
  /** Row of the box table. */
  cid: number
  pos: Vec2
  color: number
  /** Missing while nobody has opened it. */
  openedCount?: number
  openerIds?: Id[]
  /** Empty or holding "-1": everybody. */
  showUserIDs?: Id[]
  preItems?: { endTime: number; preItem: PreItem[] } | null
  /** Whether the box is being opened from afar. */
  isUseItemOpen?: boolean
  /** Percent, and percent a second. */
  progress?: number
  speed?: number
  itemUid?: Id
  blockEndTime?: number
  /** "item" or "skill"; spelled as the server does. */
  blcokType?: string
  blockSourceId?: number
  guideUid?: number
}

export interface GroundItemEntry {
  uid: Id
  /** Row of the item table. */
  cid: number
  pos: Vec2
  color?: number
  num?: number
  dropedBy?: Id
  /** Meant for a new player. */
  tyroItem?: boolean
  showUserIDs?: Id[]
}

export interface DoorEntry {
  id: string
  isOpen: boolean
  /** Only `camp` may still open it. */
  doorBan?: { camp: number; startTime: number; endTime: number }
}

/** Something that a skill or an item has put on the map. */
export interface EffectEntry {
  effectUid: Id
  /** Row of the table of skill and item effects. */
  effectId: number
  heroUid: Id
  pos?: Vec2
  bornPos?: Vec2
  radian?: number
  clientData?: unknown
  spaceType?: number
  createFrame?: number
  endFrame?: number
  /** The hero who takes the trap apart; the two times are battle times. */
  dismantleId?: Id
  dismantleStartTime?: number
  dismantleEndTime?: number
}

export interface ElementEntry {
  /** Row of the scene element table. */
  id: number
  uid?: Id
  pos?: Vec2
  /** Replaces that of the row. */
  effectId?: number
  status?: number
  igniteEndTime?: number
  /** The player who handles the element; the two times are battle times. */
  handleUserID?: Id
  handleStartTime?: number
  handleEndTime?: number
  flyFlag?: boolean | number
  createFrameId?: number
  /** Only for altars. */
  prayEventId?: PrayEventId
  dialogueInfo?: { eventDialogueBeginTime: number; eventDialogueEndTime: number; eventDialogueUserID: Id }
}

export interface Watcher {
  userID: string
  camp: number
}

/** The body of the start push. */
export interface BattleStart {
  startTime: number
  endTime: number
  voiceID?: string
}

export interface BattleData extends Partial<BattleStart> {
  battleID: Id
  battleType: number
  mode: GameModeID
  mapId: number
  /** Below 4 the players are loading or preparing. */
  battleStatus: number
  /** The last frame that the server has closed. */
  frameId?: number
  audienceNum?: number
  weather?: number
  userList: UserEntry[]
  heroList: HeroEntry[]
  boxList?: BoxEntry[]
  itemList?: GroundItemEntry[]
  sceneList?: ElementEntry[]
  /** Doors and effects are read only on a rebuild: a battle begins with closed doors and no effects. */
  doorList?: DoorEntry[]
  effectList?: EffectEntry[]
  audienceList?: Watcher[]
  commentatorList?: Watcher[]
  /** Progress of the tutorial, kept by the server. */
  guideData?: Record<string, unknown>
  /** If this field is present, the battle is a trial. */
  ATtaskId?: number
  /** Set by the client: 1 when it comes back through a loading screen. */
  reconnectType?: number

  roundNum?: number
  // Hunting
  roundStartFrameId?: number
  roundFinishFrameId?: number
  fullViewStartFrameId?: number
  fullViewFinishFrameId?: number
  fullViewNextFrameId?: number
  // Battleground
  roundEndFrameId?: number
  duWuStartFrameId?: number
  duWuEndFrameId?: number
  safeRoomAppearFrameId?: number
  safeRooms?: number[]
}
