/*
 * Checks how a table reader turns binary and text tables into row objects: when rows are made,
 * which row a key finds, and what becomes of misses and damage. Three lamps are given in both
 * forms and reach a reader through its `dataSource`. The reader notes the id of each row it makes,
 * which shows whether a look-up made more than it had to. Reported faults collect in one array
 * that the tests share and that is emptied before each.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { writeTable } from '#content/tables/writeTable'
import type { TableSource } from '#tables/BaseConfig'
import { BaseConfig } from '#tables/BaseConfig'
import type { TableRecord } from '#tables/BCV'
import { tableHooks } from '#tables/tableHooks'

class LampTypeData {
  id!: number
  type!: number
  name!: string
  oil = 5
  /**
   * An empty cell turns this into null, while a cell that can't be read leaves it, so a wick of 1
   * marks a failed cell.
   */
  misc: { wick: number } | null = { wick: 1 }
}

class LampConfig extends BaseConfig<LampTypeData> {
  /**
   * Only a type. A real static field could hide the inherited getter that creates the instance.
   */
  declare static readonly inst: LampConfig
  protected readonly typeDataClass = LampTypeData
  readonly filed: number[] = []

  override transformItem(row: LampTypeData, record: TableRecord): void {
    super.transformItem(row, record)
    this.filed.push(row.id)
  }
}

const columns = { number: 'id type oil', string: 'name', table: 'misc' }
/**
 * Id 3 comes twice, so `id type` tells the rows apart and `id` alone does not. The last two rows
 * leave oil and misc open.
 */
const rows = [
  { id: 3, type: 1, name: '灯', oil: 7, misc: { wick: 2 } },
  { id: 12, type: 1, name: '笼' },
  { id: 3, type: 2, name: '火' },
]
const binary = (key?: string) => writeTable('lamps', { ...columns, key, repeats: true }, rows)
/**
 * The declaration is quoted because `{key:[id,type]}` has a comma. Unquoted it would be split into
 * two cells, and the row would be taken for the column names.
 */
const asText = (key: string) => `int,int,int,string,table\n"{key:[${key}]}"\nid,type,oil,name,misc\n3,1,7,灯,{wick=2}\n12,1,,笼,\n3,2,,火,\n`

function reader(source?: TableSource): LampConfig {
  const lamps = new LampConfig()
  if (source !== undefined) lamps.dataSource = source
  return lamps
}

const faults: unknown[] = []
tableHooks.reportFault = ({ confiErr }) => faults.push(confiErr)
vi.spyOn(console, 'error').mockImplementation(() => {})
beforeEach(() => {
  faults.length = 0
})

test('binary and text tables give the same rows, one object for each record', () => {
  for (const source of [binary('id type'), asText('id,type')]) {
    const lamps = reader(source)
    // Asked before the lists, so that the binary reader makes this row alone and must find it
    // again when it makes the others. The text reader makes all rows here.
    const early = lamps.getTypeData('3&2')
    expect(early).toEqual({ id: 3, type: 2, name: '火', oil: 5, misc: null })
    expect(lamps.getTypeData([3, 2])).toBe(early)
    expect(lamps.dicList.map(({ name }) => name)).toEqual(['灯', '笼', '火'])
    expect(lamps.dicList[2]).toBe(early)
    expect(lamps.dic['3&2']).toBe(early)
    // Three entries mean that no row was made twice. The plain sort compares texts, hence 12
    // before 3.
    expect([...lamps.filed].sort()).toEqual([12, 3, 3])
    expect(lamps.dataSource).toBeUndefined()
    expect(faults).toEqual([])
  }
})

test('a look-up in a binary table makes one row only', () => {
  const lamps = reader(binary('id'))
  expect(lamps.filed).toEqual([])
  expect(lamps.getTypeData('12')).toBe(lamps.getTypeData(12))
  expect(lamps.filed).toEqual([12])
})

test('every key of a full table finds its own row, and no other key any', () => {
  const names = Array.from({ length: 65_535 }, (_, i) => ({ id: i + 1, name: i % 2 ? `灯${i}` : String(i) }))
  const lamps = reader(writeTable('lamps', { number: 'id', string: 'name', key: 'name' }, names))
  // The filter keeps the entries that fail, so a failure shows the keys concerned.
  expect(names.filter(({ id, name }) => lamps.getTypeData(name)?.id !== id || lamps.getTypeData(`${name}x`, false))).toEqual([])
})

