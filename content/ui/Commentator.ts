/*
 * Builds the rows and the two dialogs for commentators: one lists people who apply, the other
 * shows the commentator's seat above the spectators. Both kinds of row start from person() and are
 * named as strings in the lists, so those names have to be the keys given to uiPackage. The
 * contents of each dialog sit in a part uiCom with its own close button, which is why the dialogs
 * turn theirs off.
 */
import type { Box, Place } from './kit/index'
import { bare, button, dialog, holder, list, markButton, part, stain, text, uiPackage, use } from './kit/index'

const ROW = { w: 624, h: 80 }
const close = markButton('btnClose', 'close', { at: 'top-right', x: -20, y: 18 })

/**
 * The condition is merged into those of the two signs, so a sign needs both its page of sexC and
 * the caller's page; page 0 of sexC shows neither. Without an argument the spread adds nothing.
 */
function person(show?: Place['show']): Box[] {
  return [
    stain({ at: 'fill', ...ROW }),
    holder('headCom', 60, 60, { at: 'left', x: 14, show }),
    text('', '♂', { size: 22, color: '#2F74C4', at: 'left', x: 88, w: 26, show: { ...show, sexC: 1 } }),
    text('', '♀', { size: 22, color: '#D0457E', at: 'left', x: 88, w: 26, show: { ...show, sexC: 2 } }),
    text('labName', '', { style: 'label', size: 24, at: 'left', x: 118, w: 230, show }),
  ]
}

const ApplyItem = bare(
  ROW.w,
  ROW.h,
  { on: 'paper', controllers: { sexC: 3 } },
  ...person(),
  button('btnIgnore', '忽略', { at: 'right', x: -140, w: 116, h: 52 }),
  button('btnAgree', '同意', { at: 'right', x: -14, w: 116, h: 52, style: 'primary' }),
)

/**
 * Page 0 of isEmptyC is the vacant seat and page 1 the taken one, the reverse of what the name
 * suggests.
 */
const ShowItem = bare(
  ROW.w,
  ROW.h,
  { on: 'paper', controllers: { isEmptyC: 2, sexC: 3 } },
  ...person({ isEmptyC: 1 }),
  text('', '虚位以待', { style: 'hint', at: 'center', w: 200, align: 'center', show: { isEmptyC: 0 } }),
  button('btnRemove', '请出', { at: 'right', x: -14, w: 116, h: 52, style: 'danger' }),
)

const ApplyUI = dialog(
  '解说申请',
  { w: 720, h: 560, icon: 'commentator', close: false },
  part(
    'uiCom',
    { at: 'fill', w: 720, h: 560, opaque: false },
    close,
    list('applyList', 'ApplyItem', { x: 48, y: 118, w: ROW.w, h: 320, select: 'none' }),
    text('txtEmpty', '暂时没有人申请', { style: 'hint', at: 'center', w: 300, align: 'center', hidden: true, optional: true }),
    button('btnClear', '清空', { at: 'bottom', x: -112, y: -40, w: 200 }),
    button('btnRefresh', '刷新', { at: 'bottom', x: 112, y: -40, w: 200 }),
  ),
)

const ShowUI = dialog(
  '旁观席',
  { w: 720, h: 656, icon: 'spectator', close: false },
  part(
    'uiCom',
    { at: 'fill', w: 720, h: 656, opaque: false, controllers: { showC: 2 } },
    close,
    // Also while nobody can apply, because there may be a commentator already.
    text('', '解说', { style: 'label', color: 'dim', x: 48, y: 112 }),
    use('commentatorItem', 'ShowItem', { x: 48, y: 144 }),
    text('', '旁观者', { style: 'label', color: 'dim', x: 48, y: 238 }),
    list('audienceList', 'ShowItem', { x: 48, y: 270, w: ROW.w, h: 344, select: 'none' }),
    text('txtEmpty', '还没有人旁观', { style: 'hint', at: 'center', y: 90, w: 300, align: 'center', hidden: true, optional: true }),
  ),
)

uiPackage('Commentator', { ApplyItem, ShowItem, ApplyUI, ShowUI })
