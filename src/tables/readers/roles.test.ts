/*
 * Checks the readers around roles: ordering and unlocking of roles, stories and talents, which
 * customizations fit whom, and the values that getters derive from sparse rows. What the player
 * owns reaches the readers through `tableHooks.roles`, which `own` replaces, and the player's
 * record through `signIn`. `fillRoles` supplies a small cast of roles that several tests share.
 * The hooks and the channel function stay replaced after a test, so a test that depends on them
 * has to set them itself.
 */
import { expect, test, vi } from 'vitest'
import { ChannelFun } from '#common/ChannelFun'
import { RoleType } from '#common/define/Enums'
import { AchIdInfo, AchievementIDConfig } from '#tables/readers/AchievementIDConfig'
import { AchievementlevelUpExpConfig } from '#tables/readers/AchievementlevelUpExpConfig'
import { AvatarConfig } from '#tables/readers/AvatarConfig'
import { CustomizeConfig } from '#tables/readers/CustomizeConfig'
import { EquipLevelUpExpConfig } from '#tables/readers/EquipLevelUpExpConfig'
import { EquipSlotHumanConfig } from '#tables/readers/EquipSlotHumanConfig'
import { HallwayFxConfig } from '#tables/readers/HallwayFxConfig'
import { HonorTipConfig } from '#tables/readers/HonorTipConfig'
import { MoveFxConfig } from '#tables/readers/MoveFxConfig'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { PropConfig } from '#tables/readers/PropConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleLevelUpExpConfig } from '#tables/readers/RoleLevelUpExpConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { RoleStoryConfig } from '#tables/readers/RoleStoryConfig'
import { RoleTalentConfig } from '#tables/readers/RoleTalentConfig'
import { StickerConfig } from '#tables/readers/StickerConfig'
import { TitleConfig } from '#tables/readers/TitleConfig'
import { TitleLevelConfig } from '#tables/readers/TitleLevelConfig'
import type { OwnRole, PlayerRoles } from '#tables/tableHooks'
import { tableHooks } from '#tables/tableHooks'
import { fill, idsOf, setClock, signIn } from '#tables/testing'

vi.spyOn(console, 'error').mockImplementation(() => {})

const { HUMAN, GHOST, ALL } = RoleType
/**
 * Kept from before the first replacement, so that `own` starts from the original hooks each time
 * and no override of an earlier call leaks into the next.
 */
const withoutRoles = tableHooks.roles

/** Levels by role id. */
function own(levels: Record<number, number>, more: Partial<PlayerRoles> = {}): void {
  // Object keys are text, while `getRoleInfo` compares with `===`, hence the conversion. The cast
  // is needed because only the three fields used here are given.
  const roles = Object.entries(levels).map(([id, level]) => ({ id: Number(id), level, hasRole: true })) as OwnRole[]
  // `more` is spread last, so a test can also override the two functions defined here.
  tableHooks.roles = { ...withoutRoles, getRoleInfo: (id) => roles.find((role) => role.id === id), getAllRoleList: () => roles, ...more }
}

/**
 * Roles 1 to 4 are human, with a first skin of ten times their id. Role 5 is preloaded but not
 * shown, and 6 is a ghost without skins; tests rely on both exceptions.
 */
function fillRoles(): void {
  const humans = [1, 2, 3, 4].map((id) => ({ id, type: HUMAN, isShow: 1, skinList: [10 * id] }))
  fill('role', [...humans, { id: 5, type: HUMAN, preload: 1 }, { id: 6, type: GHOST, isShow: 1 }])
}

