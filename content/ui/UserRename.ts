import { bare, button, dialog, input, part, rich, text, uiPackage, use } from './kit/index'

const InputTxt = bare(
  480,
  64,
  { on: 'paper' },
  input('inputTxt', '请输入新的昵称', { w: 480 }),
  rich('title', '', { size: 24, at: 'left', x: 20, w: 440, touch: false }),
)

const UserRenameWindow = dialog(
  '改名',
  { icon: 'edit', w: 600, h: 380 },
  part(
    'uiCom',
    { x: 60, y: 128, w: 480, h: 212 },
    use('inputName', 'InputTxt'),
    text('', '最多6个汉字，或12个字母和数字', { style: 'hint', y: 80, w: 480, align: 'center' }),
    button('btnCancel', '取消', { x: 28, y: 148, w: 200 }),
    button('btnOK', '确定', { style: 'primary', x: 252, y: 148, w: 200 }),
  ),
)

uiPackage('UserRename', { UserRenameWindow, InputTxt })
