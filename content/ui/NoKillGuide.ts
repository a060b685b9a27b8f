/*
 * Builds a small notice saying that an element can't be executed yet, with a page for each element
 * but the first. The controller c1 of skin picks the page, and the texts come from the order of
 * ELEMENTS, so reordering that list rewrites them.
 */
import { ELEMENTS } from './kit/elements'
import { area, bare, button, panel, part, text, uiPackage } from './kit/index'
import { elementOrder } from './kit/teaching'

const SIZE = { w: 760, h: 420 }
const LINE = { at: 'top', w: 680, align: 'center' } as const

/** A page for each element that has others before it. */
const pages = ELEMENTS.slice(1).flatMap(({ name }, c1) => {
  // c1 counts from 0 in the shortened list, so page c1 is about element c1 + 1. Page 1 is about
  // the third element and names the first two, joined by 、 and followed by 都.
  const before = ELEMENTS.slice(0, c1 + 1).map((element) => element.name)
  return [
    elementOrder({ at: 'top', y: 116, show: { c1 } }, 76, c1 + 2),
    text('', `他是「${name}」，要等${before.join('、')}${before.length > 1 ? '都' : ''}淘汰了才轮到他。\n先去找排在前面的人吧。`, {
      ...LINE,
      y: 222,
      h: 70,
      show: { c1 },
    }),
  ]
})

const skin = part(
  'skin',
  { ...SIZE, opaque: false, controllers: { c1: ELEMENTS.length - 1 } },
  panel(SIZE),
  text('', '还不能处决他', { ...LINE, style: 'title', color: 'accent', y: 36 }),
  ...pages,
  button('btnClose', '知道了', { at: 'bottom', y: -32, w: 240, style: 'primary' }),
)

uiPackage('NoKillGuide', { UISkin: bare(SIZE.w, SIZE.h, {}, area('bg', { at: 'center', w: 3200, h: 1600 }), skin) })
