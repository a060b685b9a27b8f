/** The actions for each notification, once the battle's window is open. Widgets that this battle doesn't have are skipped. */
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { Id, RankTitle } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { AudienceEntry } from '#battle/hud/watch/AudienceEntry'
import type { GameMainUI } from '#battle/main/GameMainUI'
import { BattleChatChannel, FUNCTION_SWITCH } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import type { Notification } from '#platform/notify/Notification'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'

/**
 * The key is the name of the notification. The body is whatever its sender attached: entries
 * declare the shape they expect, but nothing checks it at run time.
 */
type Forwards = Record<string, (window: GameMainUI, body: Notification['body']) => void>

/**
 * Taken from CombatApi once, when the module is loaded, so it is called without a receiver. The
 * widget itself is looked up at each call, and the `?.` after it skips the entry's action when
 * there is none.
 */
const { hud } = CombatApi

const FLOW: Forwards = {
  [SceneDefine.SCENE_INITED]: (window) => window.OnSceneInited(),
  [MainNotes.START_BATTLE_REST]: (window, record) => window.startBattleRest(record),
  [MainNotes.CUTTHROUGH_SHOW_GAMEUI]: (window) => window.cutThrougtShowUI(),
  [MainNotes.GAME_SETTLEMENT]: (window) => window.battleSettlement(),
  [CombatDefine.EVT_RESULTS_OPEN]: ({ panel }) => panel.setUIpanleVisible(CombatDefine.EVT_RESULTS_OPEN, false),
}

const CONTROL: Forwards = {
  // Changes both the panel and the mesh map to the new role. BATTLE_CHANGE_VIEW below changes only
  // the panel, so the mesh map keeps the attributes of the role that is controlled while another
  // one is viewed.
  [CombatDefine.SET_CUR_CONTROL_ROLE](window, { entity }: { entity: CoreEntity }) {
    window.panel.setRoleEntity(entity)
    CombatApi.meshMap.attributeComp = entity.attributeComp
  },
  [MainNotes.BATTLE_CHANGE_VIEW](window, key: Id) {
    const hero = CombatApi.creator.getEntity(key)
    // If no entity has this key, the panel keeps the one it shows.
    if (hero) window.panel.setRoleEntity(hero)
  },
  [MainNotes.MAP_HINDER_CHANGE]: replanWalk,
  [MainNotes.CALC_MOVE_PATH]: replanWalk,
  [MainNotes.JOYSTICK_MODE_CHANGE]: ({ panel }) => panel.updateJoystickMode(),
  [MainNotes.JOYSTICK_POS_CHANGE]: ({ panel }) => panel.updateJoystickPos(),
  [MainNotes.SKILL_POS_CHANGE]: ({ panel }) => panel.onResize(),
}

const WATCHING: Forwards = {
  [CombatDefine.MY_GAME_OVER]: ({ panel }) => panel.audience.checkAudience(AudienceEntry.Eliminated),
  [CombatDefine.EVT_ALIVE_UPDATE]: ({ panel }) => panel.audience.aliveUpdate(),
  [CombatDefine.EVT_I_HURT_ON_FLOOR]: ({ panel }) => panel.audience.onHurtOnFloor(),
  [CombatDefine.EVT_SOMEONE_HURT_ON_FLOOR]: ({ panel }, body) => panel.audience.someoneHurtOnFloor(body),
  [CombatDefine.EVT_ON_RELIVE]: ({ panel }) => panel.audience.onRelive(),
  [CombatDefine.EVT_CHANGE_WATCH_ALIVE]: ({ panel }, role) => panel.audience.changeWatchAlive(role),
  [CombatDefine.FADE_IN_WATCH_TARGET_SWITCH]: ({ panel }) => panel.watchTargetSwitch.alphaFadeIn(),
  [CombatDefine.FADE_OUT_WATCH_TARGET_SWITCH]: ({ panel }) => panel.watchTargetSwitch.alphaFadeOut(),
  [CombatDefine.BATTLE_RANK_TITLE_UPDATE]({ panel }, body?: { showInfo?: (RankTitle & { userID: Id })[] }) {
    // The list becomes an object keyed by user, so titles for users 7 and 9 arrive as { 7: title,
    // 9: title }. If a user is listed twice, the later title wins. An empty list still counts as
    // an update, while a missing one changes nothing.
    if (body?.showInfo) panel.audience.updateBattleRankTitle(Object.fromEntries(body.showInfo.map((title) => [title.userID, title])))
  },
  // The message goes to the widget, if there is one, and in any case to the chat model, so the
  // record doesn't depend on the widget.
  [MainNotes.AUDIENCE_ROOM_CHAT](_, message) {
    hud(EcsDefine.HUD_CHAT_RECORD_UI)?.addRecord(message)
    CombatApi.battleProxy.chat.addAudienceChatRecord(message)
  },
  [MainNotes.AUDIENCE_ROOM_SEND_GIFT](_, gift) {
    hud(EcsDefine.HUD_GIFT_RECORD_UI)?.addRecord(gift)
    hud(EcsDefine.HUD_GIFT_FX_UI)?.addFx(gift)
  },
  [MainNotes.CLIENT_POMELO_RECONET_SUCCESS]: () => hud(EcsDefine.HUD_TV_AUDIENCE_UI)?.onClientReconnect(),
}

