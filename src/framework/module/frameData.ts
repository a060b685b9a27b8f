import type { Tagged } from '#platform/ui/text/Tagged'

/** Options of a window's frame, which are written at its placeholder in the package. */
export interface FrameData {
  title?: string | Tagged
  showClose?: boolean
}

const PAIR = /\s*(?:"([^"]*)"|'([^']*)'|(\w+))\s*:\s*(?:"([^"]*)"|'([^']*)'|(true|false|null|-?[\d.]+))\s*(?:,|$)/y

const WORDS: Record<string, unknown> = { true: true, false: false, null: null }

/** Parses an object literal. It is written by hand in the UI editor, so keys may lack quotes: `{title: '商店', showClose: true}`. Throws for anything else. */
export function readFrameData(text: string): FrameData {
  const inside = /^\s*\{(.*)\}\s*$/s.exec(text)?.[1].trimEnd()
  if (inside === undefined) throw new SyntaxError('no object literal')
  const data: Record<string, unknown> = {}
  PAIR.lastIndex = 0
  while (PAIR.lastIndex < inside.length) {
    const at = PAIR.lastIndex
    const pair = PAIR.exec(inside)
    if (!pair) throw new SyntaxError(`unreadable from "${inside.slice(at)}"`)
    const word = pair[6]
    data[pair[1] ?? pair[2] ?? pair[3]] = word === undefined ? (pair[4] ?? pair[5]) : word in WORDS ? WORDS[word] : Number(word)
  }
  return data
}
