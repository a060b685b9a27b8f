/** The training gym. */
import { hudDisc } from './kit/hud'
import {
  holder,
  icon,
  iconButton,
  loader,
  markButton,
  page,
  part,
  pill,
  progress,
  SELECTED,
  screen,
  seal,
  text,
  tile,
  UNSELECTED,
  uiPackage,
} from './kit/index'
import { cover, stage } from './kit/results'
import { banners } from './TrainingGym/banners'
import { ending } from './TrainingGym/ending'
import { idle } from './TrainingGym/idle'
import { mapItems } from './TrainingGym/map'
import { replay } from './TrainingGym/replay'

/**
 * Takes the distance from the right edge as a positive number and negates it. The 64 wide btnSound
 * at 24 ends at 88, 12 before btnRule at 100; the ticket tile ends at 184 + 140 = 324, 12 before
 * moneyBox at 336.
 */
const right = (x: number, y = 16) => ({ at: 'top-right', x: -x, y }) as const

/** The exit button comes last: the loading panel goes below it. */
const MainWindow = screen(
  { cut: { x: 640 }, controllers: { ctrlPanel: ['empty', 'idle', 'replay'] } },
  page(),
  cover(),
  seal('gym', 48, { x: 104, y: 24 }),
  text('', '训练馆', { style: 'title', x: 168, y: 23 }),
  stage(loader('panelLoader', { w: 1280, h: 720, fit: 'stretch', looks: { ctrlPanel: { idle: { url: 'IdlePanel' }, replay: { url: 'TrainingPanel' } } } })),
  holder('moneyBox', 180, 64, right(336)),
  tile(
    'btnTicketNum',
    { ...right(184), w: 140, h: 64 },
    pill({ y: 10, w: 140, h: 44 }),
    icon('passTicket', 32, undefined, { x: 12, y: 16 }),
    text('title', '', { style: 'number', size: 22, x: 50, y: 17, w: 74, align: 'right' }),
  ),
  iconButton('btnRule', 'help', '', right(100)),
  part(
    'btnSound',
    { as: 'check', ...right(24), w: 64, h: 64 },
    hudDisc(64),
    icon('sound', 36, undefined, { at: 'center', show: SELECTED }),
    icon('soundOff', 36, 'off', { at: 'center', show: UNSELECTED }),
  ),
  markButton('btnExit', 'back', { x: 20, y: 12 }),
)

/**
 * The bar and the percentage are separate children, so a step forward has to be written to both
 * loadingProgress and txtProgress.
 */
const LoadingPanel = screen(
  {},
  page(),
  icon('gym', 128, undefined, { at: 'center', y: -110 }),
  text('', '正在进入赛场', { style: 'dialog', at: 'center', y: 6, w: 400, align: 'center' }),
  progress('loadingProgress', { at: 'center', y: 72, w: 560, h: 26 }),
  text('txtProgress', '0%', { style: 'number', color: 'accent', at: 'center', y: 118, w: 120, align: 'center' }),
)

// The five groups are spread into one package, so a name used twice would make the later group
// replace the earlier one without a word. Several names are also used as strings, such as
// IdlePanel and TrainingPanel in panelLoader; rename both together.
uiPackage('TrainingGym', { MainWindow, LoadingPanel, ...idle, ...mapItems, ...banners, ...replay, ...ending })
