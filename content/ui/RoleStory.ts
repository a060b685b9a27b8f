/*
 * Builds the reader for role stories, with its vote panel and the window that invites players to
 * write a continuation. MainUI puts a picture beside a sheet of paper with the chapter's text, and
 * below them a line of tiles for voting, recruiting, turning chapters and taking the reward.
 * Controllers on the tiles choose which label or sign is visible, and StoryContent, RewardItem and
 * voteItem serve as rows that the lists name by string.
 */
import type { Box, Part, Place } from './kit/index'
import {
  bare,
  closeMark,
  face,
  group,
  holder,
  icon,
  list,
  markButton,
  page,
  panel,
  paper,
  part,
  pop,
  rich,
  row,
  rule,
  screen,
  screenHead,
  sheetHead,
  stain,
  stone,
  text,
  theme,
  tile,
  uiPackage,
} from './kit/index'
import { stage } from './kit/results'
import { buttonFace, buttonFaces, plainFace, rowFace, rowFaceWithGift } from './kit/surfaces'

/**
 * A hidden point of one unit that takes no touches, so even when shown it doesn't block the tile
 * below it. The position counts from the tile's corner: 120, 30 is about the middle of btnRecruit,
 * which is 240 × 64.
 */
const finger = (x: number, y: number) => holder('fingerBox', 1, 1, { x, y, scale: 0.8, touch: false, hidden: true })

/**
 * Text and row both grow in height, so a long paragraph makes its row taller and chapterList
 * scrolls over the sum. The text is 10 narrower than the row.
 */
const StoryContent = bare(690, 40, { grow: 'h', on: 'paper' }, text('txtContent', '', { size: 24, w: 680, grow: true }))

/**
 * The box of 66 is centred: 10 + 66 + 10 = 86 across and 5 + 66 + 5 = 76 down. The height equals
 * that of rewardList.
 */
const RewardItem = bare(86, 76, {}, holder('box', 66, 66, { x: 10, y: 5 }))

/**
 * The faces are 58 high in a row of 64, which leaves the space between options, since voteList has
 * a gap of 0. Three rows make its height of 192. Both faces follow the row's width, so a widened
 * row stays covered. On page 1 of bgC the face with the gift is drawn over the plain one; the
 * number of votes shows on pages 1 and 2 but not on 0.
 */
const voteItem = bare(
  360,
  64,
  { as: 'button', controllers: { showC: 2, bgC: 3 } },
  face(rowFace(58), { w: 360, h: 58, follow: { '': 'width' } }),
  face(rowFaceWithGift(58), { w: 360, h: 58, follow: { '': 'width' }, show: { bgC: 1 } }),
  stone(30, theme.night[1], { x: 8, y: 14, show: { showC: 1 } }),
  text('txtIndex', '', { style: 'label', color: 'accent', x: 8, y: 15, w: 30, align: 'center' }),
  text('txtVoteQues', '', { x: 44, y: 12 }),
  text('txtVoteNum', '', { style: 'label', color: 'dim', at: 'top-right', x: -10, y: 15, w: 62, align: 'right', show: { bgC: [1, 2] } }),
)

/** The code makes it 55 units wider and 47 higher than its list. */
const voteCom = bare(
  415,
  239,
  { pivot: [0.5, 0.5], transitions: { t0: pop('in') } },
  face(plainFace, { at: 'fill', x: 6, y: 6 }, theme.night[2]),
  panel({ at: 'fill' }),
  text('txtVoteQues', '', { style: 'label', x: 27, y: 9 }),
  list('voteList', 'voteItem', { x: 27, y: 42, w: 360, h: 192, gap: 0, select: 'none', scroll: false, rows: { option1: '', option2: '', option3: '' } }),
  markButton('btnClose', 'close', { at: 'top-right', x: 24, y: -24 }),
)

/**
 * Width and height come after the spread, so values for them in `details` would be overridden. The
 * face is put first to lie beneath the other boxes.
 */
const plainTile = (name: string, w: number, details: Part, ...boxes: Box[]) =>
  tile(name, { ...details, w, h: 64 }, face(buttonFace('plain', 64), { at: 'fill' }), ...boxes)

/**
 * Without `show` the label is visible on every page. btnNext puts two of them on the same spot and
 * parts them by btnC: pages 0 and 1 offer the next chapter, page 2 says that the story is
 * finished. They must not share a page, or the words would overlap.
 */
