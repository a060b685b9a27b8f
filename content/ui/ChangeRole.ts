/*
 * Builds the window for choosing a role: a grid of heads at the left, the large figure at the
 * right, and below it a strip of skins with the confirm button. The skill rows form a component of
 * their own that MainUI does not place. Heads, skins, backgrounds and the trial badge are referred
 * to by name, so the strings in lists and loaders must match the keys at the end.
 */
import {
  bare,
  button,
  cellFrame,
  chosen,
  drawing,
  face,
  group,
  holder,
  icon,
  iconButton,
  list,
  loader,
  markButton,
  part,
  rich,
  roundSlot,
  screen,
  seal,
  slip,
  tag,
  text,
  theme,
  uiPackage,
  use,
  well,
} from './kit/index'
import { daysLabel, figureSpot, levelFont, levelText, skinBonus } from './kit/roles'
import { box, softDisc } from './kit/svg'

const SHEET = { w: 1160, h: 620 }

/**
 * The flat pool of light is centred at (830, 462), just where the figure's box in MainUI has the
 * middle of its lower edge; move one and the other has to follow. The drawing's name is the colour
 * without its first character, which keeps the two camps' grounds apart.
 */
const ground = (light: string) =>
  drawing(
    SHEET.w,
    SHEET.h,
    box(0, 0, SHEET.w, SHEET.h, 18, `${theme.night[3]} > ${theme.night[1]}`, { line: `${theme.brass[1]} > ${theme.brass[3]}`, width: 2 }) +
      softDisc(830, 290, 300, 270, light, 0.2) +
      softDisc(830, 462, 190, 36, light, 0.45),
    { name: `ground.${light.slice(1)}` },
  )

const stateTag = (words: string, kind: 'time' | 'plain', stateC: number) => tag('', words, kind, { at: 'bottom', show: { stateC } })

/**
 * Has the same 92 by 28 as stateLoader in HeadIcon, which loads it by name.
 */
const TrialCount = bare(
  92,
  28,
  { as: 'label' },
  tag('', '', 'time', { w: 92 }),
  icon('passTicket', 22, theme.inkOnLamp, { x: 10, y: 3 }),
  text('title', '', { style: 'label', size: 18, color: theme.inkOnLamp, x: 38, y: 1, w: 46, align: 'center' }),
)

/**
 * `stateC` chooses the mark on a head: none on 0, experience full on 1, not yet open on 2, a lock
 * on 3 and the trial count on 4. Graying touches only headCom, so these marks keep their colours
 * on a gray head.
 */
const HeadIcon = bare(
  108,
  116,
  { as: 'button', controllers: { isGrayC: 2, stateC: 5, selectC: 2, showLevel: 2 } },
  part(
    'headCom',
    { x: 8, y: 8, w: 92, h: 92, looks: { isGrayC: { 1: { gray: true, alpha: 0.5 } } } },
    holder('headPos', 84, 84, { x: 4, y: 4 }),
    face(cellFrame(0, 92)),
  ),
  chosen({ x: 5, y: 5, w: 98, h: 98, show: { selectC: 1 } }),
  levelText('ChangeRole', 'txtLevel', { x: 12, y: 8, w: 84, show: { showLevel: 1 } }),
  stateTag('经验已满', 'time', 1),
  stateTag('暂未开放', 'plain', 2),
  icon('lock', 28, 'dim', { x: 66, y: 66, show: { stateC: 3 } }),
  loader('stateLoader', { at: 'bottom', w: 92, h: 28, url: 'TrialCount', show: { stateC: 4 } }),
)

const SkinItemCom = bare(
  104,
  104,
  { as: 'button', controllers: { isSelect: 2 } },
  part('bgCom', { w: 104, h: 104 }, well({ at: 'fill' })),
  part('iconCom', { x: 6, y: 6, w: 92, h: 92 }, holder('box', 92, 92)),
  daysLabel('remainDayLabel', { at: 'bottom' }),
)

/**
 * Three cells of 104 fill the 312, and the ring stays over the middle one while the list moves
 * beneath it. A gap other than 0 would put the cells out of line with the ring. The ring has touch
 * off so that drags reach the list.
 */
