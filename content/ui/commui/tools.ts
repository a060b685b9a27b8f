/** For game managers and testers. */
import { area, bare, button, column, input, panel, part, row } from '../kit/index'

const small = { w: 120, h: 52, size: 20 } as const

const MENU = { w: 184, h: 332 }
/** The panel opens above the button, which can be dragged. It stays open while one of its dialogs is shown beside it. */
const GmMenu = bare(
  MENU.w,
  64,
  { opaque: false, controllers: { c1: ['closed', 'open'] } },
  button('btnGM', 'GM', { at: 'right', w: 80, size: 24 }),
  part(
    'menuPanel',
    { ...MENU, y: -MENU.h, show: { c1: 'open' } },
    panel({ at: 'fill' }),
    column(
      { at: 'top', y: 16, gap: 8 },
      button('btnClearChat', '清除聊天', { ...small, w: 152 }),
      button('btnSearch', '查找玩家', { ...small, w: 152 }),
      button('btnRoomUserList', '房间玩家', { ...small, w: 152 }),
      button('btnSwitch', '切换房间', { ...small, w: 152 }),
      button('btnComplain', '举报列表', { ...small, w: 152 }),
    ),
  ),
)

const DebugBarUI = bare(
  600,
  72,
  { controllers: { showReconnect: ['no', 'yes'] } },
  panel({ w: 600, h: 72, looks: { showReconnect: { no: { w: 240 } } } }),
  // It is dragged by this.
  area('', { w: 600, h: 72, looks: { showReconnect: { no: { w: 240 } } } }),
  row({ x: 10, y: 10, gap: 8 }, button('btnDebug', '调试', { ...small, w: 100 }), button('btnExpand', '断线', { ...small, w: 100 })),
  row(
    { x: 230, y: 10, gap: 8, show: { showReconnect: 'yes' } },
    button('btnReconnectDebug', '重连', { ...small, w: 84 }),
    input('txtDisconnectTime', '断开', { w: 84, h: 52, size: 18 }),
    input('txtReconnectTime', '重连', { w: 84, h: 52, size: 18 }),
    button('btnReconnectTimer', '试', { ...small, w: 72 }),
  ),
)

export const tools = { GmMenu, DebugBarUI }