const ANNOUNCEMENTS: Forwards = {
  [CombatDefine.EVT_OPEN_GONG_STATION]: ({ panel }, body) => panel.altar.openGongStation(body),
  [CombatDefine.EVT_GONG_STATION_ADD_BUFF]: ({ panel }, body) => panel.altar.gongStationAddBuff(body),
  [CombatDefine.EVT_GONG_STATION_DEC_BUFF]: ({ panel }, body) => panel.altar.gongStationDecBuff(body),
  [CombatDefine.EVT_GONG_STATION_OLD_MAN]: ({ panel }, body) => panel.altar.gongStationOldMan(body),
  [CombatDefine.EVT_GONG_STATION_OLD_MAN_ANSWER]: ({ panel }, body) => panel.altar.gongStationOldManAnswer(body),
  [CombatDefine.EVT_GONG_STATION_GHOST_BOY]: ({ panel }, body) => panel.altar.gongStationGhostBoy(body),
  [CombatDefine.EVT_FIND_GHOST_BOY]: ({ panel }, body) => panel.overlays.findGhostBoyTips(body),
  [CombatDefine.COFFER_ALL_OPEN_ANI_COMPLETE](_, { entity }: { entity?: CoreEntity }) {
    // The entity may be absent or have no box component, and then there is no colour to report.
    // The body itself must be an object, because it is destructured.
    if (entity?.boxComp) hud(EcsDefine.HUD_MISC_UI)?.addCofeBoxOpen(entity.boxComp.color)
  },
  [MainNotes.MODULE_CLOSED]: (_, moduleId) => hud(EcsDefine.HUD_NOTICE_UI)?.onMvcModuleClosed(moduleId),
}

const VOICE: Forwards = {
  // The small map is told first, then the voice part of the window, both with the same type.
  // AGORA_UPDATE_STREAM_LEVEL refreshes the voice state without naming a type.
  [MainNotes.AGORA_STATUS_CHANGE]({ voice }, voiceType) {
    hud(EcsDefine.HUD_SMALL_MAP_UI)?.agoraStatusChange(voiceType)
    voice.updateVoiceState(voiceType)
  },
  [MainNotes.AGORA_UPDATE_STREAM_LEVEL]: ({ voice }) => voice.updateVoiceState(),
  [MainNotes.USER_GAG]: ({ voice }) => voice.muteIfGagged(),
  [CombatDefine.BATTLE_USER_CHANGED_CAMP](_, { userID, camp }: { userID?: Id; camp?: number }) {
    // Both values must be truthy, so a camp of 0 is skipped just like a missing one.
    if (userID && camp) AgoraReMgr.instance.userCampChange(userID, camp)
  },
  // Switching takes time and isn't awaited here, so the sender of the notification goes on before
  // it is finished.
  [MainNotes.GM_FUNCTION_SWITCH]: (window, body) => void switchFeatures(window, body),
}

