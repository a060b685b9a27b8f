/** Which widgets a battle has. */
import { isHumanGuide } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import type { HudKey, HudWidgets } from '#battle/define/HudWidgets'
import type { HudFacts } from '#battle/hud/panel/hudFacts'
import { BattlePlugPkgName, GameModeID, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { listOf } from '#tables/listOf'
import { CommConfig } from '#tables/readers/CommConfig'

const { HuntingUI, BattleGroundUI, KnowFiveColor } = BattlePlugPkgName

/** Children of the HUD root's package item: everybody has them. */
export const PACKAGE_WIDGETS = {
  HUD_MOVE_CONTROL_UI: 'joystickUI',
  HUD_GIFT_FX_UI: 'giftFxUI',
  HUD_SMALL_MAP_UI: 'smallMapUI',
  HUD_REMAIN_TIME_UI: 'remainTimeUI',
  HUD_PROMPT_UI: 'promptUI',
  HUD_CHAT_RECORD_UI: 'chatRecordUI',
  HUD_GIFT_RECORD_UI: 'giftRecordUI',
  HUD_PROGRESS_BAR: 'progressBar',
  HUD_PROGRESS_COFE_BOX: 'cofeBoxBar',
  HUD_HERO_ICON_UI: 'heroIconUI',
  HUD_RIGHT_BUTTONS: 'rightButtonsUI',
  HUD_STATUS_UI: 'statusUI',
  HUD_NOTICE_UI: 'noticeUI',
} satisfies Partial<Record<HudKey, string>>

export interface Source {
  /** Item of the package; without one the class that is bound to the key builds itself. */
  item?: string
  /** Package of the item; without one it is the battle's own. */
  pkg?: string
}

export interface WidgetRow<K extends HudKey = HudKey> extends Source {
  key: K
  /** The widget's name in the HUD root, which tutorial steps use in their paths. */
  name: string
  when(facts: HudFacts): boolean
  /** For an item that a table names. */
  source?(facts: HudFacts): Source
  isHidden?: boolean
  prepare?(widget: HudWidgets[K], facts: HudFacts): void
}

const row = <K extends HudKey>(key: K, name: string, rest: Omit<WidgetRow<K>, 'key' | 'name'>): WidgetRow => ({ key, name, ...rest })
const inHunting = (item: string) => ({ pkg: HuntingUI, item, when: ({ isHunting }: HudFacts) => isHunting })

/** Made at the set-up, from the bottom of the stack. */
export const MODE_WIDGETS: readonly WidgetRow[] = [
  row('HUD_HUNTING_EYE_UI', 'BattleHuntingEyeUI', inHunting('BattleHuntingEyeUI')),
  row('HUD_HUNTING_TASK_UI', 'BattleHuntingTaskUI', inHunting('BattleHuntingTaskUI')),
  row('HUD_EVALUATE_COUNT_UI', 'EvaluateCountUI', { ...inHunting('EvaluateCountUI'), isHidden: true }),
  row('HUD_EVALUATE_RANK_UI', 'eveluateRankUI', inHunting('BattleEvaluateRankUI')),
  row('HUD_CHANGE_SKIN_TIME_UI', 'HuntingChangeSkinTimeUI', {
    ...inHunting('HuntingChangeSkinTimeUI'),
    when: ({ isHunting, instance }) => isHunting && !!instance && instance.changeSkinStatusId > 0,
    prepare(widget, { instance }) {
      widget.statusId = instance?.changeSkinStatusId ?? 0
    },
  }),
  row('HUD_BATTLE_GROUND_GUIDE_UI', 'BattlegroundGuideUI', {
    when: ({ isBattleground }) => isBattleground && GlobalValue.userInfo.getModeData(GameModeID.battleground).totalGameCnt <= 0,
  }),
  row('HUD_SHOOT_OUT_UI', 'ShootOutUI', { item: 'ShootOutUI', when: ({ instance }) => !!instance?.shootOutList }),
]

/** Above those of the mode. A spectator gets both action panels; the viewed role decides which one shows. */
export const CAMP_WIDGETS: readonly WidgetRow[] = [
  row('HUD_HUMAN_CONTROL_UI', 'HumanControlUI', {
    item: 'HumanControlUI',
    when: ({ playsHuman, isSpectator }) => playsHuman || isSpectator,
    prepare(panel, { isSpectator }) {
      panel.visible = !isSpectator
    },
  }),
  row('HUD_PICK_UI', 'PickItemUI', { item: 'PickItemUI', when: ({ playsHuman }) => playsHuman }),
  row('HUD_DANGER_WARN_UI', 'dangerWarnUI', {
    when: ({ playsHuman, isSpectator, instance }) => (playsHuman || isSpectator) && !!instance?.warnFuiResData,
    source: ({ instance }) => ({ pkg: instance?.warnFuiResData.bundle, item: instance?.warnFuiResData.resName }),
  }),
  row('HUD_DEAD_UI', 'audienceUI', { item: 'audienceUI', when: ({ playsHuman }) => playsHuman, isHidden: true }),
  row('HUD_HUMAN_CENTER_ITEM_PROMPT', 'centerItemPromptUI', { item: 'centerItemPromptUI', when: needsItemPrompt, isHidden: true }),
  row('HUD_ITEM_USE_EXPLAIN_UI', 'itemUseExplainUI', {
    when: ({ isNewHuman }) => isNewHuman,
    prepare(widget, { map, stats }) {
      if (map?.misc) widget.itemList = (map.misc[`itemUse${stats.humanGameCnt + 1}`] as number[] | undefined) ?? null
    },
  }),
  row('HUD_AI_CHASE_UI', 'BattleAiChaseUI', { item: 'aiChaseUI', when: ({ isNewHuman }) => isNewHuman }),
  row('HUD_OXYGEN_PROGRESSBAR', 'BattleOxygenBarUI', { item: 'OxygenBarUI', when: ({ playsHuman, map }) => playsHuman && !!map?.oxygenProgress }),
  row('HUD_GHOST_CONTROL_UI', 'ghostControlUI', { item: 'GhostControlUI', when: ({ playsGhost, isSpectator }) => playsGhost || isSpectator }),
]

/** Built and thrown away before play, so that their first showing doesn't stall a frame. */
export const WARM_UPS: readonly (Required<Source> & Pick<WidgetRow, 'when'>)[] = [
  inHunting('HuntingThreeKill'),
  { pkg: BattleGroundUI, item: 'DuwuPromptUI', when: ({ isBattleground }) => isBattleground },
  {
    pkg: KnowFiveColor,
    item: 'KnowFiveUI',
    when: ({ playsGhost, isSpectator, instance }) => (playsGhost || isSpectator) && listOf(instance?.battlePlug).includes(KnowFiveColor),
  },
]

/** The order in which the UI system drives them. */
export const REGISTRATION: readonly HudKey[] = [
  'HUD_GIFT_FX_UI',
  'HUD_PROGRESS_BAR',
  'HUD_PROGRESS_COFE_BOX',
  'HUD_DANGER_WARN_UI',
  'HUD_GHOST_CONTROL_UI',
  'HUD_HUMAN_CONTROL_UI',
  'HUD_PICK_UI',
  'HUD_EVALUATE_COUNT_UI',
  'HUD_ITEM_USE_EXPLAIN_UI',
  'HUD_HUNTING_EYE_UI',
  'HUD_HUNTING_TASK_UI',
  'HUD_CHANGE_SKIN_TIME_UI',
  'HUD_EVALUATE_RANK_UI',
  'HUD_HUMAN_CENTER_ITEM_PROMPT',
  'HUD_AI_CHASE_UI',
  'HUD_OXYGEN_PROGRESSBAR',
  'HUD_SMALL_MAP_UI',
  'HUD_RIGHT_BUTTONS',
  'HUD_HERO_ICON_UI',
  'HUD_GIFT_RECORD_UI',
  'HUD_CHAT_RECORD_UI',
  'HUD_NOTICE_UI',
  'HUD_STATUS_UI',
  'HUD_REMAIN_TIME_UI',
  'HUD_MOVE_CONTROL_UI',
  'HUD_DEAD_UI',
  'HUD_SHOOT_OUT_UI',
  'HUD_BATTLE_GROUND_GUIDE_UI',
  'HUD_MISC_UI',
  'HUD_DEBUG_UI',
  'HUD_GAME_TASK_UI',
]

type FirstRecord = (battle: HudFacts['battle']) => { data?: unknown; visible?: boolean }

const startRecord: FirstRecord = (battle) => ({ data: battle })
/** Without `data`, `setData` isn't called before the battle has something to show. */
const waiting: FirstRecord = () => ({ visible: false })

/** The first record of a widget's entity; without an entry here `data` is null. */
export const FIRST_RECORDS: Partial<Record<HudKey, FirstRecord>> = {
  HUD_PROGRESS_BAR: waiting,
  HUD_PROGRESS_COFE_BOX: waiting,
  HUD_GHOST_CONTROL_UI: startRecord,
  HUD_SMALL_MAP_UI: startRecord,
  HUD_RIGHT_BUTTONS: startRecord,
  HUD_HERO_ICON_UI: startRecord,
  HUD_GAME_TASK_UI: startRecord,
  HUD_HUMAN_CENTER_ITEM_PROMPT: () => ({ data: CommConfig.inst.itemPromptParam }),
  HUD_REMAIN_TIME_UI: ({ mapId }) => ({ data: { mapId } }),
}

/** The item of the package "BronzeTip" that a player with few stars gets. It tells him what to do, so a spectator gets none. */
export function bronzeTipOf({ roleType, stats, isSpectator }: HudFacts): string | undefined {
  if (isSpectator) return undefined
  const limit = CommConfig.inst.freeNewPlayerTip
  if (roleType === RoleType.GHOST && stats.ghostStar <= limit) return 'GhostTip'
  return roleType === RoleType.HUMAN && stats.humanStar <= limit ? 'HumanTip' : undefined
}

export function needsTaskList({ instance, isSpectator }: HudFacts): boolean {
  if (instance?.taskFuiResData.bundle) return true
  return !isSpectator && Object.values(CombatApi.battleProxy.getMyRoleInfo()?.taskDic ?? {}).some(Boolean)
}

function needsItemPrompt({ playsHuman, stats }: HudFacts): boolean {
  const param = CommConfig.inst.itemPromptParam
  if (!playsHuman || !param || isHumanGuide()) return false
  return stats.humanStar <= param.num && !LocalStorageMgr.instance.getOpenBoxPrompt(String(CombatApi.battleProxy.battleID))
}
