/*
 * Checks the text helpers, the query parser and the log by their results and by what they write to
 * the console. Except for the clipboard, nothing here needs a booted client, so that test alone
 * registers a scene and boots. Spies and the log level are shared by the whole file and are put
 * back after each test.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import { Log, LogLevel } from '#common/Log'
import { StringUtil } from '#common/StringUtil'
import { URLVariables, UrlUtil } from '#common/unopened/URLVariables'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { FakeHost } from '#platform/headless/FakeHost'
import { headlessPorts } from '#platform/headless/index'
import { Color } from '#platform/util/Color'

afterEach(() => {
  vi.restoreAllMocks()
  Log.LOGGING_LEVEL = LogLevel.OFF
})

describe('texts', () => {
  // Numbers get at most two decimals and no trailing zeros: 1/3 becomes 0.33, while 2.5 and 100
  // stay as they are. A 0 is written, but undefined leaves nothing.
  it.each([
    [['%s/%s', 1, 2.5], '1/2.5'],
    [['%s %s %s', 1 / 3, 0, 100], '0.33 0 100'],
    [['<%s%s%s>', undefined, '', 'x'], '<x>'],
  ])('are filled in: %j', (args, expected) => {
    expect(StringUtil.stringFormat(...(args as [string]))).toBe(expected)
  })

  it('leave placeholders without a value empty and ignore surplus values, with a warning', () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
    expect([StringUtil.stringFormat('%s/%s', 1), StringUtil.stringFormat('%s', 1, 2)]).toEqual(['1/', '1'])
    expect(warn).toHaveBeenCalledTimes(2)
  })

  // Characters up to U+00FF count 1 and others 2 for each UTF-16 unit, so an emoji, which has two
  // units, counts 4.
  it.each([
    ['ab中', 4],
    ['Ａ', 2],
    ['😀', 4],
    ['é', 1],
  ])('have a width: %s', (text, width) => {
    expect(StringUtil.getLength(text)).toBe(width)
  })

  // The cuts are made while the table is built, before the tests run. `cutOutStr` counts an emoji
  // as 2, unlike `getLength`: two fit into 4 but only one into 3. 'āéb' fills its 3 with 2 + 1.
  // `firstChars` counts whole characters, whatever their width.
  it.each([
    ['eleven letters', StringUtil.subChineseStr('abcdefghijk中'), 'abcdefghijk'],
    ['short enough whatever it holds', StringUtil.subChineseStr('中文中文中文'), '中文中文中文'],
    ['no half emoji', StringUtil.subChineseStr('abcdefghij😀', 12), 'abcdefghij'],
    ['two emoji', StringUtil.cutOutStr('😀😀', 4), '😀😀'],
    ['one of two', StringUtil.cutOutStr('😀😀', 3), '😀'],
    ['no half of a rare character', StringUtil.cutOutStr('a𠮷', 4), 'a'],
    ['a letter beyond U+00FF counts as two', StringUtil.cutOutStr('āéb', 3), 'āé'],
    ['nothing', StringUtil.cutOutStr(undefined, 3), ''],
    ['by characters', StringUtil.firstChars('ab😀😀', 3), 'ab😀'],
  ])('are cut without a half character: %s', (_case, cut, expected) => {
    expect(cut).toBe(expected)
  })

  // The third argument places the spaces: after the text by default, 1 on both sides, 2 before it;
  // 3 adds none. 'ab' lacks three, so with 1 the odd space goes to the right, or to the left if
  // the fourth argument is true. 中 has width 2 and gets three as well.
  it.each([
    [['ab', 5], 'ab   '],
    [['ab', 5, 1], ' ab  '],
    [['ab', 5, 1, true], '  ab '],
    [['中', 5, 2], '   中'],
    [['ab', 5, 3], 'ab'],
    [['abcdef', 5], 'abcdef'],
  ])('are filled up: %j', (args, expected) => {
    expect(StringUtil.fillSpace(...(args as [string, number]))).toBe(expected)
  })

  it('have the tag for the size outside the tag for the colour', () => {
    expect(StringUtil.toUbb('x', new Color(255, 0, 16), 20).tags).toBe('[size=20][color=#ff0010]x[/color][/size]')
    // An empty colour and a size of 0 add no tags.
    expect(StringUtil.toUbbHEX(5, '', 0).tags).toBe('5')
  })

  it('lose characters that fonts or servers can’t handle', () => {
    const typed = 'a\tb\u0007中😀é\ufffe𠮷!'
    // Tab and é survive here, but not in `replaceEmoji`; both drop the control character, the
    // emoji, U+FFFE and the rare character made of two units.
    expect(StringUtil.filterEmoji(typed)).toBe('a\tb中é!')
    expect(StringUtil.replaceEmoji(typed)).toBe('ab中!')
    expect(['玩家Ab1', 'a b', ''].map((name) => StringUtil.isValidUserName(name))).toEqual([true, false, false])
  })

  it('take special characters literally when replacing', () => {
    // In a plain `replace`, '$&' would stand for the matched text and bring '{0}' back.
    expect(StringUtil.ReplaceAllString('{0}+{0}', '{0}', '$&')).toBe('$&+$&')
    expect(StringUtil.replaceWrapLine('a<br/>b<br>c')).toBe('a\nb\nc')
    // Matches don't overlap: from index 1, 'aaaa' has one 'aa' left. The last count looks at the
    // first two characters.
    expect([StringUtil.count('a,b,,c', ','), StringUtil.count('aaaa', 'aa', 1), StringUtil.count('abab', 'b', 0, 2)]).toEqual([3, 1, 1])
  })

  it('of numbers and times', () => {
    expect([StringUtil.PrefixInteger(7, 3), StringUtil.PrefixInteger(1234, 3)]).toEqual(['007', '1234'])
    // Fractions of a second are dropped, and minutes run past 59 instead of becoming hours. Handed
    // straight to `map`, the method also gets the index and has no `this`.
    expect([75.9, 6000].map(StringUtil.formatTimeStrFromSec)).toEqual(['01:15', '100:00'])
    expect([1, 5, 6].map(StringUtil.fiveElementToTitle)).toEqual(['金', '土', ''])
    // '0' has code 48, and 48 + 17 = 65 is 'A'.
    expect(StringUtil.addCharCodeOffset('019', 17)).toBe('ABJ')
  })

  it('reach the clipboard through the page, or through a phone’s host', () => {
    registerScene('empty', () => {})
    const host = new FakeHost()
    const call = vi.spyOn(host, 'call')
    const ports = headlessPorts()
    app.boot(ports, 'empty')
    StringUtil.copyToClipboard('')
    expect(ports.page?.copied).toBeNull()
    // 0 is falsy but still a text to copy; only the empty one before it left the clipboard alone.
    StringUtil.copyToClipboard(0)
    expect(ports.page?.copied).toBe('0')
    ports.host = host
    ports.facts.os = 'android'
    StringUtil.copyToClipboard('id')
    expect(call.mock.calls).toEqual([['AppActivity', 'JavaCopy', 'void', 'id']])
  })
})

describe('queries', () => {
  it('keep every value of a name', () => {
    const query = new URLVariables('?a=1&a=2&b=%41+c&empty=')
    expect([...query.variables!]).toEqual([
      ['a', ['1', '2']],
      ['b', 'A c'],
      ['empty', ''],
    ])
    // Decoding adds to the values already there, so a now has three.
    query.decode('a=3')
    expect(String(query)).toBe('a=1&a=2&a=3&b=A%20c&empty=')
    // A lone half of an emoji would make `encodeURIComponent` throw; it is written as U+FFFD
    // instead.
    expect([String(new URLVariables()), UrlUtil.encode('中&\ud83d')]).toEqual(['', '%E4%B8%AD%26%EF%BF%BD'])
  })
})

it('the log writes what its level lets through', () => {
  const written = (['debug', 'info', 'warn', 'error', 'log'] as const).map((channel) => vi.spyOn(console, channel).mockImplementation(() => {}))
  const writeAll = () => {
    // The methods are called apart from `Log`, so they can't rely on `this`.
    for (const line of [Log.d, Log.i, Log.w, Log.e]) line('tag', 1)
    Log.big('text', 'red')
    Log.rainbow('fifteen letters')
    return written.map((spy) => spy.mock.calls.length)
  }
  expect(writeAll()).toEqual([0, 0, 0, 0, 0])
  Log.LOGGING_LEVEL = LogLevel.WARNING
  // The spies keep counting from call to call; the earlier zeros make these the first entries. The
  // one for `console.log` comes from `big`, as `rainbow` writes to `console.info`.
  expect(writeAll()).toEqual([0, 0, 1, 1, 1])
  expect(written[2].mock.calls[0]).toEqual(['%c tag ', 'background:orange; color:black; border-radius:8px', 1])
  Log.LOGGING_LEVEL = LogLevel.ALL
  writeAll()
  // The first info entry is from `Log.i`, the second from `rainbow`, with one style for each of
  // the 15 letters; the last letter has the first one's colour again.
  const colors = written[1].mock.calls[1].slice(1)
  expect([colors.length, colors[14]]).toEqual([15, colors[0]])
})
