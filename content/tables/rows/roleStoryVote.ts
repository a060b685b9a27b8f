/*
 * Polls on story chapters, found by `roleId` and `storyId`; `optionNum` equals the number of
 * options filled in.
 */
import { sample } from '../sample'

export default sample(
  'roleStoryVote',
  [
    { roleId: 101, storyId: 1, topic: '桥头借火', voteQues: '金铃该怎么做？', optionNum: 3, option1: '借给它火', option2: '头也不回地跑', option3: '问它是谁' },
    { roleId: 105, storyId: 1, topic: '走在最后', voteQues: '阿岳为什么总走在最后？', optionNum: 2, option1: '为了护着大家', option2: '石头太重了' },
  ],
  { role: (row) => [row.roleId] },
)
