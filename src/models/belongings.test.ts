import { beforeEach, describe, expect, it, vi } from 'vitest'
import { ItemFilterType, ItemSubType, RoleType, SortType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { EquipModel } from '#models/EquipModel'
import type { RoleRecord } from '#models/RoleProxy'
import { setTables, startModels } from '#models/testing'
import { ItemEquipsInfo } from '#models/vo/ItemEquipsInfo'
import { ownedRoles } from '#widgets/features/roles/roleFacts'

const { ports, heard, stampIn } = startModels()
const { roleProxy: roles, itemProxy: bag, userProxy } = MVCMgr
const openModule = vi.spyOn(ModuleMgr, 'openModule').mockReturnValue(undefined)
const HOUR = 3600
const { Dao, ShuFive } = ItemSubType
const adds = (value: number, value1 = 0) => ({ descList: [{ id: 1, value, value1 }] })

setTables({
  role: [1, 2, 3].map((id) => ({ id, type: RoleType.HUMAN, skinList: [id * 10, id * 10 + 1] })),
  skin: [10, 11].map((id) => ({ id, roleID: 1 })),
  // Their places aren't in the order in which they open.
  equipSlotHuman: [1, 5, 10].map((roleLevel, i) => ({ id: 3 - i, roleLevel, subType: Dao, slotId: i + 1 })),
  item: [
    { id: 5, subType: Dao, quality: 3, divDesc: adds(0.125) },
    { id: 10, subType: Dao, divDesc: adds(7, 2) },
    {
      id: 20,
      subType: Dao,
      quality: 1,
      divDesc: {
        descList: [
          { id: 404, value: 1 },
          { id: 2, value: 60 },
        ],
      },
    },
    { id: 30, subType: ShuFive, owner: 1, exData: { titleId: 7 } },
  ],
  itemEntry: [{ id: 1, divDesc: adds(6) }],
  valueDesc: [{ id: 1, max: 10, max1: 50 }, { id: 2 }],
})

beforeEach(() => {
  GlobalValue.isInBattle = false
  userProxy.init({ guide: { isOver: true }, guideG: { isOver: true }, titles: { 7: { lv: 1, isReadMaterialTip: true } } })
  roles.initRole({ 1: { id: 1, level: 1, day: -1, equipList: { 1: 'a', 2: 'a', 3: 'b' } } })
  heard()
})

describe('roles', () => {
  it('a temporary role expires by the true time, unless it was bought meanwhile', () => {
    // Some servers send ids as texts.
    for (const id of ['1', '2', '3']) roles.AddRole({ id: id as unknown as number, endTime: stampIn(HOUR) })
    roles.UpdateRole({ id: 1, day: -1 })
    roles.AddRole({ id: 3, day: -1 })
    roles.updateOutlineRole()
    expect(roles.getRoleInfo(2)?.day).toBe(1)
    heard()
    ports.clock.advance((HOUR + 1) * 1000)
    roles.updateOutlineRole()
    roles.updateOutlineRole()
    expect(heard().filter(([name]) => name.startsWith('ROLE'))).toEqual([
      ['ROLE_DATA_OUTLINE', { roleIdList: [2] }],
      ['ROLE_DATA_UPDATE', undefined],
    ])
    expect([roles.getAllRoleList(), roles.getHumanRoleList()].map((list) => list.map(({ id }) => id))).toEqual([
      [1, 2, 3],
      [1, 3],
    ])
  })

  it.each([
    ['renewed', (record: RoleRecord) => roles.UpdateRole(record)],
    ['back with a new connection', (record: RoleRecord) => roles.updateRoleInfo({ roleData: { 2: record } })],
  ])('one that has run out and is %s runs out again', (_way, renew) => {
    roles.AddRole({ id: 2, endTime: stampIn(HOUR) })
    ports.clock.advance((HOUR + 1) * 1000)
    roles.updateOutlineRole()
    renew({ id: 2, endTime: stampIn(HOUR) })
    heard()
    ports.clock.advance((HOUR + 1) * 1000)
    roles.updateOutlineRole()
    expect(heard()[0]).toEqual(['ROLE_DATA_OUTLINE', { roleIdList: [2] }])
  })

  it('roles that are missing in the tables are left out at the login only', () => {
    const roleData = { 404: { id: '404' as unknown as number, level: 1, day: -1 } }
    roles.initRole(roleData)
    expect(roles.getRoleInfo(404)).toBeUndefined()
    roles.updateRoleInfo({ roleData })
    expect([roles.hasRole(404), roles.getRoleInfo(404)?.id, ownedRoles(RoleType.ALL).some(({ id }) => id === 404)]).toEqual([true, 404, false])
    roles.DeleteRole({ id: 404 })
  })

  it('the first skin is owned as long as the role; others have an end of their own', () => {
    roles.UpdateRole({ id: 1, skins: { 11: { endTime: stampIn(36 * HOUR), day: 2 } } })
    expect([roles.getRoleInfo(1)?.skinList, roles.getSkinInfo(10)?.forever, roles.getSkinInfo(11)?.day]).toEqual([[10, 11], 1, 4])
  })

  it('the first skin is renewed with its role', () => {
    const renew = { day: 0, endTime: stampIn(HOUR) }
    roles.AddRole({ id: 1, skins: { 11: { forever: 1 } }, ...renew })
    expect(roles.getSkinInfo(10)?.hasRole).toBe(true)
    ports.clock.advance((HOUR + 1) * 1000)
    expect(roles.getSkinInfo(10)?.hasRole).toBe(false)
    roles.UpdateRole({ id: 1, day: 0, endTime: stampIn(HOUR) })
    expect(roles.getSkinInfo(10)?.hasRole).toBe(true)
  })

  it('a new level is shown with the slot that it opens; after a battle, only the last one', () => {
    roles.UpdateRole({ id: 1, level: 9 })
    expect(openModule.mock.calls).toMatchObject([['RoleLevelImprovement', false, { oldInfo: { level: 1 }, soltTD: { id: 2 }, lastSoltTD: { id: 3 } }]])
    GlobalValue.isInBattle = true
    roles.UpdateRole({ id: 1, level: 10 })
    roles.UpdateRole({ id: 1, level: 11 })
    expect([GlobalDefine.roleLevelUpData?.oldInfo.level, GlobalDefine.roleLevelUpData?.soltTD]).toEqual([10, undefined])
  })
})

describe('the bag', () => {
  const entry = (rid: string, id: number, amount = 1, more?: object) => ({ rid, id, amount, ...more })
  const ids = (list = bag.itemList) => list.map(({ id }) => id)

  it('new items come first until the player has seen them; items that are missing in the table are dropped', () => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    bag.init([entry('1', 20), entry('2', 5), entry('3', 5)])
    heard()
    bag.updateItem([entry('4', 30), entry('5', 10), entry('3', 5, 0), entry('6', 404), entry('7', 5, 0)])
    expect(ids()).toEqual([10, 30, 5, 20])
    expect(heard()).toEqual([
      ['USER_TITLE_UPDATE', { id: 7, lv: 1, isReadMaterialTip: false }],
      ['ITEM_DATA_UPDATE', undefined],
    ])
    bag.clearNewFlag()
    expect([ids(), ids(bag.getItemDatasBySubType([Dao], SortType.INCREASE))]).toEqual([
      [5, 10, 20, 30],
      [10, 20, 5],
    ])
  })

  it('counts with and without what has expired, and uses the smallest and oldest entry first that can be used', () => {
    bag.init([entry('1', 5, 1, { endTime: stampIn(-1) }), entry('2', 5, 0), entry('17', 5, 2, { endTime: stampIn(HOUR) }), entry('9', 5, 2)])
    expect([bag.getItemTotalAmount('5'), bag.getCanItemTotalAmount(5), bag.getFirstItemByItemId(5)?.rid]).toEqual([5, 4, '9'])
    expect(['1', '5', '6'].map((first) => bag.getCustomizeItem(first))).toEqual([true, true, false])
    bag.init([entry('1', 30, 1)])
    expect(bag.getCustomizeItem('5')).toBe(false)
  })

  it('an update changes only the extra properties that it contains', () => {
    bag.init([entry('1', 5, 1, { misc: { feedExp: 9, entryRoleGroup: [1] }, endTime: Date.UTC(2028, 1, 29, 16) / 1000 })])
    bag.updateItem([entry('1', 10, 1, { misc: { feedExp: 0 }, endTime: 1 })])
    expect(bag.itemList[0]).toMatchObject({ feedExp: 0, entryRoles: [1], expiredTimeStr: '2028.02.28', itemTypeData: { id: 10 } })
  })

  it('equipment adds up piece by piece, each once, within its cap if it has one', () => {
    const sum = (alternative?: boolean) => EquipModel.inst.getAllDivDescByRole(1, alternative).map(({ value, maxValue }) => [value, maxValue])
    const entryFor = (roleID: number) => ({ misc: { entryInfo: { 1: [[roleID, 1]] } } })
    bag.init([entry('a', 5), entry('b', 5, 1, entryFor(2)), entry('c', 10)])
    expect(sum()).toEqual([[0.26, 10]])
    const worn = (filter: ItemFilterType, data: number) => ids(bag.getItemListByFilter([{ filter, data }]))
    expect([worn(ItemFilterType.UN_EQUIP_ON_ROLE, 1), worn(ItemFilterType.EUIPPED_ON_ROLE, 2)]).toEqual([[10], []])
    bag.init([entry('a', 10, 1, entryFor(1)), entry('b', 20)])
    expect([sum(), sum(true)]).toEqual([
      [
        [10, 10],
        [60, 0],
      ],
      [
        [8, 50],
        [60, 0],
      ],
    ])
  })

  it('a card for several equal items shows the best one', () => {
    bag.init([entry('1', 20), entry('2', 5, 1, { misc: { feedExp: 10 } }), entry('3', 5, 1, { misc: { feedExp: 30 } })])
    const card = new ItemEquipsInfo()
    for (const item of [...bag.itemList].reverse()) card.setEquip(item)
    expect([card.itemInfo?.rid, card.amount]).toEqual(['3', 2])
  })
})

describe('the player', () => {
  const playerWith = (fields: Record<string, unknown>) => {
    userProxy.init(fields)
    return GlobalValue.userInfo
  }

  it('days and gags follow the servers’ time, in every time zone', () => {
    const midnight = Date.UTC(2026, 0, 14, 16) / 1000
    expect([midnight, midnight - 1].map((firstLoginTime) => playerWith({ firstLoginTime })).map((one) => [one.loginDay, one.isFirstLoginDay])).toEqual([
      [1, true],
      [2, false],
    ])
    expect([-1, 0, stampIn(-1), stampIn(60)].map((gagEndTime) => playerWith({ gagEndTime }).checkGagSpeak())).toEqual([true, false, false, true])
  })

  it.each([
    [undefined, true, true],
    [{ id: 'x' }, true, true],
    [{ id: 800 }, true, false],
    [{ id: 1300 }, false, false],
    [{ id: 1, isOver: true }, false, false],
  ])('with tutorial %j: new %j, in its first part %j', (guide, isNew, inFirstPart) => {
    const player = playerWith({ guide })
    expect([player.isNewPlayer(), player.isHumanGuideStep()]).toEqual([isNew, inFirstPart])
  })
})
