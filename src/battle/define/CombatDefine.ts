import { MyResBool } from '#common/MyBoolean'

/** The battle's constants and its few switches. */
export class CombatDefine {
  // --- contacts: when they are reported, and with what

  static readonly TYPE_COLLIDE = 'collide'
  static readonly TYPE_REMAIN = 'remain'
  static readonly TYPE_LEAVE = 'leave'
  static readonly EVENT_USER_BOX_POINT = 1
  static readonly EVENT_USER_DOOR_POINT = 2
  static readonly EVENT_USER_ITEM_POINT = 3
  static readonly EVENT_USER_USER_POINT = 4
  static readonly EVENT_USER_EFFECT_POINT = 5
  static readonly EVENT_USER_DANGER_WARNING = 6
  static readonly EVENT_USER_SCENE_ITEM = 8
  static readonly EVENT_USER_RESCUE_PROMPT = 9
  /** Types of contact circles: a human's sense of danger, and the reach of a scene element. */
  static readonly COLLISION_USER_DANGER_WARNING = 23
  static readonly COLLISION_SCENE_ITEM = 24

  // --- reasons in flags that several parts of the code set

  static readonly UNVISIBLE_TYPE_VIEW = 'UNVISIBLE_TYPE_VIEW'
  static readonly UNVISIBLE_TYPE_GRASS = 'UNVISIBLE_TYPE_GRASS'
  static readonly UNVISIBLE_TYPE_WATERS = 'UNVISIBLE_TYPE_WATERS'
  static readonly UNVISIBLE_TYPE_PARCLOSES = 'UNVISIBLE_TYPE_PARCLOSES'
  static readonly UNVISIBLE_TYPE_SCRIPT = 'UNVISIBLE_TYPE_SCRIPT'
  static readonly UNVISIBLE_TYPE_GUIDE = 'UNVISIBLE_TYPE_GUIDE'
  static readonly ALPHA_TYPE_GUIDE = 'ALPHA_TYPE_GUIDE'
  static readonly ALPHA_TYPE_PARCLOSES = 'ALPHA_TYPE_PARCLOSES'
  static readonly ALPHA_TYPE_NO_HARM = 'ALPHA_TYPE_NO_HARM'
  static readonly VIEW_SCOPE_TYPE_BY_USERATTR = 'VIEW_SCOPE_TYPE_BY_USERATTR'
  static readonly VIEW_SCOPE_TYPE_BY_SCRIPT = 'VIEW_SCOPE_TYPE_BY_SCRIPT'
  static readonly SCENE_SHOW_BY_STATUS = 'SCENE_SHOW_BY_STATUS'
  static readonly SCENE_SHOW_BY_STATUS_PAIR = 'SCENE_SHOW_BY_STATUS_PAIR'
  static readonly SCENE_SHOW_BY_SERVER = 'SCENE_SHOW_BY_SERVER'
  static readonly SCENE_SHOW_BY_SCRIPT_2001 = 'SCENE_SHOW_BY_SCRIPT_2001'
  static readonly MINMAP_SHOW_BY_STATUS = 'MINMAP_SHOW_BY_STATUS'
  static readonly MINMAP_SHOW_BY_STATUS_PAIR = 'MINMAP_SHOW_BY_STATUS_PAIR'
  static readonly MINMAP_SHOW_BY_HUNTING_MODE = 'MINMAP_SHOW_BY_HUNTING_MODE'
  static readonly MINMAP_SHOW_BY_SEARCH = 'MINMAP_SHOW_BY_SEARCH'
  static readonly FORBID_ANGLE_BY_OPENBOX = 'FORBID_ANGLE_BY_OPENBOX'
  static readonly SKILL_FORBID_BY_GUIDE = 'SKILL_FORBID_BY_GUIDE'
  static readonly FORBID_MOVE_STATUS = 'FORBID_MOVE_STATUS'

  // --- the five elements, by number; 0 is none

  static readonly FIVE_NAME: readonly string[] = ['', '金', '木', '水', '火', '土']
  static readonly FIVE_COLOR_NAME: readonly string[] = ['', '黄', '绿', '蓝', '红', '紫']
  static readonly FIVE_COLOR: readonly string[] = ['#FFFFFF', '#FFD200', '#2BFFA3', '#2BA3FF', '#FF0000', '#BE71FF']

  // --- bags, seals, taps

  static readonly BAG_TYPE_ITEM = 'item'
  static readonly BAG_TYPE_KEY = 'key'
  static readonly BLOCK_TYPE_ITEM = 'item'
  static readonly BLOCK_TYPE_SKILL = 'skill'
  static readonly BOX_ON_CLICK = 'BOX_ON_CLICK'
  static readonly ITEM_ON_CLICK = 'ITEM_ON_CLICK'

  // --- rules

  static readonly MAX_RESUE_COUNT = 2
  /** ms */
  static readonly OPEN_BOX_RESCUE_DELAY_TIME = 1000
  /** ms for which a sent cast blocks the next one. */
  static readonly CLIEN_SEND_TIME = 700
  static readonly FIRST_OPEN_COFFER_STATUS = 201001
  static readonly SHOW_OPEN_COFFER_TIP_STAR_RANGE = [0, 1] as const

