/*
 * Checks how the readers for battles, modes, ranks and seasons turn raw columns into decisions:
 * whether an entry is open, which row applies, how stars are counted. Rows come from `fill`, the
 * player's stars from `signInWithModeData` and the time from `setClock`, and these are set before
 * the reader is asked. Many cases sit right on a boundary, so that a limit which becomes inclusive
 * or exclusive by accident shows up.
 */
import { expect, test } from 'vitest'
import { RoleType } from '#common/define/Enums'
import { ConveneGradeConfig } from '#tables/readers/ConveneGradeConfig'
import { EvaluateConfig } from '#tables/readers/EvaluateConfig'
import { InstanceConfig } from '#tables/readers/InstanceConfig'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'
import { Star1Config } from '#tables/readers/Star1Config'
import { Star2Config } from '#tables/readers/Star2Config'
import { StarSeasonConfig } from '#tables/readers/StarSeasonConfig'
import { changesBy, fill, idsOf, setClock, signInWithModeData } from '#tables/testing'

// The raw flags don't share one sense: 1 turns `showSettlement` off, while 0 turns `virtualPomelo`
// on.
test.each([
  [
    { showSettlement: 1, showRemainUI: 1, virtualPomelo: 0 },
    { showSettlement: false, showRemainTimeUI: false, virtualPomelo: true },
  ],
  [{ showStarChange: 2, showAudienceOnHurt: 2, showEvaluate: 2, chatMode: 0 }, { showStarChange: false }],
  [
    { showAudienceOnHurt: 1, showEvaluate: 0, canRescure: 0, beginType: 3 },
    { showAudienceOnHurt: true, showEvaluate: false, canRescure: false, beginAniType: 3 },
  ],
])('switches of a battle: %j', (misc, changes) => {
  // The comparison is exact, so `showAudienceOnHurt`, `showEvaluate` and `chatMode` in the second
  // case must have no effect on any getter.
  expect(changesBy('instance', InstanceConfig.inst, misc)).toEqual(changes)
})

test('a battle takes the last row of its mode and type', () => {
  fill('instance', [{ id: 1, mode: 2, type: 3 }, { id: 2, mode: 2, type: 3 }, { id: 0, mode: 2, type: 4 }, { id: 3 }])
  const pairs = [
    [2, 3],
    ['2', '3'],
    [2, 4],
    [undefined, undefined],
  ]
  // Text and numbers find the same row, and of the two rows for 2 and 3 the later one wins. The
  // row with id 0 isn't found, nor is row 3, which has neither mode nor type, when both are asked
  // for as undefined.
  expect(pairs.map(([mode, type]) => InstanceConfig.inst.getTypeDataEx(mode, type)?.id)).toEqual([2, 2, undefined, undefined])
})

test('seats of a mode', () => {
  fill('mode', [{ id: 1, humanNum: 5, ghostNum: 1, misc: { roomMaxNum: 12, commentatorMaxNum: 0 } }])
  // The seats add up to the room: 12 less 5 humans, 1 ghost and 1 commentator leaves 5 for the
  // audience. A `commentatorMaxNum` of 0 comes out as 1.
  expect(ModeConfig.inst.getTypeData(1)).toMatchObject({ commentatorMaxNum: 1, audienceMaxNum: 5, teamsNum: 1 })
})

// Without `conditionMode` the limits don't count, so 99 stars lock nothing. With mode 2 at least
// one limit has to be met: no limits at all means closed, 9 stars meet a limit of 9, and a met
// `limitStar` is enough even though `limitHumanStar` fails.
test.each([
  [undefined, true],
  [{ limitStar: 99 }, true],
  [{ conditionMode: 2 }, false],
  [{ conditionMode: 2, limitHumanStar: 9 }, true],
  [{ conditionMode: 2, limitHumanStar: 10 }, false],
  [{ conditionMode: 2, limitHumanStar: 10, limitStar: 12 }, true],
  [{ conditionMode: 2, limitGhostStar: 13 }, false],
])('9 and 12 stars against the condition %j', (openCondition, isOpen) => {
  signInWithModeData({ humanStar: 9, ghostStar: 12 })
  fill('mode', [{ id: 1, openCondition }])
  expect(ModeConfig.inst.getTypeData(1)?.checkModeIsOpenByDan()).toBe(isOpen)
})

// Under `openMode1` the value 1 holds only while the stars are below `maxStar`: 9 stars give 0 at
// a maximum of 9 and 1 at a maximum of 10. A value of 2 passes whatever the stars, no condition at
// all gives 0, and another rule ignores `maxStar`.
test.each([
  ['openMode1', undefined, 0],
  ['openMode1', { openValue: 2, maxStar: 1 }, 2],
  ['openMode1', { openValue: 1, maxStar: 9 }, 0],
  ['openMode1', { openValue: 1, maxStar: 10 }, 1],
  ['openMode1', { maxStar: 10 }, 1],
  ['other', { openValue: 1, maxStar: 9 }, 1],
])('an entry with the rule %s and %j, for 9 stars', (openRule, condition, openValue) => {
  signInWithModeData({ humanStar: 9 })
  fill('selectMode', [{ id: 1, openRule, condition }])
  expect(SelectModeConfig.inst.getTypeData(1)?.openValue).toBe(openValue)
})

