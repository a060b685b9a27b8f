/*
 * Times the way from a table's packed bytes to the first row that is looked up, beside
 * `JSON.parse` of the same 20,000 rows. Both inputs are made once on loading and are not timed.
 */
import { writeTable } from '#content/tables/writeTable'
import { BaseConfig } from '#tables/BaseConfig'
import { tableColumns } from '#tables/tableColumns'
import type { Pair } from './measure'

class ItemTypeData {}

class ItemConfig extends BaseConfig<ItemTypeData> {
  protected readonly typeDataClass = ItemTypeData
}

const rows = Array.from({ length: 20_000 }, (_, i) => ({
  id: 100_000 + i,
  type: i % 7,
  quality: i % 5,
  name: `灯笼${i}`,
  icon: `icon_${i}`,
  desc: '挂在屋檐下的灯笼，照亮回家的路。',
}))
const bytes = writeTable('item', tableColumns.item, rows)
const json = JSON.stringify(rows)

export default [
  {
    name: 'tables: from 20,000 rows to the first look-up, beside JSON.parse',
    goal: 0.5,
    ours() {
      const items = new ItemConfig()
      // A new view of the bytes, because the reader ignores a source that it has already.
      items.dataSource = bytes.subarray()
      // Ids run from 100,000 to 119,999, so this asks for the row in the middle.
      if (!items.getTypeData(110_000)) throw new Error('the row is missing')
    },
    theirs: () => JSON.parse(json),
  },
] satisfies Pair[]
