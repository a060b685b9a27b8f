/*
 * Builds a page that lists rooms waiting for players, with buttons to refresh and to join quickly.
 * The list finds its row by the registered name ItemCom, so both spellings must stay equal.
 */
import { activityPage, BELOW } from './kit/activity'
import { banner, button, holder, list, listRow, text, uiPackage } from './kit/index'

/**
 * The join button takes no touches itself, so a press on it counts for the row. Page 0 of sex
 * keeps the default name colour.
 */
const ItemCom = listRow(
  BELOW.w,
  96,
  { controllers: { sex: 3 } },
  holder('comHead', 72, 72, { x: 20, y: 12 }),
  text('txtName', '', { style: 'number', x: 116, y: 14, w: 400, looks: { sex: { 1: { color: '#C9F0FF' }, 2: { color: '#FFD3E4' } } } }),
  text('txtDesc', '', { size: 20, color: 'dim', x: 116, y: 50, w: 560 }),
  text('txtNum', '{cnt1}/5 人', { style: 'number', color: 'accent', x: 680, y: 32, w: 160, align: 'right' }),
  button('', '加入', { at: 'right', x: -20, w: 152, touch: false }),
)

const MainUI = activityPage(
  { cut: { y: 480 }, controllers: { empty: 2 } },
  banner({ accent: 'teal', emblem: 'friends', title: '结伴同行', sentence: '夜路不好走，找几位灯友一起', seed: 36 }),
  button('btnRefresh', '刷新', { x: 420, y: 84, w: 128 }),
  button('btnQuick', '快速加入', { style: 'primary', x: 564, y: 84, w: 176 }),
  list('lstRoom', 'ItemCom', { ...BELOW, select: 'none' }),
  text('', '暂时没有房间在等人', { color: 'dim', y: 360, w: BELOW.w, align: 'center', show: { empty: 1 } }),
)

uiPackage('Activity36', { MainUI, ItemCom })
