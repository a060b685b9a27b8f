/*
 * Builds an activity page of scrolling text. Page 1 of showImg adds a picture that ends at y 28 +
 * 196 = 224, and on that page the text starts at 244 with a height of 316.
 */
import { activityPage, PAGE } from './kit/activity'
import { holder, paper, part, rich, uiPackage } from './kit/index'
import { pageGround } from './kit/pageGround'

/** Below a picture as wide as the sheet, if there is one. */
const words = part(
  'lblContent',
  { as: 'label', on: 'paper', scroll: 'y', x: 48, y: 40, w: 940, h: 512, looks: { showImg: { 1: { y: 244, h: 316 } } } },
  rich('title', '', { w: 920, grow: true }),
)

const AnnouncementUI = activityPage(
  { cut: { x: 500, y: 400 }, controllers: { showImg: 2 } },
  pageGround('$bg'),
  paper(PAGE),
  words,
  part('imageCont', { x: 28, y: 28, show: { showImg: 1 } }, holder('imageContainer', 980, 196)),
)

uiPackage('Announcement', { AnnouncementUI })
