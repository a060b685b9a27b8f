/** A list of a table literal. Literals know no empty list: "{}" comes as an empty record, and an empty cell as null. */
export function listOf<Element>(cell: readonly Element[] | null | undefined): readonly Element[] {
  return Array.isArray(cell) ? cell : []
}
