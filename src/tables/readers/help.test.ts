/*
 * Checks what several table readers make of rows that a test writes itself: which rows they pick,
 * in which order, and what they give when nothing fits. A test first puts rows in with `fill`,
 * then sets the player's record, a hook or the channel where the reader depends on one, and then
 * asks the reader's `inst`. The replaced `tableHooks.strategyDot` and `ChannelFun.getPid` aren't
 * put back, so they stay in place for whatever runs after them here.
 */
import { expect, test, vi } from 'vitest'
import { ChannelFun } from '#common/ChannelFun'
import { ATGuideConfig } from '#tables/readers/ATGuideConfig'
import { ATTaskConfig } from '#tables/readers/ATTaskConfig'
import { ComplainConfig } from '#tables/readers/ComplainConfig'
import { GhostGuideConfig } from '#tables/readers/GhostGuideConfig'
import { GmTipsConfig } from '#tables/readers/GmTipsConfig'
import { GuideClientBattleConfig } from '#tables/readers/GuideClientBattleConfig'
import { leaveMessageChatConfig } from '#tables/readers/leaveMessageChatConfig'
import { QQGroupConfig } from '#tables/readers/QQGroupConfig'
import { QuestionNaireConfig } from '#tables/readers/QuestionNaireConfig'
import { TownWikiConfig } from '#tables/readers/TownWikiConfig'
import { TrainingCampTaskConfig } from '#tables/readers/TrainingCampTaskConfig'
import { WinChatConfig } from '#tables/readers/WinChatConfig'
import { tableHooks } from '#tables/tableHooks'
import { fill, idsOf, signIn, signInWithModeData } from '#tables/testing'

vi.spyOn(console, 'error').mockImplementation(() => {})

test('a tutorial goes on from any step, and never takes its settings for one', () => {
  fill(
    'guideGhost',
    [0, 1, 5, 3].map((id) => ({ id })),
  )
  // Steps come back in ascending order though they were filled as 1, 5, 3, and a start that has no
  // row, such as 4, goes on with the next step. Row 0 is left out even when the start is 0.
  expect([0, 4, 6].map((from) => idsOf(GhostGuideConfig.inst.getDataList(from)))).toEqual([[1, 3, 5], [5], []])
})

test('the two tutorial battles have answers of their own', () => {
  fill('guideClientBattle', [
    { id: 'move_1', arg: 'human' },
    { id: 'move_1', guideType: 2, arg: 'ghost' },
  ])
  const answers = GuideClientBattleConfig.inst
  // Both rows share the id `move_1`, so the id alone can't tell them apart: without a second
  // argument the row that has no `guideType` is found, and 2 finds the other.
  const found = [answers.getTypeDataEx('move_1'), answers.getTypeDataEx('move_1', 2), answers.getTypeData('move_1'), answers.getTypeDataEx('move_2')]
  expect(found.map((row) => row?.arg)).toEqual(['human', 'ghost', 'human', undefined])
})

test('trials: steps that can be used up, and the state of a task', () => {
  fill('ATGuide', [{ id: 1 }, ...[12, 10, 11].map((id) => ({ id, atTaskId: 3 })), { id: 20, atTaskId: 4 }])
  // Taking a step off the returned list must not take it from the reader: the next call still gets
  // all three steps of task 3.
  ATGuideConfig.inst.getGuideListByScenario(3).shift()
  expect([3, 0].map((task) => idsOf(ATGuideConfig.inst.getGuideListByScenario(task)))).toEqual([[10, 11, 12], []])
  signIn({ advancedTest: { finishTask: [5, 6], waitAward: [6, 7] } })
  // Task 6 is in both lists and gets 1, so a waiting award outranks the finished state. Task 7
  // waits without being finished and stays at 0.
  expect([5, 6, 7].map((task) => ATTaskConfig.inst.getState(task))).toEqual([2, 1, 0])
})

test('strategy tips: unlocked, claimable and unseen ones', () => {
  const conditions = [{}, { winCnt: 10, unknown: 5 }, { winCnt: 10 }, { winCnt: 11 }]
  const tips = conditions.map((condition, i) => ({ id: `${i + 1}`, type: 2, index: i + 1, bonus: { condition } }))
  fill('townWiki', [{ id: 'config', bonus: { money: 1 } }, ...tips, { id: '5', type: 2, index: 5 }])
  signInWithModeData({ winCnt: 10 }, { townWiki: { flag: 0b100 } })
  tableHooks.strategyDot = () => 0b001
  const wiki = TownWikiConfig.inst
  const lists = [wiki.getStrategyUnlockList(), wiki.getStrategyCanGetList(), wiki.getStrategyUnlockList().filter((row) => wiki.checkRedDot(row))]
  // With `index` 3, tip 3 is bit 0b100 of the flag, so it is unlocked but no longer claimable. Tip
  // 1 is bit 0b001 of the hook's value and shows no dot. That leaves tip 2, which its unknown
  // condition doesn't lock. Tip 4 asks for a `winCnt` of 11, and 5 has no bonus.
  expect(lists.map(idsOf)).toEqual([['1', '2', '3'], ['1', '2'], ['2']])
})

test('texts with values in them', () => {
  fill('winChat', [{ id: 1, content: '<数量>，<数量+1>，<数量>' }])
  expect(WinChatConfig.inst.getCongratulation(4)).toBe('4，5，4')
  fill('leaveMessageChat', [])
  expect(leaveMessageChatConfig.inst.getRand()).toBe('')
  fill('trainingCampTask', [{ id: 1, desc: '%result/%result/%other', condition: { result: 3 } }])
  // Only the first `%result` is filled in, and a placeholder without a value in `condition` stays
  // as it is. In the chat text above, both `<数量>` are replaced.
  expect(TrainingCampTaskConfig.inst.getTypeData(1)?.filledDesc).toBe('3/%result/%other')
})

test('reasons and questions by their kind', () => {
  fill('tipOff', [{ id: 3, type: 2 }, { id: 2, type: 1 }, { id: 1 }])
  // Reason 1 has no type and is listed along with the one of type 2.
  expect(ComplainConfig.inst.getReasonList(2)).toEqual([3, 1])
  fill('gmTips', [
    { id: 1, type: 1, content: 'a' },
    { id: 1, type: 2, content: 'b' },
  ])
  expect(GmTipsConfig.inst.getListReasonByType(2)).toEqual(['b'])
  fill('questionNaire', [
    { id: 'config_1', questionType: 1, args: { bonus: { money: 5 } } },
    { id: '1', questionType: 1 },
  ])
  const surveys = QuestionNaireConfig.inst
  // `config_1` carries the bonus of survey 1 and is still listed among its rows. A survey without
  // rows gives an empty list and no bonus.
  expect([1, 2].map((survey) => [idsOf(surveys.getQuesNaireList(survey)), surveys.getQuesBonus(survey)])).toEqual([
    [['config_1', '1'], { money: 5 }],
    [[], undefined],
  ])
})

test.each([
  ['7', ['own', 'own help']],
  ['8', ['all', 'all help']],
])('numbers to contact on channel %s', (channel, numbers) => {
  ChannelFun.getPid = () => channel
  fill('qd', [
    { __id: '-1', qq: 'all', qq1: 'all help' },
    { __id: '7', qq: 'own', qq1: 'own help' },
  ])
  // Channel 7 has a row of its own; 8 has none and falls back to the row `-1`.
  expect([QQGroupConfig.inst.qqGroup, QQGroupConfig.inst.qqService]).toEqual(numbers)
})
