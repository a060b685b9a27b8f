/** A literal in a cell. Groups in braces are lists, or records when they hold "="; everything else in them is a number or a text. */
export type TableLiteral = number | string | null | TableLiteral[] | { [key: string]: TableLiteral }

interface Group {
  /** Texts as they stand, groups already as values. */
  parts: TableLiteral[]
  isRecord: boolean
  /** How many groups deep it goes. */
  height: number
}

/** Blanks and square brackets mean nothing, not even inside quotes. */
const IGNORED = /[[\]\s]+/g
const TOKEN = /[{}=]|[^{}=,'"]+/g

/** Literals in the cells of "table" columns: `{1,2,3}`, `{id=1001,num=2}`, and any nesting of the two. */
export class LuaObjUtil {
  /** null for a text without a complete group. Of several groups side by side the deepest counts, of equal ones the last. */
  // biome-ignore lint/suspicious/noExplicitAny: each column has its own shape, which its reader names
  static parse(text: string | null | undefined): any {
    let result: TableLiteral = null
    let height = 0
    const open: Group[] = []
    for (const token of text?.replace(IGNORED, '').match(TOKEN) ?? []) {
      const group = open.at(-1)
      if (token === '{') open.push({ parts: [], isRecord: false, height: 1 })
      else if (!group) continue
      else if (token === '=') group.isRecord = true
      else if (token !== '}') group.parts.push(token)
      else {
        open.pop()
        const value = groupValue(group)
        const parent = open.at(-1)
        parent?.parts.push(value)
        if (parent) parent.height = Math.max(parent.height, group.height + 1)
        if (group.height < height) continue
        height = group.height
        result = value
      }
    }
    return result
  }

  /** The literal of a value; what a literal cannot hold is left out. */
  static toString(value: unknown): string {
    if (typeof value === 'string') return `'${value}'`
    if (typeof value === 'number') return String(value)
    if (typeof value !== 'object' || value === null) return ''
    if (Array.isArray(value) && value.length > 0) return `{${value.map(LuaObjUtil.toString).join(',')}}`
    const members = Object.entries(value).map(([key, member]) => [key, LuaObjUtil.toString(member)])
    return `{${members
      .filter(([, literal]) => literal)
      .map((member) => member.join('='))
      .join(',')}}`
  }
}

function groupValue({ parts, isRecord }: Group): TableLiteral {
  if (parts.length === 0) return {}
  if (!isRecord) return parts.map(leaf)
  const record: Record<string, TableLiteral> = {}
  for (let i = 0; i < parts.length; i += 2) record[String(parts[i])] = leaf(parts[i + 1] ?? null)
  return record
}

function leaf(part: TableLiteral): TableLiteral {
  if (typeof part !== 'string') return part
  const number = Number(part)
  return Number.isNaN(number) ? part : number
}
