/** The community's videos: their list and their player. */
import {
  area,
  bare,
  button,
  check,
  dialog,
  group,
  holder,
  icon,
  iconButton,
  input,
  list,
  page,
  panel,
  part,
  pill,
  rich,
  rule,
  screen,
  screenHead,
  stain,
  steps,
  tag,
  text,
  theme,
  tile,
  use,
  veil,
  well,
} from '../kit/index'
import { appear, cover, stage, vanish } from '../kit/results'
import { nothing, PAGE } from './live'

/** Two lines of them fill the page, and three that of a tablet. */
const VIDEO_CARD = { w: 334, h: 240 }

/**
 * The well and comIcon share one box of 304 x 171, which is 16:9. The picture is clipped to it, so
 * a larger one can't run over the title. The tag for new videos shows only on page 1 of `new`.
 */
const TvVideoItem = tile(
  '',
  { ...VIDEO_CARD, controllers: { new: 2 } },
  panel(VIDEO_CARD),
  well({ x: 15, y: 12, w: 304, h: 171 }),
  part('comIcon', { x: 15, y: 12, w: 304, h: 171, clip: true }),
  tag('', '新', 'news', { x: 22, y: 20, show: { new: 1 } }),
  text('title', '', { style: 'heading', size: 22, x: 16, y: 182, w: 300 }),
  icon('chat', 22, 'dim', { x: 16, y: 212 }),
  text('txtChat', '', { style: 'hint', x: 44, y: 209, w: 90 }),
  icon('fire', 22, 'accent', { x: 150, y: 212 }),
  text('txtFire', '', { style: 'label', size: 18, color: 'accent', x: 178, y: 209, w: 120 }),
)

/**
 * Three columns take 3 * 334 + 2 * 16 = 1034 of the 1046 available, and two rows take 2 * 240 + 16
 * = 496 of 512, so a larger card or gap would break the grid. Page 1 of `empty` lays the message
 * over the list, which has no `show` of its own. The lower buttons stay on both pages; from the
 * right edge btnUp takes 10 to 230, and btnRefresh starts at 246.
 */
const TvVideoCom = bare(
  PAGE.w,
  PAGE.h,
  { cut: { x: 500, y: 480 }, controllers: { empty: 2 } },
  list('winList', 'TvVideoItem', { x: 10, w: PAGE.w - 10, h: 512, columns: 3, gap: 16, align: 'center', select: 'none' }),
  part(
    '',
    { ...PAGE, opaque: false, show: { empty: 1 } },
    ...nothing('play', '还没有人上传视频'),
    group('grpEmptyUp', { at: 'top', y: 330 }, button('btnUp2', '我来投稿', { w: 200 })),
  ),
  button('btnRefresh', '刷新', { at: 'bottom-right', x: -246, w: 180, icon: 'refresh' }),
  button('btnUp', '成为UP主', { at: 'bottom-right', x: -10, w: 220, icon: 'photo' }),
)

/**
 * txtQun is empty until code fills in the group's number, which btnQun stands beside to copy.
 */
const TvVideoUp = dialog(
  '视频UP主招募',
  { icon: 'photo', w: 760, h: 466 },
  text('', '打出了一局好戏？从战绩里挑出它，录成视频发到投稿群，入选后全镇的人都能看到。', { x: 48, y: 124, w: 664, h: 68 }),
  stain({ x: 48, y: 216, w: 664, h: 96 }),
  text('', '投稿QQ群', { color: 'dim', x: 76, y: 247 }),
  text('txtQun', '', { style: 'number', size: 28, x: 210, y: 245, w: 300 }),
  button('btnQun', '复制', { x: 564, y: 232 }),
  button('btnLook', '查看战绩', { style: 'primary', at: 'bottom', y: -40, w: 240 }),
)

/**
 * Names the page 'yes' of complainC, on which a comment offers its two buttons.
 */
const OFFERED = { complainC: 'yes' }
/**
 * Keeps a box at a fixed distance from the right end of the comment's words, however long they
 * are.
 */
const afterWords = { follow: { txtBarrage: 'left-right' } } as const
/**
 * Has no x, because each button gives its own before spreading this.
 */
const small = { y: 2, w: 76, h: 36, size: 20, ...afterWords, show: OFFERED }

/**
 * One comment, which grows in width with its words. The badge is 112 * 0.36, about 40 wide, and
 * starts at 8, so it ends near 48 and the words can begin at 52. The nameless area follows the
 * words like the buttons do and takes no touches. The buttons lie at 64 to 140 and 148 to 224, 8
 * apart. Page 1 of `my` puts a pill behind the comment.
 */
