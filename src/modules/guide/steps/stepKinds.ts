/** What each kind of step does when it starts. A kind that isn't here only waits. */

import type { BattleGuideMgr } from '#battle/extras/guide/BattleGuideMgr'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'
import { anyOf } from '#common/ArrayUtil'
import { ChannelFun } from '#common/ChannelFun'
import { GameModeID, LogId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { QLLogCustomEventEnum } from '#common/define/QLLogCustomEventEnum'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { AutoPopUpWinMgr } from '#models/AutoPopUpWinMgr'
import { checkGhostHasEquip, director, forDirector, isInBattle, ownsRole } from '#modules/guide/steps/facts'
import type { StepKind, StepKinds, StepParam } from '#modules/guide/steps/Step'
import { actAndEnd, actThenEnd, branch, endThenAct, jumpIf } from '#modules/guide/steps/Step'
import { CMD } from '#net/CMD'
import { app } from '#platform/engine/App'
import { SoundMgr } from '#services/sound/SoundMgr'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { queueModule } from '#session/rules/popups'

/** Sends a copy of the parameters, because the battle may write into the body and table rows are shared. */
export function announce(name: string, param: StepParam): void {
  // The copy is shallow: lists and objects inside the parameters are still those of the step.
  MVCMgr.facade.sendNotification(name, { ...param })
}

/** These are also carried out when their step is skipped. */
export const REMOVALS: StepKinds = {
  REMOVE_GUI: (param) => announce(MainNotes.GUIDE_REMOVE_GUI, param),
  REMOVE_EFFECT: (param) => announce(MainNotes.GUIDE_REMOVE_EFFECT, param),
  // Goes straight to the tutorial's own screens, while the two above are left to whoever listens
  // for the notice.
  REMOVE_GUI_EX: ({ name }, { screens }) => screens.remove(name),
}

/** Kinds that act and end at once, outside the battle. */
const ACTIONS: StepKinds = {
  ...REMOVALS,
  CREATE_GUI: (param) => announce(MainNotes.GUIDE_CREATE_GUI, param),
  CREATE_EFFECT: (param) => announce(MainNotes.GUIDE_CREATE_EFFECT, param),
  CREATE_GUI_EX: (param, { screens }) => screens.create(param),
  GET_MODULE_COMP: (param, { screens }) => screens.showMask(param),
  // Before a mask has been made there is nothing to reset, and the step still ends.
  REST_MASK: (_, { screens }) => screens.mask?.reset(),
  CLEAR_MASK: (_, { screens }) => screens.mask?.clear(),
  // The step ends when the film starts, not when it is over. The callback tells the tutorial about
  // the end.
  PLAY_VIEW: (_, guide) => guide.screens.playVideo(() => guide.doVideoPlayCb()),
  // With `name` 3002 and `pcName` 3011 a phone plays 3002 and a computer 3011. Without a `pcName`
  // both play 3002.
  PLAY_SOUND: ({ name, pcName }, { screens }) => screens.playVoice(app.isMobile ? name : (pcName ?? name)),
  PLAY_SOUND_RANDOM: ({ list = [] }, { screens }) => screens.playVoice(anyOf(list)),
  GUIDE_REMOVE_SOUND: ({ name = '' }) => SoundMgr.instance.getEffectItemById(name)?.stopAllEffect(),

  // Does nothing as a step; it is read when a battle is resumed here.
  REST_BATTLE_DATA() {},
  GUIDE_SEND_GAME_START: (_, { battle }) => battle.start(),
  OPEN_BATTLE_LOAD_UI: (_, { battle }) => battle.awaitServerBattle(),

  OPEN_MODULE({ module = '', param, inTurn, inLobby }) {
    // `inLobby` comes before `inTurn` if a step has both. With neither, the module opens
    // immediately.
    if (inLobby) AutoPopUpWinMgr.getInstance().advise(module, param)
    else if (inTurn) queueModule(module, false, { ...param })
    else ModuleMgr.openModule(module, false, param)
  },
  CLOSE_MODULE: ({ module = '' }) => ModuleMgr.closeModule(module),
  CMD_GUIDE_HANDLE: ({ cmd = '', data }) => CMD.instance.guideHandle(cmd, GlobalValue.userInfo.userID, data),
  OPEN_ITEM_GAIN({ data }) {
    // A deep copy, so that splitting the bonus can't change the shared table row.
    PlayerHandler.instance.splitBonus(structuredClone(data ?? {}))
    CMD.instance.operlog(LogId.Log_1804)
  },
  GUIDE_STATIC({ isEnd }) {
    // Counts only with exactly 1, and does nothing on a channel that lacks this function.
    if (isEnd === 1) ChannelFun.vqStatLogCustomEvent?.(QLLogCustomEventEnum.finish_teaching)
  },
}

/** Kinds that act and end at once, with the method of the battle's `BattleGuideMgr` that does it. */
const BATTLE_OPERATIONS = {
  GUIDE_STATUS: 'guideStatus',
  GUIDE_DO_SCRIPT: 'doScript',
  GUIDE_CLEAR_SKILL_CD: 'resetSkillCd',
  GUIDE_SET_NO_PLAY_SOUND_INFLOOR: 'setInfloorSound',
  GUIDE_REMOVE_NO_PLAY_SOUND_INFLOOR: 'removeInfloorSound',
  GUIDE_SET_NO_PLAY_SOUND_OUT: 'setOutSoundNoPlay',
  GUIDE_SET_PLAYER_OVER: 'guideKillPlayer',
  GUIDE_SET_FORBIT_DESC: 'setForbitDesc',
  GUIDE_DO_COLLISION: 'guideDoCollision',
  GUIDE_SHOW_ENTITY: 'showEntity',
  GUIDE_CONTROL_ACTION_FORBID: 'setForbidAction',
  GUIDE_SET_HP: 'guideSetHp',
  GUIDE_SER_ROTATION: 'guideSetRotation',
  GUIDE_MOVETO_AREA: 'setMoveToArea',
  GUIDE_REMOVE_AREA: 'removeMoveToArea',
  GUIDE_CHECK_POINT_DISTANCE: 'setGuidePointDistance',
  GUIDE_FLASH_POINT: 'guideFlashPoint',
  GUIDE_HIDE_PLAYER: 'guideHidePlayer',
  GUIDE_SHOW_PLAYER: 'showPlayer',
  GUIDE_ADD_STATUS_TO_PLAYERS: 'addStatusToPlayers',
  GUIDE_SET_CAST_DATA: 'setCastData',
  GUIDE_REMOVE_CAST_DATA: 'removeCastData',
  GUIDE_CAST_SKILL: 'castSkill',
  SET_MAP_HIDE_OFFON: 'setMapHideOffOrOn',
} as const

/**
 * The battle is looked up when the step runs, not when the table is built, so the same kinds serve
 * one battle after another. Without a battle nothing is called, and the wrapper around this still
 * ends the step. The two names added to the type belong to kinds that are wrapped separately
 * below.
 */
function runInBattle(operation: (typeof BATTLE_OPERATIONS)[keyof typeof BATTLE_OPERATIONS] | 'atack' | 'guideMoveToPoint'): StepKind {
  return (param) => director()?.[operation](forDirector(param))
}

/** Jumps if the condition holds in the running battle. Without a battle the step just ends. */
function inBattleIf(holds: (manager: BattleGuideMgr, param: DirectorStep) => boolean): StepKind {
  // False lets the tutorial go on to the next step, and an object tells where to jump.
  return branch((param) => {
    const manager = director()
    return !!manager && holds(manager, forDirector(param)) && { to: param.step, removeUI: true }
  })
}

/** After the first game of that camp the tutorial goes on to the other camp's role, or to its lesson. */
function checkEnter(games: 'humanGameCnt' | 'ghostGameCnt', owned: 'guideGhost' | 'guideHuman', missing: 'getGhost' | 'getHuman'): StepKind {
  return branch((param) => {
    // A running battle decides first, whatever has been played before.
    if (isInBattle()) return { to: param.isBattle, removeUI: param.removeUI }
    const hasPlayed = GlobalValue.userInfo.getModeData(GameModeID.free)[games] > 0
    // For `checkHumanEnter` with one human game played, the jump goes to `guideGhost` if the
    // player has the role and to `getGhost` if not. With 0 games the next step follows.
    return hasPlayed && { to: param[ownsRole(param.roleId) ? owned : missing], removeUI: param.removeUI }
  })
}

const GAME_CHECKS: StepKinds = {
  mindLoginCheck: branch(({ isNoBattle }) => !isInBattle() && { to: isNoBattle, removeUI: true }),
  checkHumanEnter: checkEnter('humanGameCnt', 'guideGhost', 'getGhost'),
  checkGhostEnter: checkEnter('ghostGameCnt', 'guideHuman', 'getHuman'),
}

/**
 * These aren't wrapped like the actions, because each check itself decides between ending its step
 * and jumping.
 */
const CHECKS: StepKinds = {
  // Here `name` chooses the check. With a name that isn't in the table nothing is called, so the
  // step isn't ended here.
  GUIDE_CHECK_GAME: (param, guide, step) => GAME_CHECKS[param.name ?? '']?.(param, guide, step),
  GUIDE_CHECK_HAS_ROLE(param, guide, step) {
    // During a battle neither a jump nor an end comes from here, and the step stays current.
    if (!isInBattle()) jumpIf(({ roleId }) => ownsRole(roleId))(param, guide, step)
  },
  CHECK_HAS_EQUIP: jumpIf(checkGhostHasEquip),
  GUIDE_CHECK_ONE: inBattleIf((manager, param) => !manager.isFullHp(param)),
  GUIDE_CHECK_TWO: inBattleIf((manager, param) => !manager.checkPlayerPos(param)),
  GUIDE_CHECK_POS: inBattleIf((manager, param) => manager.checkPlayerPos(param)),
  GUIDE_CHECK_THREE(param, guide, step) {
    const manager = director()
    // With 300 health the step just ends. At 0 the tutorial jumps, and the flash is handed over
    // with the jump.
    if (!manager || manager.getHp(forDirector(param)) > 0) guide.endCurGuideNode(step)
    else guide.jumpTo(param.step, true, () => manager.guideFlashPoint(forDirector(param)))
  },
  CHECK_PLAYER_VISIBLE: jumpIf((param) => {
    const manager = director()
    // The role's visibility picks the name of a field, and the step jumps if it has that field,
    // whatever its value. A step with only `flaseJump` therefore jumps for a role that isn't
    // visible.
    return !!manager && (manager.checkPlayerVisible(forDirector(param)) ? 'trueJump' : 'flaseJump') in param
  }),
}

/**
 * The wrappers are added here, so the tables above hold just the deed. Of two entries with the
 * same kind the later one would win.
 */
export const STEP_KINDS: StepKinds = {
  ...Object.fromEntries(Object.entries(ACTIONS).map(([kind, act]) => [kind, act && actThenEnd(act)])),
  ...Object.fromEntries(Object.entries(BATTLE_OPERATIONS).map(([kind, operation]) => [kind, actThenEnd(runInBattle(operation))])),
  ...CHECKS,
  // Nothing ends the step here: it is over when the notices it names have come.
  WAIT_MVC_NOTICE: (_, { waitingSteps }, step) => waitingSteps.waiteMvcNotice(step),
  SETTIMEOUT: ({ delayTime = 0 }, guide, step) => guide.endLater(step, delayTime),
  SEND_MVC_NOTICE: actAndEnd((param) => announce(param.noticeName ?? '', param)),
  // The step lasts until the battle reports that it has been entered, so the following steps find
  // it there.
  GUIDE_ENTER_CLIENT_BATTLE: ({ url = '' }, guide, step) => guide.battle.enter(url, () => guide.endCurGuideNode(step)),
  GUIDE_ROLE_ATTACK: endThenAct(runInBattle('atack')),
  GUIDE_MOVE_TO_POINT(param, guide, step) {
    // Even `add: 0` counts, since only the presence of the field is asked. The role is listed
    // before it sets off, so that a later wait knows whose arrival it needs.
    if ('add' in param) guide.data.pointGuideList.push(Number(param.guideUid))
    actAndEnd(runInBattle('guideMoveToPoint'))(param, guide, step)
  },
}
