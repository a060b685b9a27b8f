/*
 * Assembles the customization window: tabs on the left, a loader for the preview panel in the
 * middle and the item list on the right. The panels and the list come from their own modules and
 * are published here in the same package, together with the tabs' signs.
 */
import { listItems } from './Customize/list'
import { PANEL, panelItems } from './Customize/panels'
import { sideTabFace } from './kit/controls'
import { drawIcon } from './kit/iconArt'
import { bare, drawing, fade, list, loader, moneyPlace, page, screen, screenHead, steps, theme, uiPackage, use } from './kit/index'
import { sideTabDot } from './kit/profile'
import { appear, stage, vanish } from './kit/results'

/** By the name of the kind's table. Knockout effects have no tab. */
const SIGNS = { moveFx: 'track', itemFx: 'crane', hallwayFx: 'coffer', honorTip: 'call', sticker: 'like', reviveFx: 'relight', sprayPaint: 'customize' }

/** The tabs' signs, named by the table with 1 for the usual colour and 2 for the selected one. */
const tabSigns = Object.entries(SIGNS).flatMap(([kind, sign]) =>
  [theme.words.dim, theme.seal[1]].map((color, i) => [`${kind}${i + 1}`, drawing(34, 34, drawIcon(sign, 0, 0, 34, color))]),
)

const signPlace = { x: 25, y: 19, w: 34, h: 34 }
/**
 * Both loaders share one place, and the button's state shows just one of them: the usual sign for
 * up and down, the other for selected.
 */
const LeftTabItem = bare(
  180,
  72,
  { as: 'radio', controllers: { lineUpC: 2, lineDownC: 2 } },
  ...sideTabFace('', { name: 'txtKind', optional: true }),
  loader('upLoader', { ...signPlace, show: { button: ['up', 'down'] } }),
  loader('downLoader', { ...signPlace, show: { button: 'selected' } }),
  sideTabDot('redBotBox'),
)

/**
 * Gives the preview and the list the same motion, so they change together.
 */
const both = (motion: ReturnType<typeof appear>) => steps({ contentLoader: motion, listPanel: motion })

/**
 * The preview starts at 220 and is 540 wide, which leaves 16 before the list at 776.
 */
const CustomizeWindow = screen(
  { cut: { x: 1000, y: 400 }, transitions: { show: fade(0, 1), hide: fade(1, 0), showContent: both(appear(0, 0.16)), hideContent: both(vanish(0, 0.1)) } },
  page(),
  ...screenHead('btnBack', 'customize', '定制'),
  moneyPlace(),
  stage(
    list('lstPage', '', { x: 24, y: 104, w: 180, h: 592, gap: 12, scroll: false }),
    loader('contentLoader', { x: 220, y: 104, ...PANEL, align: 'top-left', follow: { $paddingLeft: 'left-right', '': 'height' } }),
    use('listPanel', 'ListPanel', { x: 776, y: 104 }),
  ),
)

// All these names share one object, so a later entry would silently replace an earlier one of the
// same name.
uiPackage('Customize', { CustomizeWindow, LeftTabItem, ...Object.fromEntries(tabSigns), ...listItems, ...panelItems })
