import { INTERRUPT_TYPE } from '#common/define/enums/battle'
import { SoundEnum } from '#common/define/SoundEnum'

const SEAT_SOUNDS = [SoundEnum.Player_1, SoundEnum.Player_2, SoundEnum.Player_3, SoundEnum.Player_4, SoundEnum.Player_5]
const ELEMENT_SOUNDS = [SoundEnum.Player_Metal, SoundEnum.Player_Wood, SoundEnum.Player_Water, SoundEnum.Player_Fire, SoundEnum.Player_Earth]

/** Numbers and names that servers, tables and screens agree on. */
export class TypeDefine {
  // --- kinds of battles
  /** The tutorials' own battles run in the client. */
  static readonly BATTLE_TYPE_GUIDEHUMAN = 1
  static readonly BATTLE_TYPE_GUIDEGHOST = 5
  static readonly BATTLE_TYPE_NOVICEHUMAN = 2
  static readonly BATTLE_TYPE_NOVICEGHOST = 4
  /** Also used when a record names no type. */
  static readonly BATTLE_TYPE_NORMAL = 3
  static readonly BATTLE_TYPE_ATGUIDE = 6
  static readonly BATTLE_TYPE_TRY_TO_PLAY = 7
  static readonly BATTLE_TYPE_BATTLE_GROUND = 8
  static readonly BATTLE_TYPE_BATTLE_HUNTING = 9

  // --- steps of the human tutorial
  /** Id of the tutorial's first battle. */
  static readonly GuideStartBattleId = 50
  /** From here on the player is out of its first part. */
  static readonly GuideEndFirst = 700
  /** From here on the player isn't new any more. */
  static readonly GuideEnd = 1250
  /** The skin of the ghost in the tutorial. */
  static readonly GUIDE_GHOST_ID = 30801
  /** This many units of a role's speed in the table are one scene unit. */
  static readonly TABLE_UNITS = 2.53
  static readonly FIRST_LOAD_PROMPT = '首次加载时间稍长，请耐心等待'
  static readonly REMAME = '加载中...'
  static readonly TEST: boolean = false

  // --- buttons of alerts; screens use `AlertBtnType`, which has the same values
  static readonly SURE_BTN = 1
  static readonly CANCLE_BTN = 2
  /** How a tip of the server is shown: as an alert or as a toast. */
  static readonly TIP_CONFIRM_TYPE_SURE = 1
  static readonly TIP_CONFIRM_TYPE_BLACK = 2

  // --- what lists of roles are filtered by
  static readonly USE_TYPE_UNUSE = 0
  static readonly USE_TYPE_CAN_USE = 1
  static readonly USE_TYPE_ALL = 2
  static readonly USE_TYPE_HAS_ROLE = 3

  // --- lists of friends: those who are followed, fans, both
  static readonly FRIEND_TYPE_FRIEND = 1
  static readonly FRIEND_TYPE_FUNS = 2
  static readonly FRIEND_TYPE_ALL = 3

  // --- `skillType` and `skillSubType` of the skill table
  static readonly SKILL_TYPE_ACTIVE = 1
  static readonly SKILL_TYPE_DEACTIVE = 2
  static readonly SKILL_TYPE_ATTACK = 3
  static readonly SKILL_TYPE_KILL = 4
  static readonly SKILL_TYPE_MORE = 5
  /** Has stages, each a skill of its own. */
  static readonly SKILL_SUB_TYPE_MORE = 4
  /** What players do themselves, and so interrupt themselves with. */
  static readonly SELF_INTERRUPT_TYPES: readonly INTERRUPT_TYPE[] = [
    INTERRUPT_TYPE.CAST_SKILL,
    INTERRUPT_TYPE.MOVE,
    INTERRUPT_TYPE.USE_ITEM,
    INTERRUPT_TYPE.INITIATIVE,
    INTERRUPT_TYPE.HANDLE,
    INTERRUPT_TYPE.MOVE_ITEM,
  ]

  // --- text colours of item qualities
  static readonly QUALITY_WHITE = '#FFFFFF'
  static readonly QUALITY_GREEN = '#8CFF79'
  static readonly QUALITY_BLUE = '#00D2FF'
  static readonly QUALITY_PURPLE = '#DE00FF'
  static readonly QUALITY_ORANGE = '#FFB50C'

  // --- assets
  /** A skeleton's data and its textures are told apart by these endings. */
  static readonly DB_SKE = '_ske'
  static readonly DB_TEX = '_tex'
  /** Skeletons that are kept without users. */
  static readonly DB_MAX = 10
  /** Bundles that are loaded by whole folders. */
  static readonly folderMode: readonly string[] = ['db', 'shopIcon']
  static readonly MAIN_ROLE_URL = 'mainRole'
  /** Ending of skeletons in the binary format. */
  static readonly dbp = 'dbbin'
  static readonly WANG_PO_URL = 'wangPo'
  static readonly GHOST_BOY_URL = 'ghostBoy'

  /** Emitted by a window's display container, with the window. */
  static readonly WINDOW_DISPOSED = 'WINDOW_DISPOSED'

  // --- endings of keys under which players' choices are stored
  static readonly soundBg = 'soundBg'
  static readonly soundNow = 'soundNow'
  static readonly UPDATE_COST_HINT_TIME = 'update_cost_hint_time'

  /** The lobby has been on the screen in this run. */
  static logicSucAndOpenHud = false

  /** What is called out for a player of seat 1 to 5. */
  static getSoundIdByPos(seat: number): SoundEnum {
    return SEAT_SOUNDS[seat - 1] ?? SoundEnum.Player_1
  }

  /** What is called out for a player of an element, see `FiveElement`. */
  static getSoundIdByEle(element: number): SoundEnum {
    return ELEMENT_SOUNDS[element - 1] ?? SoundEnum.Player_Metal
  }
}
