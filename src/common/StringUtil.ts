import { FiveElement } from '#common/define/Enums'
import { Log } from '#common/Log'
import { app } from '#platform/engine/App'
import type { TextValue } from '#platform/ui/text/Tagged'
import { Tagged, tagsOf } from '#platform/ui/text/Tagged'
import type { Color } from '#platform/util/Color'

const ELEMENTS: Readonly<Record<number, string>> = {
  [FiveElement.JIN]: '金',
  [FiveElement.MU]: '木',
  [FiveElement.SHUI]: '水',
  [FiveElement.HUO]: '火',
  [FiveElement.TU]: '土',
}

/** Everything that players' texts may not hold: emoji, halves of them, and characters that the fonts lack. */
const UNSUPPORTED = /[^\r\n\u0020-\u007e\u0080-\u00be\u2000-\u201f\u2022\u2026\u20ac\u2e80-\ua4cf\uf900-\ufaff\ufe30-\ufe4f\uff00-\uffef]/g

/** Texts for screens. Lengths count UTF-16 units, of which an emoji has two; widths count a double-width character as 2. */
export class StringUtil {
  // --- putting together

  /** Fills each "%s" with the next argument. Numbers keep at most two decimals; missing and empty arguments leave nothing. */
  static stringFormat(format: string, ...args: unknown[]): string {
    const pieces = format.split('%s')
    if (pieces.length - 1 !== args.length) console.warn('占位符与参数数量不匹配：', format, args)
    return pieces.map((piece, i) => (i < pieces.length - 1 ? piece + asArgument(args[i]) : piece)).join('')
  }

  /** At most that many decimals, without zeros at the end. */
  static stringToFixed(value: number, decimals: number): string {
    const text = value.toFixed(decimals)
    return text.includes('.') ? text.replace(/\.?0+$/, '') : text
  }

  static PrefixInteger(value: number, width: number): string {
    return String(value).padStart(width, '0')
  }

  /** "mm:ss"; an hour has 60 minutes more. */
  static formatTimeStrFromSec(seconds: number): string {
    return [seconds / 60, seconds % 60].map((part) => StringUtil.PrefixInteger(Math.trunc(part), 2)).join(':')
  }

  static fiveElementToTitle(element: number): string {
    return ELEMENTS[element] ?? ''
  }

  static toUbbHEX(text: TextValue, color?: string | null, size?: number | null): Tagged {
    const colored = color ? `[color=${color}]${tagsOf(text)}[/color]` : tagsOf(text)
    return Tagged.of(size ? `[size=${size}]${colored}[/size]` : colored)
  }

  static toUbb(text: TextValue, color?: Color | null, size?: number | null): Tagged {
    return StringUtil.toUbbHEX(text, color?.toHex(), size)
  }

  // --- widths

  static hasDoubleByteChar(char: string): boolean {
    return isDouble(char.charCodeAt(0))
  }

  static getLength(text: string): number {
    let width = 0
    for (let i = 0; i < text.length; i++) width += isDouble(text.charCodeAt(i)) ? 2 : 1
    return width
  }

  /** The longest beginning within the width, as `getLength` measures it. */
  static subChineseStr(text: string, limit = 12): string {
    if (text.length * 2 <= limit) return text
    let width = 0
    let end = 0
    for (; end < text.length; end++) {
      width += isDouble(text.charCodeAt(end)) ? 2 : 1
      if (width > limit) break
    }
    return text.slice(0, endOfWholeCharacter(text, end))
  }

  /** The longest beginning within a width that counts everything above U+00FF as 2, and an emoji as one such character. */
  static cutOutStr(text: string | null | undefined, limit: number): string {
    if (!text) return ''
    let width = 0
    let end = 0
    while (end < text.length) {
      width += text.charCodeAt(end) > 0xff ? 2 : 1
      if (width > limit) break
      end += isEmoji(text.codePointAt(end)!) ? 2 : 1
    }
    return text.slice(0, endOfWholeCharacter(text, end))
  }

