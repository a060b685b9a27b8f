import { beforeEach, expect, it, vi } from 'vitest'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { showAlert } from '#framework/ui/alerts'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { find, startUi, tap } from '#framework/ui/testing'
import type { UIButton } from '#framework/ui/UIButton'
import { UIComboBox } from '#framework/ui/UIComboBox'
import type { UIInputText } from '#framework/ui/UIInputText'
import { UIInputText2 } from '#framework/ui/UIInputText2'
import { UiTextField } from '#framework/ui/UiTextField'
import { tagged } from '#platform/ui/text/Tagged'
import '#framework/ui/UIButton'
import '#framework/ui/UIInputText'
import { SensitiveWordMgr } from '#framework/host/SensitiveWordMgr'
import { assets } from '#platform/engine/assets/assets'
import { BitmapFont } from '#platform/engine/assets/BitmapFont'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { FuiWindow } from '#platform/ui/FuiWindow'
import type { ComponentData } from '#platform/ui/format'
import { addTestPackage } from '#platform/ui/testing'

const ports = await startUi()
const { windowLayer } = MyLayerMgr.instance

const key = (mode: string): ComponentData => ({
  kind: 'component',
  as: 'button',
  size: [100, 40],
  options: { mode },
  controllers: [
    {
      name: 'button',
      pages: [
        ['0', 'up'],
        ['1', 'down'],
        ['2', 'disabled'],
      ],
    },
  ],
  children: [],
})
addTestPackage('bound', {
  Key: key('common'),
  Check: key('check'),
  Choices: {
    kind: 'component',
    size: [100, 80],
    children: [{ is: 'list', name: 'list', at: [0, 0], size: [100, 80], set: { defaultItem: 'ui://bound/Check' } }],
  },
  Combo: { kind: 'component', as: 'comboBox', size: [100, 40], options: { dropdown: 'ui://bound/Choices' }, children: [] },
  Chat: {
    kind: 'component',
    size: [300, 40],
    children: [
      { is: 'inputText', name: 'inputTxt', at: [0, 0], size: [300, 40], set: { promptText: '说点什么' } },
      { is: 'richText', name: 'title', at: [0, 0], size: [300, 40] },
      { is: 'text', name: 'score', at: [0, 50], set: { font: 'BMFont1/simHei' } },
    ],
  },
})

function show<T extends FuiObject>(item: string): T {
  return windowLayer.addChild(FuiPackage.create<T>('bound', item)!)
}

beforeEach(() => {
  windowLayer.removeChildren(0, -1, true)
  GlobalValue.isInBattle = false
  GlobalValue.isInSettlement = false
  FuiRoot.inst.touchable = true
})

it('a button that was created in a battle works during and after the battle, although the root takes no touches there', () => {
  const lobby = show<UIButton>('Key')
  GlobalValue.isInBattle = true
  const battle = show<UIButton>('Key')
  const check = show<UIButton>('Check')
  check.y = 100
  GlobalValue.isInSettlement = true
  const settlement = show<UIButton>('Key')
  expect([lobby, battle, check, settlement].map((button) => button.createdInBattle)).toEqual([false, true, true, false])
  lobby.dispose()
  settlement.dispose()

  FuiRoot.inst.touchable = false
  let clicks = 0
  const listener = () => clicks++
  battle.onClick(listener)
  battle.onClick(listener)
  const finger = ports.input.press(50, 20)
  expect([battle.isTouchDown, battle.buttonController?.selectedPage]).toEqual([true, 'down'])
  ports.input.release(finger)
  expect([clicks, battle.isTouchDown, battle.buttonController?.selectedPage]).toEqual([2, false, 'up'])

  battle.offClick(listener)
  battle.enabled = false
  tap(ports, battle)
  battle.enabled = true
  const leaving = ports.input.press(50, 20)
  ports.input.move(leaving, 600, 600)
  ports.input.release(leaving)
  expect([clicks, battle.isTouchDown]).toEqual([2, false])

  FuiRoot.inst.touchable = true
  GlobalValue.isInBattle = false
  tap(ports, battle)
  tap(ports, check)
  expect([clicks, check.selected]).toEqual([3, true])
  // Outside of battles, the second half of a double tap misses what the first one has brought.
  ports.clock.advance(300)
  battle.onClick(() => (check.y = 0))
  for (const _ of [1, 2]) ports.input.tap(50, 20)
  expect([clicks, check.selected]).toEqual([4, true])
})

it.each([
  ['hits the next button of the battle', false],
  ['misses a window that opens over it', true],
])('in a battle, the second of two quick taps %s', (_, opensWindow) => {
  GlobalValue.isInBattle = true
  FuiRoot.inst.touchable = false
  const [first, next] = [show<UIButton>('Key'), show<UIButton>('Check')]
  next.y = 100
  first.onClick(() => {
    next.y = 0
    if (opensWindow) windowLayer.addChild(new FuiWindow()).addChild(next)
  })
  ports.clock.advance(300)
  for (const _ of [1, 2]) ports.input.tap(50, 20)
  expect(next.selected).toBe(!opensWindow)
})

it('in a battle, a double tap does not answer the question that it brings', () => {
  GlobalValue.isInBattle = true
  FuiRoot.inst.touchable = false
  const leave = vi.fn()
  const exit = show<UIButton>('Key')
  exit.setPosition(590, 413)
  exit.onClick(() => showAlert('真的要走吗？', leave))
  ports.clock.advance(300)
  for (const _ of [1, 2]) {
    tap(ports, exit)
    ports.clock.advance(200)
  }
  expect(leave).not.toHaveBeenCalled()
  ports.clock.advance(300)
  tap(ports, exit)
  expect(leave).toHaveBeenCalledOnce()
})

