/*
 * Builds the main window of the noble levels and registers it together with the items from the VIP
 * folder. The window shows the level and its progress on top, the emblem and buttons at the left,
 * the privileges in the middle and the preview of the chosen one. The list names its item by
 * string, so it needs the gathered items in the same package.
 */
import { sentence } from './kit/activity'
import { gather } from './kit/gather'
import { button, glow, list, markButton, moneyPlace, page, panel, progress, screen, screenHead, text, uiPackage, use } from './kit/index'
import { stage } from './kit/results'
import { chosenPreview, vipIcon } from './VIP/previews'

/**
 * One place for three sentences; the pages of `full` let only one show at a time.
 */
const line = { x: 230, y: 122 }
const MainUI = screen(
  { cut: { x: 620, y: 500 }, controllers: { full: ['rising', 'top', 'dropped'], priv: 12, isIOS: 2 } },
  page(),
  ...screenHead('btnBack', 'vip', '贵族'),
  moneyPlace(),
  stage(
    panel({ x: 24, y: 104, w: 1232, h: 120 }),
    text('', '当前', { color: 'dim', x: 52, y: 147 }),
    text('labCurLevel', '', { style: 'title', size: 48, color: 'accent', x: 108, y: 128, w: 110 }),
    sentence({ ...line, show: { full: 'rising' } }, {}, '再获得', ['labSMoney'], '积分即可升至', ['labNextLevel']),
    text('', '你已经是最高等级的贵族', { ...line, show: { full: 'top' } }),
    sentence({ ...line, show: { full: 'dropped' } }, {}, '充值即可恢复贵族', ['labDownLevel'], '级'),
    progress('progress', { x: 230, y: 172, w: 740, h: 20, max: 100 }),
    button('btnShop', '前往商店', { style: 'primary', x: 1012, y: 132, w: 220 }),

    panel({ x: 24, y: 240, w: 380, h: 456 }),
    glow(260, { x: 84, y: 240, alpha: 0.35 }),
    use('vipIcon', vipIcon, { x: 114, y: 286, w: 200, h: 170 }),
    markButton('btnLeft', 'back', { x: 36, y: 334 }),
    markButton('btnRight', 'back', { x: 356, y: 370, turn: 180, pivot: [0.5, 0.5, 1] }),
    button('btnBenefit', '每周福利', { x: 48, y: 528, w: 332 }),
    button('btnRule', '等级规则', { x: 48, y: 608, w: 160, size: 24 }),
    button('btnSetting', '特权设置', { x: 220, y: 608, w: 160, size: 24 }),

    panel({ x: 420, y: 240, w: 420, h: 456 }),
    list('lstPriv', 'privilegeItem', { x: 440, y: 252, w: 380, h: 436, columns: 3, gap: 4, align: 'center', verticalAlign: 'middle' }),
    chosenPreview,
  ),
)

// The glob loads every TypeScript file directly in the folder at once, so a new one there joins
// without an import here. The spread comes last, so a gathered item named MainUI would replace
// this one.
uiPackage('VIP', { MainUI, ...gather(import.meta.glob('./VIP/*.ts', { eager: true })) })