test('roles are listed by what the player has', () => {
  fillRoles()
  own({ 2: 9, 3: 5, 4: 20, 6: 7 })
  signIn({ lastHumanId: { roleID: 4 } })
  const roles = RoleConfig.inst
  const lists = [roles.getAllSortedHumanList(), roles.getAllSortedList(), roles.getAllSortedList(true), roles.getPreloadList()]
  // The human list starts with role 4, the last one played, and goes on by rising level: 3 at 5,
  // then 2 at 9. The full list rises through 5, 7, 9 and 20, and `true` reverses that. Role 1,
  // which the player doesn't own, is last in all three, and 5 isn't shown.
  expect(lists.map(idsOf)).toEqual([[4, 3, 2, 1], [3, 6, 2, 4, 1], [4, 2, 6, 3, 1], [5]])
})

test('a role may have no skins', () => {
  fillRoles()
  expect([1, 6].map((id) => RoleConfig.inst.getTypeData(id)?.defaultSkin)).toEqual([10, undefined])
})

test('roles come to the training gym at their date', () => {
  fill(
    'role',
    ['', '0', '1', '2024~5~1', '2024~5~2'].map((trainingOpen, i) => ({ id: i + 1, trainingOpen })),
  )
  setClock('2024~5~1~0~0~1')
  // '1' means open without a date, while an empty text and '0' mean closed. One second into May 1
  // role 4 has opened and role 5 hasn't. Id 6 has no row and counts as closed.
  expect([1, 2, 3, 4, 5, 6].filter((id) => RoleConfig.inst.checkRoleOpenInTraining(id))).toEqual([3, 4])
})

test('experience adds up over the levels, whatever the order of the rows', () => {
  fill(
    'roleLevelUpExp',
    [3, 0, 1, 2].map((level) => ({ level, levelUpExp: 10 * level || 99 })),
  )
  // The levels before the current one are added to the progress: 10 + 20 + 5 = 35 at level 3. The
  // 99 of level 0 must not turn up in any sum.
  expect([1, 2, 3].map((level) => RoleLevelUpExpConfig.inst.getTotalExp(level, 5))).toEqual([5, 15, 35])
})

test('talents: their texts, and the dot of one that can be activated', () => {
  const texts = { talentDesc: 'X/N/M/X', paramListX: [1, 2], paramListN: [3, 4], levelUpCost: [5] }
  fill('roleTalent', [
    { roleId: 1, talentId: 2, level: 10 },
    { roleId: 1, talentId: 1, level: 5, ...texts },
  ])
  // The first talent of the list is number 1, although it was filled second.
  const [first] = RoleTalentConfig.inst.getRoleTalentList(1)
  // Only the first X is replaced, and M becomes 0 as the row has no `paramListM`. A cost beyond
  // the end of `levelUpCost` is 0.
  expect([first.analysysTalentDeac(0), first.analysysTalentDeac(2), first.getUpCost(0), first.getUpCost(1)]).toEqual(['1/3/0/X', '2/4/0/X', 5, 0])
  const hasDot = (level: number, more?: Partial<PlayerRoles>) => {
    own({ 1: level }, more)
    return RoleTalentConfig.inst.roleTalentLeftRed()
  }
  const seen = { getCustomData: () => ({ 1: { 1: true } }) }
  // Talent 1 opens at level 5 and talent 2 at 10. Having seen talent 1 removes its dot, but at
  // level 10 the second talent brings one again. In the last case both are already activated, so
  // nothing is left to point at.
  expect([hasDot(4), hasDot(5), hasDot(5, seen), hasDot(10, seen), hasDot(10, { getRoleTalentInfo: () => ({ talentLevel: 1 }) })]).toEqual([
    false,
    true,
    false,
    true,
    false,
  ])
})