  // --- layer codes: column `topside` of effects and skins

  static readonly UI_LAYER = 1
  static readonly SKILL_UP_LAYER = 2
  static readonly ITEM_LAYER = 3
  static readonly MAP_UP_LAYER = 4
  static readonly MAP_DOWN_LAYER = 5
  static readonly SKILL_DOWN_LAYER = 6
  static readonly MY_PLAYER_LAYER = 7
  static readonly PLAYER_UP_LAYER = 8
  static readonly MAP_DOWN_LAYER_ZERO = 9

  // --- switches

  static readonly myResBool = new MyResBool(false)
  static readonly roleResBool = new MyResBool(false)
  /** These two are on while the opening pass shows the whole map: doors out of sight, too, are shown open or closed. */
  static SHOW_ALL_MAP_NODE = false
  static SEE_ALL_DOOR = false

  // --- progress bars: what they are for, and their looks

  static readonly BAR_TYPE_OPEN_BOX = 'BAR_TYPE_OPEN_BOX'
  static readonly BAR_TYPE_OPEN_COFFER = 'BAR_TYPE_OPEN_COFFER'
  static readonly BAR_TYPE_PRE_SINGING = 'BAR_TYPE_PRE_SINGING'
  static readonly BAR_TYPE_BACK_SINGING = 'BAR_TYPE_BACK_SINGING'
  static readonly BAR_TYPE_PRE_ITEM = 'BAR_TYPE_PRE_ITEM'
  static readonly BAR_TYPE_DISMANTLE_EFFECT = 'BAR_TYPE_DISMANTLE_EFFECT'
  static readonly BAR_TYPE_TAKE_EFFECT = 'BAR_TYPE_TAKE_EFFECT'
  static readonly BAR_TYPE_SCENE_ELEMENT = 'BAR_TYPE_SCENE_ELEMENT'
  static readonly OPEN_COFFER_PROGRESS_TYPE = 0
  static readonly YILIAO_PROGRESS_TYPE = 2
  static readonly YINSHENYI_PROGRESS_TYPE = 3
  static readonly PUT_PROGRESS_TYPE = 4
  static readonly LINGYU_PROGRESS_TYPE = 5

  // --- rows of the prompt table

  static readonly PROMPT_TYPE_SB_OPEN_SAME_COLOR_BOX = 1
  static readonly PROMPT_TYPE_SB_USE_SUPER_KEY = 2
  static readonly PROMPT_TYPE_BE_SKILL = 3
  static readonly PROMPT_TYPE_OPEN_COFFER = 5
  static readonly PROMPT_TYPE_KE = 7
  static readonly PROMPT_TYPE_SHENG = 8
  static readonly PROMPT_TYPE_OUT = 9
  static readonly PROMPT_TYPE_ARRAY_BLOCK = 10
  static readonly PROMPT_TYPE_JINGJVE = 11
  static readonly PROMPT_TYPE_REVIVE = 12
  static readonly PROMPT_TYPE_GHOST_HIT_STATUS = 13
  static readonly PROMPT_TYPE_HUMMAN_HIT_STATUS = 14
  static readonly PROMPT_TYPE_SUPER_KEY_GENERATED = 15
  static readonly PROMPT_TYPE_SKILL_CLEAR_STATUS_1 = 17
  static readonly PROMPT_TYPE_FIVE_NOTHING = 18
  static readonly PROMPT_TYPE_ITEM_CLEAR_STATUS_1 = 19
  static readonly PROMPT_TYPE_SKILL_ADD_STATUS_1 = 20
  static readonly PROMPT_TYPE_SKILL_ADD_STATUS_2 = 21
  static readonly PROMPT_TYPE_BATTLE_GROUND_OUT_WHO = 33
  static readonly PROMPT_TYPE_MINGWU_OUT_PLAYER = 34
  static readonly PROMPT_TYPE_DAIWEI_SEE_AMY = 35
  static readonly PROMPT_TYPE_ESCAPE_DOOR = 36
  static readonly PROMPT_TYPE_GHOST_KILL_NUM = 37
  static readonly PROMPT_TYPE_CLEAR_STATUS_SCENEELEMENT = 38
  static readonly PROMPT_TYPE_LINGHE_APPEAR = 39

  // --- rows of the effect table that are ours alone: far from all others, so that another table has nothing in their place

  /** Followed by those of the five elements. */
  static readonly EFFECT_HALO = 899_050
  static readonly EFFECT_DOWNED_MARK = 899_056
  /** The ghost sees one of these instead: he can eliminate the human now, or has to wait for the human's turn. */
  static readonly EFFECT_DUE_MARK = 899_064
  static readonly EFFECT_WAITING_MARK = 899_065
  /** The halos of others than the viewer in battles with several teams. */
  static readonly EFFECT_FRIEND_HALO = 899_067
  static readonly EFFECT_ENEMY_HALO = 899_068
  static readonly EFFECT_FOOTPRINT = 899_057