// 2024-01-05 and 2024-02-16 are Fridays. Hours include their start and exclude their end, and so
// do the festival's dates: the 17th is already outside. On the 16th the Friday evening still
// counts, so the festival's hours are added to the weekly ones and don't replace them.
test.each([
  ['2024~1~5~19~59~59', false],
  ['2024~1~5~20~0', true],
  ['2024~1~5~21~59~59', true],
  ['2024~1~5~22~0', false],
  ['2024~1~4~21~0', false],
  ['2024~2~12~9~0', true],
  ['2024~2~12~21~0', false],
  ['2024~2~16~21~0', true],
  ['2024~2~17~9~0', false],
])('open on Friday evenings, and in the mornings of a festival: %s', (now, isOpen) => {
  const festival = { festivalList: [['2024~2~10', '2024~2~17']], festivalTimeList: [['8:00', '12:00']] }
  fill('selectMode', [{ id: 1, dayOpenTime: { weekList: [5], timeList: [['20:00', '22:00']], ...festival } }])
  setClock(now)
  expect(SelectModeConfig.inst.getTypeData(1)?.checkOpenTime()).toBe(isOpen)
})

test('playable entries are listed first, by their tags', () => {
  fill('selectMode', [
    { id: 1, orderId: 1, condition: { openValue: 2 } },
    { id: 2, orderId: 1, condition: { openValue: 1 }, tag: 1 },
    { id: 3, orderId: 1, dayOpenTime: { weekList: {} }, tag: 1 },
    { id: 4, orderId: 2 },
    { id: 5, orderId: 1 },
    { id: 6, orderId: 3, tag: 2 },
    { id: 7, orderId: 4, tag: 1 },
  ])
  // Among the playable entries tag 1 comes before tag 2 and both before no tag, whatever the
  // `orderId`, which then puts 5 before 4. The rest follow: 3 has no weekday to open on, 2 has the
  // open value 1 and 1 has the value 2.
  expect(idsOf(SelectModeConfig.inst.getModeList())).toEqual([7, 6, 5, 4, 3, 2, 1])
})

test('the two ladders count their stars differently', () => {
  const bands = [
    { id: 1, rang: [0, 2] },
    { id: 2, rang: [3, 5] },
  ]
  fill('star_1', bands)
  fill('star_2', bands)
  // Three stars are the first of the band from 3 to 5: `star_1` counts that as 3 - 3 + 1 = 1,
  // `star_2` as 3 - 3 = 0. The band's size is 5 - 3 + 1 = 3 on both, and 6 stars, beyond the last
  // band, give 0.
  expect([Star1Config.inst, Star2Config.inst].map((ladder) => [ladder.getCurDanStar(3), ladder.getCurDanMaxStar(3), ladder.getCurDanStar(6)])).toEqual([
    [1, 3, 0],
    [0, 3, 0],
  ])
  expect(Star1Config.inst.getInfoByStar(undefined)).toMatchObject({ totalStar: 0, curDanStar: 1, typeData: { id: 1 } })
})

test('a season of ranks ends as the next one begins', () => {
  fill('starSeason', [
    { id: 1, startTime: '2024~1~1', endTime: '2024~4~1' },
    { id: 2, startTime: '2024~4~1', endTime: '2024~7~1' },
  ])
  const seasonAt = (date: string) => {
    setClock(date)
    return StarSeasonConfig.inst.curSeason?.id
  }
  // April 1 is the end of season 1 and the start of season 2, and belongs to the second. After the
  // last end there is no current season.
  expect(['2024~3~31~23~59~59', '2024~4~1', '2024~7~1'].map(seasonAt)).toEqual([1, 2, undefined])
  expect(StarSeasonConfig.inst.getTypeData(1)?.nextSeason?.prevSeason?.id).toBe(1)
})

test('what counts in an evaluation', () => {
  const human = { modes: [2], camp: RoleType.HUMAN }
  fill('evaluate', [
    { id: 1, ...human },
    { id: 2, ...human, roleId: 101 },
    { id: 3, ...human, type: 1, noShow: 1 },
    { id: 4, ...human, camp: RoleType.GHOST, type: 1 },
    { id: 5, ...human, modes: [1] },
  ])
  const items = EvaluateConfig.inst
  // Without a role, row 2 is kept although it is for role 101; the next call asks for role 102 and
  // loses it. The `true` there adds row 4, of the other camp and type 1, but not row 3, which has
  // `noShow`. The skill list does include row 3.
  expect(idsOf(items.getDataListByCamp(2, RoleType.HUMAN))).toEqual([1, 2])
  expect(idsOf(items.getDataListByCamp(2, RoleType.HUMAN, 102, true))).toEqual([1, 4])
  expect(idsOf(items.getSkillScoreDataList(2, RoleType.HUMAN, 101))).toEqual([3])
  // The second number of each entry is the score: 30 + 5 = 35. The 9 in third place isn't added.
  expect(items.getTotalScore({ 1: [2, 30], 3: [1, 5, 9] })).toBe(35)
})

test('grades to call teammates from', () => {
  fill('conveneGrade', [
    { id: 1, modeID: 2, maxID: 3 },
    { id: 1, modeID: 1, maxID: 4 },
    { id: 2, modeID: 2, maxID: 6 },
  ])
  const asked = [
    [1, 2],
    [7, 2],
    [1, 5],
  ]
  // An id that its mode doesn't have, such as 7, gets that mode's last grade, and a mode without
  // grades, such as 5, uses those of mode 1.
  expect(asked.map(([id, mode]) => ConveneGradeConfig.inst.getGradeTypeData(id, mode)?.maxID)).toEqual([3, 6, 4])
})
