/** The widget for each UI key of `EcsDefine`. This is the type of `CombatApi.hud(key)`. */

import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { BattleDebugUI } from '#battle/extras/debug/BattleDebugUI'
import type { TvAudienceUI } from '#battle/extras/tv/TvAudienceUI'
import type { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { BattleSearchBarUI } from '#battle/hud/controls/bars/BattleSearchBarUI'
import type { ProgressBarUI } from '#battle/hud/controls/bars/ProgressBarUI'
import type { BattleGhostControlUI } from '#battle/hud/controls/ghost/BattleGhostControlUI'
import type { BattleHumanControlUI } from '#battle/hud/controls/human/BattleHumanControlUI'
import type { PickItemUI } from '#battle/hud/controls/pickUp/PickItemUI'
import type { ControlsLook } from '#battle/hud/controls/pieces/touchControls'
import type { MapSelectPosUI } from '#battle/hud/minimap/MapSelectPosUI'
import type { SmallMapUI } from '#battle/hud/minimap/SmallMapUI'
import type { UiGongStation } from '#battle/hud/modes/altar/UiGongStation'
import type { BattlegroundGuideUI } from '#battle/hud/modes/battleground/BattlegroundGuideUI'
import type { HuntingChangeSkinTimeUI } from '#battle/hud/modes/hunting/HuntingChangeSkinTimeUI'
import type { BattleMiscUI } from '#battle/hud/notices/BattleMiscUI'
import type { BattleAiChaseUI } from '#battle/hud/notices/novice/BattleAiChaseUI'
import type { BattleItemUseExplainUI } from '#battle/hud/notices/novice/BattleItemUseExplainUI'
import type { BattlePromptUI } from '#battle/hud/notices/prompts/BattlePromptUI'
import type { BattleEvaluateCountUI } from '#battle/hud/notices/scores/BattleEvaluateCountUI'
import type { BattleOxygenBarUI } from '#battle/hud/notices/scores/BattleOxygenBarUI'
import type { BattleTaskUI } from '#battle/hud/notices/tasks/BattleTaskUI'
import type { BattleBaseWarnUI } from '#battle/hud/notices/warnings/BattleBaseWarnUI'
import type { BattleMoveUI } from '#battle/hud/panel/BattleMoveUI'
import type { BattleStatusUI } from '#battle/hud/panel/status/BattleStatusUI'
import type { BattleRoleTalkUI } from '#battle/hud/talk/BattleRoleTalkUI'
import type { BattleNoticeUI } from '#battle/hud/talk/barrage/BattleNoticeUI'
import type { BattleChatRecordUI } from '#battle/hud/talk/chat/BattleChatRecordUI'
import type { ChatPanelBase } from '#battle/hud/talk/chat/ChatPanelBase'
import type { BattleGiftFxUI } from '#battle/hud/talk/gifts/BattleGiftFxUI'
import type { BattleGiftRecordUI } from '#battle/hud/talk/gifts/BattleGiftRecordUI'
import type { BattleHeroIconUI } from '#battle/hud/talk/portraits/BattleHeroIconUI'
import type { RightButtonsUI } from '#battle/hud/talk/RightButtonsUI'
import type { BattleAudienceUI } from '#battle/hud/watch/BattleAudienceUI'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Tagged } from '#platform/ui/text/Tagged'

/**
 * Nothing here exists at run time: the imports are type-only, so naming a widget class neither
 * loads its module nor creates an import cycle. Each entry is a promise to the compiler. If the
 * widget held under a key is of another class than stated, no error appears until a caller uses a
 * member it lacks.
 */
