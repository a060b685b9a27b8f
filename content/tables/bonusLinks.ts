type Entries = readonly { id: number }[]

interface Bonus {
  itemList?: Entries
  roleList?: Entries
  skinList?: Entries
}

/** For `sample`: the items, roles and skins that the rows give have to exist. */
// biome-ignore lint/suspicious/noExplicitAny: a row of any table
export function bonusLinks(bonusOf: (row: any) => Bonus | undefined) {
  const ids = (list: keyof Bonus) => (row: object) => bonusOf(row)?.[list]?.map(({ id }) => id) ?? []
  return { item: ids('itemList'), role: ids('roleList'), skin: ids('skinList') }
}
