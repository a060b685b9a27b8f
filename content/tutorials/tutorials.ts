/** The four step tables: each camp's lesson, as the first thing that a player sees and as his second tutorial. */
import { ItemId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GHOST_ROLE, HUMAN_ROLE } from './cast'
import { ghostLesson } from './ghostLesson'
import { humanLesson } from './humanLesson'
import type { Step, Steps } from './steps'
import { auto, checkpoint, close, numbered, page, pause, popUp, speaker, step, waitFor } from './steps'

const { GuideStartBattleId: ENTRY, GuideEndFirst: AFTER_LESSON, GuideEnd: END } = TypeDefine
/** The last chapters of the lessons. The fight before them can be skipped. */
const [HUMAN_FINALE, GHOST_FINALE] = [600, 500]
const SECOND_GHOST_END = 710
/** Seconds after which a ghost is offered to skip the fight. */
const SKIP_OFFER_SECONDS = 150
/**
 * Where the words stand on the HUD; below 0 from its lower edge, because a tablet's screen is higher. The ghost's keep clear of the notices about his
 * victims, of the arrow at his feet and of his statuses below it; while he is led to a coffer that lies below him, also of its arrow.
 */
const [ABOVE_PLAYER, ABOVE_SKILLS, BESIDE_BUTTONS] = [200, -120, -80]
/** The middle between the joystick and the button that opens boxes. */
const BETWEEN_CONTROLS = { posX: 598 }
/** Rows of the music table. */
const [GREETING, CHEER] = [3011, 3002]

const REWARD = {
  itemList: [
    { id: ItemId.EXP_CARD, amount: 3 },
    { id: ItemId.BOX_TICKET, amount: 2 },
    { id: ItemId.DOUBLE_EXP_COUNT, amount: 1 },
  ],
}

const humanSpeakers = (type: number) => ({
  say: speaker(type, ABOVE_PLAYER),
  sayBelow: speaker(type, BESIDE_BUTTONS, BETWEEN_CONTROLS),
})

const ghostSpeakers = (type: number) => ({ say: speaker(type, ABOVE_SKILLS), sayAbove: speaker(type, ABOVE_PLAYER) })

const ghostHeader = { clientGuideBattleOver: GHOST_FINALE, skinTime: SKIP_OFFER_SECONDS }

/** The voice has a step of its own, because the page would go with it, before anybody has read it. */
const greeting: Steps = [
  step('PLAY_SOUND', { name: GREETING }),
  step('CREATE_GUI_EX', { name: 'startMc', storage: 1 }),
  waitFor('GUIDE_GHOST_STARTMC_COMPLETE'),
]

const film: Steps = [step('PLAY_VIEW'), waitFor('GUIDE_PLAY_VIEW_END')]
const inLobbyOrRoom = step('WAIT_MVC_NOTICE_LIST', { moduleList: [UIDefine.HudMain, UIDefine.RoomModule], noticeList: [] })
const reward = step('OPEN_ITEM_GAIN', { data: REWARD }, { isKept: 1, bonus: REWARD })
const finish = step('GUIDE_STATIC', { isEnd: 1 }, { isKept: 1 })

function entering(url: string, more?: Step): Steps {
  return [step('GUIDE_ENTER_CLIENT_BATTLE', { url }, more), waitFor('GAME_STRT'), step('GUIDE_SEND_GAME_START')]
}

/** A screen whose button asks for a real room. If there is none, the tutorial goes on at `battleFail`. */
function leaving(name: string, battleFail: number, autoExit?: string): Steps {
  const screen = step('CREATE_GUI_EX', { name, storage: 1, soundList: [CHEER] })
  return [autoExit ? auto(screen, autoExit) : screen, step('GUIDE_CHECK', { funName: 'enterBattle', battleFail }), step('REMOVE_GUI_EX', { name })]
}

const CAMPS = {
  human: {
    check: { name: 'checkHumanEnter', roleId: GHOST_ROLE, getGhost: 1200, guideGhost: 1240 },
    button: 'fiveElementBtn',
    offer: [popUp(UIDefine.NoGhost, { isNewPlayer: 1 }), waitFor('GUIDE_GET_GHOST_BTN_CLICK')],
  },
  ghost: {
    check: { name: 'checkGhostEnter', roleId: HUMAN_ROLE, getHuman: 1200, guideHuman: 1240 },
    button: 'adjudicatorBtn',
    offer: [popUp(UIDefine.NoHuman, { type: 0 }), waitFor('GUIDE_GET_HUMAN_BTN_CLICK')],
  },
}

/**
 * The rest of a first tutorial: a real match, from the lesson or from the lobby, and for it the other camp's role. Nothing here invites to a further match,
 * because until this tutorial is over, matches end without their results.
 */
