/*
 * Builds the EquipTips package: a three-step introduction, a sheet of rules, an upgrade card
 * dialog and a screen for sharing a slot board. Most of it is static layout held in constants, and
 * the last call registers the pieces under the names given there. The equipment item goes into the
 * slot and the slot into the board, so those three constants must stay in that order. Text and
 * holders with a name but no content are left for the client to fill.
 */
import { area, button, dialog, glow, holder, icon, markButton, panel, part, pop, rule, screen, seal, stain, text, theme, uiPackage, use } from './kit/index'
import { stage } from './kit/results'
import { equipItem, equipSlot, slotBoard, slotLines } from './kit/slotBoard'

/**
 * Each entry holds an icon name, a title and a body. The cards stand 250 apart and are 232 wide,
 * so they start at x 44, 294 and 544, and the last ends at 776, leaving the same margin of 44 in
 * the 820 wide dialog. A fourth entry would not fit.
 */
const STEPS = [
  ['equip', '放入装备', '点击空槽\n选择一件装备'],
  ['unlock', '开启槽位', '角色等级越高\n装备槽越多'],
  ['levelUp', '升级突破', '用多余的装备升级\n激活额外属性'],
]

const MainUI = dialog(
  '认识装备',
  { icon: 'equip', close: false, w: 820, h: 500 },
  ...STEPS.map(([sign, title, words], i) =>
    stain(
      { x: 44 + 250 * i, y: 122, w: 232, h: 248 },
      icon(sign, 84, theme.brass[2], { x: 74, y: 22 }),
      text('', title, { style: 'heading', y: 118, w: 232, align: 'center' }),
      text('', words, { size: 20, color: 'dim', y: 164, w: 232, h: 64, align: 'center' }),
    ),
  ),
  button('btnKnow', '我知道了', { style: 'primary', x: 300, y: 396, w: 220 }),
)

/**
 * The number before each rule comes from its index, so reordering renumbers them. Lines stand 50
 * apart from y 124, which puts the sixth at 374 on a sheet 460 high.
 */
const RULES = [
  '五行者使用道术，审判者使用诡术，每位角色有12个装备槽。',
  '圆形槽放入通用装备，六边形槽只能放入该角色的专属装备。',
  '同一件装备可以同时给多位角色使用。',
  '一位角色最多携带两件相同的装备。',
  '每种效果都有上限，超出的部分不会生效。',
  '装备升到IV级和V级时，各激活一条额外属性。',
]

/**
 * Both transitions address the part by its name 'sheet', so a new name has to be given in all
 * three places.
 */
const RuleUI = screen(
  { transitions: { show: pop('in', 'sheet'), hide: pop('out', 'sheet') } },
  area('bg', { at: 'fill' }),
  part(
    'sheet',
    { at: 'center', w: 780, h: 460, on: 'paper', pivot: [0.5, 0.5] },
    part('$windowFrame', { at: 'fill', w: 780, h: 460, data: JSON.stringify({ title: '装备规则', showClose: true }) }),
    seal('rules', 48, { x: 36, y: 30 }),
    // The code hides the frame's own line.
    rule(708, { x: 36, y: 94 }),
    ...RULES.map((words, i) => text('', `${i + 1}. ${words}`, { x: 48, y: 124 + 50 * i, w: 690 })),
  ),
)

const EquipUpgradeCard = dialog(
  '',
  { icon: 'levelUp', w: 600, h: 344 },
  text('', '升级卡是装备升级的材料。\n请先选择一件要升级的装备。', { x: 40, y: 134, w: 520, h: 72, align: 'center' }),
  button('btnSelectEquip', '选择装备', { style: 'primary', x: 190, y: 240, w: 220 }),
)

const EquipCommItem = equipItem()
const EquipSlot = equipSlot(EquipCommItem)
const SlotPanel = slotBoard(EquipSlot)

/**
 * Page 0 of roleTypeC shows neither camp glow, page 1 the human one and page 2 the ghost one,
 * hence the i + 1.
 */
const ShareUI = screen(
  { controllers: { roleTypeC: 3, ownC: ['sent', 'own'] } },
  stage(
    panel({ x: 110, y: 44, w: 1060, h: 632 }),
    ...[theme.camp.human, theme.camp.ghost].map((color, i) => glow(400, { x: 130, y: 130, alpha: 0.3, show: { roleTypeC: i + 1 } }, color)),
    holder('nameBox', 308, 64, { x: 176, y: 70 }),
    holder('dbBox', 2, 2, { x: 330, y: 470 }),
    text('', '装备评分', { style: 'heading', x: 220, y: 507 }),
    text('txtDegree', '', { style: 'title', color: 'accent', x: 344, y: 500, w: 150 }),
    use('slotPanel', SlotPanel, { x: 550, y: 76 }),
    button('btnSend', '发到世界频道', { style: 'primary', x: 200, y: 576, w: 260, show: { ownC: 'own' } }),
    part(
      'headCom',
      { x: 150, y: 572, w: 380, h: 72, controllers: { followC: 2 } },
      holder('headPos', 72, 72),
      text('txtName', '', { style: 'label', size: 22, x: 84, y: 20, w: 160 }),
      button('btnFollow', '关注', { x: 250, y: 4, show: { followC: 0 } }),
      text('', '已关注', { style: 'heading', size: 24, color: 'good', x: 250, y: 19, w: 128, align: 'center', show: { followC: 1 } }),
    ),
    markButton('btnCloseShare', 'close', { x: 1084, y: 58 }),
  ),
)

uiPackage('EquipTips', {
  MainUI,
  RuleUI,
  EquipUpgradeCard,
  ShareUI,
  SlotPanel,
  SlotLines: slotLines(),
  EquipSlot,
  EquipCommItem,
  EquipSpecialItem: equipItem(),
})
