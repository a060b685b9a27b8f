/** Indexes and lists that readers make from all rows of their table. */

/** Calls `make` on first use, and again when the table has been loaded anew. */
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
  return groupByEach(rows, (row) => [keyOf(row)])
}

/** Rows by key. Of several rows with one key the last counts. */
export function indexBy<Row, Key>(rows: readonly Row[], keyOf: (row: Row) => Key): Map<Key, Row> {
  return new Map(rows.map((row) => [keyOf(row), row]))
}

/** Like `groupBy` for rows with several keys: a row is in the group of each of them. */
export function groupByEach<Row, Key>(rows: readonly Row[], keysOf: (row: Row) => readonly Key[]): Map<Key, Row[]> {
  const groups = new Map<Key, Row[]>()
  for (const row of rows) {
    for (const key of keysOf(row)) {
      const group = groups.get(key)
      if (group) group.push(row)
      else groups.set(key, [row])
    }
  }
  return groups
}

/** Like `derived`, with one result for each key. */
export function derivedFor<Row, Key, Result>(make: (rows: readonly Row[], key: Key) => Result): (rows: readonly Row[], key: Key) => Result {
  const answersOf = derived<Row, Map<Key, Result>>(() => new Map())
  return (rows, key) => {
    const answers = answersOf(rows)
    if (!answers.has(key)) answers.set(key, make(rows, key))
    return answers.get(key) as Result
  }
}
