/*
 * Builds the window for entering a new nickname, with a hint on its length and buttons to cancel
 * or confirm. The input is an item of its own, placed in the window by its name.
 */
import { bare, button, input, part, pop, rich, seal, text, uiPackage, use } from './kit/index'

/**
 * The rich text lies over the input and takes no touches, so that a tap still reaches the input.
 */
const InputTxt = bare(
  480,
  64,
  { on: 'paper' },
  input('inputTxt', '请输入新的昵称', { w: 480 }),
  rich('title', '', { size: 24, at: 'left', x: 20, w: 440, touch: false }),
)

/** The client puts the frame around "uiCom". */
const UserRenameWindow = bare(
  600,
  380,
  { on: 'paper', pivot: [0.5, 0.5], transitions: { show: pop('in'), hide: pop('out') } },
  part(
    'uiCom',
    { at: 'fill' },
    seal('edit', 48, { x: 36, y: 30 }),
    use('inputName', 'InputTxt', { x: 60, y: 128 }),
    text('', '最多6个汉字，或12个字母和数字', { style: 'hint', x: 60, y: 208, w: 480, align: 'center' }),
    button('btnCancel', '取消', { x: 88, y: 276, w: 200 }),
    button('btnOK', '确定', { style: 'primary', x: 312, y: 276, w: 200 }),
  ),
)

uiPackage('UserRename', { UserRenameWindow, InputTxt })
