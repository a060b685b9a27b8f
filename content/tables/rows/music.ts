import { SoundEnum as S } from '#common/define/SoundEnum'
import { sample } from '../sample'

const BATTLE_MUSIC = 2
/** What skins say: rows of the skin table name them. */
export const humanLines = [3001, 3002]
export const ghostLines = [3011]

/** Rows that share a clip share its player too, so each clip is played in one way only. */
const loops: Record<string, number[]> = {
  town: [S.Lobby_BGM],
  waiting: [S.Matching, S.Gym_BGM],
  night: [BATTLE_MUSIC, S.Zhui_Zhu],
  wind: [S.Scene_Wind, S.Scene_Ghost, S.Lingdan],
  heartbeat: [S.HuanManXinTiao],
}

const once: Record<string, number[]> = {
  click: [S.buttonSound, S.ItemEquip, S.ItemTakeOff, S.SELECT_MODE, S.RemainTime, S.Score_Seal, S.DiaoLuoDaoJu, S.DiaoLuoYaoshi, S.xunlianattack],
  toast: [S.ACTIVITY_NEW_REWARD, S.REFRESH_TASK, S.ENTRY_CLEAR, S.MapSignalTip, S.LikeEffect, S.CofeBoxIcon, S.CompletionValue_start],
  open: [S.TRAINING_OPEN, S.BATTLEGROUND_OPEN, S.CUSTOM_OPEN, S.MODEL_OPEN2, S.Game_Goal, S.Game_Start, S.JianShiShow, S.CofeBoxShow, S.wuxingskill],
  door: [S.DOOR_OPEN, S.DOOR_CLOSE, S.CofeBoxOpen, S.CofeBoxClose, S.KaiDaoJuXiang, S.KaiYaoShiXiang, S.KaiXuanGuan, S.KaiXuanGuan_1Ci, S.KaiXuanGuan_3Ci],
  pickUp: [S.Exp_Use, S.Exp_Up, S.Score_Up, S.Rank_Exp_Up, S.TITLE_EXP_ADD, S.ShiQuDaoJu, S.ShiQuYaoShi, S.xunlianguangold, S.xunlianguanjinyantiao],
  reward: [S.Item_Got, S.Box_Reward, S.Item_Hecheng, S.ITEM_HE_CHENG, S.Matching_Suc, S.Rank_Protect, S.CompletionValue_end, S.xunlianjiuren],
  levelUp: [S.Item_Up, S.Role_LvUp, S.ROLE_LEVEL_UP, S.Character_Got, S.Rank_Up, S.rankUp, S.TITLE_UP, S.DEGREE_UP, S.PASS_CHECK_ADV, S.GROW_UNLOCK],
  step: [S.ZouCaocong, S.ZhengChangzou, S.PaoBuzou, S.xunlianshouji, S.xunliandaodi],
  warning: [S.XiaoDiTuJingGao, S.XiaoDiTuJingGao1, S.MapSignalWarn, S.ManDown, S.Knockout, S.nightSound, S.Menjinfu, S.shenpanzheskill, S.xunliancaijue],
  greeting: [humanLines[0], S.Player_1, S.Player_2, S.Player_3, S.Player_4, S.Player_5, S.xunlianguanyiliaobao],
  cheer: [humanLines[1], S.Player_Metal, S.Player_Wood, S.Player_Water, S.Player_Fire, S.Player_Earth, S.xunlianguanendxuanguan],
  moan: ghostLines,
}

/** They are heard to their end on the settlement screen. */
const endings: Record<string, number[]> = {
  win: [S.Five_Win, S.Judge_Win, S.Game_Over_Human, S.xunlianguanjiesuan],
  lose: [S.Five_Fail, S.Judge_Fail, S.Game_Over, S.Game_Over_Ghost, S.xunlianguanover],
}

function rows(clips: Record<string, number[]>, loopNum: number, misc?: object) {
  return Object.entries(clips).flatMap(([url, ids]) => ids.map((id) => ({ id: String(id), url, loopNum, misc })))
}

export default sample('music', [...rows(loops, 0), ...rows({ rain: [S.Raining] }, -2), ...rows(once, 1), ...rows(endings, 1, { isSettlementRemainPlay: 1 })])
