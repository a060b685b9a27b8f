import { nextSeasonStart, seasonStarts, written } from '../calendar'
import { sample } from '../sample'
import roles from './role'

const SPANS = [
  { letter: 'w', word: '周榜', rankingType: 'week' },
  { letter: 'm', word: '月榜', rankingType: 'month' },
  { letter: 't', word: '总榜', rankingType: 'total' },
]
/** The contest for stars ends when the next season begins. */
const NEXT_SEASON = written.tilde(nextSeasonStart())
const SEASONS = `[${seasonStarts.map((date) => `""${date}""`).join()}]`
/** Sorts the lists of single roles behind all others when a player is recommended. */
const ROLE_LISTS = 100
/** The title for the first of a week, and the item that shows it in lists of rewards. */
const LISTED = { title: 5, item: 6005 }

const list = (id: string | number, note2: string, reqDesc: string) => ({
  id: String(id),
  note: note2,
  note2,
  reqDesc,
  sort_recomm: Number(id) || ROLE_LISTS,
  requirement: 1,
  pageNum: 10,
  num: 100,
  clearTime: '00:00:00',
})

/** Paid on Mondays. */
const bonus = {
  clientArg: { showBonusBtn: 1 },
  bonusDate: 1,
  bonusArg: {
    reward: [
      { titleList: [{ id: LISTED.title, day: 7 }], itemList: [{ id: LISTED.item, amount: 1 }], money: 5000 },
      { money: 3000 },
      { money: 1500 },
      { money: 500 },
    ],
    list: [
      [0, 0],
      [1, 2],
      [3, 9],
      [10, 99],
    ],
  },
}

/** The list of a week, a month and all time, with ids that follow each other. `isPaid`: that of a week has rewards. */
const spans = (first: number, name: string, reqDesc: string, isPaid = false) =>
  SPANS.map(({ word, rankingType }, i) => ({ ...list(first + i, name + word, reqDesc), rankingType, ...(isPaid && i === 0 ? bonus : {}) }))

const WINS = '获胜%场可上榜'

export default sample('ranking', [
  { ...list(1, '五行者段位榜', ''), date: SEASONS },
  { ...list(2, '审判者段位榜', ''), date: SEASONS },
  ...spans(3, '救援', '救援%次可上榜', true),
  ...spans(6, '淘汰', '淘汰%人可上榜', true),
  ...spans(9, '豪气', '壕气值达到%可上榜'),
  ...spans(12, '魅力', '魅力值达到%可上榜'),
  list(15, '通行证榜', '达到%级可上榜'),
  { ...list(16, '五行者冲星榜', ''), date: NEXT_SEASON },
  { ...list(17, '审判者冲星榜', ''), date: NEXT_SEASON },
  ...spans(18, '段位赛五行者胜场', `段位赛${WINS}`),
  ...spans(21, '段位赛审判者胜场', `段位赛${WINS}`),
  ...spans(24, '自由赛五行者胜场', `自由赛${WINS}`),
  ...spans(27, '自由赛审判者胜场', `自由赛${WINS}`),
  ...roles.rows
    .filter(({ isShow }) => isShow)
    .flatMap(({ id, name }) => SPANS.map(({ letter, word, rankingType }) => ({ ...list(`role${id}${letter}`, `${name}${word}`, WINS), rankingType }))),
])
