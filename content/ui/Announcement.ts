import { activityPage, PAGE } from './kit/activity'
import { holder, paper, part, rich, uiPackage } from './kit/index'

const words = part(
  'lblContent',
  { as: 'label', on: 'paper', scroll: 'y', x: 48, y: 40, w: 940, h: 512, looks: { showImg: { 1: { w: 576 } } } },
  rich('title', '', { w: 940, grow: true, follow: { '': 'width' } }),
)

const AnnouncementUI = activityPage(
  { controllers: { showImg: 2 } },
  paper(PAGE),
  words,
  part('imageCont', { x: 656, y: 40, show: { showImg: 1 } }, holder('imageContainer', 340, 512)),
)

uiPackage('Announcement', { AnnouncementUI })
