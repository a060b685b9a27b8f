/*
 * Lays out the settings page: the list of settings, and under a rule the account buttons and a row
 * of links. `showC` picks logging out, the user centre or neither; the two buttons share one spot,
 * so they need separate pages. The list's rows are made for the width of `PANEL` and scaled to
 * fill 964.
 */
import { PANEL, SettingCom as SettingItem } from '../BattleSettingModule/panel'
import { button, group, list, paper, row, rule, text } from '../kit/index'
import { PAGE, tabPage } from './page'

/**
 * Each key is a button's name and each value its words; the order here is the order on the page.
 */
const LINKS = { btnProtocol: '用户协议', btnPrivacy: '隐私政策', btnPrivacy2: '儿童隐私政策', btnNoAgree: '撤回隐私授权', btnCredit: '备案信息' }

/** The paper fills the page, its words stay in the middle. */
const SettingCom = tabPage(
  { cut: { x: 500, y: 400 }, on: 'paper', controllers: { showC: ['withLogout', 'plain', 'withUserCenter'] } },
  paper(PAGE),
  group(
    '',
    { at: 'center', ...PAGE },
    rule(964, { x: 36, y: 402 }),
    text('', '设置保存在这台设备上', { style: 'hint', x: 36, y: 444 }),
    button('btnExit', '退出登录', { style: 'danger', x: 584, y: 424, w: 200, show: { showC: 'withLogout' } }),
    button('btnUserCenter', '用户中心', { x: 584, y: 424, w: 200, show: { showC: 'withUserCenter' } }),
    button('btnRenew', '恢复默认', { icon: 'undo', x: 800, y: 424, w: 200 }),
    row({ at: 'top', y: 508, gap: 40 }, ...Object.entries(LINKS).map(([name, words]) => button(name, words, { style: 'link', h: 56 }))),
    list('settingList', 'SettingItem', { x: 36, y: 56, ...PANEL, scale: 964 / PANEL.w, scroll: false, select: 'none', rows: { settings: '' } }),
  ),
)

export const settingItems = { SettingCom, SettingItem }
