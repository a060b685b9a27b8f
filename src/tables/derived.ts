/** What readers make of all their rows. */

/** Made on first use, and anew once the table has another source. */
export function derived<Row, Result>(make: (rows: readonly Row[]) => Result): (rows: readonly Row[]) => Result {
  let last: readonly Row[] | undefined
  let result: Result
  return (rows) => {
    if (rows !== last) {
      result = make(rows)
      last = rows
    }
    return result
  }
}

/** Groups, and the rows in them, in the order of the table. */
export function groupBy<Row, Key>(rows: readonly Row[], keyOf: (row: Row) => Key): Map<Key, Row[]> {
  const groups = new Map<Key, Row[]>()
  for (const row of rows) {
    const key = keyOf(row)
    const group = groups.get(key)
    if (group) group.push(row)
    else groups.set(key, [row])
  }
  return groups
}