  // --- rows of the effect table

  static readonly EFFECT_OPENING_COFFER_ARROW = 66
  static readonly EFFECT_LEAF = 85
  static readonly EFFECT_ADD_HP = 111
  static readonly EFFECT_HUNTING_EYE = 509
  static readonly EFFECT_BEIJIU_SUCCESS = 516
  static readonly EFFECT_REVIVE_ID = 516
  static readonly EFFECT_BEIJIU = 524
  static readonly YINCHAN_SKIN_START = 601
  static readonly YINCHAN_SKIN_FINISH = 603
  static readonly OPEN_COFFER_SKIN_ON_ROLE = 607
  static readonly OPEN_COFFER_SKIN_ON_ROLE_FINISH = 609
  static readonly OPEN_BOX_SKIN_ON_BOX = 613
  static readonly OPEN_BOX_SKIN_ON_BOX_FINISH = 615
  static readonly OPEN_BOX_SKIN_ON_ROLE = 619
  static readonly OPEN_BOX_SKIN_ON_ROLE_FINISH = 621
  static readonly GANXIE_EFFECT: readonly number[] = [61, 62, 63]

  // --- rows of the effect table by element; 0 is none

  static readonly FIVE_REVIVE_EFFECT_IDS: readonly number[] = [0, 71, 72, 73, 74, 75]
  static readonly FIVE_COLOR_EFFECT_ID_TIME: readonly number[] = [0, 42, 43, 44, 45, 46]
  static readonly FIVE_COLOR_BARE_EFFECT_IDS: readonly number[] = [0, 86, 87, 88, 89, 90]
  static readonly EFFECT_FINALLY_OPEN_COFFER_END_IDS: readonly number[] = [0, 990003, 990006, 990009, 990012, 990015]
  static readonly COFFER_EFFECT_IDS: readonly number[] = [0, 20, 21, 22, 19, 18]

  // --- notifications

  /** The first screen of the results opens over the battle. */
  static readonly EVT_RESULTS_OPEN = 'EVT_RESULTS_OPEN'
  static readonly EVT_I_HURT_ON_FLOOR = 'EVT_HURT_ON_FLOOR'
  static readonly EVT_SOMEONE_HURT_ON_FLOOR = 'EVT_SOMEONE_HURT_ON_FLOOR'
  static readonly EVT_ON_RELIVE = 'EVT_ON_RELIVE'
  static readonly EVT_CHANGE_WATCH_ALIVE = 'EVT_CHANGE_WATCH_ALIVE'
  static readonly EVT_ALIVE_UPDATE = 'EVT_ALIVE_UPDATE'
  static readonly MY_GAME_OVER = 'MY_GAME_OVER'
  static readonly SET_CUR_CONTROL_ROLE = 'SET_CUR_CONTROL_ROLE'
  static readonly ADD_STATUS = 'ADD_STATUS'
  static readonly BATTLE_ATTRIBS_UPDATE = 'BATTLE_ATTRIBS_UPDATE'
  static readonly BATTLE_ITEM_USE_COMPLETE = 'BATTLE_ITEM_USE_COMPLETE'
  static readonly OPEN_COFFER_FINISH = 'OPEN_COFFER_FINISH'
  static readonly COFFER_ALL_OPEN_ANI_COMPLETE = 'COFFER_ALL_OPEN_ANI_COMPLETE'
  static readonly BATTLE_USER_CHANGED_CAMP = 'BATTLE_USER_CHANGED_CAMP'
  static readonly EVT_OPEN_GONG_STATION = 'EVT_OPEN_GONG_STATION'
  static readonly EVT_CLOSE_GONG_STATION = 'EVT_CLOSE_GONG_STATION'
  static readonly EVT_GONG_STATION_ADD_BUFF = 'EVT_GONG_STATION_ADD_BUFF'
  static readonly EVT_GONG_STATION_DEC_BUFF = 'EVT_GONG_STATION_DEC_BUFF'
  static readonly EVT_GONG_STATION_OLD_MAN = 'EVT_GONG_STATION_OLD_MAN'
  static readonly EVT_GONG_STATION_OLD_MAN_ANSWER = 'EVT_GONG_STATION_OLD_MAN_ANSWER'
  static readonly EVT_GONG_STATION_GHOST_BOY = 'EVT_GONG_STATION_GHOST_BOY'
  static readonly EVT_FIND_GHOST_BOY = 'EVT_FIND_GHOST_BOY'
  static readonly FADE_IN_WATCH_TARGET_SWITCH = 'FADE_IN_WATCH_TARGET_SWITCH'
  static readonly FADE_OUT_WATCH_TARGET_SWITCH = 'FADE_OUT_WATCH_TARGET_SWITCH'
  static readonly BATTLE_RANK_TITLE_UPDATE = 'BATTLE_RANK_TITLE_UPDATE'
}

/** A contact began, lasts or ended. */
export type ContactKind = typeof CombatDefine.TYPE_COLLIDE | typeof CombatDefine.TYPE_REMAIN | typeof CombatDefine.TYPE_LEAVE
