/**
 * The pushes of the battle server. Times are the server's time stamps in ms, unless a field counts frames. Places are in scene units and angles in radians.
 * Scripts that a push starts get its body as their extra data.
 */
import type { SceneElementDropType } from '#battle/define/BattleEnums'
import type { MinimapSignal, PingRecord } from '#battle/define/requests'
import type {
  BagEntry,
  BagKind,
  BattleData,
  BattleStart,
  BoxEntry,
  ElementEntry,
  GroundItemEntry,
  HeroEntry,
  Id,
  PreItem,
  StatusParams,
  TaskEntry,
  UserUpdate,
} from '#battle/define/snapshot'
import type { BattleBarrageType, BattleChatChannel, BattleLikeType, INTERRUPT_TYPE, MovePathType, PrayEventId } from '#common/define/Enums'
import type { IBattleSettlement } from '#common/define/settlement'
import type { Vec2 } from '#platform/util/geometry'

/** Additional data of a cast. The server passes it on to all clients. */
export interface ClientData {
  radian?: number
  targetHeroUid?: Id
  [field: string]: unknown
}

/** A push with `code` 1 reports a refusal and is ignored. */
interface Refusable {
  code?: number
}

// --- frames and movement

export interface FramePush {
  frameId: number
  /** The place of each moving hero at the end of the frame. */
  heroPosList?: ({ uid: Id } & Vec2)[]
}

export interface PlacePush {
  heroUid: Id
  pos: Vec2
}

export interface StartMovePush extends PlacePush {
  target: Vec2
  rad: number
  speed: number
  moveState?: number
  movePathType?: MovePathType
  cornerPos?: Vec2 | null
  id?: number
  /** The server has cut the move short. */
  adjustFlag?: boolean
}

// --- boxes

export interface OpenBoxPush {
  userID: Id
  boxId: Id
  radian?: number
  /** If this field is present, the box is opened from afar with a super key. */
  isUseItemOpen?: boolean
  itemUid?: Id
  /** Why a cancelled opening has ended. */
  interruptType?: INTERRUPT_TYPE
}

export interface OpenBoxSpeedPush {
  heroUid: Id
  boxId: Id
  /** Percent, and percent a second. */
  progress: number
  speed: number
  itemUid?: Id
}

export interface SealPush {
  boxUid: Id
  blockEndTime: number
  blockType: 'item' | 'skill'
  blockSourceId: number
}

export interface ItemPreShowPush {
  showInfo: ({ boxUid: Id; endTime: number; preItem: PreItem[] } | null)[]
}

// --- items and doors

export interface AddItemPush {
  userID?: Id
  bag: BagKind
  index: number
  addType?: number
  item: BagEntry
}

export interface ItemUsePush {
  heroUid: Id
  /** The item's row, and its entry in the bag. */
  itemId: number
  itemUid: Id
  userID?: Id
  useStartTime?: number
  useEndTime?: number
  radian?: number
  pos?: Vec2
  clientData?: ClientData
}

export interface ItemChargePush extends ItemUsePush {
  energyStorageStartTime: number
  energyStorageTimeoutTime: number
}

export interface DoorPush {
  doorId: string
}

export interface DoorBanPush extends DoorPush {
  /** The camp that may still open it. */
  camp: number
  startTime: number
  endTime: number
}

// --- scene elements

export interface ElementDrop {
  dropType: SceneElementDropType
  userID: Id
  dropItemIdList: number[]
}

export interface ElementUpdatePush {
  uid: Id
  flyFlag?: number
  dropData?: ElementDrop
  pos?: Vec2
  igniteEndTime?: number
  status?: number
  playActivate?: number
  prayEndTime?: number
  createFrameId?: number
}

export interface ElementHandlePush {
  uid: Id
  userID: Id
}

export interface GongStationPush extends ElementHandlePush {
  eventId: PrayEventId
  eventData?: {
    statusList?: { statusId: number; floor?: number }[]
    eventDialogueBeginTime?: number
    eventDialogueEndTime?: number
    itemIds?: number[]
  }
}

/** The old man's answer: where an item lies, or a player's element. */
export interface GongDialoguePush {
  userID: Id
  eventId: PrayEventId
  itemId?: number
  heroUid?: Id
}

export interface CrowState {
  uid: Id
  crowStatus: number
  touchSingUserID: Id
  touchDistance: number
  destPos: Vec2
  flyType: number
}

// --- skills and effects

export interface SkillPush {
  heroUid: Id
  skillId: number
  userID?: Id
  clientData?: ClientData
}

export interface PrepareCastPush extends SkillPush {
  /** Scripts get it as battle ms. */
  singingEndTime?: number
  /** Counts instead of `singingEndTime`. */
  singingEndFrame?: number
}

