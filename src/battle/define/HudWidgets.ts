/** What stands behind each UI key of `EcsDefine`: `CombatApi.hud(key)` is checked against this. */
import type { EvaluateCountdownPush } from '#battle/define/pushes'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { BattleDebugUI } from '#battle/extras/debug/BattleDebugUI'
import type { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { BattleSearchBarUI } from '#battle/hud/controls/bars/BattleSearchBarUI'
import type { ProgressBarUI } from '#battle/hud/controls/bars/ProgressBarUI'
import type { BattleGhostControlUI } from '#battle/hud/controls/ghost/BattleGhostControlUI'
import type { BattleHumanControlUI } from '#battle/hud/controls/human/BattleHumanControlUI'
import type { PickItemUI } from '#battle/hud/controls/pickUp/PickItemUI'
import type { MapSelectPosUI } from '#battle/hud/minimap/MapSelectPosUI'
import type { SmallMapUI } from '#battle/hud/minimap/SmallMapUI'
import type { BattleMoveUI } from '#battle/hud/root/BattleMoveUI'
import type { BattleRoleTalkUI } from '#battle/hud/root/BattleRoleTalkUI'
import type { BattleStatusUI } from '#battle/hud/root/status/BattleStatusUI'
import type { BattleNoticeUI } from '#battle/hud/talk/barrage/BattleNoticeUI'
import type { BattleChatRecordUI } from '#battle/hud/talk/chat/BattleChatRecordUI'
import type { ChatPanelBase } from '#battle/hud/talk/chat/ChatPanelBase'
import type { BattleGiftFxUI } from '#battle/hud/talk/gifts/BattleGiftFxUI'
import type { BattleGiftRecordUI } from '#battle/hud/talk/gifts/BattleGiftRecordUI'
import type { BattleHeroIconUI } from '#battle/hud/talk/portraits/BattleHeroIconUI'
import type { RightButtonsUI } from '#battle/hud/talk/RightButtonsUI'
import type { BattleAudienceUI } from '#battle/hud/watch/BattleAudienceUI'
import type { OpenMapType } from '#common/define/enums/battle'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemTypeData } from '#tables/readers/ItemConfig'

export interface HudWidgets {
  // hud/root
  HUD_MOVE_CONTROL_UI: BattleMoveUI
  HUD_STATUS_UI: BattleStatusUI
  HUD_ROLE_TALK_UI: BattleRoleTalkUI
  HUD_DEBUG_UI: BattleDebugUI
  // hud/controls
  HUD_HUMAN_CONTROL_UI: BattleHumanControlUI
  HUD_GHOST_CONTROL_UI: BattleGhostControlUI
  HUD_PICK_UI: PickItemUI
  HUD_PROGRESS_BAR: ProgressBarUI
  HUD_PROGRESS_COFE_BOX: ProgressBarUI
  HUD_BOX_OPEN_BAR: BattleSearchBarUI
  // hud/minimap
  HUD_SMALL_MAP_UI: SmallMapUI
  HUD_MAP_SELECT_POS_UI: MapSelectPosUI
  // hud/talk
  HUD_HERO_ICON_UI: BattleHeroIconUI
  HUD_RIGHT_BUTTONS: RightButtonsUI
  HUD_CHAT_UI: ChatPanelBase
  HUD_CHAT_RECORD_UI: BattleChatRecordUI
  HUD_GIFT_RECORD_UI: BattleGiftRecordUI
  HUD_GIFT_FX_UI: BattleGiftFxUI
  HUD_NOTICE_UI: BattleNoticeUI
  // hud/notices
  HUD_MISC_UI: AnnouncementHub
  HUD_PROMPT_UI: PromptList
  HUD_DANGER_WARN_UI: DangerWarning
  HUD_GAME_TASK_UI: TaskList
  HUD_REMAIN_TIME_UI: BaseBattleUI
  HUD_HUMAN_CENTER_ITEM_PROMPT: BaseBattleUI
  HUD_ITEM_USE_EXPLAIN_UI: ItemExplanation
  HUD_AI_CHASE_UI: ChaseHint
  HUD_OXYGEN_PROGRESSBAR: OxygenBar
  // hud/modes
  HUD_HUNTING_EYE_UI: BaseBattleUI
  HUD_HUNTING_TASK_UI: BaseBattleUI
  HUD_EVALUATE_COUNT_UI: ScoreCountdowns
  HUD_EVALUATE_RANK_UI: BaseBattleUI
  HUD_CHANGE_SKIN_TIME_UI: StatusCountdown
  HUD_BATTLE_GROUND_GUIDE_UI: BattlegroundGuide
  HUD_SHOOT_OUT_UI: BaseBattleUI
  HUD_GONG_STATION_UI: AltarPopup
  // hud/watch, extras/tv
  HUD_DEAD_UI: BattleAudienceUI
  HUD_TV_AUDIENCE_UI: TvPanel
}

