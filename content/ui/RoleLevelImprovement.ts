/*
 * Builds three full-screen notices for a level gained: the level alone, with a new equipment slot,
 * or with a new story chapter. All come from popup, which draws the common scene and takes the
 * additional item and button as arguments.
 */
import type { Box } from './kit/index'
import { bare, brush, button, fade, glow, holder, icon, page, panel, part, screen, text, theme, uiPackage, use, veil } from './kit/index'
import { figureSpot } from './kit/roles'

/**
 * Page 0 stands for no camp; in popup, page 1 shows the human light and page 2 the ghost light.
 */
const BY_CAMP = { controllers: { roleTypeC: 3 } }

/**
 * The width follows the size, so a number keeps its middle: size 36 gives 54, size 76 gives 114.
 */
const number = (name: string, x: number, y: number, size: number, color: string) =>
  text(name, '', { style: 'title', size, color, x, y, w: size * 1.5, align: 'center' })

/**
 * Old level, arrow and new level stand 12 apart: 156 to 210, 222 to 250, and 262 onwards. A
 * different size for the numbers moves these edges.
 */
const LevelUpItem = bare(
  460,
  150,
  BY_CAMP,
  panel({ at: 'fill' }),
  number('txtCurLevel', 20, 24, 76, 'accent'),
  text('', '角色等级', { style: 'heading', x: 160, y: 26 }),
  number('txtBigLevel', 156, 76, 36, 'dim'),
  icon('faster', 28, 'accent', { x: 222, y: 86 }),
  number('txtNewLevel', 262, 76, 36, 'good'),
)

/**
 * txtCurId overlaps the lower right of the icon on purpose of its position: it starts at x 96, the
 * icon ends at 108.
 */
const ActiveSoltItem = bare(
  460,
  120,
  BY_CAMP,
  panel({ at: 'fill' }),
  icon('equip', 64, undefined, { x: 44, y: 26 }),
  number('txtCurId', 96, 68, 26, 'accent'),
  text('', '新的装备槽位', { style: 'heading', x: 160, y: 16 }),
  number('txtOldId', 156, 58, 36, 'dim'),
  icon('faster', 28, 'accent', { x: 222, y: 68 }),
  number('txtNewId', 262, 58, 36, 'good'),
)

/**
 * The chapter number fills 184 to 238, between the two words at 160 and 240 that make one sentence
 * with it.
 */
const ActiveStoryItem = bare(
  460,
  120,
  BY_CAMP,
  panel({ at: 'fill' }),
  icon('story', 64, undefined, { x: 44, y: 26 }),
  text('', '新的故事', { style: 'heading', x: 160, y: 16 }),
  text('', '第', { x: 160, y: 66 }),
  number('txtChapter', 184, 58, 36, 'good'),
  text('', '章已解锁', { x: 240, y: 66 }),
)

/**
 * With something in `more`, heading and level item move up by 100. The level item then ends at 5
 * from the middle, and an extra item of 120 at 81 begins at 21.
 */
function popup(...more: Box[]): Box {
  // Takes no touches, like the other decorations, so taps reach bgCom beneath.
  const light = (color: string, roleTypeC: number) => glow(560, { at: 'center', x: -270, alpha: 0.35, touch: false, show: { roleTypeC } }, color)
  return screen(
    { ...BY_CAMP, transitions: { show: fade(0, 1, 0.3) } },
    page(),
    part('bgCom', { at: 'fill', w: 1280, h: 720 }, veil(theme.veilReward[0], theme.veilReward[1])),
    light(theme.camp.human, 1),
    light(theme.camp.ghost, 2),
    figureSpot('dbBox', 1.4, { at: 'center', x: -280, y: 205 }),
    holder('nameBox', 60, 36, { at: 'center', x: -280, y: 246, touch: false }),
    brush('等级提升', 84, { at: 'center', x: 250, y: more.length > 0 ? -220 : -120, touch: false }),
    use('levelUpItem', LevelUpItem, { at: 'center', x: 250, y: more.length > 0 ? -70 : 30, touch: false }),
    ...more,
    text('', '点击空白处继续', { style: 'hint', at: 'bottom', y: -24, touch: false }),
  )
}

/**
 * The name is what the instance is called in the popup, not the name of the component.
 */
const extra = (name: string, item: Box) => use(name, item, { at: 'center', x: 250, y: 81, touch: false })
const go = (name: string, title: string) => button(name, title, { style: 'primary', at: 'center', x: 250, y: 206, w: 260 })

// The first call passes nothing, so its heading and level item take the lower positions.
uiPackage('RoleLevelImprovement', {
  LevelUpUI: popup(),
  SoltUpUI: popup(extra('activeSoltItem', ActiveSoltItem), go('btnGoEquip', '前往装备')),
  StoryUpUI: popup(extra('storyOpenItem', ActiveStoryItem), go('btnGoStory', '阅读故事')),
  LevelUpItem,
  ActiveSoltItem,
  ActiveStoryItem,
})