test('stories: chapters open with the level, and their rewards show a dot until they are seen or taken', () => {
  fillRoles()
  const storyBonus = { money: 1 }
  fill('roleStory', [
    { roleId: 1, storyId: 2, unlockConditon: { value: 10 }, storyBonus },
    { roleId: 1, storyId: 1, storyBonus },
  ])
  const stories = RoleStoryConfig.inst
  const state = (level: number, taken: number, lastLevel: number) => {
    // `taken` is a set of bits by story: 1 means that the first reward is taken, 3 that both are.
    // Custom data is answered for key 1 alone, with the level at which the player last looked.
    own({ 1: level }, { getRoleStoryReward: () => taken, getCustomData: (key) => (key === 1 ? { lastLevel } : undefined) })
    return [stories.getHasOpenStoryList(1).length, stories.allRoleHasCanReward(), stories.roleStorylLeftRed()]
  }
  // At level 10 the second reward can be taken, but the dot shows only if the last look was at a
  // lower level. So the third state still has a reward and no dot.
  expect([state(9, 1, 0), state(10, 1, 9), state(10, 1, 10), state(10, 3, 0)]).toEqual([
    [1, false, false],
    [2, true, true],
    [2, true, false],
    [2, false, false],
  ])
  // A chapter is new only at the very level that opens it: story 1, without a condition, at 1, and
  // story 2 at 10. Level 9 opens nothing.
  expect([1, 9, 10].map((level) => stories.openNewStory(1, level)?.storyId)).toEqual([1, undefined, 2])
})

test('slots for equipment open in the order of the levels', () => {
  const slots = [
    [4, 20, 2],
    [1, 1, 2],
    [3, 5, 3],
    [2, 5, 2],
    [5, 5, 9],
  ]
  fill(
    'equipSlotHuman',
    slots.map(([id, roleLevel, subType]) => ({ id, roleLevel, subType })),
  )
  const human = EquipSlotHumanConfig.inst
  // Sub-type 2 makes a common slot and 3 a special one. Slot 5, with sub-type 9, is in neither
  // list but still belongs to its level, whose slots keep the order of the rows.
  expect([Object.keys(human.commSlotForLevel), human.commSlotForID, human.specialSlotForID, idsOf(human.getSlotDataByLevel(5))]).toEqual([
    ['1', '5', '20'],
    [1, 2, 4],
    [3],
    [3, 2, 5],
  ])
})

test('a missing level of equipment is reported', () => {
  const reportBug = vi.spyOn(tableHooks, 'reportBug')
  fill('equipLevelUpExp', [{ class_id: 304, levelUpExp: 70 }])
  // The key joins both arguments: class 3 at level 4 is 3 * 100 + 4 = 304. There is no 305, so
  // level 5 costs 0 and is the one lookup that gets reported.
  expect([4, 5].map((level) => EquipLevelUpExpConfig.inst.getLvUpExp(3, level))).toEqual([70, 0])
  expect(reportBug.mock.calls).toEqual([[21_803]])
})

test('properties are shown for the sides that they name', () => {
  fill('prop', [{ id: 1, showType: [HUMAN, GHOST] }, { id: 2 }, { id: 3, showType: [] }, { id: 4, showType: [GHOST] }])
  // A property without `showType`, or with an empty list, is shown nowhere, not everywhere.
  expect([PropConfig.inst.getAllShowProp(), PropConfig.inst.getAllShowPropByRoleType(HUMAN)].map(idsOf)).toEqual([[1, 4], [1]])
})

test.each([
  [{ id: 10 }, { roleOrSkinIcon: '1', layerIndex: Number.MAX_VALUE, openCofferActionEffectData: { endActionTime: 1050 } }],
  [
    { id: 11, topsideArg: { layerIndex: 3 } },
    { roleOrSkinIcon: '11', layerIndex: 3, viewOnTopLayer: false },
  ],
  [
    { casualAniData: { standAniList: [7], moveRandomTime: [1, 2] } },
    { standAniIdList: [7], standAniRandomTimeList: [4000, 12_000], moveAniRandomTimeList: [1, 2] },
  ],
  [
    { moreActionEffectData: { openCofferActionEffectData: { loopEffectId: 4 } } },
    { openCofferActionEffectData: { loopEffectId: 4, endActionTime: 1030 }, rescureActionEffectData: { endActionTime: 850 } },
  ],
])('a skin with %j', (columns, getters) => {
  // The roles have to be there because the icon depends on them: skin 10 is the first skin of role
  // 1 and takes the role's icon '1', while skin 11 uses its own id.
  fillRoles()
  fill('skin', [{ id: 10, roleID: 1, ...columns }])
  // Gaps are filled at two depths. Without any data the coffer action ends at 1050, but an action
  // that is given without an end time gets 1030 and keeps its `loopEffectId`.
  expect(RoleSkinConfig.inst.dicList[0]).toMatchObject(getters)
})

