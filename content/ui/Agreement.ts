import { area, bare, button, check, column, iconButton, loader, panel, part, pulse, ring, row, screen, steps, text, uiPackage } from './kit/index'

const consent = row(
  { at: 'bottom', y: -8, gap: 4 },
  check('btnCheck', '我已阅读并同意'),
  button('btnProtocol', '《用户协议》', { style: 'link' }),
  button('btnPrivacy', '《隐私政策》', { style: 'link' }),
  button('btnPrivacy2', '《儿童隐私政策》', { style: 'link' }),
)

const AgreeUI = screen(
  { controllers: { login: ['out', 'in'], selectPlatform: ['start', 'choose'], showNoticeC: ['no', 'yes'] } },
  loader('bgLoader', { at: 'fill', url: 'LoginBg', fit: 'stretch' }),
  button('comClick', '进入游戏', { at: 'bottom', y: -72, w: 300, h: 88, style: 'primary', show: { selectPlatform: 'start' } }),
  row(
    { at: 'bottom', y: -84, gap: 24, show: { selectPlatform: 'choose' } },
    button('btnAndroid', '安卓服务器', { w: 240, style: 'primary' }),
    button('btnIOS', '苹果服务器', { w: 240 }),
  ),
  consent,
  part(
    'com',
    {
      at: 'bottom',
      y: -8,
      w: consent.w,
      h: 64,
      opaque: false,
      controllers: { login: ['out', 'in'], loading: ['no', 'yes'], server: ['web', 'native'], full: ['no', 'yes'], isIOS: ['no', 'yes'] },
    },
    part('gouAniCom', { at: 'left', x: -6, w: 48, h: 48, touch: false, transitions: { t0: pulse() } }, ring(48)),
  ),
  column(
    { at: 'top-right', x: -24, y: 38, gap: 8 },
    iconButton('btnBroadcast', 'news', '公告', { show: { showNoticeC: 'yes' } }),
    iconButton('btnChgAccount', 'refresh', '切换账号'),
    iconButton('btnAge', 'info', '适龄提示'),
  ),
  part(
    'performanceTips',
    { at: 'top', y: 24, w: 520, h: 52, hidden: true },
    panel({ at: 'fill' }, text('', '设备内存较低，建议关闭其他应用', { at: 'center' })),
  ),
  text('labUid', '', { style: 'hint', at: 'bottom-left', x: 24, y: -16, w: 320 }),
  text('labVer', '', { style: 'hint', at: 'top-right', x: -24, y: 16, w: 200, align: 'right' }),
)

const LoginBg = bare(
  1280,
  720,
  {
    transitions: {
      startAni: steps({
        '': [
          [0, { alpha: 0 }],
          [0.8, { alpha: 1 }],
        ],
      }),
    },
  },
  area('', { at: 'fill' }),
)

uiPackage('Agreement', { AgreeUI, LoginBg })
