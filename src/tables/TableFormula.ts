/** Small formulas in table cells: read by a parser of their own, never run as code. */

type Term = (values: readonly number[]) => number

const TOKEN = /(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?|[a-z_$][\w$]*(?:\.\w+)?|[<>=!]=|[-+*/%<>(),]/gi
const NAME = /^[a-z_$][\w$]*$/i

/** Weakest first; a comparison counts 1 or 0. */
const OPERATORS: Record<string, (a: number, b: number) => number>[] = [
  { '==': (a, b) => Number(a === b), '!=': (a, b) => Number(a !== b) },
  { '<': (a, b) => Number(a < b), '<=': (a, b) => Number(a <= b), '>': (a, b) => Number(a > b), '>=': (a, b) => Number(a >= b) },
  { '+': (a, b) => a + b, '-': (a, b) => a - b },
  { '*': (a, b) => a * b, '/': (a, b) => a / b, '%': (a, b) => a % b },
]

const FUNCTIONS: Record<string, { call: (...values: number[]) => number; least: number; most: number }> = {
  'Math.floor': { call: Math.floor, least: 1, most: 1 },
  'Math.ceil': { call: Math.ceil, least: 1, most: 1 },
  'Math.round': { call: Math.round, least: 1, most: 1 },
  'Math.min': { call: Math.min, least: 2, most: Number.POSITIVE_INFINITY },
  'Math.max': { call: Math.max, least: 2, most: Number.POSITIVE_INFINITY },
}

class Parser {
  private readonly tokens: string[]
  private at = 0

  constructor(
    text: string,
    private readonly names: readonly string[],
  ) {
    if (text.replace(TOKEN, '').trim()) throw new Error('it holds other signs than a formula may')
    this.tokens = text.match(TOKEN) ?? []
  }

  parse(): Term {
    const term = this.level(0)
    if (this.at < this.tokens.length) throw this.unexpected()
    return term
  }

  private level(level: number): Term {
    if (level === OPERATORS.length) return this.signed()
    let left = this.level(level + 1)
    for (;;) {
      const sign = this.tokens[this.at]
      if (!sign || !Object.hasOwn(OPERATORS[level], sign)) return left
      const operator = OPERATORS[level][sign]
      this.at++
      const [a, b] = [left, this.level(level + 1)]
      left = (values) => operator(a(values), b(values))
    }
  }

  private signed(): Term {
    if (this.take('+')) return this.signed()
    if (!this.take('-')) return this.single()
    const term = this.signed()
    return (values) => -term(values)
  }

  private single(): Term {
    if (this.take('(')) {
      const inner = this.level(0)
      this.expect(')')
      return inner
    }
    const token = this.tokens[this.at] ?? ''
    const place = this.names.indexOf(token)
    const number = Number(token || Number.NaN)
    if (place < 0 && Number.isNaN(number)) return this.call(token)
    this.at++
    return place < 0 ? () => number : (values) => values[place] ?? Number.NaN
  }

  private call(name: string): Term {
    if (!Object.hasOwn(FUNCTIONS, name)) throw this.unexpected()
    const { call, least, most } = FUNCTIONS[name]
    this.at++
    this.expect('(')
    const terms = [this.level(0)]
    while (this.take(',')) terms.push(this.level(0))
    this.expect(')')
    if (terms.length < least || terms.length > most) throw new Error(`${name} takes another number of values`)
    return (values) => call(...terms.map((term) => term(values)))
  }

  private take(token: string): boolean {
    if (this.tokens[this.at] !== token) return false
    this.at++
    return true
  }

  private expect(token: string): void {
    if (!this.take(token)) throw this.unexpected()
  }

  private unexpected(): Error {
    return new Error(`unexpected "${this.tokens[this.at] ?? 'end'}"`)
  }
}

/** Reading the cell also removes the blank behind "return", so that it looks like the start of a name. */
function expressionOf(body: string, names: readonly string[]): string {
  const beginsWithName = names.includes(body.match(TOKEN)?.[0] ?? '')
  return body.replace(beginsWithName ? /;$/ : /^return|;$/g, '')
}

/** A compiled cell: keep it when it is asked often. */
export class TableFormula {
  private constructor(private readonly term: Term) {}

  /**
   * The cell lists the names of the values and then the formula; a text alone is a formula without values.
   * null, and a line on the console, for anything else.
   */
  static compile(cell: unknown): TableFormula | null {
    try {
      const parts = [cell].flat().map(String)
      // The cell was split at all commas, also at those inside the formula; the formula begins where the names end.
      const first = parts.findIndex((part) => !NAME.test(part))
      const start = first < 0 ? parts.length - 1 : first
      const names = parts.slice(0, start)
      const body = parts.slice(start).join(',').trim()
      return new TableFormula(new Parser(expressionOf(body, names), names).parse())
    } catch (error) {
      console.error(`table formula ${JSON.stringify(cell)} cannot be read: ${error instanceof Error ? error.message : error}`)
      return null
    }
  }

  /** Values in the order of their names. Comparisons give 1 or 0. */
  call(...values: number[]): number {
    return this.term(values)
  }
}