test('customizations are offered to the roles that they fit', () => {
  fillRoles()
  const entries = [
    { id: 1, roleType: HUMAN },
    { id: 2, roleType: GHOST },
    { id: 3, roleType: ALL, specRoleId: 1 },
    { id: 4, roleType: HUMAN, specRoleId: 6 },
  ]
  fill('honorTip', entries)
  fill('moveFx', entries)
  fill(
    'hallwayFx',
    entries.map(({ id, specRoleId }) => ({ id, specRoleId })),
  )
  fill(
    'sticker',
    entries.map(({ id, roleType }) => ({ id, roleType, customize: Number(id > 1) })),
  )
  const lists = [
    HonorTipConfig.inst.getByRole(6),
    MoveFxConfig.inst.getByRole(2),
    HallwayFxConfig.inst.getByRole(6),
    StickerConfig.inst.getCustomizeList(HUMAN),
  ]
  // In the first two tables a named role is an extra way in: entry 4 is for humans, yet ghost 6
  // gets it. `hallwayFx` has no role type, so there a named role restricts, and entry 3 is only
  // for role 1. Sticker 1 fits humans but isn't marked with `customize`.
  expect(lists.map(idsOf)).toEqual([
    [2, 3, 4],
    [1, 3, 4],
    [1, 2, 4],
    [3, 4],
  ])
})

test('a kind of customization leads to the table of its entries', () => {
  fill('customize', [
    { id: 5, tableName: 'sticker', useType: 1, useSubType: 2 },
    { id: 6, tableName: 'item' },
    { id: 7, tableName: '1' },
  ])
  fill('sticker', [{ id: 3, itemId: 3 }])
  fill('item', [{ id: 3, quality: 4 }])
  // Kind 5 goes from the sticker to its item and finds the quality 4. Kind 6 names the item table,
  // which does have a row 3 of that quality, and still gives nothing. Kind 7 names no table, and 8
  // has no row.
  expect([5, 6, 7, 8].map((type) => CustomizeConfig.getCustomizeTypeData(type, 3)?.quality)).toEqual([4, undefined, undefined, undefined])
  expect(CustomizeConfig.inst.getTypeData(5)?.useTypeStr).toBe('角色-道具')
})

test('portraits: the own one first, then those that may be chosen', () => {
  own({}, { getSkinInfo: (skin) => ({ forever: Number(skin === 10) }) })
  signIn({ avatar: 'e' })
  const rows = [
    [4, 1, 0],
    [2, 2, 10],
    [3, 2, 11],
    [1, 3, 0],
    [5, 2, 11],
  ]
  fill(
    'avatar',
    rows.map(([id, type, skinId], i) => ({ id, type, skinId, avatar: 'abcde'[i] })),
  )
  // Portrait 5 is the player's own and leads although skin 11 isn't owned for good; 3, with the
  // same skin, is left out for that reason. Then come 2, whose skin is owned, and 4 of type 1, in
  // the order of their ids. Type 3 isn't offered.
  expect(idsOf(AvatarConfig.inst.getAvatarList())).toEqual([5, 2, 4])
})