/** The state of a skill, as far as it has changed. */
export interface CastPush extends SkillPush {
  startTime?: number
  cdEndTime?: number
  /** The stage; 0 is the first. */
  status?: number
  nextUseEndTime?: number
  backTime?: number
  handleEffects?: Id[]
  lastUseItemId?: number
  limitNum?: number
  distance?: number
  remainTimes?: number
}

export interface SkillHitPush extends SkillPush, Refusable {
  targetHeroUids?: Id[]
  /** The link writes -1 for a miss. */
  damageType?: number
}

export interface AttackPush extends Refusable {
  heroUid?: Id
  userID?: Id
  targetUid: Id
  damage: number
  /** A `DamageType`; the link writes -1 when the target is no hero. */
  damageType: number
  skillId?: number
}

export interface CreateEffectPush {
  heroUid?: Id
  effectId: number
  effectUid: Id
  pos?: Vec2
  bornPos?: Vec2
  radian?: number
  clientData?: ClientData
  formParams?: { shapeRatio?: number }
  createFrame?: number
  endFrame?: number
  spaceType?: number
}

export interface EffectCrashPush extends Refusable {
  effectId: number
  effectUid: Id
  targetUid: Id
  heroUid?: Id
  skillId?: number
  itemId?: number
}

export interface HandleEffectPush {
  userID: Id
  effectUid: Id
}

// --- statuses and attributes

export interface AddStatusPush {
  targetUid: Id
  /** The hero who has given the status. */
  heroUid?: Id
  statusId: number
  params?: StatusParams
}

export interface ClearStatusPush {
  /** The hero who has held the item. */
  heroUid: Id
  statusId: number
  params?: StatusParams
}

export interface AttribsPush {
  heroUid: Id
  /** The partitions that the hero is in, each as id + "_" + camp; ["null"] is none. */
  parcloses?: string[]
  dir?: number
  /** Frames that the hero has spent in the fog. */
  duWuFrame?: number
  runningState?: number
  runState?: number
  centerScope?: number
  fanScope?: number
  itemScope?: number
  boxScope?: number
  maxHp?: number
  oxygen?: number
  maxOxygen?: number
  moveSpeed?: number
  runSpeed?: number
  beRescueCount?: number
  hp?: number
  dangerWarning?: number
  power?: number
  maxPower?: number
  soul?: number
  maxSoul?: number
}

export interface ChangeSkinPush {
  heroUid: Id
  skinId: number
  /** The user whose seat and camp a disguise takes. */
  tragetUserId?: Id
}

// --- life and death

export interface RescuePush {
  /** The rescuer. */
  heroUid: Id
  targetHeroUid: Id
}

export interface RescueStartPush extends RescuePush {
  startTime?: number
  finishTime: number
  radian?: number
}

export interface UserOverPush {
  userID: Id
  /** Missing: there is no announcement. Empty: it names nobody. */
  attackUserID?: Id
  /** A `DamageType`. */
  overDamag?: number
}

// --- scores and rounds

export interface EvaluatePush {
  userID: Id
  evaluateId: number
  score: number
  /** The points for this kind of event so far. */
  curScore?: number
}

export interface EvaluateCountdownPush {
  triggerId: Id
  evaluateId: number
  startFrameId: number
  finishFrameId: number
  addScore: number
}

export interface BattlegroundRoundPush {
  roundNum?: number
  roundEndFrameId?: number
  duWuStartFrameId?: number
  duWuEndFrameId?: number
  safeRoomAppearFrameId?: number
}

export interface HuntingPush {
  roundNum?: number
  roundStartFrameId?: number
  roundFinishFrameId?: number
  fullViewStartFrameId?: number
  fullViewFinishFrameId?: number
  fullViewNextFrameId?: number
}

// --- talk and hints

export interface ChatPush {
  channel: BattleChatChannel
  userID: Id
  userName?: string
  desc: string
  barrageType?: BattleBarrageType
  type?: number
}

export interface MinimapWarnPush {
  pos: Vec2
  type: number
  endTime?: number
  /** ms; instead of `endTime`. */
  durationTime?: number
}

export interface LikePush {
  userID: Id
  likeUserID: Id
  likeType: BattleLikeType
  likeCnt?: number
  /** Which phrase, and in whose voice. */
  index: number
  sex?: number
}

export interface RuleHintPush {
  id: number
  fiveElemId?: number
  userID?: Id
}

export interface TakeOverWarning {
  content: string
  button?: string
}

export interface VoiceChangePush {
  userID: Id
  voiceType?: 'microphone' | 'loudspeaker'
  status?: number
  shieldList?: string[]
}

