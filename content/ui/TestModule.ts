/*
 * Declares a sample dialog containing a custom component, and a second dialog with just a close
 * button.
 */
import { bare, button, dialog, text, uiPackage, use } from './kit/index'

const MyComp = bare(300, 40, { on: 'paper' }, text('label', '自定义组件', { w: 300, align: 'center' }))
/**
 * x counts from the middle: -126 makes room for a partner at 126, with 32 between the two, and 0
 * centres a lone button.
 */
const close = (x: number) => button('btnClose', '关闭', { at: 'bottom', x, y: -40, w: 220 })

const UI = dialog(
  '示例模块',
  { icon: 'test', close: false },
  use('myComp', 'MyComp', { at: 'center', y: -16 }),
  close(-126),
  button('btnTest', '第二个窗口', { style: 'primary', at: 'bottom', x: 126, y: -40, w: 220 }),
)

uiPackage('TestModule', { MyComp, UI, TestBuyConfirm: dialog('第二个窗口', { icon: 'test', close: false }, close(0)) })
