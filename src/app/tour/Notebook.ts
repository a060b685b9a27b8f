/** Writes down what the screen says, and later only what has changed since. */
import { readScreen } from '#app/tour/readScreen'

/** If more lines have gone, they are only counted: they stand further up in the notes. */
const MAX_GONE = 4

export class Notebook {
  /** What each window said when it was last seen. */
  private readonly seen = new Map<string, string[]>()
  private shown = new Set<string>()
  private lines: string[] = []

  /** Windows that match `passing` hold notices, which come and go by themselves. Of these only what is new is noted. */
  constructor(private readonly passing = /^$/) {}

  /** Notes windows that are new or gone, and the lines that have changed since a window was last seen. The title alone is only noted if it `saysMore`. */
  note(title: string, windows = readScreen(), saysMore = false): void {
    const notes: string[] = []
    const closed = [...this.shown].filter((name) => !windows.has(name) && !this.passing.test(name))
    for (const name of this.shown) if (!windows.has(name) && this.passing.test(name)) this.seen.delete(name)
    if (closed.length > 0) notes.push(`  gone: ${closed.join(', ')}`)
    for (const [name, lines] of windows) {
      const gone = [...(this.seen.get(name) ?? [])]
      const added = lines.filter((line) => !takeOut(gone, line))
      if (this.passing.test(name)) gone.length = 0
      if (!this.shown.has(name) || gone.length + added.length > 0) notes.push(`  ${name}`)
      notes.push(
        ...(gone.length > MAX_GONE ? [`${gone.length} lines`] : gone).map((line) => `    - ${line}`),
        ...added.map((line) => (this.seen.has(name) ? `    + ${line}` : `    ${line}`)),
      )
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

function takeOut(lines: string[], line: string): boolean {
  const index = lines.indexOf(line)
  if (index >= 0) lines.splice(index, 1)
  return index >= 0
}
