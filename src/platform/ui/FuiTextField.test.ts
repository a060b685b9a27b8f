import { beforeAll, describe, expect, it } from 'vitest'
import { app } from '#platform/engine/App'
import { Label } from '#platform/engine/render/Label'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { escapeMarkup, FuiRichText } from '#platform/ui/FuiRichText'
import { FuiTextField } from '#platform/ui/FuiTextField'
import { FuiTextInput } from '#platform/ui/FuiTextInput'
import { parseMarkup } from '#platform/ui/text/markup'

const ports = headlessPorts()

beforeAll(() => {
  registerScene('texts', () => {})
  app.boot(ports, 'texts')
  ports.clock.frame()
})

/** Lines of what is drawn, from the top. */
function lines(field: FuiTextField): string[] {
  const runs = field.node.getComponent(Label)?.block?.runs ?? []
  const byY = new Map<number, string>()
  for (const run of runs) byY.set(run.y, (byY.get(run.y) ?? '') + run.text)
  return [...byY.values()]
}

describe('tags', () => {
  const plain = (text: string) => [{ text }]
  it.each([
    ['[b]', plain('[b]')],
    ['a[/b]', plain('a[/b]')],
    ['[color= #FFF]a[/color]b', [{ text: 'a', color: 0xffffff }, { text: 'b' }]],
    ['[color=red]a[/color]', plain('[color=red]a[/color]')],
    ['[1] [物品]', plain('[1] [物品]')],
    ['\\[b]x[/b]', plain('[b]x[/b]')],
    [
      '[b]a[size=30]b[/size][/b]',
      [
        { text: 'a', bold: true },
        { text: 'b', bold: true, size: 30 },
      ],
    ],
    [
      '[color=#ff0000]a[color=#00ff00]b[/color]c[/color]',
      [
        { text: 'a', color: 0xff0000 },
        { text: 'b', color: 0xff00 },
        { text: 'c', color: 0xff0000 },
      ],
    ],
    ['[url=id=7]look[/url]', [{ text: 'look', link: 'id=7' }]],
  ])('%s', (text, spans) => {
    expect(parseMarkup(text)).toEqual(spans.map((span) => ({ color: null, size: null, bold: false, link: null, ...span })))
  })

  it.each(['[b]x', '\\', 'a\\[b]c', '[/color][b]'])('what players wrote shows as typed inside other tags: %s', (words) => {
    const spans = parseMarkup(`[color=#ff0000]${escapeMarkup(words)}[/color]!`)
    expect(spans.map((span) => [span.text, span.color])).toEqual([
      [words, 0xff0000],
      ['!', null],
    ])
  })
})

describe('FuiTextField', () => {
  it('has its new size in the next statement', () => {
    const field = new FuiTextField()
    field.fontSize = 20
    field.text = '村庄\n12'
    expect([field.width, field.height, field.textWidth]).toEqual([40, 50, 40])
    field.text = null
    expect([field.text, field.width, field.height]).toEqual(['', 0, 25])
    field.text = 7
    expect(field.text).toBe('7')
  })

  it('breaks lines between words and never before punctuation or inside an emoji', () => {
    const field = new FuiTextField()
    field.fontSize = 10
    field.autoSize = 'height'
    field.setSize(45, 10)
    field.text = '灯火阑珊，go home now'
    expect(lines(field)).toEqual(['灯火阑', '珊，go', 'home now'])
    expect(field.height).toBe(37.5)
    field.text = '123456789012'
    expect(lines(field)).toEqual(['12345678', '9012'])
    field.text = '点灯人👍🏽点灯人🇨🇳'
    expect(lines(field)).toEqual(['点灯人', '👍🏽点灯', '人🇨🇳'])
  })

  it('shrinks until the text fits its box', () => {
    const field = new FuiTextField()
    field.fontSize = 20
    field.autoSize = 'shrink'
    field.setSize(100, 24)
    field.text = '一二三四五'
    const size = () => field.node.getComponent(Label)?.block?.runs[0].style.size
    expect(size()).toBe(20)
    field.text = '一二三四五六七八'
    expect(size()).toBe(12)
    expect(field.width).toBe(100)
  })

  it('places the words in the box', () => {
    const field = new FuiTextField()
    field.fontSize = 20
    field.autoSize = 'none'
    field.align = 'center'
    field.verticalAlign = 'bottom'
    field.setSize(100, 45)
    field.text = '村庄'
    expect(field.node.getComponent(Label)?.block?.runs).toMatchObject([{ x: 30, y: 20 }])
  })

  it('fills variables, with tags in their values, and leaves braces alone that nobody gave a value', () => {
    const field = new FuiRichText()
    field.text = '{who} 获得 {n} {what}'
    field.setVar('who', '[color=#ff0000]{n}[/color]').setVar('n', 3).flushVars()
    expect(lines(field)).toEqual(['{n} 获得 3 {what}'])
    expect(field.node.getComponent(Label)?.block?.runs[0].style.color).toBe(0xff0000)
    expect(field.text).toBe('{who} 获得 {n} {what}')
    field.text = '{n}'
    expect(lines(field)).toEqual(['{n}'])
  })

  it('knows which link lies under a point', () => {
    const field = new FuiRichText()
    field.fontSize = 20
    field.text = '看[url=shop]商店[/url]'
    const at = (x: number) => field.fuiLinkAt(field.localToGlobal(x, 5).x, field.localToGlobal(x, 5).y)
    expect([at(10), at(30), at(70)]).toEqual([null, 'shop', null])
  })

  it('may be changed by whoever hears of its new size', () => {
    const field = new FuiTextField()
    field.onSizeChanged = () => {
      if (field.text.length > 2) field.text = '短'
    }
    field.fontSize = 20
    field.text = '很长的名字'
    expect([lines(field), field.width]).toEqual([['短'], 20])
  })
})

describe('FuiTextInput', () => {
  function open(): FuiTextInput {
    const input = new FuiTextInput()
    app.scene.root.addChild(input.node)
    input.setSize(200, 30)
    input.promptText = '[color=#00ff00]名字[/color]'
    return input
  }

  it('shows its prompt, then the system field, then the words', () => {
    const input = open()
    expect(lines(input)).toEqual(['名字'])
    input.requestFocus()
    expect(lines(input)).toEqual([])
    ports.input.type('小明')
    expect([input.text, lines(input)]).toEqual(['小明', []])
    input.blur()
    expect(lines(input)).toEqual(['小明'])
    input.dispose()
  })

  it('may be corrected while the player writes: one event, and the focus stays', () => {
    const input = open()
    const heard: string[] = []
    input.on('text-changed', () => {
      heard.push(input.text)
      input.text = input.text.replace(/[0-9]/g, '')
    })
    input.requestFocus()
    ports.input.type('a1')
    ports.input.type('b')
    expect([heard, input.text, ports.edit.focused]).toEqual([['a1', 'ab'], 'ab', true])
    input.dispose()
    expect(ports.edit.focused).toBe(false)
  })

  it('keeps to its limit, whoever writes', () => {
    const input = open()
    input.maxLength = 3
    input.text = 'abcdef'
    expect(input.text).toBe('abc')
    input.dispose()
  })
})
