/*
 * Checks the readers that serve battles: skills, effects, maps, sounds, texts and constants. Most
 * tests put a few rows into a table with `fill`, ask the reader's `inst`, and compare several
 * answers at once in one array. Rows are often given out of order, so the expected ids also fix
 * the order in which a reader returns them. The last test needs `notch` to be still unfilled when
 * it starts.
 */
import { expect, test, vi } from 'vitest'
import { Config } from '#common/Config'
import { commonHooks } from '#common/commonHooks'
import { CustomizeType } from '#common/define/Enums'
import { assets } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { AiBarrageConfig } from '#tables/readers/AiBarrageConfig'
import { AreaSoundConfig } from '#tables/readers/AreaSoundConfig'
import { BattleMiscConfig } from '#tables/readers/BattleMiscConfig'
import { BattlePromptConfig } from '#tables/readers/BattlePromptConfig'
import { BattleTipConfig } from '#tables/readers/BattleTipConfig'
import { BattleTitleConfig } from '#tables/readers/BattleTitleConfig'
import { EffectConfig } from '#tables/readers/EffectConfig'
import { EffectSuffixConfig } from '#tables/readers/EffectSuffixConfig'
import { FiveElemConfig } from '#tables/readers/FiveElemConfig'
import { MapConfig } from '#tables/readers/MapConfig'
import { MatchLoadTipsConfig } from '#tables/readers/MatchLoadTipsConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'
import { SceneElementConfig } from '#tables/readers/SceneElementConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { tableReader } from '#tables/registry'
import { tableHooks } from '#tables/tableHooks'
import { changesBy, fill, idsOf } from '#tables/testing'

// Runs while the module loads, before the first test, so what the readers log as errors doesn't
// clutter the output.
vi.spyOn(console, 'error').mockImplementation(() => {})

// Each case has a table, a `misc` object and the getters that it changes. An entry without a
// counterpart on the right, such as `roleDieRemove: 1`, must change nothing.
test.each([
  ['effect', { follow_alpha: 1, completeNoRemove: 0, soundCheckVisible: 2 }, { flowAlpha: false, completeNoRemove: true, soundCheckVisible: false }],
  ['effect', { roleDieRemove: 1, nextFlowParent: 0, viewDeep: 'far', flow_delay: 50, isSkinScale: 2 }, { nextFlowParent: false, flowDelay: 50 }],
  ['skill', { showTips: 1, playHitSoundId: 0, needRad: 0 }, { isShowTips: false, playHitSoundId: 0 }],
  ['skill_item_effect', { barSoundId: 5, entitySubType: 204, dismantleEffectId: 0 }, { getBarSoundId: 5, dismantleEffectId: 0 }],
  ['status', { reconnectRemove: 1, visableAlpha: 0.3, box_view_distance: 9 }, { reconnectRemove: false, boxViewDistance: 9 }],
  ['map', { tmxName: 0, oxygenProgress: 1 }, { oxygenProgress: true }],
] as const)('settings in %s: %j', (table, misc, changes) => {
  expect(changesBy(table, tableReader(table), misc)).toEqual(changes)
})

test('equipment changes the description of a skill', () => {
  fill('skill', [
    {
      id: 1,
      desc: 'A%sB%s',
      descArgs: [
        { base: 10, upgrade: [7] },
        { base: 2.5, upgrade: {} },
      ],
      CD: 20_000,
      decCD: [12],
    },
    { id: 2, desc: 'C', CD: 20_000 },
  ])
  const skills = SkillConfig.inst
  const bonuses = { 7: { value: 1.5 }, 12: { value: -2 } }
  // Bonus 7 raises the first argument to 10 + 1.5 = 11.5; the second names no upgrade and stays
  // 2.5. The cooldown of 20,000 comes back as 20, less 2 through bonus 12. Skill 3 has no row and
  // gives empty texts and 0.
  expect([1, 2, 3].map((id) => [skills.getBaseDesc(id), skills.getUpgradedDesc(id, bonuses), skills.getUpgradedCD(id, bonuses)])).toEqual([
    ['A10B2.5', 'A11.5B2.5', 18],
    ['C', 'C', 20],
    ['', '', 0],
  ])
})