it('in a battle each finger is a click, a button greyed under the finger does nothing, and a drag follows its own finger', () => {
  GlobalValue.isInBattle = true
  FuiRoot.inst.touchable = false
  const check = show<UIButton>('Check')
  const { input } = ports
  let clicks = 0
  check.onClick(() => clicks++)

  const [first, second, third] = [input.press(50, 20), input.press(60, 20), input.press(70, 20)]
  input.cancel(first)
  input.release(second)
  expect([clicks, check.isTouchDown]).toEqual([1, true])
  input.release(third)
  expect([clicks, check.isTouchDown, check.selected]).toEqual([2, false, false])

  const held = input.press(50, 20)
  check.grayed = true
  input.release(held)
  expect([clicks, check.isTouchDown, check.selected]).toEqual([2, false, false])

  const dragging = input.press(50, 20)
  check.startDrag()
  input.move(input.press(900, 600), 800, 500)
  input.move(dragging, 250, 120)
  input.release(dragging)
  input.move(input.press(260, 120), 600, 600)
  expect([check.x, check.y]).toEqual([200, 100])
  ports.screen.show(false)
  ports.screen.show(true)
  FuiRoot.inst.touchable = true
  GlobalValue.isInBattle = false
})

it('an input hides its prompt while somebody types, and shows refused words in red afterwards', () => {
  FuiPackage.bindItem('ui://bound/Chat', UIInputText2)
  const chat = show<UIInputText2>('Chat')
  const heard: unknown[][] = []
  const note = (name: string) => (text: string, input: UIInputText) => heard.push([name, text, input === chat.inputTxt])
  chat.onTextChange = note('change')
  chat.onEditingDidBegan = note('began')
  chat.onEditingDidEnded = note('ended')
  chat.onEditingReturn = note('return')

  chat.requestFocus()
  // Asked for again while somebody types, it must not begin anew, because that would move the caret.
  chat.requestFocus()
  expect(chat.promptText).toBe('')
  ports.edit.type('abc[b]gh\n')
  ports.clock.advance(10)
  expect(heard).toEqual([
    ['began', '', true],
    ['change', 'abc[b]gh', true],
    ['return', 'abc[b]gh', true],
    ['ended', 'abc[b]gh', true],
  ])
  expect([chat.promptText, chat.inputTxt.alpha, chat.title.visible, chat.title.writtenText]).toEqual(['说点什么', 0, true, 'abc[b]gh'])

  const red = (text: string) => StringUtil.toUbbHEX(text, '#ff0000')
  const answers: [number, number][][] = [
    [],
    [[3, 6]],
    [
      [2, 4],
      [0, 0],
    ],
  ]
  chat.setSensitiveWord([{ maskWords: [] }])
  expect(chat.title.text).toBe('abc[b]gh')
  chat.setSensitiveWord(answers.map((marks) => ({ maskWords: marks.map((pos) => ({ pos })) })))
  expect(chat.title.writtenText).toEqual(tagged`${red('a')}b${red('c[b')}${red(']g')}h`)
  chat.requestFocus()
  expect([chat.inputTxt.alpha, chat.title.visible]).toEqual([1, false])

  // Sent, emptied and dictated anew: the words must not be drawn by both. In a phone's app nobody else ends the typing.
  const { page } = ports
  ports.page = null
  ports.edit.type('去东边\n')
  ports.clock.advance(10)
  ports.page = page
  chat.text = ''
  chat.text = '去西边'
  expect([chat.inputTxt.alpha, chat.title.visible]).toEqual([1, false])
  chat.setSensitiveWord([{ maskWords: [{ pos: [0, 0] }] }])
  expect([chat.inputTxt.alpha, chat.title.visible]).toEqual([0, true])
})

it('a combo box can open with its last choice', () => {
  const combo = show<UIComboBox>('Combo')
  combo.items = ['一', '二']
  const reopened = () => {
    combo.showDropdown()
    combo.list!.selectedIndex = 1
    FuiRoot.inst.hidePopup()
    combo.showDropdown()
    return combo.list!.selectedIndex
  }
  expect([combo instanceof UIComboBox, reopened()]).toEqual([true, -1])
  FuiRoot.inst.hidePopup()
  combo.dropDownSelected = true
  expect(reopened()).toBe(1)
  FuiRoot.inst.hidePopup()
})

it('a text with covered words isn’t set if the text has changed meanwhile', async () => {
  const fields = ['坏话一', '坏话二'].map((text) => {
    const field = new UiTextField()
    field.text = text
    return field
  })
  SensitiveWordMgr.instance.replaceSensitiveWord = async (text) => text.replace('坏话', '**')
  const answers = fields.map((field) => field.replaceSensitiveWord())
  fields[1].text = '另一个人'
  await Promise.all(answers)
  expect(fields.map(({ text }) => text)).toEqual(['**一', '另一个人'])
})

it('a text can show its digits as pictures', async () => {
  assets.loadBundle('BMFont', null, (_error, bundle) => bundle?.loadDir('', null, () => {}))
  await ports.clock.until(() => assets.getBundle('BMFont')?.get('simHei', BitmapFont) != null)
  const font = find<UiTextField>(show<FuiComponent>('Chat'), 'score').font
  expect(font).toMatchObject({ tint: true, scaleWithSize: true })
})
