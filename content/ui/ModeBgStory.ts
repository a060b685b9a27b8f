/*
 * Builds a sheet with a short tale beside a figure, and a screen that centres it.
 */
import { skinLooks } from '#content/skinLooks'
import { dialog, figure, screen, text, uiPackage, use } from './kit/index'

/**
 * Lines stand 52 apart from y 140, so the sixth is at 400 in a sheet 500 high.
 */
const STORY = [
  '每逢霜降，萤谷的雾就会漫过石桥。',
  '老灯匠说，雾里走得出来的灯，才配守镇。',
  '于是各家的年轻人结伴提灯而来，',
  '在雾合拢之前抢一处落脚的屋檐。',
  '没有审判者，也没有玄关。',
  '天亮时还亮着的那几盏，就是今年的菁英。',
]

const SHEET = { w: 900, h: 500 }

const sheet = dialog(
  '菁英选拔的由来',
  { icon: 'story', ...SHEET },
  figure(skinLooks[10401], 1, { x: 160, y: 440 }),
  ...STORY.map((line, i) => text('', line, { x: 390, y: 140 + 52 * i, w: 470 })),
)

uiPackage('ModeBgStory', { sheet, BattlegroundBgStoryUI: screen({ opaque: false }, use('sheet', sheet, { at: 'center' })) })