const label = (words: string, show?: Place['show']) => text('', words, { style: 'heading', at: 'center', w: 110, align: 'center', show })

/** On high screens the paper grows, with the picture beside its middle. */
const MainUI = screen(
  { cut: { y: 400 } },
  page(),
  ...screenHead('btnClose', 'story', '角色故事'),
  stage(
    group(
      '',
      { x: 24, y: 104, w: 1232, h: 592 },
      holder('imgBox', 440, 480, { touch: false, follow: { '': ['center-center', 'middle-middle'] } }),
      paper(
        { x: 464, w: 768, h: 480 },
        text('txtChapter', '', { style: 'dialog', x: 40, y: 28, w: 680 }),
        rule(688, { x: 40, y: 84 }),
        list('chapterList', 'StoryContent', { x: 40, y: 100, w: 690, h: 350, select: 'none', rows: { content: '' } }),
      ),
      plainTile(
        'voteLabel',
        184,
        { y: 516 },
        row({ at: 'center', gap: 8, live: true }, text('', '投票', { style: 'heading' }), text('title', '', { style: 'label', color: 'accent' })),
        finger(80, 30),
      ),
      plainTile('btnRecruit', 240, { x: 200, y: 516 }, rich('title', '', { at: 'center', w: 224, align: 'center' }), finger(120, 30)),
      plainTile('btnLast', 140, { x: 464, y: 516, controllers: { btnC: 2 } }, label('上一章')),
      plainTile(
        'btnNext',
        140,
        { x: 616, y: 516, controllers: { btnC: 3, isLock: 2 } },
        label('下一章', { btnC: [0, 1] }),
        label('读完了', { btnC: 2 }),
        icon('lock', 26, 'accent', { x: 116, y: -8, show: { btnC: 1, isLock: 1 } }),
      ),
      // The code makes the cells small, and the list as long as they need.
      list('rewardList', 'RewardItem', { axis: 'x', x: 1040, y: 497, w: 172, h: 76, scale: 1.35, pivot: [1, 0, 1], gap: 0, select: 'none', scroll: false }),
      tile(
        'btnGet',
        { x: 1056, y: 516, w: 176, h: 64, controllers: { stateC: 2 } },
        face(buttonFace('primary', 64), { at: 'fill', show: { stateC: 0 } }),
        text('', '领取', { style: 'heading', color: buttonFaces.primary.label, at: 'center', show: { stateC: 0 } }),
        text('', '已领取', { style: 'heading', color: 'good', at: 'center', show: { stateC: 1 } }),
        finger(88, 20),
      ),
    ),
  ),
)

/**
 * Returns caption and value as two boxes, to be spread into the parent. The caption stands 2 lower
 * than the value, which is set in another style. The value ends at 180 + 420 = 600, within the
 * stain that reaches to 640.
 */
const fact = (caption: string, name: string, y: number) => [
  text('', caption, { style: 'label', color: 'dim', x: 64, y: y + 2 }),
  text(name, '', { style: 'number', x: 180, y, w: 420 }),
]

/**
 * The pop moves only uiCom, which it finds by that name, and grows from the pivot in its middle.
 * bgCom stays still behind it and is a button over the whole screen, so taps beside the paper land
 * there.
 */
const RecruitAuthorWin = screen(
  { transitions: { show: pop('in', 'uiCom') } },
  part('bgCom', { at: 'fill', w: 1280, h: 720, as: 'button' }),
  part(
    'uiCom',
    { at: 'center', w: 680, h: 400, on: 'paper', pivot: [0.5, 0.5] },
    paper({ at: 'fill' }),
    ...sheetHead('edit', '共创剧情', 680),
    closeMark(),
    text('', '故事接下来怎么写，由你来定。把你的续写连同账号一起发到“意见反馈”，被采用的会写进下一章。', { x: 40, y: 118, w: 600, h: 102 }),
    stain({ x: 40, y: 228, w: 600, h: 132 }),
    ...fact('本期主题', 'txtTopic', 250),
    ...fact('你的账号', 'txtQQ', 304),
  ),
)

// The row names used by chapterList, rewardList and voteList are looked up among these keys, so a
// renamed row has to be renamed in its list as well.
uiPackage('RoleStory', { MainUI, StoryContent, RewardItem, voteCom, voteItem, RecruitAuthorWin })
