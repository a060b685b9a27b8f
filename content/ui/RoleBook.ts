/*
 * Lays out the window for roles: camps and their role lists on the left, the figure in the middle
 * and one of four panels on the right. Most of its pieces are asked for by name and come from the
 * folder beside it, gathered into the same package. Controllers join the parts: ctrlPage picks the
 * camp's list and selectC the panel.
 */
import { gather } from './kit/gather'
import { button, glow, holder, moneyPlace, named, page, screen, screenHead, theme, uiPackage, use, veil, well } from './kit/index'
import { figureSpot, skinBonus } from './kit/roles'

/**
 * Their order gives the page numbers, 0 to 2; 'none' shows neither list.
 */
const CAMPS = named('none', 'human', 'ghost')
/**
 * Page numbers of selectC, which has four pages; a fifth panel needs that count raised too.
 */
const TAB = { attributes: 0, skins: 1, story: 2, talents: 3 }

/**
 * All four panels stand in one place, which works because each shows on a page of its own.
 */
const side = (name: string, item: string, selectC: number) => use(name, item, { at: 'top-right', x: -24, y: 104, show: { selectC } })

/**
 * The equip button sits in the head of the attributes panel, though it belongs to the window. The
 * panel starts at y 104 and its back button at 14 within it, hence y 118; x -136 leaves 8 between
 * the two. Move them together.
 */
const MainWindow = screen(
  { controllers: { ctrlPage: CAMPS, selectC: 4, isSkinShowC: 3, showQuanC: 2, isIOS: 2 } },
  page(),
  holder('skinBgCom', 1280, 720, { at: 'fill', touch: false }),
  veil(theme.veil[0], 0.3),
  glow(420, { at: 'bottom', x: -80, y: -118, h: 96 }),
  figureSpot('roleSkinCom', 1.4, { at: 'bottom', x: -90, y: -166 }),
  ...screenHead('btnClose', 'role', '角色'),
  moneyPlace(),
  well(
    { x: 24, y: 104, w: 264, h: 64 },
    use('btnHumanPage', 'BtnPage', { x: 6, y: 6, title: '五行者' }),
    use('btnGhostPage', 'BtnPage', { x: 132, y: 6, title: '审判者' }),
  ),
  use('humanPage', 'RoleListContainer', { x: 24, y: 184, show: { ctrlPage: 'human' } }),
  use('ghostPage', 'RoleListContainer', { x: 24, y: 184, show: { ctrlPage: 'ghost' } }),
  use('skillListPanel', 'SkillListPanel', { x: 308, y: 104 }),
  skinBonus('attribLabel', { at: 'bottom', x: 84, y: -160, show: { isSkinShowC: [1, 2] } }),
  use('informationCom', 'InformationCom', { at: 'bottom', x: -88, y: -24 }),
  side('rolePropsPanel', 'RolePropsPanel', TAB.attributes),
  side('roleSkinPanel', 'RoleSkinPanel', TAB.skins),
  side('roleStoryPanel', 'RoleStoryPanel', TAB.story),
  side('roleGrowUpPanel', 'RoleGrowUpPanel', TAB.talents),
  button('btnOpenEquip', '装备', { at: 'top-right', x: -136, y: 118, w: 104, h: 52, show: { selectC: TAB.attributes } }),
  use('btnCom', 'ButtonBar', { at: 'bottom-right', x: -24, y: -24 }),
  use('quanLabel', 'CouponHint', { at: 'bottom-right', x: -44, y: -100, show: { showQuanC: 1 } }),
)

uiPackage('RoleBook', { MainWindow, ...gather(import.meta.glob('./RoleBook/*.ts', { eager: true })) })