/** All pushes that the battle handles, with their bodies. */
export interface BattlePushes {
  BATTLE_BRO_FRAME: FramePush
  BATTLE_BRO_START_MOVE: StartMovePush
  BATTLE_BRO_STOP_MOVE: PlacePush
  BATTLE_BRO_CLEAR_MOVE: PlacePush
  BATTLE_FLASH_POS: PlacePush
  BATTLE_ADJUST_POS: PlacePush
  BATTLE_LIMIT_MOVE: { limitFlag: number }
  /** The server has refused the player's move. */
  BATTLE_BRO_MOVE_INVALID: { heroUid: Id }

  BATTLE_BRO_OPEN_BOX: OpenBoxPush
  BATTLE_OPEN_BOX_SPEED: OpenBoxSpeedPush
  BATTLE_BRO_OPEN_BOX_FINISH: OpenBoxPush
  BATTLE_BRO_CANCEL_OPEN_BOX: OpenBoxPush
  BATTLE_BRO_UPDATE_BOX: Refusable & { boxUid: Id; pos?: Vec2; showUserIDs?: Id[] }
  BATTLE_BRO_BOX_APPEAR: { boxList: ((BoxEntry & { itemId?: number }) | null)[] }
  BATTLE_BRO_BOX_DISAPPEAR: { boxId?: Id }
  BATTLE_BOX_COLOR: { userID: Id; boxId: Id }
  BATTLE_OPEN_SAFE_BOX: object
  BATTLE_EFFECT_BROKEN_ARRAY_BLOCK: SealPush
  BATTLE_BRO_ITEM_PRE_SHOW: ItemPreShowPush

  BATTLE_HERO_ADD_ITEM: AddItemPush
  BATTLE_HERO_REMOVE_ITEM: { userID?: Id; uid: Id }
  BATTLE_HERO_UPDATE_ITEM: BagEntry & { userID?: Id }
  BATTLE_HERO_MOVE_ITEM: { userID?: Id; bag: BagKind; sourcePos: number; targetPos: number }
  BATTLE_BRO_ITEM_APPEAR: GroundItemEntry
  /** `itemId` is the key of the item on the ground. */
  BATTLE_BRO_ITEM_DISAPPEAR: { itemId: Id }
  BATTLE_PREPARE_USE_ITEM: ItemUsePush
  BATTLE_USE_ITEM: ItemUsePush
  BATTLE_CANCEL_PREPARE_USE_ITEM: ItemUsePush
  BATTLE_BEGIN_ITEM_ENERGY_STORAGE: ItemChargePush
  BATTLE_CANCEL_ITEM_ENERGY_STORAGE: ItemUsePush
  BATTLE_BEGIN_ITEM_BACKWARD: ItemUsePush
  BATTLE_FINISH_ITEM_BACKWARD: ItemUsePush

  /** The server spells it so. */
  BATTLE_BOR_OPEN_DOOR_FINISH: DoorPush
  BATTLE_BRO_CLOSE_DOOR_FINISH: DoorPush
  BATTLE_EFFECT_OPEN_DOOR_BAN: DoorBanPush
  BATTLE_EFFECT_CLEAR_DOOR_BAN: DoorPush

  BATTLE_BRO_CREATE_SCENE_ELEMENT: ElementEntry
  BATTLE_BRO_REMOVE_SCENE_ELEMENT: { uid: Id }
  BATTLE_BRO_SCENE_ELEMENT_UPDATE: ElementUpdatePush
  BATTLE_BRO_SCENE_ELEMENT_START_HANDLE: ElementHandlePush & { handleStartTime: number; handleEndTime: number }
  BATTLE_BRO_SCENE_ELEMENT_FINISH_HANDLE: ElementHandlePush
  BATTLE_BRO_SCENE_ELEMENT_INTERRUPT_HANDLE: ElementHandlePush
  BATTLE_BRO_SCENE_ELEMENT_TRIGGER: { uid: Id; triggerDoorUid: string }
  BATTLE_BRO_GONG_STATION_EVENT: GongStationPush
  BATTLE_BRO_GONG_STATION_EVENT_DIALOGUE: GongDialoguePush
  BATTLE_BRO_GONG_STATION_EVENT_RESULT: GongStationPush
  BATTLE_BRO_PLAY_MUSIC: { uid: Id; music: number }
  BATTLE_AI_CROW: { args?: CrowState }
  /** `id` is her sound, `conn` her words. */
  BATTLE_AI_CRAZY_WOMAN: { args?: { uid: Id; id: number; conn: string } }

  BATTLE_PREPARE_CAST: PrepareCastPush
  BATTLE_CAST: CastPush
  BATTLE_OVER_CAST: SkillPush
  BATTLE_CANCEL_PREPARE_SKILL: SkillPush
  BATTLE_CANCEL_CASTING_SKILL: SkillPush
  BATTLE_START_SKILL_BACKSWING: SkillPush
  BATTLE_FINISH_SKILL_BACKSWING: SkillPush
  BATTLE_UPDATE_SKILL: CastPush
  BATTLE_SKILL_HIT_TRAGET: SkillHitPush
  BATTLE_ATTACK: AttackPush
  BATTLE_JUDGE: { heroUid: Id; targetHeroUid: Id }
  BATTLE_DRAW_ATTACK_LINE: object