function firstMatch({ check, button, offer }: (typeof CAMPS)[keyof typeof CAMPS]): Record<number, Steps> {
  const [offering, awaiting] = offer
  const checkGames = step('GUIDE_CHECK_GAME', { ...check, isBattle: 1100 })
  const pointing = (skinStep: number): Steps => [
    waitFor('GUIDE_GET_MODULE_UI', { module: UIDefine.HudMain }),
    step('GET_MODULE_COMP', { key: button, global: 1, posX: 132, posY: 56, clickWave: 1, clickWaveAddType: 2 }),
    // The match may also begin without a tap, after a lost connection.
    step('WAIT_MVC_NOTICE_LIST', { noticeList: [MainNotes.ROOM_INITED], moduleList: [UIDefine.BattleLoadModule] }),
    step('REST_MASK'),
    step('WAIT_CHECK_ENTER_BATTLE', { skinStep }),
  ]
  return {
    [AFTER_LESSON]: [checkpoint(), step('GUIDE_CHECK_GAME', { name: 'mindLoginCheck', isNoBattle: 1000 })],
    // Waits even if the request has failed: if only its answer was lost, the match starts nevertheless.
    720: [step('WAIT_CHECK_ENTER_BATTLE', { skinStep: 1020 })],
    1000: [checkpoint(), checkGames],
    1020: pointing(1040),
    // If there was no match after all, he is shown the way once more, when its screens have gone.
    1040: [pause(500), checkGames, pointing(1210)],
    1100: [step('GUIDE_CHECK', { funName: 'gameSettlement' }), inLobbyOrRoom],
    1200: [offering],
    1210: [{ ...awaiting, param: { ...awaiting.param, popups: [offering.param] } }],
    1240: [{ ...checkpoint(), bonus: { roleList: [{ id: check.roleId }] } }],
    [END]: [finish],
  }
}

export const guide = numbered({
  0: [{ args: { clientGuideBattleOver: HUMAN_FINALE } }],
  10: film,
  20: [checkpoint(), page('FiveMc1')],
  [ENTRY]: entering('config/guideBattle', { isKept: 1 }),
  ...humanLesson(humanSpeakers(1), { coffers: 'FiveMc2', rescues: 'FiveMc3' }),
  650: leaving('FiveMc5', 720),
  ...firstMatch(CAMPS.human),
})

export const guideGhost2 = numbered({
  0: [{ args: { ...ghostHeader, overID: END } }],
  10: film,
  20: [checkpoint(), greeting, page('cofferInfoUI')],
  [ENTRY]: entering('config/guideGhostBattle2', { isKept: 1 }),
  ...ghostLesson(ghostSpeakers(10), { order: 'outFiveComp', stalking: 'shitongUI', coffers: 'cofferAoYiUI' }),
  650: leaving('GhostEndUI3', 720, 'ghostGameOver'),
  ...firstMatch(CAMPS.ghost),
})

const inviteToTrials = popUp('ATGuideUIModule')
/** It leads into the next match, so it comes last, when the player has seen his present and has left the trials. */
const advise = (module: string) => step('OPEN_MODULE', { module, inLobby: 1 })

export const guide2 = numbered({
  0: [{ args: { clientGuideBattleOver: HUMAN_FINALE } }],
  // Who has begun as the ghost may go on as the ghost. The invitation opens when he asks for a human's room.
  10: [waitFor('GUIDE_GO_HUMAN_GUIDE', { popups: [{ module: UIDefine.HumanGoal }], inLobby: 1 }), close(UIDefine.HumanGoal)],
  [ENTRY]: entering('config/guideBattle2'),
  ...humanLesson(humanSpeakers(10), { coffers: 'FiveMc2', rescues: 'HumanEndUI1' }),
  650: leaving('HumanEndUI2', AFTER_LESSON),
  [AFTER_LESSON]: [checkpoint(), inLobbyOrRoom],
  1200: [reward, inviteToTrials, advise(UIDefine.RoleAbilityUp)],
  [END]: [finish],
})

const hasPlayed = step('GUIDE_CHECK_GAME', { name: 'checkGhostEnter', roleId: GHOST_ROLE, isBattle: 701, guideHuman: 701, getHuman: 701 })

export const guideGhost = numbered({
  0: [{ args: { ...ghostHeader, overID: SECOND_GHOST_END } }],
  10: [inLobbyOrRoom, popUp(UIDefine.GetHongYueModule), waitFor('GUIDE_GET_HONGYUE_CLIEK')],
  15: entering('config/guideGhostBattle'),
  ...ghostLesson(ghostSpeakers(1), { order: 'GhostMc1', stalking: 'GhostMc2' }),
  540: leaving('ghostGuideEndComp', 550),
  // The popups show the rewards of rows 551 and 701.
  550: [checkpoint(), step('REST_BATTLE_DATA', { data: REWARD }), step('GUIDE_CHECK_GAME', { name: 'mindLoginCheck', isNoBattle: 650 })],
  570: [inLobbyOrRoom, hasPlayed, popUp(UIDefine.GhostGuideModule, { type: 1 }), step('GUIDE_CHECK_HAS_ROLE', { roleId: GHOST_ROLE, step: 701 })],
  650: [hasPlayed, popUp(UIDefine.GhostGuideModule, { type: 0 })],
  701: [reward, inviteToTrials, advise(UIDefine.RoleAbilityUp)],
  [SECOND_GHOST_END]: [finish],
})