const TvVideoBarrage = bare(
  240,
  40,
  { grow: 'w', controllers: { complainC: ['no', 'yes'], my: 2, vip: 2 } },
  pill({ at: 'fill', w: 240, h: 40, show: { my: 1 } }),
  holder('comVip', 112, 88, { x: 8, y: 4, scale: 0.36, show: { vip: 1 } }),
  rich('txtBarrage', '', { at: 'left', x: 52 }),
  area('', { x: 52, w: 40, h: 40, touch: false, ...afterWords }),
  button('btnCopy', '复制', { x: 64, ...small }),
  button('btnCompl', '举报', { x: 148, style: 'danger', ...small }),
)

/**
 * The rich text lies over the input field and shows what a plain field can't; it takes no touches,
 * so a tap still reaches the field below.
 */
const InputTxt = bare(
  760,
  64,
  {},
  input('inputTxt', '发一条友善的弹幕吧', { w: 760 }),
  rich('title', '', { size: 24, x: 20, y: 14, w: 720, h: 36, touch: false }),
)

/**
 * 16:9. The information beside the player takes its height from here too, so both end at 144 + 405
 * = 549, just above the band for the comments at 556.
 */
const VIDEO = { w: 720, h: 405 }
/**
 * The order matters: the black ground comes first, then the play sign, then the holder, so a video
 * put into comVideoBox covers the sign.
 */
const VideoCom = bare(VIDEO.w, VIDEO.h, {}, veil('#000000', 1), icon('play', 96, theme.night[4], { at: 'center' }), holder('comVideoBox', VIDEO.w, VIDEO.h))

/**
 * Laid out for comInfo: 448 is that panel's width of 496 less 24 on either side, and 294 + 96 =
 * 390 stays within its height of 405.
 */
const uploader = group(
  'grpCtrl',
  { x: 24, y: 294, w: 448, h: 96 },
  rule(448),
  part('comHead', { y: 20, w: 68, h: 68 }),
  text('txtName', '', { style: 'label', size: 22, x: 82, y: 22, w: 150 }),
  text('', '粉丝', { style: 'hint', x: 82, y: 58 }),
  text('txtFans', '', { style: 'hint', color: 'main', x: 126, y: 58, w: 100 }),
  button('btnFollow', '关注', { x: 244, y: 22 }),
  iconButton('btnSendGift', 'gift', '', { x: 384, y: 22 }),
)

/** The video covers everything that is drawn, so the comments run below it, and it begins below the messages and the way back to the room. */
const TvVideoPlayUI = screen(
  { controllers: { sex: 3 }, transitions: { t0: steps({ txtQuiet: appear(0) }), t1: steps({ txtQuiet: vanish() }) } },
  cover(),
  page(),
  ...screenHead('btnClose', 'play', '小镇影院'),
  stage(
    use('comVideo', VideoCom, { x: 24, y: 144 }),
    part(
      'comInfo',
      { x: 760, y: 144, w: 496, h: VIDEO.h },
      panel({ w: 496, h: VIDEO.h }),
      text('txtTitle', '', { style: 'dialog', x: 24, y: 28, w: 448 }),
      text('txtDate', '', { style: 'hint', size: 20, x: 24, y: 88, w: 140 }),
      icon('fire', 24, 'accent', { x: 180, y: 90 }),
      text('txtHot', '', { style: 'label', color: 'accent', x: 212, y: 88, w: 140 }),
      text('txtDesc', '{desc}', { size: 20, x: 24, y: 146, w: 448, grow: true }),
      uploader,
    ),
    check('btnBarrage', '弹幕', { x: 24, y: 640 }),
    use('txtInput', InputTxt, { x: 140, y: 640 }),
    iconButton('btnSpeech', 'voice', '', { x: 916, y: 640 }),
    button('btnSendBarrage', '发送', { style: 'primary', x: 996, y: 640, w: 260 }),
  ),
  veil(theme.night[0], 0.45, { at: 'top-left', y: 556, w: 1280, h: 80, follow: { '': ['width', 'middle-middle'] } }),
  text('txtQuiet', '弹幕会从这里飘过', { color: 'off', at: 'center', y: 236, w: 400, align: 'center' }),
  holder('comBarrage', 1280, 80, { y: 556, follow: { '': ['width', 'middle-middle'] } }),
)

/**
 * TvVideoCom asks for 'TvVideoItem' by name, so that key must stay. TvVideoPlayUI takes VideoCom
 * and InputTxt as values instead, but they are part of the package as well.
 */
export const videos = { TvVideoItem, TvVideoCom, TvVideoUp, TvVideoBarrage, InputTxt, VideoCom, TvVideoPlayUI }
