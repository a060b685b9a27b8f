/** Writes down what the screen says, and later only what has changed since. */
import { readScreen } from '#app/tour/readScreen'

/** If more lines have gone from one place, they are only counted: they stand further up in the notes. */
const MAX_GONE = 4

export class Notebook {
  /** What each window said when it was last seen. */
  private readonly seen = new Map<string, string[]>()
  private shown = new Set<string>()
  private lines: string[] = []
  private readonly compare: (before: readonly string[], now: readonly string[]) => Change[]

  /**
   * Windows that match `passing` hold notices, which come and go by themselves. Of these only what is new is noted.
   * `isOrdered`: a line that moves counts as a change too, and the line above each change is told.
   */
  constructor(
    private readonly passing = /^$/,
    isOrdered = true,
  ) {
    this.compare = isOrdered ? changesInOrder : changedContents
  }

  /** Notes windows that are new or gone, and the lines that have changed since a window was last seen. The title alone is only noted if it `saysMore`. */
  note(title: string, windows = readScreen(), saysMore = false): void {
    const notes: string[] = []
    const closed = [...this.shown].filter((name) => !windows.has(name) && !this.passing.test(name))
    for (const name of this.shown) if (!windows.has(name) && this.passing.test(name)) this.seen.delete(name)
    if (closed.length > 0) notes.push(`  gone: ${closed.join(', ')}`)
    for (const [name, lines] of windows) {
      const before = this.seen.get(name)
      const changes = before ? this.compare(before, lines) : [{ above: '', gone: [], added: lines }]
      // Of notices only what is new is noted.
      if (this.passing.test(name)) for (const change of changes) change.gone = []
      const told = changes.flatMap((change) => tell(change, before ? '+ ' : ''))
      if (!this.shown.has(name) || told.length > 0) notes.push(`  ${name}`, ...told)
      this.seen.set(name, lines)
    }
    if (notes.length > 0 || saysMore) this.lines.push(title, ...notes)
    this.shown = new Set(windows.keys())
  }

  add(line: string): void {
    this.lines.push(line)
  }

  /** Begins anew, knowing what is on the screen now. */
  begin(): void {
    this.seen.clear()
    this.note('')
    this.lines = []
  }

  /** Returns the notes since the last call. */
  tearOut(): string {
    return this.lines
      .splice(0)
      .map((line) => `${line}\n`)
      .join('')
  }
}

/** What has changed between two lines that have stayed. */
interface Change {
  above: string
  gone: string[]
  added: string[]
}

function tell({ above, gone, added }: Change, mark: string): string[] {
  const told = gone.length > MAX_GONE ? [`${gone.length} lines`] : gone
  return [...(above ? [`      ${above}`] : []), ...told.map((line) => `    - ${line}`), ...added.map((line) => `    ${mark}${line}`)]
}

function changedContents(before: readonly string[], now: readonly string[]): Change[] {
  const gone = [...before]
  const added = now.filter((line) => !takeOut(gone, line))
  return [{ above: '', gone, added }]
}

function takeOut(lines: string[], line: string): boolean {
  const index = lines.indexOf(line)
  if (index >= 0) lines.splice(index, 1)
  return index >= 0
}

/** Keeps as many lines as possible. */
function changesInOrder(before: readonly string[], now: readonly string[]): Change[] {
  // For each pair of places, how many lines can be kept from there on.
  const kept = Array.from({ length: before.length + 1 }, () => new Uint16Array(now.length + 1))
  for (let i = before.length - 1; i >= 0; i--) {
    for (let k = now.length - 1; k >= 0; k--) {
      kept[i][k] = before[i] === now[k] ? kept[i + 1][k + 1] + 1 : Math.max(kept[i + 1][k], kept[i][k + 1])
    }
  }
  const changes: Change[] = [{ above: '', gone: [], added: [] }]
  for (let i = 0, k = 0; i < before.length || k < now.length; ) {
    if (i < before.length && before[i] === now[k]) {
      changes.push({ above: now[k++], gone: [], added: [] })
      i++
    } else if (k === now.length || (i < before.length && kept[i + 1][k] >= kept[i][k + 1])) changes.at(-1)!.gone.push(before[i++])
    else changes.at(-1)!.added.push(now[k++])
  }
  return changes.filter(({ gone, added }) => gone.length + added.length > 0)
}