test('titles: where they are shown, and their marks', () => {
  ChannelFun.getPidRaw = () => '7'
  fill('channelShield', [{ id: '7', title: [2] }])
  fill(
    'title',
    [1, 2, 3].map((id) => ({ id, enable: 1, dispType: id, roleType: GHOST })),
  )
  // The channel's shield turns off `Enable` for title 2 but doesn't touch `isShow`. Display type 1
  // is for both sides, 2 only for the title's own side, and 3 for neither.
  expect(TitleConfig.inst.dicList.map((row) => [row.Enable, row.isShow(HUMAN), row.isShow(GHOST)])).toEqual([
    [1, true, true],
    [0, false, true],
    [1, false, false],
  ])
  // Four levels share a symbol, repeated once more with each level: 12 is the fourth level of the
  // third group, hence '3333', and 13 starts the next group with a single '4'.
  expect([1, 4, 5, 12, 13].map((level) => TitleLevelConfig.inst.getSymbolCombineStr(level))).toEqual(['1', '1111', '2', '3333', '4'])
})

test.each([
  [undefined, [1, false, false]],
  [{ level: 1 }, [1, true, false]],
  [{ level: 2 }, [9, true, true]],
  [{ level: 2, setUp: 0b10001 }, [1, false, true]],
  [{ level: 2, setUp: 0b01000 }, [9, true, false]],
])('what the VIP record %j shows', (noble, expected) => {
  fill('frame', [
    { id: 1, type: 6, isDefault: true, isExtra: true, color: [1, 0, 0] },
    { id: 2, type: 6, color: [9, 0, 0] },
  ])
  fill('noblePrivilege', [
    { id: 5, openLevel: 2, data: [0, 2] },
    { id: 8, openLevel: 2 },
  ])
  const privileges = NoblePrivilegeConfig.inst
  // The red value tells which frame gave the colour: 9 is frame 2, which privilege 5 names in its
  // data, and 1 is the default frame. A set bit in `setUp` switches something off: 0b01000 hides
  // the like, and the two bits of 0b10001 between them hide the colour and the VIP mark.
  expect([privileges.getNameColor(noble).r, privileges.canShowVip(noble), privileges.canShowLike(noble)]).toEqual(expected)
})

test('achievements: levels, news and their order', () => {
  fill(
    'achievementID',
    [1, 2, 3, 4].map((id) => ({ id, index: 5 - id, limit: [10, 50] })),
  )
  const achievements = AchievementIDConfig.inst
  expect([9, 10, 49, 500].map((progress) => achievements.dicList[0].getLevel(progress))).toEqual([0, 1, 1, 2])
  const record = { ach: { 1: { num: 9 }, 2: { num: 12 }, 3: { num: 12 }, 4: { num: 60, times: [1, 8] }, 9: { num: 99 } }, newly: { 1: 9, 2: 5, 3: 1 } }
  // Only a gain that crosses a limit is news. Achievement 2 rose from 12 - 5 = 7 past 10; 3 was
  // already at 11, 1 is still at 9, 4 gained nothing, and 9 has no row.
  expect(achievements.getNewAchList(record)).toMatchObject([{ data: { id: 2 }, lv: 1, change: 5 }])
  const list = achievements.dicList.map((data) => Object.assign(new AchIdInfo(), { data }))
  // Each entry is filled in place and the list is sorted in place, so the updates have to come
  // before the sorting that reads them.
  for (const info of list) achievements.updateAchInfo(record, info, true)
  achievements.sortList(list)
  // The time 8 is the second in the record of achievement 4, which has reached level 2; entries
  // without recorded times have 0. Achievement 1, which has reached no level, goes last.
  expect(list.map(({ data, time }) => [data.id, time])).toEqual([
    [2, 0],
    [3, 0],
    [4, 8],
    [1, 0],
  ])
  fill('achievementLevelUpExp', [{ level: 3, bonusLevel: { money: 1 } }, { level: 4 }, { level: 5, bonusLevel: { money: 1 } }])
  // The result is a position in the table, not a level: from 4 on, the next big bonus is at level
  // 5, in row 2 counted from 0. With none ahead it is -1.
  expect([4, 6].map((level) => AchievementlevelUpExpConfig.inst.getBigBonusLevel(level))).toEqual([2, -1])
})