test('only passive skills prompt; only listed causes break a skill', () => {
  const misc = { battle_prompt: 1 }
  fill('skill', [
    { id: 1, skillType: 1, misc, interruptTypes: [2] },
    { id: 2, skillType: 2, misc },
  ])
  // Both rows have the same `misc`, so the difference in prompting comes from `skillType`.
  // `isMoveBreak` is true through the 2 in `interruptTypes`; a row without that list gives false.
  expect(SkillConfig.inst.dicList.map((row) => [row.showBattlePrompt, row.isMoveBreak])).toEqual([
    [false, true],
    [true, false],
  ])
})

test('effects: their looks, their owners, and what a map loads', () => {
  fill('effect', [
    { id: 3, bundleName: 'a', preloadMapList: [3, 5], effectOwner: { roleId: 12, itemId: 40 } },
    { id: 1, bundleName: 'b', preloadMapList: [0], effectOwner: { roleId: 12 }, shaderName: 'plain', className: 'Other' },
    { id: 2, startSound: 4, misc: { customizeStartSoundId: 5, customizeEndSoundId: 6 } },
  ])
  const effects = EffectConfig.inst
  // The column `startSound` wins over the start sound in `misc`, 4 over 5; the end sound has only
  // `misc` to come from. Shader and class are the defaults of a row that names neither.
  expect(effects.getTypeData(2)).toMatchObject({ shaderName: '2dOcclusion', className: 'AniDbSkin', customizeStartSoundId: 4, customizeEndSoundId: 6 })
  // An owner without effects gives `undefined`, not an empty list, and the effect without a bundle
  // adds nothing to the list of bundles.
  expect([effects.getListByRoleId(12), effects.getListByItemId(40), effects.getListByItemId(12), effects.getBundleList()]).toEqual([
    [3, 1],
    [3],
    undefined,
    ['a', 'b'],
  ])
  // Effect 1 lists map 0 and is preloaded for 5 and 4 alike, while effect 3 belongs to maps 3 and
  // 5 only.
  expect([5, 4].map((map) => idsOf(effects.getPreloadList(map)))).toEqual([[1, 3], [1]])
  // `toBe` compares identity: callers share one array for each map, so none of them may change it.
  expect(effects.getPreloadList(5)).toBe(effects.getPreloadList(5))
})

const { moveFx, itemFx, sticker, hallwayFx } = CustomizeType

test.each([
  ['the first that has a skeleton', { [moveFx]: 9, [hallwayFx]: 1 }, undefined, '', false, '_hall'],
  ['one of an item', { [itemFx]: { 801: 7, 802: 1 } }, undefined, '', false, '_item'],
  ['never a sticker', { [sticker]: 1 }, undefined, '', false, ''],
  ['the higher priority of the hero', { [moveFx]: 1 }, { [hallwayFx]: 1 }, '', false, '_hall'],
  ['the higher priority of the skin', { [moveFx]: 1 }, undefined, '6', true, '_skin'],
  ['only what is loaded', { [moveFx]: 1, [itemFx]: { 801: 1 } }, undefined, '', true, '_item'],
  ['nothing for a hero alone', undefined, { [moveFx]: 1 }, undefined, false, ''],
])('the variant of an effect: %s', (_, ofPlayer, ofHero, effectSuffix, loaded, suffix) => {
  // The last column is the priority. `_none` has 9 but no skeleton, so the first case falls back
  // to `_hall` with 2. The sticker also has 9 and an existing skeleton, yet is passed over.
  const rows = [
    [moveFx, 1, '_move', 1],
    [moveFx, 9, '_none', 9],
    [itemFx, 1, '_item', 1],
    [hallwayFx, 1, '_hall', 2],
    [sticker, 1, '_move', 9],
    [0, 0, '_skin', 5],
  ] as const
  // Ids follow the position, so `_skin` gets id 6, the one that the skin's `effectSuffix` of `'6'`
  // picks.
  fill(
    'effectSuffix',
    rows.map(([customizeType, customizeId, suffix, priority], i) => ({ id: i + 1, customizeType, customizeId, suffix, priority })),
  )
  // `has` knows four skeletons of `fire`, but `get` yields only the item's. With `loaded` set,
  // `_move` therefore gives way to `_item`, although both have priority 1. The skin's variant wins
  // even though `get` doesn't yield it.
  const bundle = { has: (path: string) => /^fire_(move|item|hall|skin)_ske$/.test(path), get: (path: string) => path === 'fire_item_ske' }
  vi.spyOn(assets, 'getBundle').mockImplementation((name) => (name === 'effect' ? (bundle as unknown as Bundle) : null))
  // `undefined` means no skin at all, `''` a skin without a variant of its own. Without a skin,
  // even a matching choice of the hero has no effect.
  const skin = effectSuffix === undefined ? null : { effectSuffix }
  const ask = (bundleName: string, path: string) => EffectSuffixConfig.inst.getCustomizeSuffix(ofPlayer, ofHero, skin, bundleName, path, loaded)
  expect([ask('effect', 'fire'), ask('effect', 'smoke'), ask('other', 'fire')]).toEqual([suffix, '', ''])
})

