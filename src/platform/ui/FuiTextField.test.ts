/*
 * Checks how bracket tags are parsed and how text fields measure, break, place and fill their
 * text, by running the real app on headless ports. The app is booted once, and all tests share it
 * with its scene and `ports`. Field tests read sizes in the statement after a change, or go
 * through `lines` to the runs that the field's `Label` holds. Input tests type through
 * `ports.input`, ask `ports.edit` about the focus, and dispose their field at the end so that the
 * next test starts without it.
 */
import { beforeAll, describe, expect, it } from 'vitest'
import { app } from '#platform/engine/App'
import { Label } from '#platform/engine/render/Label'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRichText } from '#platform/ui/FuiRichText'
import { FuiTextField } from '#platform/ui/FuiTextField'
import { FuiTextInput } from '#platform/ui/FuiTextInput'
import type { ObjectData } from '#platform/ui/format'
import { addTestPackage } from '#platform/ui/testing'
import { parseMarkup } from '#platform/ui/text/markup'
import { Tagged, tagged } from '#platform/ui/text/Tagged'

const WHITE = 0xffffff

const ports = headlessPorts()

// The input tests hang their nodes in `app.scene.root`, so a scene has to be running first. An
// empty one is enough.
beforeAll(() => {
  registerScene('texts', () => {})
  app.boot(ports, 'texts')
  ports.clock.frame()
})

/** Lines of what is drawn, from the top. */
function lines(field: FuiTextField): string[] {
  // A field without a drawn block gives an empty list, which the input test relies on while the
  // system field has the focus.
  const runs = field.node.getComponent(Label)?.block?.runs ?? []
  const byY = new Map<number, string>()
  // Runs of one line share their y, so a line split by tags becomes one string again. The map
  // keeps the order of insertion, so the lines come out in the order of the runs.
  for (const run of runs) byY.set(run.y, (byY.get(run.y) ?? '') + run.text)
  return [...byY.values()]
}

describe('tags', () => {
  const plain = (text: string) => [{ text }]
  // Brackets that form no complete, known tag stay as text, and so do colours given by name.
  // Closing an inner tag brings back the outer value: in the nested colours, `c` is red again
  // after the green `b`.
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
    // The table names only what differs from an untagged span; the defaults are filled in here.
    expect(parseMarkup(text)).toEqual(spans.map((span) => ({ color: null, size: null, bold: false, link: null, ...span })))
  })

  // Each sample would break the sentence if it were inserted raw: `[/color][b]`, for instance,
  // would end the red early and make the `!` bold.
  it.each(['[b]x', '\\', 'a\\[b]c', '[/color][b]'])('what players wrote shows as typed inside other tags: %s', (words) => {
    const sentence = tagged`[color=#ff0000]${words}[/color]!`
    const spans = parseMarkup(sentence.tags)
    expect(spans.map((span) => [span.text, span.color])).toEqual([
      [words, 0xff0000],
      ['!', null],
    ])
    // A `Tagged` put into another one keeps its tags instead of being escaped a second time.
    expect([String(sentence), parseMarkup(tagged`${sentence}`.tags)]).toEqual([`${words}!`, spans])
  })
})

