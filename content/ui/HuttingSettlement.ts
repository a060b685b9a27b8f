/*
 * Lays out the result of a hunt: three rows of teams, each with two players and a total, beside a
 * card for the best player. One builder makes the rows and another the players' boxes, so they
 * differ in little more than colour and face. The screen numbers the rows by their order, and its
 * transition brings them in from the third place up to the first, with the card last.
 */
import { bare, face, holder, icon, listRow, loader, page, part, screen, seal, steps, tag, text, uiPackage, use } from './kit/index'
import { appear, cover, goOn, MVP_AVATAR, mvpCard, stage } from './kit/results'
import { plainFace } from './kit/surfaces'

/**
 * Page 1 of c1 sets a player's name off in the accent colour; page 0 leaves it as it is. The thin
 * line at the left edge parts a box from what stands before it.
 */
const roleBox = () =>
  bare(
    250,
    96,
    { controllers: { c1: 2 } },
    face(plainFace, { y: 16, w: 2, h: 64, alpha: 0.12 }),
    holder('box', 68, 68, { x: 14, y: 14 }),
    loader('vipBox', { x: 52, y: 0, w: 44, h: 34, fit: 'contain' }),
    text('nameTxt', '', { style: 'label', shrink: true, x: 94, y: 18, w: 150, h: 28, looks: { c1: { 1: { color: 'accent' } } } }),
    text('scoreTxt', '', { style: 'hint', x: 94, y: 50, w: 150 }),
  )
/**
 * Two calls make two separate components of the same look, one for each name in the package.
 */
const [RoleBox, RoleBox1] = [roleBox(), roleBox()]

/**
 * The boxes are 250 wide and meet without a gap: item0 runs from 110 to 360, and item1 from there
 * to 610, just before the total at 614. A wider box would run into its neighbour.
 */
const team = (place: string, color: string, isBest = false) =>
  listRow(
    740,
    148,
    { face: isBest ? 'gift' : 'row' },
    icon('achieve', 56, color, { x: 28, y: 26 }),
    text('', place, { style: 'label', color, x: 8, y: 92, w: 96, align: 'center' }),
    use('item0', RoleBox, { x: 110, y: 26 }),
    use('item1', RoleBox1, { x: 360, y: 26 }),
    text('', '队伍总分', { style: 'hint', x: 614, y: 34, w: 110, align: 'center' }),
    text('scoreTxt', '', { style: 'number', size: 36, color: 'accent', x: 614, y: 62, w: 110, align: 'center' }),
  )
/**
 * The order of the keys counts, as it gives the rows their names and places below: FirstItem
 * becomes item0 at y 120, ScendItem item1 at 284 and ThreeItem item2 at 448.
 */
const teams = { FirstItem: team('第一名', '#F4D35E', true), ScendItem: team('第二名', '#C9D4F0'), ThreeItem: team('第三名', '#C08A58') }

const MvpCard = mvpCard(
  {},
  [part('avatarBox', MVP_AVATAR, loader('vipBox', { x: 40, y: -16, w: 48, h: 38, fit: 'contain' }))],
  tag('', '胜队最佳', 'time', { x: 174, y: 362 }),
  part(
    'bestComp',
    { x: 120, y: 486, opaque: false },
    text('', '个人得分', { style: 'label', color: 'dim', y: 10 }),
    text('txt', '', { style: 'number', size: 34, color: 'accent', x: 96, w: 120 }),
  ),
)

/**
 * The names in t0 have to match those on the stage, or a part would miss its entrance. The starts
 * lie 0.2 apart, from item2 at 0 to mvpCom at 0.6.
 */
const UISkin = screen(
  { transitions: { t0: steps({ item2: appear(0), item1: appear(0.2), item0: appear(0.4), mvpCom: appear(0.6) }, { voice: 0.7 }) } },
  page(),
  cover(),
  stage(
    seal('hide', 48, { x: 504, y: 36 }),
    text('', '狩猎结算', { style: 'title', x: 568, y: 35 }),
    use('mvpCom', MvpCard, { x: 36, y: 60 }),
    ...Object.values(teams).map((item, i) => use(`item${i}`, item, { x: 504, y: 120 + i * 164 })),
  ),
  // Apart from the room's great button, like that of the other results.
  goOn('backBtn', '返回', { at: 'bottom-right', x: -24, y: -20, w: 180 }),
)

uiPackage('HuttingSettlement', { UISkin, MvpCard, RoleBox, RoleBox1, ...teams })
