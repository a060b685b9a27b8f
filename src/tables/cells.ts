/** How the texts in table cells become values, by the type that the table's head gives their column. */
import { LuaObjUtil } from '#tables/LuaObjUtil'

/** undefined leaves the field as the row class has it. Throws when the cell cannot be read. */
export type CellReader = (cell: string) => unknown

const QUOTED_OR_KEY = /"(?:[^"\\]|\\.)*"|'(?:[^'\\]|\\.)*'|[\w$]+(?=\s*:)/gs

/** Reads JSON whose keys may lack quotes and whose texts may have single ones. */
function parseDataLiteral(text: string): unknown {
  return JSON.parse(text.replace(QUOTED_OR_KEY, quote))
}

function quote(token: string): string {
  if (token[0] !== "'" && token[0] !== '"') return `"${token}"`
  return `"${token.slice(1, -1).replace(/\\.|"/gs, (part) => (part === '"' ? '\\"' : part === "\\'" ? "'" : part))}"`
}

function number(cell: string): number | undefined {
  return cell === '' ? undefined : Number.parseFloat(cell)
}

function strings(cell: string): unknown {
  if (cell === '' || cell === ' ') return undefined
  // Text tables double the quotes in their cells.
  return parseDataLiteral(cell.replaceAll('""', '"'))
}

function text(cell: string): string {
  const text = withoutTrailingBlanks(cell)
  return text.includes('\\') ? text.replaceAll('\\n', '\n') : text
}

const readers: Record<string, CellReader> = {
  int: number,
  number,
  float: number,
  boolean: (cell) => cell === 'true' || Number(cell) === 1,
  table: LuaObjUtil.parse,
  ctable: LuaObjUtil.parse,
  strings,
}

export function cellReader(type: string | undefined): CellReader {
  return (type && Object.hasOwn(readers, type) && readers[type]) || text
}

export function withoutTrailingBlanks(text: string): string {
  return text.endsWith(' ') ? text.trimEnd() : text
}
