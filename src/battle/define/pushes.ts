/**
 * What the battle server pushes. Times are the server's time stamps in ms, unless a field counts frames; places are in
 * scene units and angles in radians. Scripts that a push starts get its body as their extra data.
 */
import type { SceneElementDropType } from '#battle/define/BattleEnums'
import type { MinimapSignal, PingRecord } from '#battle/define/requests'
import type { IBattleSettlement } from '#battle/define/settlement'
import type { BagEntry, BattleSnapshot, BoxEntry, ElementEntry, HeroEntry, ItemEntry, UserEntry } from '#battle/define/snapshot'
import type { BattleBarrageType, BattleChatChannel, BattleLikeType, INTERRUPT_TYPE, MovePathType, PrayEventId } from '#common/define/enums/battle'
import type { Vec2 } from '#platform/util/geometry'

/** Ids of users and entities come as numbers or as text, and are compared as text. */
export type Uid = string | number

/** What a caster sends along; the server hands it to every client. */
export interface ClientData {
  radian?: number
  targetHeroUid?: Uid
  [field: string]: unknown
}

/** With `code` 1 the push tells of a refusal and is ignored. */
interface Refusable {
  code?: number
}

// --- frames and movement

export interface FramePush {
  frameId: number
  /** Where each moving hero is at the end of the frame. */
  heroPosList?: ({ uid: Uid } & Vec2)[]
}

export interface PlacePush {
  heroUid: Uid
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
  userID: Uid
  boxId: Uid
  radian?: number
  /** Its presence, whatever its value, marks an opening from afar with a super key. */
  isUseItemOpen?: boolean
  itemUid?: Uid
  /** Why a cancelled opening has ended. */
  interruptType?: INTERRUPT_TYPE
}

export interface OpenBoxSpeedPush {
  heroUid: Uid
  boxId: Uid
  /** Percent, and percent a second. */
  progress: number
  speed: number
  itemUid?: Uid
}

export interface SealPush {
  boxUid: Uid
  blockEndTime: number
  blockType: 'item' | 'skill'
  blockSourceId: number
}

export interface ItemPreShowPush {
  showInfo: ({ boxUid: Uid; endTime: number; preItem: { cid: number }[] } | null)[]
}

// --- items and doors

export interface AddItemPush {
  userID?: Uid
  bag: 'key' | 'item'
  index: number
  addType?: number
  item: BagEntry
}

export interface ItemUsePush {
  heroUid: Uid
  /** The item's row, and its entry in the bag. */
  itemId: number
  itemUid: Uid
  userID?: Uid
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
  userID: Uid
  dropItemIdList: number[]
}

export interface ElementUpdatePush {
  uid: Uid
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
  uid: Uid
  userID: Uid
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
  userID: Uid
  eventId: PrayEventId
  itemId?: number
  heroUid?: Uid
}

export interface CrowState {
  uid: Uid
  crowStatus: number
  touchSingUserID: Uid
  touchDistance: number
  destPos: Vec2
  flyType: number
}

// --- skills and effects

export interface SkillPush {
  heroUid: Uid
  skillId: number
  userID?: Uid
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
  handleEffects?: Uid[]
  lastUseItemId?: number
  limitNum?: number
  distance?: number
  remainTimes?: number
}

export interface SkillHitPush extends SkillPush, Refusable {
  targetHeroUids?: Uid[]
  /** The link writes -1 for a miss. */
  damageType?: number
}

export interface AttackPush extends Refusable {
  heroUid?: Uid
  userID?: Uid
  targetUid: Uid
  damage: number
  /** A `DamageType`; the link writes -1 when the target is no hero. */
  damageType: number
  skillId?: number
}

export interface CreateEffectPush {
  heroUid?: Uid
  effectId: number
  effectUid: Uid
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
  targetUid: Uid
  heroUid?: Uid
  skillId?: number
  itemId?: number
}

export interface HandleEffectPush {
  userID: Uid
  effectUid: Uid
}

// --- statuses and attributes

export interface StatusParams {
  /** What has caused it. */
  skillId?: number
  itemId?: number
  sceneId?: number
  triggerHeroUid?: Uid
  /** Its layers. */
  floor?: number
  applyTime?: number
  /** 0: it lasts. */
  endTime?: number
  keepTime?: number
  statusProps?: [property: number, value: number][]
  isClientRemove?: boolean
  isBreak?: boolean
  /** A dash. */
  origin?: Vec2
  terminus?: Vec2
  speed?: number
}

export interface AddStatusPush {
  targetUid: Uid
  /** Who has given it. */
  heroUid?: Uid
  statusId: number
  params?: StatusParams
}

export interface ClearStatusPush {
  /** Who has held it. */
  heroUid: Uid
  statusId: number
  params?: StatusParams
}

