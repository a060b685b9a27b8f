import type { Links } from '../sample'

type Cell = { param?: Record<string, unknown> } | undefined

/** The parameters under which scripts name rows of other tables. */
const KEYS = {
  effect: /^effect$|effect_?(id|list)$/i,
  status: /^statusId$/,
  music: /^(sound|music)Id$/,
  roleAction: /action(_id|_start_id|_end_id)?$/,
}

/** For `sample`: what the row's script cells name has to exist, beside what `more` lists. */
export function withScriptLinks<Row extends object>(more: Links<Row>): Links<Row> {
  const paramsOf = (row: Row) =>
    Object.entries(row)
      .filter(([column]) => /script/i.test(column))
      .flatMap(([, cells]) => [cells as Cell].flat())
      .flatMap((cell) => Object.entries(cell?.param ?? {}))
  const links = Object.entries(KEYS).map(([table, key]) => {
    const named = (row: Row) => paramsOf(row).flatMap(([name, ids]) => (key.test(name) ? ids : []))
    return [table, (row: Row) => [...named(row), ...(more[table as keyof typeof KEYS]?.(row) ?? [])]]
  })
  return { ...more, ...Object.fromEntries(links) }
}
