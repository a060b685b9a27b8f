import { BattleChatMode, BattlePlugPkgName, GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { sample } from '../sample'

const { CofeBoxOpen, BronzeTip, KnowFiveColor, NewPlayerSpecRuleUI, BattleSmallMapGuideUI, BattleGroundUI, HuntingUI } = BattlePlugPkgName

const fiveAgainstOne = { showAudienceOnHurt: 1 }
const usual = { battlePlug: [CofeBoxOpen, BronzeTip], misc: fiveAgainstOne }
const forNovices = { ...usual, battlePlug: [CofeBoxOpen, BronzeTip, KnowFiveColor, NewPlayerSpecRuleUI, BattleSmallMapGuideUI] }
/** For battles without a ghost and three humans, which the full opening pass needs. */
const shortOpening = { beginType: 3 }
// Switches that are on by default are turned off by being named, whatever the value is.
const alone = { singleLoadBar: 1, giveuplogicReconnect: 1, joinChannel: 0, showEvaluate: 0 }
const withoutResults = { ...alone, showSettlement: 0 }
/** For battles that change neither the player's stars nor the number of his titles. */
const uncounted = { showStarChange: 0, showSettlementBattleTitle: 0 }
const tutorial = {
  battlePlug: [CofeBoxOpen],
  misc: { ...withoutResults, guideClientBattle: 1, virtualPomelo: 1, needGuideSys: 1, showRemainUI: 0, showDropBtn: 0, beginType: 2 },
}
/** Names no package, so that no line with goals is shown. */
const noGoals = { resName: 'none' }
const withoutElements = {
  ...shortOpening,
  iconShowType: 1,
  showSelfCamp: 1,
  showIconFive: 0,
  showGhostNear: 0,
  hideKeySlot: 1,
  showStarChange: 0,
  showSettlementFourceView: 0,
}

const instances = [
  { mode: GameModeID.free, type: TypeDefine.BATTLE_TYPE_GUIDEHUMAN, ...tutorial },
  { mode: GameModeID.free, type: TypeDefine.BATTLE_TYPE_GUIDEGHOST, ...tutorial },
  { mode: GameModeID.free, type: TypeDefine.BATTLE_TYPE_NOVICEHUMAN, ...forNovices },
  { mode: GameModeID.free, type: TypeDefine.BATTLE_TYPE_NOVICEGHOST, ...forNovices },
  { mode: GameModeID.free, type: TypeDefine.BATTLE_TYPE_NORMAL, ...usual, battlePlug: [...usual.battlePlug, KnowFiveColor] },
  {
    mode: GameModeID.free,
    type: TypeDefine.BATTLE_TYPE_ATGUIDE,
    // No goals of a match beside those of the trial.
    battlePlug: [CofeBoxOpen],
    misc: { ...withoutResults, ...shortOpening, needGuideSys: 1, showRemainUI: 0, taskFuiResData: noGoals },
  },
  {
    mode: GameModeID.free,
    type: TypeDefine.BATTLE_TYPE_TRY_TO_PLAY,
    ...usual,
    // Its scores lead back to the screen where the try-out began. Further results would lie over that screen.
    misc: { ...alone, ...fiveAgainstOne, ...uncounted, showSettlementUI: 0 },
  },
  { mode: GameModeID.match5v1, type: TypeDefine.BATTLE_TYPE_NORMAL, ...usual },
  { mode: GameModeID.customRoom, type: TypeDefine.BATTLE_TYPE_NORMAL, ...usual, misc: { ...fiveAgainstOne, ...uncounted } },
  {
    mode: GameModeID.battleground,
    type: TypeDefine.BATTLE_TYPE_BATTLE_GROUND,
    battlePlug: [BattleGroundUI],
    misc: {
      ...withoutElements,
      chatMode: BattleChatMode.BATTLEGROUND,
      noticeResName: 'BattleNoticeItemEx',
      helpMcVisibleType: 1,
      inFloorViewVisibleType: 1,
      infloorMapPointShow: 1,
      showHpChangeUI: 1,
      taskFuiResData: { bundle: BattleGroundUI, resName: 'BattleGroundTaskUI' },
      warnFuiResData: { bundle: BattleGroundUI, resName: 'BattleGroundWarnUI' },
    },
  },
  {
    mode: GameModeID.hunting,
    type: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING,
    battlePlug: [HuntingUI],
    misc: {
      ...withoutElements,
      chatMode: BattleChatMode.HUNTING,
      OutWhoUIType: 2,
      canRescure: 0,
      helpMcVisibleType: 2,
      showUIbyRoleType: RoleType.ALL,
      taskFuiResData: noGoals,
      changeSkinStatusId: 1111,
      shootOutList: [10, 9],
    },
  },
]

export default sample(
  'instance',
  instances.map((row) => ({ ...row, id: 100 * row.mode + row.type })),
  { mode: (row) => [row.mode] },
)
