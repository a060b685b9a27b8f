/*
 * Builds the frame around every kind of room: background, title, voice and other buttons, and a
 * loader that fetches the panel for the current page of c1. The panels and seats come from the
 * RoomModule folder and are registered in the same package. Buttons here and boxes in the panels
 * share the screen, so their places have to be kept free on both sides.
 */
import {
  button,
  holder,
  icon,
  iconButton,
  loader,
  loop,
  markButton,
  part,
  pulse,
  redDot,
  roundSlot,
  row,
  scenery,
  screen,
  seal,
  text,
  tile,
  uiPackage,
  use,
  veil,
} from './kit/index'
import { moonlitTown } from './RoomModule/cards'
import { footPlace, panelItems, RULE_PLACE } from './RoomModule/panels'
import { seatItems } from './RoomModule/seats'

/** By page of "c1", beginning with page 1. */
const PANELS = ['HumanUI', 'GhostUI', 'BattlegroundUI', 'BattlegroundSingleUI', 'CustomUI', 'HuntingUI']
const panelOfPage = Object.fromEntries(PANELS.map((item, i) => [i + 1, { url: `ui://RoomModule/${item}` }]))

/** Custom rooms have none before the battle. */
const HAS_VOICE = { c1: [0, 1, 2, 3, 4, 6] }

/**
 * Page 0 of mute shows the first sign, page 1 the second in the off colour. The microphone passes
 * the same sign twice, so only its colour changes.
 */
const voiceButton = (on: string, off: string) =>
  tile(
    '',
    { w: 64, h: 64, controllers: { mute: 2 } },
    roundSlot(64),
    icon(on, 36, undefined, { at: 'center', show: { mute: 0 } }),
    icon(off, 36, 'off', { at: 'center', show: { mute: 1 } }),
  )

/**
 * One page more than there are panels, for page 0. ruleBtn serves pages 1 and 2 only, as the other
 * panels bring their own. inviteBtn fills the second foot place on page 5, which CustomUI leaves
 * empty. The upper buttons are 64 wide and 76 apart: -100, -176, -252, -328.
 */
const UISkin = screen(
  { controllers: { c1: PANELS.length + 1, showSeasonRewardAct: 2 } },
  scenery(1, { moonless: true }),
  veil('#090E20', 0.8),
  // Not in the panels: a room moves figures behind all else there.
  moonlitTown({ show: { c1: [3, 6] } }),
  loader('panelLoader', { at: 'fill', w: 1280, h: 720, align: 'top-left', looks: { c1: panelOfPage } }),
  markButton('exitBtn', 'back', { x: 20, y: 12 }),
  seal('friends', 48, { x: 104, y: 24 }),
  row(
    { live: true, x: 168, y: 23, gap: 24 },
    text('txtTitle', '', { style: 'title', optional: true }),
    text('txtRoomId', '', { style: 'label', color: 'dim', optional: true }),
  ),
  iconButton('btnLeave', 'exit', '暂离', { at: 'top-right', x: -16, y: 16 }),
  use('microBoxBtn', 'MicroButton', { at: 'top-right', x: -100, y: 16, show: HAS_VOICE }),
  use('radioBoxBtn', 'RadioButton', { at: 'top-right', x: -176, y: 16, show: HAS_VOICE }),
  tile(
    'ruleBtn',
    { ...RULE_PLACE, w: 64, h: 64, show: { c1: [1, 2] }, looks: { c1: { 2: { x: -100 } } }, controllers: { redC: 2 } },
    roundSlot(64),
    icon('story', 38, undefined, { at: 'center' }),
    redDot({ at: 'top-right', show: { redC: 1 } }),
  ),
  tile(
    'btnSeasonReward',
    { at: 'top-right', x: -328, y: 16, w: 64, h: 64, show: { showSeasonRewardAct: 1 }, controllers: { anim: 2 } },
    roundSlot(64),
    icon('gift', 38, undefined, { at: 'center' }),
    part('beckon', { at: 'top-right', w: 24, h: 24, pivot: [0.5, 0.5], show: { anim: 1 }, transitions: { t0: loop(pulse()) }, auto: ['t0'] }, redDot()),
  ),
  iconButton('msgRecordBtn', 'chat', '', { at: 'bottom-left', x: 640, y: -104, show: { c1: [1, 3, 5, 6] } }),
  button('inviteBtn', '召集', { ...footPlace(1), icon: 'call', show: { c1: 5 } }),
  holder('barragePos', 1280, 260, { at: 'top', y: 180 }),
)

// The package name is also part of the addresses in panelOfPage, so the two change together.
uiPackage('RoomModule', { ...seatItems, ...panelItems, MicroButton: voiceButton('voice', 'voice'), RadioButton: voiceButton('sound', 'soundOff'), UISkin })