test('maps: background sounds, elements and steps', () => {
  fill('map', [{ mapId: 1, sound_scene: [{ id: 7, weight: 2 }, { id: 8 }, { id: 9, weight: 1 }] }])
  // The weight is the number of times an id is repeated: 7 twice, 9 once, and 8, which has no
  // weight, not at all.
  expect(MapConfig.inst.getTypeData(1)?.sceneSoundList).toEqual([7, 7, 9])
  fill('sceneElement', [
    { id: 3, mapId: 12 },
    { id: 2, mapId: 4 },
    { id: 1, mapId: 0 },
  ])
  // The element with `mapId` 0 joins those of map 12, and the result is ordered by id, unlike the
  // rows.
  expect(idsOf(SceneElementConfig.inst.getSceneElementsByMap(12))).toEqual([1, 3])
  // The ids run from 4 down to 1 while `roleShapeType` alternates between 0 and 1. Row 3 reaches
  // map 12 through its 0; row 1 has no list and isn't found.
  fill(
    'areaSound',
    [[12], [0], [3], undefined].map((mapList, i) => ({ id: 4 - i, type: 1, roleShapeType: i % 2, mapList })),
  )
  const steps = AreaSoundConfig.inst
  // Rows 4 and 2 both have type 1 and shape 0; the lower id is returned.
  expect([idsOf(steps.getTypeDataListByMapId(12)), steps.getTypeDataEx(1, 0)?.id, steps.getTypeDataEx(2, 0)]).toEqual([[3, 4], 2, null])
})

test('relations of the elements', () => {
  fill('fiveElem', [
    { id: 1, rescuePercent: { 4: 30, 2: -20 } },
    { id: 2, rescuePercent: {} },
    { id: 3, rescuePercent: { 2: 0 } },
  ])
  const asked = [
    [1, 1],
    [1, 2],
    [2, 1],
    [0, 2],
  ]
  // Element 1 answers 2 for the first relation and 4 for the second. Element 2 has an empty
  // `rescuePercent` and 0 has no row; both answer 0.
  expect(asked.map(([element, relation]) => FiveElemConfig.inst.getRelationById(element, relation))).toEqual([2, 4, 0, 0])
  expect(FiveElemConfig.inst.getNoElem(2)).toEqual([1, 3])
})

test('constants of battles', () => {
  fill('battleMisc', [
    { id: 'chatCd', v_number: 5, v_string: 'a' },
    { id: 'thank2Sound', v_list: { 2: [7, 8] } },
  ])
  const constants = BattleMiscConfig.inst
  // The same row gives 'a' through its getter and 5 through `getValueById`, which prefers the
  // number. Without a row, the getter gives `undefined` but `getValueById` an empty string.
  expect([constants.chatCd, constants.getValueById('chatCd'), constants.getValueById('other'), constants.useStickerCd]).toEqual(['a', 5, '', undefined])
  expect(constants.getReplyLikeSoundList(2)).toEqual([7, 8])
})