const ChangeRoleSpotLightList = bare(
  312,
  104,
  { opaque: false },
  list('list', 'SkinItemCom', { axis: 'x', w: 312, h: 104, gap: 0, select: 'none', scroll: { inertia: false, bars: 'none' } }),
  chosen({ at: 'center', w: 104, h: 104, touch: false }),
)

/** Code puts a row every 80: the words are set close, so that a second line stays clear of the next name. */
const SkillListItem = bare(
  500,
  80,
  { as: 'button', on: 'paper', controllers: { posC: 2 } },
  roundSlot(60, { at: 'left' }),
  holder('iconContainer', 52, 52, { x: 4, y: 14, pivot: [0.5, 0.5] }),
  text('txtSkillName', '', { style: 'label', x: 74, y: -3, w: 170 }),
  text('txtSkillType', '', { style: 'hint', x: 250, y: -2, w: 110 }),
  rich('txtCoolTime', '', { style: 'hint', x: 370, y: -2, w: 130, show: { posC: 0 } }),
  rich('txtSkillDesc', '', { style: 'hint', x: 74, y: 22, w: 426, h: 52, shrink: true }),
)

/**
 * The list shows one row at a time in its 80, with 16 above and below on the slip.
 */
const SkillCom = bare(
  520,
  112,
  { on: 'paper' },
  slip({ at: 'fill' }),
  list('skillIconList', 'SkillListItem', { x: 14, y: 16, w: 500, h: 80, gap: 0, select: 'none' }),
)

/**
 * roleMask grows by 1.36 from the middle of its lower edge, so the feet stay at y 462 while the
 * head rises: 362 becomes about 492, which reaches some 30 above the sheet. Sideways it spans 558
 * to 1102 and stays clear of the heads, whose well ends at 492. On page 0 of `campC` the two
 * images beside the heading are hidden.
 */
const MainUI = screen(
  { controllers: { campC: 3, isShowSkinC: 2, tykC: 2 } },
  part('bgCom', { at: 'fill', w: 1280, h: 720, as: 'button' }),
  group(
    '',
    { at: 'center', ...SHEET },
    loader('bgLoader', { ...SHEET, url: 'mainBg1' }),
    seal('role', 48, { x: 32, y: 26 }),
    text('', '选择角色', { style: 'dialog', x: 96, y: 28 }),
    markButton('btnClose', 'close', { x: 1072, y: 14 }),
    well({ x: 28, y: 96, w: 464, h: 500 }),
    list('headList', 'HeadIcon', { x: 38, y: 106, w: 448, h: 480, columns: 4, gap: 4, select: 'none' }),
    part('roleMask', { x: 630, y: 100, w: 400, h: 362, opaque: false, scale: 1.36, pivot: [0.5, 1] }, figureSpot('dbBox', 1, { at: 'bottom', y: -1 })),
    holder('roleBgImg', 96, 36, { x: 520, y: 32, show: { campC: [1, 2] } }),
    holder('roleNameImg', 110, 36, { x: 630, y: 32, show: { campC: [1, 2] } }),
    text('txtLevel', '', { style: 'number', color: 'accent', x: 716, y: 34, w: 100 }),
    iconButton('btnSkill', 'skill', '技能', { x: 512, y: 100 }),
    skinBonus('attribLabel', { x: 990, y: 420, show: { isShowSkinC: 1 } }),
    part(
      'tykLabel',
      { x: 880, y: 468, w: 200, h: 28, as: 'label', show: { tykC: 1 } },
      text('', '消耗体验卡 ×', { size: 20, color: 'accent', x: 30 }),
      text('title', '', { style: 'label', color: 'accent', x: 160, y: 2, w: 30 }),
    ),
    use('spotLightCom', 'ChangeRoleSpotLightList', { x: 512, y: 492 }),
    button('btnSure', '确定', { style: 'primary', x: 848, y: 506, w: 280, h: 88 }),
  ),
)

// bgLoader starts with mainBg1, the human ground; mainBg2 has the same size and differs in its
// light.
uiPackage('ChangeRole', {
  MainUI,
  HeadIcon,
  TrialCount,
  SkinItemCom,
  ChangeRoleSpotLightList,
  SkillCom,
  SkillListItem,
  mainBg1: ground(theme.camp.human),
  mainBg2: ground(theme.camp.ghost),
  LevelFnt: levelFont(),
})