export interface AttribsPush {
  heroUid: Uid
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
  heroUid: Uid
  skinId: number
  /** The user whose seat and camp a disguise takes. */
  tragetUserId?: Uid
}

// --- life and death

export interface RescuePush {
  /** The rescuer. */
  heroUid: Uid
  targetHeroUid: Uid
}

export interface RescueStartPush extends RescuePush {
  startTime?: number
  finishTime: number
  radian?: number
}

export interface UserOverPush {
  userID: Uid
  attackUserID?: Uid
  overDamag?: number
}

// --- scores and rounds

export interface EvaluatePush {
  userID: Uid
  evaluateId: number
  score: number
  /** Of this kind so far. */
  curScore?: number
}

export interface EvaluateCountdownPush {
  triggerId: Uid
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
  userID: Uid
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
  userID: Uid
  likeUserID: Uid
  likeType: BattleLikeType
  likeCnt?: number
  /** Which phrase, and in whose voice. */
  index: number
  sex?: number
}

export interface RuleHintPush {
  id: number
  fiveElemId?: number
  userID?: Uid
}

export interface TakeOverWarning {
  content: string
  button?: string
}

export interface VoiceChangePush {
  userID: Uid
  voiceType?: 'microphone' | 'loudspeaker'
  status?: number
  shieldList?: string[]
}

/** Every push that the battle link takes, with its body. */
export interface BattlePushes {
  BATTLE_BRO_FRAME: FramePush
  BATTLE_BRO_START_MOVE: StartMovePush
  BATTLE_BRO_STOP_MOVE: PlacePush
  BATTLE_BRO_CLEAR_MOVE: PlacePush
  BATTLE_FLASH_POS: PlacePush
  BATTLE_ADJUST_POS: PlacePush
  BATTLE_LIMIT_MOVE: { limitFlag: number }
  /** The server has not taken the player's move. */
  BATTLE_BRO_MOVE_INVALID: { heroUid: Uid }

  BATTLE_BRO_OPEN_BOX: OpenBoxPush
  BATTLE_OPEN_BOX_SPEED: OpenBoxSpeedPush
  BATTLE_BRO_OPEN_BOX_FINISH: OpenBoxPush
  BATTLE_BRO_CANCEL_OPEN_BOX: OpenBoxPush
  BATTLE_BRO_UPDATE_BOX: Refusable & { boxUid: Uid; pos?: Vec2; showUserIDs?: Uid[] }
  BATTLE_BRO_BOX_APPEAR: { boxList: ((BoxEntry & { itemId?: number }) | null)[] }
  BATTLE_BRO_BOX_DISAPPEAR: { boxId?: Uid }
  BATTLE_BOX_COLOR: { userID: Uid; boxId: Uid }
  BATTLE_OPEN_SAFE_BOX: object
  BATTLE_EFFECT_BROKEN_ARRAY_BLOCK: SealPush
  BATTLE_BRO_ITEM_PRE_SHOW: ItemPreShowPush

  BATTLE_HERO_ADD_ITEM: AddItemPush
  BATTLE_HERO_REMOVE_ITEM: { userID?: Uid; uid: Uid }
  BATTLE_HERO_UPDATE_ITEM: BagEntry & { userID?: Uid }
  BATTLE_HERO_MOVE_ITEM: { userID?: Uid; bag: 'key' | 'item'; sourcePos: number; targetPos: number }
  BATTLE_BRO_ITEM_APPEAR: ItemEntry
  /** `itemId` is the key of the item on the ground. */
  BATTLE_BRO_ITEM_DISAPPEAR: { itemId: Uid }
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
  BATTLE_BRO_REMOVE_SCENE_ELEMENT: { uid: Uid }
  BATTLE_BRO_SCENE_ELEMENT_UPDATE: ElementUpdatePush
  BATTLE_BRO_SCENE_ELEMENT_START_HANDLE: ElementHandlePush & { handleStartTime: number; handleEndTime: number }
  BATTLE_BRO_SCENE_ELEMENT_FINISH_HANDLE: ElementHandlePush
  BATTLE_BRO_SCENE_ELEMENT_INTERRUPT_HANDLE: ElementHandlePush
  BATTLE_BRO_SCENE_ELEMENT_TRIGGER: { uid: Uid; triggerDoorUid: string }
  BATTLE_BRO_GONG_STATION_EVENT: GongStationPush
  BATTLE_BRO_GONG_STATION_EVENT_DIALOGUE: GongDialoguePush
  BATTLE_BRO_GONG_STATION_EVENT_RESULT: GongStationPush
  BATTLE_BRO_PLAY_MUSIC: { uid: Uid; music: number }
  BATTLE_AI_CROW: { args?: CrowState }
  /** `id` is her sound, `conn` her words. */
  BATTLE_AI_CRAZY_WOMAN: { args?: { uid: Uid; id: number; conn: string } }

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
  BATTLE_JUDGE: { heroUid: Uid; targetHeroUid: Uid }
  BATTLE_DRAW_ATTACK_LINE: object