test('prompts, phrases and titles of a battle', () => {
  fill('battlePrompt', [{ id: 1, misc: { modeList: [4] } }, { id: 2 }])
  // `modeList` names the modes in which a prompt is hidden, so mode 4 gives false for the first
  // row and mode 2 true.
  expect(BattlePromptConfig.inst.dicList.map((row) => [row.checkShowByMode(4), row.checkShowByMode(2)])).toEqual([
    [false, true],
    [true, true],
  ])
  fill('battleTip', [
    { id: 3, type: 1 },
    { id: 2, type: 2 },
    { id: 1, type: 1 },
  ])
  expect(idsOf(BattleTipConfig.inst.getListByType(1))).toEqual([1, 3])
  fill(
    'battleTitle',
    [3, 1, 1].map((order, i) => ({ id: i + 1, order })),
  )
  const best = (...ids: number[]) => BattleTitleConfig.inst.getMostValuableTitle(ids.map((id) => ({ id })))?.id
  // The lowest `order` wins. Titles 3 and 2 both have 1, so the one named first is taken; 9 has no
  // row and is skipped.
  expect([best(1, 9, 3, 2), best(9), best()]).toEqual([3, undefined, undefined])
  fill('aiBarrage', [{ id: 1, gapRange: [2, 5] }, { id: 2 }])
  // The range from 2 to 5 becomes a start of 2 and a span of 5 − 2 = 3.
  expect(AiBarrageConfig.inst.dicList.map((row) => [row.gapStartTime, row.gapTime])).toEqual([
    [2, 3],
    [0, 0],
  ])
})

test('sounds are loaded for each of their owners', () => {
  fill('music', [
    { id: '1', url: 'town', preLoadData: { itemList: [7, 9], comm: 1 } },
    { id: '1_a', url: 'gym', preLoadData: { role: 7 } },
  ])
  // The list holds the number 1 and `music` has the id '1' as text; `isLobbyBgm` must still get
  // from one to the url 'town'.
  fill('comm', [{ id: 'lobbyMusic', list: [1] }])
  const music = MusicConfig.inst
  // An owner may be given as a list or as a single number. Items and roles are kept apart: 9 finds
  // a sound as an item but none as a role.
  expect([music.getListByItemId(9), music.getCommPreloadList(), music.getListByRoleId(7), music.getListByRoleId(9)].map(idsOf)).toEqual([
    ['1'],
    ['1'],
    ['1_a'],
    undefined,
  ])
  expect([music.hasMusicData('1_a'), music.hasMusicData(2), music.isLobbyBgm('town'), music.isLobbyBgm('gym')]).toEqual([true, false, true, false])
})

test.each([
  [true, [1, 3]],
  [false, [1, 2]],
])('tips while loading, on a phone: %s', (isPhone, ids) => {
  vi.spyOn(Config, 'isPhone', 'get').mockReturnValue(isPhone)
  fill(
    'matchLoadTips',
    [1, 2, 3].map((platType) => ({ _id: platType, type: 3, platType, roleID: 201 })),
  )
  // Tip 1 appears on both kinds of device, 2 only off the phone and 3 only on it.
  expect([201, 202].map((role) => MatchLoadTipsConfig.inst.getTipsByRoleID(3, role).map((row) => row._id))).toEqual([ids, []])
})

test('notches: there is none before the table is loaded, and a model without a row is no error', () => {
  const report = vi.spyOn(tableHooks, 'reportFault')
  const heights = () => ['VOG', 'ANY'].map(commonHooks.notchHeight)
  // Must be asked before the `fill` below, since the state without a table ends there.
  expect(heights()).toEqual([0, 0])
  fill('notch', [{ model: 'VOG', height: 80 }])
  expect([heights(), report.mock.calls]).toEqual([[80, 0], []])
})