export type HudKey = keyof HudWidgets

type UserId = string | number

// --- what the callers need of each widget

/** Follows the controlled or watched role. */
export interface RoleWidget extends BaseBattleUI {
  setEntity(entity: CoreEntity | null): void
}

export interface ActionPanel extends RoleWidget {
  setCancelBtn(area: FuiObject): void
  setUIScaleLayer(layer: FuiComponent): void
  /** 0 playing, 1 watching. */
  setUiType(type: number): void
  reconnet(): void
  reset(): void
}

export interface AnnouncementHub extends BaseBattleUI {
  WhoKillWho(attacker: UserId, target: UserId, damageType?: number, attackerHeroKey?: string): void
  WhoOutWho(attacker: UserId, target: UserId, damageType?: number): void
  WhoRescuedWho(rescuer: UserId, rescued: UserId): void
  WhoOpenUI(user: UserId, box: object): void
  ghostKillTask(): void
  OpenThree(): void
  addCofeBoxOpen(color: number): void
  GhostUseItem(item: ItemTypeData): void
  showLike(like: object): void
  OnGetEvaluate(record: object): void
  showKnowFive(body: object): void
  duWuPrompt(text: string): void
  hideHuntingThreekill(): void
  openMap4Skill(skill: object, data: object | null, type: OpenMapType): void
  openMap4Signal(snapshot: object, type: OpenMapType): void
  openMap4DebugTransport(data?: unknown): void
  showJianShiCome(): void
  showGuanCaiItemUI(userId: UserId, itemIds: number[]): void
  hideGuanCaiUI(): void
  showOpenGuanCaiUI(coffin: CoreEntity): void
  callEscapeDoor(): void
  callForeNet(): void
  showSkillHintUI(body: { id: number }): void
  addNewPlayerSpecRuleData(ruleId: number): void
  showNewPlayerRuleHint(body: object): void
  showCureMc(isShown: boolean, variant?: number): void
  restAllUI(): void
}

export interface PromptList extends BaseBattleUI {
  addInfo(promptId: number, userId?: UserId | null, data?: object | null): void
  removeInfo(promptId: number): void
  addTestInfo(text: string, promptId?: number): void
  clearAll(): void
}

export interface DangerWarning extends RoleWidget {
  /** It adds itself to this host while a warning plays. */
  setParent(host: FuiComponent): void
  stopTransition(): void
}

export interface TaskList extends BaseBattleUI {
  readonly allHeight: number
  setBox(box: FuiComponent): void
  createUI(): void
  setHeightEx(extra: number): void
}

export interface ItemExplanation extends BaseBattleUI {
  itemList: number[] | null
}

export interface ChaseHint extends BaseBattleUI {
  /** The player has used an item. */
  requestClose(): void
}

export interface ScoreCountdowns extends BaseBattleUI {
  addData(countdown: EvaluateCountdownPush): void
  /** Without an `evaluateId` the trigger alone names it. */
  removeData(countdown: { triggerId: number | string; evaluateId?: number }): void
}

export interface BattlegroundGuide extends BaseBattleUI {
  useItem(itemId: number): void
}

export interface OxygenBar extends BaseBattleUI {
  playMc(): void
}

export interface StatusCountdown extends BaseBattleUI {
  statusId: number
}

export interface SkillPrompt extends FuiComponent {
  readonly isShowed: boolean
  setSkillInfo(skillId: number, roleId: number): void
}

/** What happens at the altar; `type` is a `GongStationType`. */
export interface AltarEvent {
  type?: number
  isAddBuff?: boolean
  data?: { itemId?: number; heroUid?: number | string; content?: string }
}

export interface AltarPopup extends BaseBattleUI {
  appear(): void
  lightUpGreen(): void
  lightUpRed(): void
  initView(event: AltarEvent): void
}

export interface GhostBoyTips extends FuiComponent {
  setTimes(times: number): void
}

export interface TvPanel extends BaseBattleUI {
  /** Only while a record is watched. */
  readonly recordControlBar: { readonly isShow: boolean; showSelf(): void; hideSelf(): void } | null
  updateHeroInfo(role: object): void
  onBattleStart(): void
  onClientReconnect(): void
}
