/** Commands for the running battle, which are sent by the testers' pages, the minimap's point picker and steps of the tutorial. */
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { Vec2 } from '#platform/util/geometry'
import '#battle/extras/debug/BattleDebugUI'
import { DebugAutoGuide } from '#battle/extras/debug/DebugAutoGuide'
import { openViewLightPanel } from '#battle/extras/debug/ViewLightPanel'
import { nearestFreePlace } from '#battle/hud/minimap/teleportTarget'
import type { GameMainUI } from '#battle/main/GameMainUI'
import { MainNotes } from '#common/define/MainNotes'
import { Toasts } from '#framework/ui/Toasts'
import { CMD } from '#net/CMD'
import type { Notification } from '#platform/notify/Notification'

/** Effects that testers have requested are shown for this time. */
const EFFECT_MS = 10_000

/**
 * Taken from `CombatApi` once at load and then called without its object.
 */
const { hud } = CombatApi

/**
 * Keyed by notification name. `install` subscribes to each key and passes the battle's window and
 * the notification's body, whose shape depends on the command. Where a HUD part is reached through
 * `?.`, the command does nothing while that part is missing.
 */
export const COMMANDS: Record<string, (window: GameMainUI, body: Notification['body']) => void> = {
  [MainNotes.DEBUG_TEST_BATTLE_PROMPT]: (_, prompt) => hud(EcsDefine.HUD_MISC_UI)?.showKnowFive(prompt),
  [MainNotes.DEBUG_SCENE_EL]: (_, rowId) => CombatApi.creator.createSceneElement(rowId, null),
  [MainNotes.DEBUG_CHANGE_VIEW]: ({ panel }, key) => panel.audience.debugView(key),
  [MainNotes.DEBUG_SHOW_GM]: (_, isShown) => hud(EcsDefine.HUD_DEBUG_UI)?.showDebugInfo(isShown),
  // The window's content pane becomes the panel's host. If it is null, nothing opens.
  [MainNotes.DEBUG_VIEW_LIGHT]: (window) => openViewLightPanel(window.contentPane),
  [MainNotes.DEBUG_DRAW_POINT]: (_, { x, y }) => CombatApi.debugMeshMap?.drawMapint(x, y),
  [MainNotes.DEBUG_CREATER_EFFECT]: (_, effectId) => showEffect(effectId),
  [MainNotes.DEBUG_FULL_VIEW]: (_, isOn) => CombatDefine.myResBool.setFlagValue('setResData', Boolean(isOn)),
  [MainNotes.GUIDE_END_NODE]: (_, step) => DebugAutoGuide.instance.setData(step),
}

/** Those that only work for players with the right to debug. */
export const GUARDED_COMMANDS: typeof COMMANDS = {
  [MainNotes.GM_HIDE_NAME]: () => hud(EcsDefine.HUD_HERO_ICON_UI)?.showName(),
  [MainNotes.GM_HIDE_UID]: (window) => window.hideUid(),
  // The body is the wanted point, which may be blocked; `teleportTo` looks for a free place near
  // it.
  [MainNotes.DEBUG_ROLE_FLASH_POS]: (_, point) => teleportTo(point),
  [MainNotes.DEBUG_ROLE_FLASH_POS_OPEN_MAP]: ({ snapshot }) => hud(EcsDefine.HUD_MISC_UI)?.openMap4DebugTransport(snapshot),
}

/**
 * Creates the effect with the controlled entity as its source and plans its removal after
 * `EFFECT_MS`, so 10 seconds later.
 */
function showEffect(effectId: number): void {
  const key = CombatApi.creator.createEffect(effectId, { source: CombatApi.controlEntity })?.key
  // Only the key is kept for the removal, not the entity. If no effect was created there is no
  // key, and no timer is started. The timer belongs to the battle's scope.
  if (key) CombatApi.scope.once(() => CombatApi.creator.removeEntityByName(key), EFFECT_MS)
}

/** Moves the controlled role to the nearest free place. */
function teleportTo(point: Vec2): void {
  const pos = nearestFreePlace(point)
  // Only a request goes out here; the role's position isn't changed by this function. If there is
  // no free place, the tester gets a message and the server isn't asked.
  if (pos) CMD.instance.GMBattleFunc({ methods: 'flashPos', pos })
  else Toasts.show('无法传送到该位置')
}
