/*
 * Assigns sound ids to clips and says how each clip plays. The records map a clip's name to the
 * ids that share it, grouped by the way of playing: looped, once, at the settlement, in battles,
 * or softer with distance. rows flattens each record into table rows, and the last step marks
 * those whose clip is in preloaded. An id belongs under one clip, since a second place would yield
 * a second row with the same id.
 */
import { SoundEnum as S } from '#common/define/SoundEnum'
import { Sound } from '../battle/sounds'
import { sample } from '../sample'

const BATTLE_MUSIC = 2
/** Ids that code uses. */
const ALTAR = { curse: 1021, blessing: 1022, voices: [1023, 1024, 1025, 1026, 1027, 1028] }
const FOG = [1123, 1124]
/**
 * Near and far beats become separate looped clips below, racing and pounding.
 */
const HEARTBEATS = { near: [1161, 1162], far: [1163, 1164] }
const LAUGH = 3005
/**
 * Stands in the once record, so unlike the battle music it does not loop.
 */
const STORY_MUSIC = 125
/** A card with a rule opens. */
const RULE = 1134
/** What skins say. Rows of the skin table name these ids. */
export const humanLines = [3001, 3002]
/**
 * The whole list goes under one clip, so a new id here gets its row by itself. humanLines is split
 * by index between greeting and cheer, and a third id there would get no row until it is listed
 * under a clip.
 */
export const ghostLines = [3011]

/** Rows that share a clip share its player too, so each clip is played in one way only. */
const loops: Record<string, number[]> = {
  town: [S.Lobby_BGM],
  waiting: [S.Matching, S.Gym_BGM],
  night: [BATTLE_MUSIC, S.Zhui_Zhu],
  heartbeat: [S.HuanManXinTiao, S.Lingdan],
}

/**
 * The clip gong also stands in battleOnce. That works because the two records pass through rows
 * separately and both play once; merging them with a spread would drop the ids of one.
 */
const once: Record<string, number[]> = {
  /** Gusts; the map's row says how long it is quiet between them. */
  wind: [S.Scene_Wind, S.Scene_Ghost],
  click: [S.buttonSound, S.ItemEquip, S.ItemTakeOff, S.RemainTime, S.Score_Seal, S.DiaoLuoDaoJu, S.DiaoLuoYaoshi, S.xunlianattack],
  toast: [S.SELECT_MODE, S.ACTIVITY_NEW_REWARD, S.REFRESH_TASK, S.ENTRY_CLEAR, S.MapSignalTip, S.LikeEffect, S.CofeBoxIcon, S.CompletionValue_start, RULE],
  open: [
    S.NEW_MAP_POPUP,
    S.TRIAL_HUMAN,
    S.TRIAL_GHOST,
    S.DOLL_OPEN,
    S.VIP_LEVEL_UP,
    S.TREASURE_BOOK,
    S.TRAINING_OPEN,
    S.BATTLEGROUND_OPEN,
    S.CUSTOM_OPEN,
    S.MODEL_OPEN2,
    S.Game_Goal,
    S.Game_Start,
    S.JianShiShow,
    S.CofeBoxShow,
    S.wuxingskill,
  ],
  door: [
    S.STOCK_OPEN,
    S.STOCK_CLOSE,
    S.DOOR_OPEN,
    S.DOOR_CLOSE,
    S.CofeBoxOpen,
    S.CofeBoxClose,
    S.KaiDaoJuXiang,
    S.KaiYaoShiXiang,
    S.KaiXuanGuan,
    S.KaiXuanGuan_1Ci,
    S.KaiXuanGuan_3Ci,
  ],
  pickUp: [
    S.ACTIVITY_POINTS,
    S.Exp_Use,
    S.Exp_Up,
    S.Score_Up,
    S.Rank_Exp_Up,
    S.TITLE_EXP_ADD,
    S.ShiQuDaoJu,
    S.ShiQuYaoShi,
    S.xunlianguangold,
    S.xunlianguanjinyantiao,
  ],
  reward: [
    S.Item_Got,
    S.Box_Reward,
    S.Item_Hecheng,
    S.ITEM_HE_CHENG,
    S.Matching_Suc,
    S.Rank_Protect,
    S.CompletionValue_end,
    S.xunlianjiuren,
    S.xunlianguanjiesuan,
  ],
  levelUp: [
    S.ACTIVITY_LEVEL_UP,
    S.DOLL_STREAK,
    S.Item_Up,
    S.Role_LvUp,
    S.ROLE_LEVEL_UP,
    S.Character_Got,
    S.Rank_Up,
    S.rankUp,
    S.TITLE_UP,
    S.DEGREE_UP,
    S.PASS_CHECK_ADV,
    S.GROW_UNLOCK,
    S.COPY_LEVEL,
  ],
  step: [S.xunlianshouji, S.xunliandaodi],
  warning: [S.XiaoDiTuJingGao, S.XiaoDiTuJingGao1, S.MapSignalWarn, S.ManDown, S.Knockout, S.nightSound, S.Menjinfu, S.shenpanzheskill, S.xunliancaijue],
  greeting: [humanLines[0], S.Player_1, S.Player_2, S.Player_3, S.Player_4, S.Player_5, S.xunlianguanyiliaobao],
  cheer: [humanLines[1], S.Player_Metal, S.Player_Wood, S.Player_Water, S.Player_Fire, S.Player_Earth, S.xunlianguanendxuanguan],
  moan: ghostLines,
  gong: [S.xunlianguanover],
  Guide25: [STORY_MUSIC],
}

