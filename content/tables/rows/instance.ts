import { BattleChatMode, BattlePlugPkgName } from '#common/define/enums/battle'
import { GameModeID } from '#common/define/enums/rooms'
import { TypeDefine } from '#common/define/TypeDefine'
import { sample } from '../sample'

const { CofeBoxOpen, BronzeTip, KnowFiveColor, NewPlayerSpecRuleUI, BattleGroundUI, HuntingUI } = BattlePlugPkgName

const usual = { battlePlug: [CofeBoxOpen, BronzeTip] }
const forNovices = { battlePlug: [CofeBoxOpen, KnowFiveColor, NewPlayerSpecRuleUI] }
// A switch that is on by default is turned off by naming it, whatever its value.
const alone = { singleLoadBar: 1, giveuplogicReconnect: 1, joinChannel: 0, showSettlement: 0, showEvaluate: 0 }
const tutorial = { battlePlug: [CofeBoxOpen], misc: { ...alone, guideClientBattle: 1, virtualPomelo: 1, needGuideSys: 1, showRemainUI: 0 } }
const withoutElements = { showSelfCamp: 1, showIconFive: 0, showGhostNear: 0, hideKeySlot: 1, showStarChange: 0, showSettlementFourceView: 0 }

const instances = [
  { mode: GameModeID.free, type: TypeDefine.BATTLE_TYPE_GUIDEHUMAN, ...tutorial },
  { mode: GameModeID.free, type: TypeDefine.BATTLE_TYPE_GUIDEGHOST, ...tutorial },
  { mode: GameModeID.free, type: TypeDefine.BATTLE_TYPE_NOVICEHUMAN, ...forNovices },
  { mode: GameModeID.free, type: TypeDefine.BATTLE_TYPE_NOVICEGHOST, ...forNovices },
  { mode: GameModeID.free, type: TypeDefine.BATTLE_TYPE_NORMAL, battlePlug: [...usual.battlePlug, KnowFiveColor] },
  { mode: GameModeID.free, type: TypeDefine.BATTLE_TYPE_ATGUIDE, ...usual, misc: alone },
  { mode: GameModeID.free, type: TypeDefine.BATTLE_TYPE_TRY_TO_PLAY, ...usual, misc: alone },
  { mode: GameModeID.match5v1, type: TypeDefine.BATTLE_TYPE_NORMAL, ...usual },
  { mode: GameModeID.customRoom, type: TypeDefine.BATTLE_TYPE_NORMAL, ...usual, misc: { showStarChange: 0 } },
  {
    mode: GameModeID.battleground,
    type: TypeDefine.BATTLE_TYPE_BATTLE_GROUND,
    battlePlug: [BattleGroundUI],
    misc: { ...withoutElements, chatMode: BattleChatMode.BATTLEGROUND, helpMcVisibleType: 1, inFloorViewVisibleType: 1 },
  },
  {
    mode: GameModeID.hunting,
    type: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING,
    battlePlug: [HuntingUI],
    misc: { ...withoutElements, chatMode: BattleChatMode.HUNTING, OutWhoUIType: 2, canRescure: 0, helpMcVisibleType: 2 },
  },
]

export default sample(
  'instance',
  instances.map((row) => ({ ...row, id: 100 * row.mode + row.type })),
  { mode: (row) => [row.mode] },
)