test('of rows with one key the first counts, unless the later one was looked up before', () => {
  const lamps = reader(binary('id'))
  expect(Object.keys(lamps.dic)).toEqual(['3', '12'])
  expect(lamps.getTypeData(3)?.name).toBe('灯')

  const asked = reader(binary('id'))
  // The key index of the binary table leads to the later record. The row is then stored under its
  // key, and making the other rows doesn't replace it.
  expect(asked.getTypeData(3)?.name).toBe('火')
  expect([asked.dic[3].name, asked.dicList.length]).toEqual(['火', 3])
})

test('a table without key is a list', () => {
  for (const source of [binary(), asText('')]) {
    const lamps = reader(source)
    // `{key:[]}` declares an empty list, which leaves the key undefined just as a binary table
    // without key does.
    expect([lamps.keyPropName, Object.keys(lamps.dic), lamps.dicList.length]).toEqual([undefined, [], 3])
    expect(lamps.getTypeData(3, false)).toBeNull()
  }
})

test('misses are reported, unless the caller expects them', () => {
  const lamps = reader(binary('id'))
  // `constructor` would find an inherited function if the rows by key were kept in an ordinary
  // object. A blank counts as 0 when converted to a number, so it is invalid rather than missing.
  for (const key of [7, 'constructor', 0, ' ', null, undefined]) {
    expect(lamps.getTypeData(key, false)).toBeNull()
    expect(faults).toEqual([])
    expect(lamps.getTypeData(key)).toBeNull()
    const invalid = key === 0 || key === ' ' || key == null
    // Taking the faults out leaves the array empty for the next key.
    expect(faults.splice(0)).toEqual([
      expect.stringContaining(invalid ? `LampConfig对应的表中，key为不合法的值：${key}` : `LampConfig对应的表中，找不到key为${key}的项`),
    ])
  }
})

test('a new source replaces the old rows', () => {
  const lamps = reader(binary('id'))
  expect(lamps.dicList.length).toBe(3)
  lamps.dataSource = 'int\n{key:[id]}\nid\n5\n'
  expect([lamps.getTypeData(3, false), lamps.getTypeData(5)?.id, lamps.dicList.length]).toEqual([null, 5, 1])
})

test('damaged tables and cells do not affect others', () => {
  expect(() => reader().getTypeData(1)).toThrow('没有设置数据源：LampConfig')
  expect(() => reader('int\nid\n1')).toThrow('第一行中未配置key')
  // The blank after the colon is quoted like a name, which gives `{"key":" "["id"]}`, and that
  // doesn't parse.
  expect(() => reader('int\n{key: [id]}\nid\n1')).toThrow('第一行中未配置key')

  // A source that was refused counts for nothing, however often it comes.
  const refusing = reader()
  const headOnly = binary('id').subarray(0, 40)
  // The second round matters: a reader ignores the source it already holds, so one stored before
  // it was opened would pass silently here.
  for (let i = 0; i < 2; i++) expect(() => Object.assign(refusing, { dataSource: headOnly })).toThrow(RangeError)
  expect(refusing.isSetDataSource).toBe(false)

  const cut = reader(binary('id').subarray(0, -2))
  // The cut hits the last record, to which key 3 leads. The damage is reported before the miss,
  // and the first lamp with id 3 still appears in the list.
  expect(cut.getTypeData(3)).toBeNull()
  expect([cut.getTypeData(12)?.name, cut.dicList.length]).toEqual(['笼', 2])
  expect(faults[0]).toContain('LampConfig对应的表已损坏')

  const misspelt = reader('int,strings\n{key:[id]}\nid,misc\n1,{wick:\n2,"{wick: 3}"')
  expect(misspelt.dicList.map(({ misc }) => misc?.wick)).toEqual([1, 3])
  expect(console.error).toHaveBeenLastCalledWith('LampConfig表misc列transformItem json格式错误：{wick:')
})

test('each reader has one instance of its own', () => {
  class OilConfig extends LampConfig {
    declare static readonly inst: OilConfig
  }
  LampConfig.init(binary('id'))
  expect(LampConfig.inst.getTypeData(12)?.name).toBe('笼')
  expect(LampConfig.getInstance()).toBe(LampConfig.inst)
  // Instances are kept by class, so filling the parent's leaves the subclass without a source.
  expect([OilConfig.inst === LampConfig.inst, OilConfig.inst.isSetDataSource]).toEqual([false, false])
})
