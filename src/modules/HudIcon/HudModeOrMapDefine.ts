import { ActivityId, GameModeID, SelectModeID } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'

export enum openStatus {
  NO_OPEN = 1,
  DOING,
  ENDING,
}

/** Items of the icon's package. Each has an animated version with "Ani" appended to its name. */
export enum ModeOrMapResName {
  Training = 'Training',
  Battleground = 'Battleground',
  PalaceMap = 'PalaceMap',
  Custom = 'Custom',
  FactoryMap = 'FactoryMap',
  Match5v1 = 'Match5v1',
}

/** All but the status is only there while `status` is `DOING`. */
export interface ModeOrMap {
  status: openStatus
  tipStr?: string
  resName?: ModeOrMapResName
  /** Opens the window where the map's reward can be claimed. */
  rule?: { notifyName: string; notifyParam: object }
}

interface Stars {
  startMaxStar?: number
  endMaxStar?: number
}

function byStars(stars: Stars | null | undefined, tipStr: string | undefined, resName: ModeOrMapResName): ModeOrMap {
  const { maxStar } = GlobalValue.userInfo.getModeData(GameModeID.free)
  if (maxStar < (stars?.startMaxStar ?? 0)) return { status: openStatus.NO_OPEN }
  return maxStar < (stars?.endMaxStar ?? 0) ? { status: openStatus.DOING, tipStr: tipStr ?? '', resName } : { status: openStatus.ENDING }
}

function mode(id: SelectModeID, resName: ModeOrMapResName): ModeOrMap {
  const row = SelectModeConfig.inst.getTypeData(id, false)
  return byStars(row?.preCondition, row?.tips, resName)
}

/** A map stays `DOING` until the player has claimed the reward for its opening. */
function map(activity: ActivityId, resName: ModeOrMapResName, rewardTip: string, module: string): ModeOrMap {
  const args = ActivityConfig.inst.getTypeData(activity, false)?.activityRuleArg
  const progress = byStars(args, args?.tips, resName)
  if (progress.status !== openStatus.ENDING || !ActivityMgr.canGetReward(activity)) return progress
  return { status: openStatus.DOING, tipStr: rewardTip, resName, rule: { notifyName: module, notifyParam: { type: 1 } } }
}

/** The modes and maps that are unlocked by the player's best grade in the free mode. */
export class HudModeOrMapDefine {
  /** In the order in which they open. */
  static readonly funNames = ['training', 'battleground', 'palaceMap', 'customRoom', 'factoryMap', 'match5v1Map'] as const

  static training = () => mode(SelectModeID.placeGameHuman, ModeOrMapResName.Training)
  static battleground = () => mode(SelectModeID.battlegroundHuman, ModeOrMapResName.Battleground)
  static palaceMap = () => map(ActivityId.PalaceMap, ModeOrMapResName.PalaceMap, '地宫地图开启奖励未领取', UIDefine.Activity35)
  static customRoom = () => mode(SelectModeID.custom, ModeOrMapResName.Custom)
  static factoryMap = () => map(ActivityId.FactoryMap, ModeOrMapResName.FactoryMap, '未领取工厂地图开启奖励', UIDefine.Activity11)
  static match5v1Map = () => mode(SelectModeID.match5v1, ModeOrMapResName.Match5v1)

  static modeOrMapEnd(): boolean {
    return HudModeOrMapDefine.all().every(({ status }) => status === openStatus.ENDING)
  }

  /** The first that is `DOING`. */
  static getModeOrMapData(): ModeOrMap | undefined {
    return HudModeOrMapDefine.all().find(({ status }) => status === openStatus.DOING)
  }

  private static all(): ModeOrMap[] {
    return HudModeOrMapDefine.funNames.map((name) => HudModeOrMapDefine[name]())
  }
}
