/** How far the battle module is; 0 before it prepares. */
export enum BattleStatus {
  PREPARING = 1,
  STARTED,
}

/** UI packages in bundle "battlePlug" that only some battles load. */
export enum BattlePlugPkgName {
  BattleGroundUI = 'BattleGroundUI',
  BattleSmallMapGuideUI = 'BattleSmallMapGuideUI',
  BronzeTip = 'BronzeTip',
  CofeBoxOpen = 'CofeBoxOpen',
  HuntingUI = 'HuntingUI',
  KnowFiveColor = 'KnowFiveColor',
  NewPlayerSpecRuleUI = 'NewPlayerSpecRuleUI',
  guanCaiUI = 'guanCaiUI',
}

/** What a tap on a bag slot does; pages of the slot's controller. */
export enum BattleBagItemOperationMode {
  NONE = -1,
  USE = 0,
  EXCHANGE,
  TRANSFORM,
  DROP,
}

/** What a hit was; the server also sends -1 for a miss and 1 for an ordinary hit. */
export enum DamageType {
  /** Fog, or a hit that cost nothing. */
  DenseFog = 2,
  OXYGEN_DEFICIT = 3,
}

/** `statusType` of the status table. */
export enum CSV_STATUS_TYPE {
  STATUS_TYPE_ATTACK_BUFF = 1,
}

/** What can interrupt a skill, an item or a handling; column `interruptTypes` of their tables. */
export enum INTERRUPT_TYPE {
  INITIATIVE = 1,
  MOVE = 2,
  USE_ITEM = 3,
  HANDLE = 4,
  MOVE_ITEM = 5,
  CAST_SKILL = 9,
}

/** Why an effect goes. */
export enum EFFECT_DISAPPEAR_TYPE {
  /** The trap was set off: it breaks instead of fading. */
  CONDITION_DISAPPEAR = 1,
}

/** `spaceType` of a created effect: a partition bars the way. */
export enum SPACE_TYPE {
  PARCLOSE = 1,
}

export enum WEATHER {
  rain = 1,
}

/** The path a role walks on. */
export enum MovePathType {
  /** Follows what the server says. */
  SYNC_PATH = 1,
  TARGET_PATH,
  CORNER_PATH,
  GUIDE_PATH,
}

/** Messages that the server passes on to the other players without a request of their own. */
export enum clientCommHandleOperEnums {
  speak = 'speak',
}

/** What an offering at the altar brings. */
export enum PrayEventId {
  addBuff = 1,
  decBuff,
  ghostMan,
  ghostBoy,
}

/** Candle light of the altar. */
export enum GongStationLight {
  none,
  green,
  red,
}

// --- minimap --------------------------------------------------------------------------------------

/** Whether a minimap only shows or lets the player choose a place. */
export enum MapType {
  SMALL = 1,
  SELECT_POS,
}

/** The map that a point is shown on. */
export enum MapUseType {
  SMALL = 1,
  RIGHT_MAP,
  MAGNIFIER,
}

/** Why the map window opens; pages of its controller "type". */
export enum OpenMapType {
  /** Signals. */
  BLUE,
  RED,
  /** Choosing where a teleport leads. */
  DELIVER,
  DEBUG_SEND,
  /** Only its marks take touches. */
  TAG_CLICK,
}

// --- chat -----------------------------------------------------------------------------------------

export enum BattleChatMode {
  DEFAULT,
  BATTLEGROUND,
  HUNTING,
}

export enum BattleChatChannel {
  System,
  Camp,
  Entire,
  Audience,
  Sticker,
  SprayPaint,
  Record,
}

/** What a line that flies over the battle announces. */
export enum BattleBarrageType {
  /** A chat line. */
  BARRAGE,
  OPEN_HALLWAY,
  AUDIENCE_TV_RECOMMEND,
  KNOW_HALLWAY,
}

/** Groups of ready-made lines: by channel, mode (hundreds) and the player's state. */
export enum QuickBarrageType {
  CAMP_HUMAN = 1,
  CAMP_HUMAN_FALLDOWN = 2,
  CAMP_HUMAN_DEAD = 3,
  CAMP_GHOST_TRANSFORM = 4,
  ENTIRE_HUMAN = 5,
  ENTIRE_HUMAN_FALLDOWN = 6,
  ENTIRE_HUMAN_DEAD = 7,
  ENTIRE_GHOST = 8,
  BATTLEGROUND_CAMP = 101,
  BATTLEGROUND_CAMP_FALLDOWN = 102,
  BATTLEGROUND_CAMP_DEAD = 103,
  BATTLEGROUND_ENTIRE = 104,
  BATTLEGROUND_ENTIRE_FALLDOWN = 105,
  BATTLEGROUND_ENTIRE_DEAD = 106,
  HUNTING_CAMP_HUMAN = 201,
  HUNTING_CAMP_GHOST = 202,
  HUNTING_ENTIRE_HUMAN = 203,
  HUNTING_ENTIRE_GHOST = 204,
}

/** Likes between players of a battle. Their widgets have a page for each, and three more for VIPs. */
export enum BattleLikeType {
  LIKE = 1,
  THANKS,
  REPLY_LIKE,
}