describe('FuiTextField', () => {
  it('has its new size in the next statement', () => {
    const field = new FuiTextField()
    field.fontSize = 20
    field.text = '村庄\n12'
    // Two characters of 20 make the width of 40, and two lines of 25 the height of 50. Empty text
    // still keeps the height of one line.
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
    // Four characters of 10 would fit into 45, but then the comma would begin the second line, so
    // the character before it moves down too. Three lines of 12.5 give the height of 37.5.
    expect(lines(field)).toEqual(['灯火阑', '珊，go', 'home now'])
    expect(field.height).toBe(37.5)
    field.text = '123456789012'
    expect(lines(field)).toEqual(['12345678', '9012'])
    // Thumb and flag consist of two code points each; a break between these would draw two wrong
    // signs. After 30 units the thumb no longer fits, so it moves down whole.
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
    // Eight characters need 104 units at size 13 and 96 at size 12, so 12 is the largest whole
    // size that fits into 100.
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
    // The text is 40 by 25, so x is (100 - 40) / 2 = 30 and y is 45 - 25 = 20.
    expect(field.node.getComponent(Label)?.block?.runs).toMatchObject([{ x: 30, y: 20 }])
  })

  it('only a Tagged has tags, whatever the field', () => {
    for (const field of [new FuiTextField(), new FuiRichText()]) {
      field.text = '[b]灯[/b]'
      expect([lines(field), field.text]).toEqual([['[b]灯[/b]'], '[b]灯[/b]'])
      field.text = Tagged.of('[b]灯[/b]')
      expect([lines(field), field.text]).toEqual([['灯'], '灯'])
    }
  })

  it('fills variables when the tags have been read, and leaves braces alone that nobody gave a value', () => {
    const field = new FuiTextField()
    field.text = Tagged.of('[size=30]{who}[/size] 获得 {n} {what}')
    // The value of `who` looks like a tag and a variable, but is shown as typed and not filled
    // again. The value of `n` is a `Tagged` and brings its own colour.
    field.setVar('who', '[/size]{n}').setVar('n', tagged`[color=#ff0000]${3}[/color]个`).flushVars()
    const runs = field.node.getComponent(Label)?.block?.runs.map(({ text, style }) => [text, style.size, style.color])
    expect(runs).toEqual([
      ['[/size]{n}', 30, WHITE],
      [' 获得 ', 22, WHITE],
      ['3', 22, 0xff0000],
      ['个 {what}', 22, WHITE],
    ])
    expect([field.text, String(field.filledText)]).toEqual(['{who} 获得 {n} {what}', '[/size]{n} 获得 3个 {what}'])
    // `n` was given a value above, yet it doesn't reach a text that is set afterwards.
    field.text = '{n}'
    expect(lines(field)).toEqual(['{n}'])
  })

  it("reads the tags of a package's own texts where the package says so", () => {
    const child = (is: 'text' | 'richText', name: string): ObjectData => ({
      is,
      name,
      at: [0, 0],
      set: { text: '[b]1[/b]' },
      gears: { text: { by: 'page', pages: { 1: '[b]2[/b]' } } },
    })
    const controllers = [
      {
        name: 'page',
        pages: [
          ['0', ''],
          ['1', ''],
        ] as [string, string][],
      },
    ]
    addTestPackage('tags', { Box: { kind: 'component', size: [1, 1], controllers, children: [child('text', 'plain'), child('richText', 'rich')] } })
    const box = FuiPackage.create<FuiComponent>('tags', 'Box')!
    const shown = () => box.children.map((field) => lines(field as FuiTextField)[0])
    expect(shown()).toEqual(['[b]1[/b]', '1'])
    box.getController('page').selectedIndex = 1
    expect(shown()).toEqual(['[b]2[/b]', '2'])
    // Set while page 1 is shown, this replaces the gear's value for that page. It is a plain
    // string from code, so its tags stay visible even in the rich field when the page comes back.
    box.children[1].text = '[b]3[/b]'
    box.getController('page').selectedIndex = 0
    box.getController('page').selectedIndex = 1
    expect(shown()).toEqual(['[b]2[/b]', '[b]3[/b]'])
  })

  it('knows which link lies under a point', () => {
    const field = new FuiRichText()
    field.fontSize = 20
    field.text = Tagged.of('看[url=shop]商店[/url]')
    // `fuiLinkAt` takes global positions. The link covers 20 to 60: 10 lies on the character
    // before it and 70 behind the text.
    const at = (x: number) => field.fuiLinkAt(field.localToGlobal(x, 5).x, field.localToGlobal(x, 5).y)
    expect([at(10), at(30), at(70)]).toEqual([null, 'shop', null])
  })

  it('may be changed by whoever hears of its new size', () => {
    const field = new FuiTextField()
    // Runs inside the assignment of `text` below and assigns again. The length check ends the
    // recursion, and the width of 20 shows that the outer assignment doesn't bring back the size
    // of the long name.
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
    // While the input has the focus, its text is already up to date but the field itself draws
    // nothing.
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
      // Assigning here sends no further event, or `heard` would have more entries. The correction
      // also reaches what is being edited: typing `b` gives `ab`, not `a1b`.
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