  /** At most that many characters, none of them cut in half. */
  static firstChars(text: string, count: number): string {
    return text.length > count ? [...text].slice(0, count).join('') : text
  }

  /** Adds blanks up to a width: after the text (0), half on either side (1) or before it (2). */
  static fillSpace(text: string, width: number, mode = 0, leftFirst = false): string {
    const missing = width - StringUtil.getLength(text)
    if (missing < 0) Log.w('StringUtil.fillSpace', '要处理的字符串长度已超过目标长度')
    if (missing <= 0) return text
    const half = missing / 2
    const inFront = [0, leftFirst ? Math.ceil(half) : Math.floor(half), missing][mode]
    return inFront === undefined ? text : ' '.repeat(inFront) + text + ' '.repeat(missing - inFront)
  }

  // --- searching, replacing, checking

  /** How often `search` occurs, without overlaps. */
  static count(text: string, search: string, start = 0, end = 0): number {
    if (!search) return 0
    return text.slice(start, end || text.length).split(search).length - 1
  }

  static ReplaceAllString(text: string, search: string, replacement: string): string {
    return text.replaceAll(search, () => replacement)
  }

  static replaceWrapLine(text: string): string {
    return text.replace(/<br\/?>/g, '\n')
  }

  /** Adds to each character's code. With 17, digits become the letters that stand for a second kind of digits in bitmap fonts. */
  static addCharCodeOffset(text: string, offset: number): string {
    return text.replace(/./gs, (unit) => String.fromCharCode(unit.charCodeAt(0) + offset))
  }

  /** Chinese characters, letters and digits. */
  static isValidUserName(text: string): boolean {
    return /^[\u4e00-\u9fa5A-Za-z0-9]+$/.test(text)
  }

  /** Removes emoji and control characters. */
  static filterEmoji(text: string): string {
    let kept = ''
    for (let i = 0; i < text.length; i++) if (!StringUtil.isEmojiCharacter(text.charCodeAt(i))) kept += text[i]
    return kept
  }

  static isEmojiCharacter(code: number): boolean {
    if (code < 0x20) return code !== 0 && code !== 9 && code !== 10 && code !== 13
    return (code >= 0xd800 && code < 0xe000) || code > 0xfffd
  }

  /** "0x" and the hex code of each unit. */
  static stringToCode16(text: string): string {
    return `0x${text.replace(/./gs, (unit) => unit.charCodeAt(0).toString(16))}`
  }

  /** Leaves only characters that every font of the game has. */
  static replaceEmoji(text: string): string {
    return text.replace(UNSUPPORTED, '')
  }

  /** In browsers only within a click. false: the browser refuses. */
  static copyToClipboard(value: unknown): boolean {
    const text = String(value ?? '')
    if (!text) return false
    const { host, page } = app.ports
    if (app.os === 'android' && host) host.call('AppActivity', 'JavaCopy', 'void', text)
    else if (app.os === 'ios' && host) host.call('ZKIOSPlugin', 'CopyToClipboard:', 'void', text)
    else if (page?.copyText(text)) Log.d('复制成功', text)
    else {
      Log.e('复制失败')
      return false
    }
    return true
  }
}

function asArgument(value: unknown): string {
  if (typeof value === 'number') return StringUtil.stringToFixed(value, 2)
  return value ? String(value) : ''
}

function isDouble(code: number): boolean {
  return code >= 0x391 && code <= 0xffe5
}

function isEmoji(codePoint: number): boolean {
  return codePoint >= 0x1f300 && codePoint <= 0x1f64f
}

/** `end`, or one less where it would cut a character of two units in half: half a character shows as a box and can't be sent. */
function endOfWholeCharacter(text: string, end: number): number {
  return end < text.length && text.codePointAt(end - 1)! > 0xffff ? end - 1 : end
}
