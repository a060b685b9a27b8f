/*
 * Checks the constants in `CommConfig`, the VIP privileges that raise two of them, and the texts
 * in `CommStrConfig`. Rows are written with `writeTable` from the real column definitions and
 * handed to `init`, so the tests cover the reading of a table as well. Calling `init` again puts
 * new rows in place of the old, which the music test relies on.
 */
import { expect, test, vi } from 'vitest'
import { RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { writeTable } from '#content/tables/writeTable'
import { CommConfig } from '#tables/readers/CommConfig'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { tableColumns } from '#tables/tableColumns'

const setConstants = (...rows: { id: string; list?: unknown; value?: unknown; num?: unknown }[]) => CommConfig.init(writeTable('comm', tableColumns.comm, rows))

vi.spyOn(console, 'error').mockImplementation(() => {})

test('constants take the column that is filled, or their default', () => {
  setConstants(
    { id: 'smallMapCd', value: 0, num: 7 },
    { id: 'openDoorCd', value: 0 },
    { id: 'noWaterEffect', list: [3], value: 4 },
    { id: 'shadowMapScale', value: 75 },
    { id: 'humanGiveUpDisableTimeSec', value: 10 },
    { id: 'ghostGiveUpDisableTimeSec', value: 20 },
    { id: 'UdpHostList', list: [{ host: 'a.example' }] },
  )
  const comm = CommConfig.inst
  // A `value` of 0 gives way to the 7 in `num`, but stays 0 when nothing else is filled. A list
  // wins over a value, and the scale is a percentage: 75 gives 0.75.
  expect([comm.smallMapCd, comm.openDoorCd, comm.noWaterEffect, comm.shadowMapScale]).toEqual([7, 0, [3], 0.75])
  expect([comm.openWanPingValue, comm.openWanTime, comm.openWanNum, comm.openWanContinuousTime]).toEqual([250, 60, 5, 2])
  expect([comm.LoadOutTime, comm.smallMapGuideShowTime, comm.envColor]).toEqual([40, 5000, ''])
  expect([comm.lobbyMusic, comm.goGrassSound]).toEqual([undefined, undefined])
  expect([RoleType.HUMAN, RoleType.GHOST].map((type) => comm.getGiveUpDisableTimeSec(type))).toEqual([10, 20])
  expect([comm.isUdpHost('a.example'), comm.isUdpHost('b.example')]).toEqual([true, false])
})

test('VIP levels raise two limits', () => {
  setConstants({ id: 'roleWeekExpLimit', value: 1005 }, { id: 'bagMaxSize', value: 100 })
  const columns = tableColumns.noblePrivilege
  NoblePrivilegeConfig.init(
    writeTable('noblePrivilege', columns, [
      { id: 4, openLevel: 2, data: [0, 10, 20] },
      { id: 10, openLevel: 1, data: [5, 15, 25] },
    ]),
  )
  const limits = [undefined, 1, 2, 3].map((level) => {
    // Set before each read, because the limits depend on the user at the moment of asking.
    GlobalValue.userInfo = { noble: { level } } as typeof GlobalValue.userInfo
    return [CommConfig.inst.roleWeekExpLimit, CommConfig.inst.bagMaxSize]
  })
  // `data` is read at level − 1. At level 2 the experience limit grows by 10%, 1005 × 1.1 =
  // 1105.5, rounded to 1106, and the bag by 15 to 115.
  expect(limits).toEqual([
    [1005, 100],
    [1005, 105],
    [1106, 115],
    [1206, 125],
  ])
})

test('the lobby never plays the same music twice in a row when it has other', () => {
  setConstants({ id: 'lobbyMusic', list: [1, 2] })
  const played = Array.from({ length: 6 }, () => CommConfig.inst.lobbyMusic)
  // Two pieces without repetition must alternate, so the sequence equals itself shifted by two,
  // whichever piece comes first.
  expect(played.slice(2)).toEqual(played.slice(0, 4))
  expect(new Set(played).size).toBe(2)
  setConstants({ id: 'lobbyMusic', list: [3] })
  expect([CommConfig.inst.lobbyMusic, CommConfig.inst.lobbyMusic]).toEqual([3, 3])
})

test('common texts', () => {
  const keys = ['tip_no_smoney', 'tip_no_smoney_goto_get', 'season_card', 'week_card_reward', 'colon']
  CommStrConfig.init(
    writeTable(
      'commStr',
      tableColumns.commStr,
      keys.map((key) => ({ key, text: `<${key}>` })),
    ),
  )
  const texts = CommStrConfig.inst
  expect([texts.colon, texts.getNoMoneyTip('smoney', false), texts.getNoMoneyTip('smoney', true)]).toEqual([
    '<colon>',
    '<tip_no_smoney>',
    '<tip_no_smoney_goto_get>',
  ])
  expect([texts.getMonthCardName(13), texts.getMonthCardReward(2)]).toEqual(['<season_card>', '<week_card_reward>'])
  // Card 3 and the currency `stone` give `undefined`, whereas `ageTip`, which has no row here,
  // gives an empty string.
  expect([texts.getMonthCardName(3), texts.getNoMoneyTip('stone', false), texts.ageTip]).toEqual([undefined, undefined, ''])
})