/** Sounds that play to their end on the settlement screen. */
const endings: Record<string, number[]> = {
  win: [S.Five_Win, S.Judge_Win, S.Game_Over_Human],
  lose: [S.Five_Fail, S.Judge_Fail, S.Game_Over, S.Game_Over_Ghost],
}

/** Sounds of battles only. */
const battleLoops: Record<string, number[]> = {
  walking: [S.ZhengChangzou],
  running: [S.PaoBuzou],
  boards: [Sound.boards],
  boardsRun: [Sound.boardsRun],
  rustling: [Sound.grass, Sound.crawl],
  wading: [Sound.wade],
  rushing: [Sound.rush],
  racing: HEARTBEATS.near,
  pounding: HEARTBEATS.far,
}

/**
 * A clip added here or to battleLoops is preloaded without further work, as the set below takes
 * the keys of both.
 */
const battleOnce: Record<string, number[]> = {
  whoosh: [Sound.dash, Sound.throw, Sound.swing, Sound.vanish],
  rustle: [S.ZouCaocong],
  thud: [Sound.hit, Sound.fall, Sound.switch],
  bang: [Sound.bang],
  shimmer: [Sound.flash, Sound.heal, Sound.shield, Sound.use, ALTAR.blessing],
  swell: [Sound.gather, Sound.haunt, ...FOG],
  gong: [Sound.seal, Sound.kill, ALTAR.curse],
  creak: [Sound.bridge, Sound.crank],
  squeak: [Sound.rat],
  croak: [Sound.frog],
  laugh: [LAUGH, ...ALTAR.voices],
}

/** What every battle plays is loaded before it, because an effect that comes late stays silent. */
const preloaded = new Set([
  ...['open', 'door', 'pickUp', 'toast', 'warning', 'greeting', 'cheer', 'pond', 'drone', 'chime'],
  ...[battleLoops, battleOnce].flatMap(Object.keys),
])

/** Sounds that get softer with the distance. */
const placed = [...rows({ pond: [Sound.pond], drone: [Sound.escape] }, 0), ...rows({ chime: [Sound.chime] }, 1)].map((row) => ({ ...row, soundRange: 450 }))

/**
 * Makes one row for each id and turns the id into a string: { gong: [7, 8] } becomes two rows with
 * the url gong and the ids "7" and "8". It must stay a function declaration, because placed calls
 * it above this point and relies on hoisting.
 */
function rows(clips: Record<string, number[]>, loopNum: number, misc?: object) {
  return Object.entries(clips).flatMap(([url, ids]) => ids.map((id) => ({ id: String(id), url, loopNum, misc })))
}

/**
 * loops and battleLoops are merged before the call, so they must not share a clip name, or the ids
 * of the first would be lost. Rain has a record of its own because its loopNum is -2.
 */
const all = [
  ...rows({ ...loops, ...battleLoops }, 0),
  ...rows({ rain: [S.Raining] }, -2),
  ...rows(once, 1),
  ...rows(endings, 1, { isSettlementRemainPlay: 1 }),
  ...rows(battleOnce, 1),
  ...placed,
]

/**
 * The test is by clip and not by id, so the gong of the once record is preloaded along with that
 * of the battles.
 */
export default sample(
  'music',
  all.map((row) => (preloaded.has(row.url) ? { ...row, preLoadData: { comm: 1 } } : row)),
)
