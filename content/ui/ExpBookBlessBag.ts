/*
 * Builds two screens for dividing experience among roles from one card function and one screen
 * function. `sharing` lays out the heading, a horizontal list, the total and the two buttons, and
 * takes its card by name, so that string must match a key in the call at the end. `roleCard` takes
 * extra controllers and boxes, which is how the two kinds of card differ.
 */
import type { Box, Part } from './kit/index'
import { bare, button, fade, holder, list, page, part, row, screen, screenHead, tag, text, uiPackage, well } from './kit/index'
import { campTabs, levelFont, levelText, roleCardGround } from './kit/roles'

const CARD = { w: 232, h: 440 }
/**
 * Used as a `show` condition: the figure, name, level and buttons appear only on page 0 of
 * `empty`, while the ground and the tags do not depend on it.
 */
const ROLE = { empty: 0 }

/**
 * The given controllers are spread last, so they can add to the common ones or replace them. The
 * extra boxes come after the tags and before the row of buttons.
 */
function roleCard(controllers: Part['controllers'], ...more: Box[]): Box {
  return bare(
    CARD.w,
    CARD.h,
    { cut: { y: 'even' }, controllers: { roleType: 3, empty: 2, dayC: 2, weekExpLimit: 2, ...controllers } },
    ...roleCardGround(CARD.w),
    part('roleBox', { y: 20, w: CARD.w, h: 250, scale: 1.4, pivot: [0.5, 1], show: ROLE }, holder('box', CARD.w, 250, { pivot: [0.5, 1] })),
    text('txtName', '', { style: 'heading', y: 274, w: CARD.w, align: 'center', show: ROLE }),
    levelText('ExpBookBlessBag', 'txtLevel', { y: 312, w: CARD.w, align: 'center', show: ROLE }),
    tag('', '限时', 'time', { x: 166, y: 12, show: { dayC: 1 } }),
    tag('', '本周对战经验已满', 'plain', { x: 12, y: 12, show: { weekExpLimit: 1 } }),
    ...more,
    row(
      { at: 'bottom', y: -20, gap: 8, show: ROLE },
      button('btnSub', '', { w: 64, mark: 'minus' }),
      well({ w: 60, h: 64 }, text('txtNum', '0', { style: 'number', at: 'center', w: 56, align: 'center' })),
      button('btnAdd', '', { w: 64, mark: 'plus' }),
    ),
  )
}

/**
 * `fullLevelC` belongs to the label, not to the screen, and its page 1 gives the counter the
 * accent colour. btnSure reaches 24 + 300 = 324 in from the right, so btnCancel at 348 leaves a
 * gap of 24.
 */
function sharing(title: string, card: string, controllers: Part['controllers'], ...more: Box[]): Box {
  const counter = text('title', '', { style: 'number', size: 32, x: 90, y: 10, w: 140, looks: { fullLevelC: { 1: { color: 'accent' } } } })
  return screen(
    { controllers, transitions: { t0: fade(0, 1), t1: fade(1, 0, 0.4) } },
    page(),
    ...screenHead('btnClose', 'luck', title),
    ...more,
    list('roleList', card, { axis: 'x', x: 24, y: 118, w: 1232, h: CARD.h + 16, gap: 16, select: 'none', follow: { '': ['width', 'height'] } }),
    part(
      'labelTotalNum',
      { at: 'bottom-left', x: 32, y: -36, w: 240, h: 64, as: 'label', controllers: { fullLevelC: 2 } },
      text('', '已分配', { color: 'dim', at: 'left' }),
      counter,
    ),
    button('btnCancel', '取消', { at: 'bottom-right', x: -348, y: -36, w: 180 }),
    button('btnSure', '确定', { style: 'primary', at: 'bottom-right', x: -24, y: -24, w: 300, h: 88 }),
  )
}

/**
 * Both notes take the same place, so they need different pages; page 0 shows neither.
 */
const campNote = (words: string, roleTypeC: number) =>
  text('', words, { color: 'dim', at: 'top-right', x: -32, y: 32, w: 300, align: 'right', show: { roleTypeC } })

uiPackage('ExpBookBlessBag', {
  MainUI: sharing('经验福袋', 'RoleCard', { btnC: 3 }, campTabs('btnC', { at: 'top-right', x: -24, y: 16 })),
  DaoOrGuiShuUI: sharing('分配经验', 'SelectRoleCard', { roleTypeC: 3 }, campNote('道书只能分给五行者', 1), campNote('诡书只能分给审判者', 2)),
  RoleCard: roleCard({ full: 2 }, tag('', '已满级', 'done', { x: 12, y: 46, show: { full: 1 } })),
  SelectRoleCard: roleCard({}),
  LevelFnt: levelFont(),
})