/** Notifications that the table of tutorial steps names. */
const TUTORIAL: Forwards = {
  [MainNotes.GUIDE_CREATE_EFFECT](_, record) {
    // Only the presence of `followMe` counts, so even `followMe: false` ties the effect to the
    // controlled entity. The sender's record itself is changed.
    if ('followMe' in record) record.source = CombatApi.controlEntity
    // The key must be unused: a repeated notification with the same key creates no second effect.
    // GUIDE_REMOVE_EFFECT removes the entity by that key, after which it can be created again.
    if (!CombatApi.creator.getEntity(record.key)) CombatApi.creator.createEffect(record.effectId, record)
  },
  [MainNotes.GUIDE_REMOVE_EFFECT]: (_, { key }) => CombatApi.creator.removeEntityByName(key),
  [MainNotes.GUIDE_CREATE_GUI]: ({ panel }, record) => panel.overlays.createGuideUI(record),
  [MainNotes.GUIDE_REMOVE_GUI]: ({ panel }, record) => panel.overlays.removeGuideUI(record),
  [MainNotes.GUIDE_MY_STOP_MOVE]() {
    // The walk is stopped in two places, in the moves of `link` and in the move component of the
    // controlled entity, which may be missing.
    CombatApi.link.moves.stopMove()
    CombatApi.controlEntity?.roleMoveComp?.stopMove()
  },
  [MainNotes.GUIDE_FINE_ROAD](_, road) {
    const guide = CombatApi.controlEntity?.guideComp
    // Without a guide component the road is dropped. It isn't kept for an entity that gets one
    // later.
    if (guide) guide.roadData = road
  },
  // This entry and the next three do nothing without a step or while there is no `guideMgr`. The
  // value of the expression isn't used.
  [MainNotes.GUIDE_SET_SKILL_FORBID]: (_, step) => step && CombatApi.creator.guideMgr?.setForbidSkill(step),
  [MainNotes.GUIDE_DO_SERVER_STATUS]: (_, step) => step && CombatApi.creator.guideMgr?.doStatusToServer(step),
  [MainNotes.GUIDE_FLASH_COFFER]: (_, step) => step && CombatApi.creator.guideMgr?.flashCoffer(step),
  [MainNotes.GUIDE_SET_TRAP_AREA]: (_, step) => step && CombatApi.creator.guideMgr?.setTrapData(step),
  [MainNotes.DEBUG_NEW_PLAY_VOICE_RULE]: (_, rule) => CombatApi.link.rounds.doNewPlaySpecVoiceRule(rule),
}

/**
 * Each name has one action. If two tables contained the same name, the later table would silently
 * replace the earlier entry, so a new name must not occur in another table.
 */
export const FORWARDS: Readonly<Forwards> = { ...FLOW, ...CONTROL, ...WATCHING, ...ANNOUNCEMENTS, ...VOICE, ...TUTORIAL }

/** Requests the present walk again, because obstacles have changed. */
function replanWalk(): void {
  const move = CombatApi.controlEntity?.roleMoveComp
  // Compared with false on purpose: without role info the chain gives undefined, which `!` would
  // take for a player who steers himself. During a takeover nothing is requested either.
  const steers = CombatApi.battleProxy.getMyRoleInfo()?.isAiTakeOver === false
  // Only a walk under way, steered by hand or automatic, is requested again. A standing hero isn't
  // set in motion.
  if (steers && move && (move.userHandle || move.isAutoMove.value)) move.moveStraight()
}

/** `type` is 0 when the features are switched on again after maintenance. One is switched after the other, because that of voice takes some time. */
async function switchFeatures({ voice }: GameMainUI, { ids, type }: { ids: number[]; type: number }): Promise<void> {
  for (const id of ids) {
    // A `type` of 1 with the voice id waits for `switchOff`, and 0 waits for `switchOn`, before
    // the next id is looked at.
    if (id === FUNCTION_SWITCH.GAME_VOICE) await (type ? voice.switchOff() : voice.switchOn())
    // Barrage notices need work only when the feature is switched off. With `type` 0 there is
    // nothing to close, so the loop goes on to the next id.
    if (id !== FUNCTION_SWITCH.GAME_BARRAGE_VOICE || !type) continue
    for (const channel of [BattleChatChannel.Camp, BattleChatChannel.Entire, BattleChatChannel.Audience])
      hud(EcsDefine.HUD_NOTICE_UI)?.closeBarrageNotice(channel)
  }
}