  BATTLE_CREATE_EFFECT: CreateEffectPush
  BATTLE_UPDATE_EFFECT: { effectUid: Uid; pos?: Vec2; params?: { heroUids?: Uid[] } }
  BATTLE_REMOVE_EFFECT: { effectUid: Uid; params?: { disappearType?: number; removePos?: Vec2 } }
  BATTLE_EFFECT_CRASH: EffectCrashPush
  /** `dismantleTime` is the end of the handling. */
  BATTLE_START_HANDLE_EFFECT: HandleEffectPush & { dismantleTime: number; radian?: number }
  BATTLE_INTERRUPT_HANDLE_EFFECT: HandleEffectPush
  BATTLE_DISMANTLE_EFFECT: HandleEffectPush

  BATTLE_ADD_STATUS: AddStatusPush
  BATTLE_UPDATE_STATUS: AddStatusPush
  BATTLE_CLEAR_STATUS: ClearStatusPush
  BATTLE_ATTRIBS_UPDATE: AttribsPush
  BATTLE_USER_ATTRIB_UPDATE: Partial<UserEntry> & Pick<UserEntry, 'userID'>
  BATTLE_EFFECT_CHANGE_HERO_SKIN: ChangeSkinPush
  BATTLE_CREATE_HERO: HeroEntry & { summonSkillId?: number }
  BATTLE_REMOVE_HERO: { heroUid: Uid }

  BATTLE_BRO_RESCUE_START: RescueStartPush
  BATTLE_BRO_RESCUE_FINISH: RescuePush
  BATTLE_BRO_RESCUE_CANCEL: RescuePush
  BATTLE_BRO_REVIVE: { heroUid: Uid; beRescueCount?: number; hp?: number }
  BATTLE_BRO_DIE_TIME: { heroUid: Uid; dieTime: number }
  BATTLE_USER_GAME_OVER: UserOverPush
  /** The player has behaved badly and loses credit. */
  BATTLE_ILLEGAL_BEHAVIOR: object
  BATTLE_ILLEGAL_WARNING: TakeOverWarning
  BATTLE_SETTLEMENT: IBattleSettlement
  startBattleReset: { startTime: number; endTime: number; voiceID: string; battleInfo: BattleSnapshot }

  BATTLE_EVALUATE: EvaluatePush
  BATTLE_EVALUATE_COUNTDOWN: EvaluateCountdownPush
  BATTLE_EVALUATE_CLEAR_COUNTDOWN: { triggerId: Uid; evaluateId?: number }
  BATTLE_RANK_TITLE: { showInfo: { userID: Uid; rankName: string; rankID: number }[] }
  BATTLE_UPDATE_BATTLE_TASK: { userID: Uid; battleTasks: { taskId: number; cnt: number }[] }
  BATTLE_ROUND: BattlegroundRoundPush
  BATTLE_SAFE_ROOM: { safeRooms: number[] }
  BATTLE_HUNTING_ROUND: HuntingPush
  BATTLE_HUNTING_FULL_VIEW: HuntingPush
  BATTLE_HUNTING_UPDATE_ROUND: HuntingPush

  BATTLE_BRO_MINIMAP: MinimapSignal
  BATTLE_BRO_MINIMAP_WARN: MinimapWarnPush
  BATTLE_BRO_MINIMAP_SHOW_HERO: { showUid: Uid; endTime?: number }
  BATTLE_BRO_MINIMAP_UNSHOW_HERO: { showUid: Uid }
  BATTLE_BRO_CHANNEL: ChatPush
  CLEAN_BATTLE_CHAT: object
  BATTLE_BRO_STICKER: { userID: Uid; stickerId: number }
  BATTLE_BRO_BEHAVIOR_LIKE: LikePush
  BATTLE_BRO_OPEN_BEHAVIOR_LIKE: { userID: Uid; likeType?: BattleLikeType }
  BATTLE_BRO_CLIENT_HANDLE: { oper: string; userID: Uid }
  BATTLE_BRO_USER_PING: PingRecord
  BATTLE_UPDATE_AUDIENCE_NUM: { audienceNum: number }
  MSG_VOICE_STATUS_CHANGE: VoiceChangePush
  MSG_VOICE_SHIELDLIST_CHANGE: VoiceChangePush

  BATTLE_SKILL_HINT: { id: number }
  BATTLE_NEW_PLAYER_RULE_HINT: RuleHintPush
  BATTLE_NEW_PLAYER_SPEC_RULE: { id: number | string }
  BATTLE_NEW_PLAYER_SPEC_VOICE_RULE: { id: number }
  BATTLE_AI_CHASE: { userID: Uid }
  BATTLE_AI_CANCEL_CHASE: { userID: Uid }
}

export type PushName = keyof BattlePushes