export interface HudWidgets {
  // hud/panel
  HUD_MOVE_CONTROL_UI: BattleMoveUI
  HUD_STATUS_UI: BattleStatusUI
  HUD_ROLE_TALK_UI: BattleRoleTalkUI
  HUD_DEBUG_UI: BattleDebugUI
  // hud/controls
  HUD_HUMAN_CONTROL_UI: BattleHumanControlUI
  HUD_GHOST_CONTROL_UI: BattleGhostControlUI
  HUD_PICK_UI: PickItemUI
  HUD_PROGRESS_BAR: ProgressBarUI
  /**
   * Shares its class with the entry above, so a change to `ProgressBarUI` has to suit both keys.
   */
  HUD_PROGRESS_COFE_BOX: ProgressBarUI
  HUD_BOX_OPEN_BAR: BattleSearchBarUI
  // hud/minimap
  HUD_SMALL_MAP_UI: SmallMapUI
  HUD_MAP_SELECT_POS_UI: MapSelectPosUI
  // hud/talk
  HUD_HERO_ICON_UI: BattleHeroIconUI
  HUD_RIGHT_BUTTONS: RightButtonsUI
  /**
   * Callers get only what `ChatPanelBase` declares. A member that only a subclass has is out of
   * reach through this key without a cast.
   */
  HUD_CHAT_UI: ChatPanelBase
  HUD_CHAT_RECORD_UI: BattleChatRecordUI
  HUD_GIFT_RECORD_UI: BattleGiftRecordUI
  HUD_GIFT_FX_UI: BattleGiftFxUI
  HUD_NOTICE_UI: BattleNoticeUI
  // hud/notices
  HUD_MISC_UI: BattleMiscUI
  HUD_PROMPT_UI: BattlePromptUI
  HUD_DANGER_WARN_UI: BattleBaseWarnUI
  HUD_GAME_TASK_UI: BattleTaskUI
  /**
   * Typed with the common base, as are several entries below: callers can use only the members of
   * `BaseBattleUI`. To offer more through such a key, put a narrower type here.
   */
  HUD_REMAIN_TIME_UI: BaseBattleUI
  HUD_HUMAN_CENTER_ITEM_PROMPT: BaseBattleUI
  HUD_ITEM_USE_EXPLAIN_UI: BattleItemUseExplainUI
  HUD_AI_CHASE_UI: BattleAiChaseUI
  HUD_OXYGEN_PROGRESSBAR: BattleOxygenBarUI
  // hud/modes
  HUD_HUNTING_EYE_UI: BaseBattleUI
  HUD_HUNTING_TASK_UI: BaseBattleUI
  HUD_EVALUATE_COUNT_UI: BattleEvaluateCountUI
  HUD_EVALUATE_RANK_UI: BaseBattleUI
  HUD_CHANGE_SKIN_TIME_UI: HuntingChangeSkinTimeUI
  HUD_BATTLE_GROUND_GUIDE_UI: BattlegroundGuideUI
  HUD_SHOOT_OUT_UI: BaseBattleUI
  HUD_GONG_STATION_UI: UiGongStation
  // hud/watch, extras/tv
  HUD_DEAD_UI: BattleAudienceUI
  HUD_TV_AUDIENCE_UI: TvAudienceUI
}

/**
 * Derived from the interface, so a new entry extends it by itself and a misspelt key fails to
 * compile. For example, 'HUD_PICK_UI' is accepted, and `HudWidgets['HUD_PICK_UI']` gives
 * `PickItemUI`.
 */
export type HudKey = keyof HudWidgets

// --- the members of widgets that callers use

/** Follows the controlled or watched role. */
export interface RoleWidget extends BaseBattleUI {
  /**
   * The argument may be null but can't be left out: a caller has to say that there is no role to
   * follow, and an implementation must cope with having none.
   */
  setEntity(entity: CoreEntity | null): void
}

/**
 * Callers can handle different panels through this type without depending on their classes. The
 * role still comes in through `setEntity`; none of the methods added here takes one.
 */
export interface ActionPanel extends RoleWidget {
  setCancelBtn(area: FuiObject): void
  setUIScaleLayer(layer: FuiComponent): void
  setUiType(look: ControlsLook): void
  reconnet(): void
  reset(): void
}

/** What happens at the altar; `type` is a `GongStationType`. */
export interface AltarEvent {
  /**
   * `GongStationType` numbers its members from 0 in their order, so `None` is 0 and
   * `AnswerLocation` is 8. A plain truth test can't tell `None` from a missing type; compare with
   * undefined. Being a plain number, a value outside the enum compiles too.
   */
  type?: number
  /**
   * May be true, false or missing; a plain truth test treats the last two alike.
   */
  isAddBuff?: boolean
  /**
   * The entity itself, whereas the server's altar pushes name theirs by `uid`.
   */
  gongStationEntity?: CoreEntity
  /** ms that a dialogue waits for its answer. */
  remainTime?: number
  /** The old man's questions. */
  itemIds?: number[]
  /**
   * Compare `GongDialoguePush`, whose answer concerns either an item or a hero, so neither id can
   * be relied on. `heroUid` may be a number or a string: 12 and '12' are not strictly equal, so
   * bring both sides to one type before comparing.
   */
  data?: { itemId?: number; heroUid?: number | string; content?: string | Tagged }
}