  BATTLE_CREATE_EFFECT: CreateEffectPush
  BATTLE_UPDATE_EFFECT: { effectUid: Id; pos?: Vec2; params?: { heroUids?: Id[] } }
  BATTLE_REMOVE_EFFECT: { effectUid: Id; params?: { disappearType?: number; removePos?: Vec2 } }
  BATTLE_EFFECT_CRASH: EffectCrashPush
  /** `dismantleTime` is the end of the handling. */
  BATTLE_START_HANDLE_EFFECT: HandleEffectPush & { dismantleTime: number; radian?: number }
  BATTLE_INTERRUPT_HANDLE_EFFECT: HandleEffectPush
  BATTLE_DISMANTLE_EFFECT: HandleEffectPush

  BATTLE_ADD_STATUS: AddStatusPush
  BATTLE_UPDATE_STATUS: AddStatusPush
  BATTLE_CLEAR_STATUS: ClearStatusPush
  BATTLE_ATTRIBS_UPDATE: AttribsPush
  BATTLE_USER_ATTRIB_UPDATE: UserUpdate
  BATTLE_EFFECT_CHANGE_HERO_SKIN: ChangeSkinPush
  BATTLE_CREATE_HERO: HeroEntry & { summonSkillId?: number }
  BATTLE_REMOVE_HERO: { heroUid: Id }

  BATTLE_BRO_RESCUE_START: RescueStartPush
  BATTLE_BRO_RESCUE_FINISH: RescuePush
  BATTLE_BRO_RESCUE_CANCEL: RescuePush
  BATTLE_BRO_REVIVE: { heroUid: Id; beRescueCount?: number; hp?: number }
  BATTLE_BRO_DIE_TIME: { heroUid: Id; dieTime: number }
  BATTLE_USER_GAME_OVER: UserOverPush
  /** The player has behaved badly and loses credit. */
  BATTLE_ILLEGAL_BEHAVIOR: object
  BATTLE_ILLEGAL_WARNING: TakeOverWarning
  BATTLE_SETTLEMENT: IBattleSettlement
  startBattleReset: BattleStart & { battleInfo: BattleData }

  BATTLE_EVALUATE: EvaluatePush
  BATTLE_EVALUATE_COUNTDOWN: EvaluateCountdownPush
  BATTLE_EVALUATE_CLEAR_COUNTDOWN: { triggerId: Id; evaluateId?: number }
  BATTLE_RANK_TITLE: { showInfo: { userID: Id; rankName: string; rankID: number }[] }
  BATTLE_UPDATE_BATTLE_TASK: { userID: Id; battleTasks: TaskEntry[] }
  BATTLE_ROUND: BattlegroundRoundPush
  BATTLE_SAFE_ROOM: { safeRooms: number[] }
  BATTLE_HUNTING_ROUND: HuntingPush
  BATTLE_HUNTING_FULL_VIEW: HuntingPush
  BATTLE_HUNTING_UPDATE_ROUND: HuntingPush

  BATTLE_BRO_MINIMAP: MinimapSignal
  BATTLE_BRO_MINIMAP_WARN: MinimapWarnPush
  BATTLE_BRO_MINIMAP_SHOW_HERO: { showUid: Id; endTime?: number }
  BATTLE_BRO_MINIMAP_UNSHOW_HERO: { showUid: Id }
  BATTLE_BRO_CHANNEL: ChatPush
  CLEAN_BATTLE_CHAT: object
  BATTLE_BRO_STICKER: { userID: Id; stickerId: number }
  BATTLE_BRO_BEHAVIOR_LIKE: LikePush
  BATTLE_BRO_OPEN_BEHAVIOR_LIKE: { userID: Id; likeType?: BattleLikeType }
  BATTLE_BRO_CLIENT_HANDLE: { oper: string; userID: Id }
  BATTLE_BRO_USER_PING: PingRecord
  BATTLE_UPDATE_AUDIENCE_NUM: { audienceNum: number }
  MSG_VOICE_STATUS_CHANGE: VoiceChangePush
  MSG_VOICE_SHIELDLIST_CHANGE: VoiceChangePush

  BATTLE_SKILL_HINT: { id: number }
  BATTLE_NEW_PLAYER_RULE_HINT: RuleHintPush
  BATTLE_NEW_PLAYER_SPEC_RULE: { id: number | string }
  BATTLE_NEW_PLAYER_SPEC_VOICE_RULE: { id: number }
  BATTLE_AI_CHASE: { userID: Id }
  BATTLE_AI_CANCEL_CHASE: { userID: Id }
}

export type PushName = keyof BattlePushes
