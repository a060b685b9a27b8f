/** The battle's window: the scene, the fog above it, and the HUD. The widgets' items come from the files of the folder. */
import { bottomLeft, bottomRight, topLeft, topRight } from './HudMain/edges'
import type { Items } from './kit/gather'
import { gather } from './kit/gather'
import { BY_CENTRE, hudText } from './kit/hud'
import type { Place } from './kit/index'
import { area, holder, screen, uiPackage, use } from './kit/index'

const items = gather(import.meta.glob<{ items?: Items }>(['./battleModule/*.ts', '!./battleModule/*.test.ts'], { eager: true }))

const bottomMiddle = (y: number): Place => ({ at: 'bottom', y: -y })

/** From the bottom of the stack: child, its item, its place. */
const HUD: [string, string, Place][] = [
  // For the words of a lesson, which panels that the player opens may cover.
  ['wordsLayer', 'wordsLayer', { at: 'fill', touch: false, optional: true }],
  ['joystickUI', 'BattleMoveUI', { at: 'bottom-left' }],
  ['giftFxUI', 'BattleGiftFxUI', { at: 'fill', touch: false }],
  ['smallMapUI', 'SmallMapUI', topLeft(16, 12)],
  ['remainTimeUI', 'BattleRemainTimeUI', topLeft(324, 12)],
  ['taskUI', 'TaskBox', topLeft(16, 290)],
  ['promptUI', 'BattlePromptUI', { x: 16, y: 324, touch: false, follow: { $paddingLeft: 'left-right', taskUI: 'top-bottom' } }],
  ['chatRecordUI', 'BattleChatRecordUI', topLeft(324, 100)],
  ['giftRecordUI', 'BattleGiftRecordUI', { x: 324, y: 134, follow: { $paddingLeft: 'left-right', chatRecordUI: 'top-bottom' } }],
  ['progressBar', 'ProgressBarUI', bottomMiddle(220)],
  ['cofeBoxBar', 'CofeBoxBarUI', bottomMiddle(220)],
  ['heroIconUI', 'BattleHeroIconUI', topRight(22, 0)],
  ['rightButtonsUI', 'RightButtonsUI', topRight(12, 156)],
  ['comWheelCancel', 'BattleCancleBtn', bottomRight(80, 388)],
  ['watchTargetSwitch', 'WatchTargetSwitch', { ...bottomMiddle(8), w: 407, h: 56, hidden: true }],
  ['statusUI', 'BattleStatusUI', { x: 570, y: 560, pivot: [1, 0.5, 1], follow: { '': 'bottom-bottom' } }],
  // At half their size, lines fly from the buttons at the right edge to the middle of the screen.
  ['noticeUI', 'BattleNoticeUI', { x: 560, y: 122, scale: 0.5, follow: { '': ['width', 'left-center'] } }],
  ['skillPromptUI', 'BattleSkillPromptUI', { ...BY_CENTRE, x: 640, y: 510 }],
  ['debugUI', 'BattleDebugUI', { ...topLeft(324, 400), touch: false }],
]

const TaskBox = holder('', 280, 30)
const wordsLayer = holder('', 1280, 720)

const GameUIPanle = screen(
  { opaque: false },
  area('emptyArea', { at: 'fill' }),
  holder('preloadCom', 0, 0, { hidden: true }),
  hudText('unameTxt', '', { ...bottomLeft(8, 0), w: 400, h: 24, size: 16, color: 'dim', alpha: 0.6, touch: false }),
  ...HUD.map(([name, item, place]) => use(name, item, place)),
)

const UISkin = screen(
  { opaque: false },
  use('battleScene', 'BattleScene'),
  holder('uiScaleLayer', 1280, 720, { at: 'fill' }),
  use('airLayer', 'AirLayer', { touch: false }),
  use('gameUIComp', GameUIPanle, { at: 'fill' }),
)

uiPackage('battleModule', { UISkin, GameUIPanle, TaskBox, wordsLayer, ...items })
