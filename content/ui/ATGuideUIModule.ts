/** The invitation to the trials, which the window places by the invitation's size. */

import { skinLooks } from '#content/skinLooks'
import { cellFloor } from './kit/cells'
import { bare, button, face, figure, holder, list, panel, text, uiPackage } from './kit/index'

/**
 * The box, 88 wide in the middle of 128, ends at 108, and the amount at 104, just inside its right
 * edge. The amount takes no touch, so a tap on it still reaches the box.
 */
const itemComp = bare(
  128,
  130,
  {},
  face(cellFloor(0, 92), { at: 'top' }),
  holder('boxComp', 88, 88, { at: 'top', y: 2 }),
  text('numTxt', '', { style: 'label', outline: true, x: 24, y: 62, w: 80, align: 'right', touch: false }),
  text('nameTxt', '', { style: 'hint', at: 'bottom', w: 128, align: 'center' }),
)

/**
 * The list doesn't scroll, so its width is the limit: four items take 4 * 128 + 3 * 12 = 548 of
 * 580, and a fifth would not fit.
 */
const UISkin = bare(
  1055,
  507,
  {},
  panel({ w: 1055, h: 507 }),
  figure(skinLooks[10801], 1.25, { x: 190, y: 450 }),
  text('', '进阶试炼', { style: 'title', size: 44, color: 'accent', x: 440, y: 44, w: 560 }),
  text('', '每项试炼只要一分钟左右，练的都是实战里的本事。\n通过全部新手试炼，就能得到松涛和这些奖励：', { x: 440, y: 120, w: 580, h: 72 }),
  list('list', 'itemComp', { axis: 'x', x: 424, y: 220, w: 580, h: 130, gap: 12, select: 'none', scroll: false }),
  text('', '已有松涛则得20精粹', { style: 'hint', x: 440, y: 356, w: 560 }),
  button('exitBtn', '以后再说', { x: 440, y: 396, w: 240 }),
  button('enterBtn', '前往试炼', { x: 704, y: 396, w: 240, style: 'primary' }),
)

// itemComp has to be registered too, because the list refers to it by name.
uiPackage('ATGuideUIModule', { UISkin, itemComp })
