import { endOf, seasonStarts, written } from '../calendar'
import { sample } from '../sample'
import roles from './role'

const SPANS = [
  { letter: 'w', word: '周榜', rankingType: 'week' },
  { letter: 'm', word: '月榜', rankingType: 'month' },
  { letter: 't', word: '总榜', rankingType: 'total' },
]
const SEASONS = `[${seasonStarts.map((date) => `""${date}""`).join()}]`
/** Sorts the lists of single roles behind all others when a player is recommended. */
const ROLE_LISTS = 100
const SCOUT = { title: 1, item: 6001 }
const WATCH = { title: 2, item: 6002 }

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

const bonus = ({ title, item }: typeof SCOUT) => ({
  clientArg: { showBonusBtn: 1 },
  bonusDate: 1,
  bonusTime: '05:00:00',
  bonusArg: {
    reward: [{ titleList: [{ id: title }], itemList: [{ id: item, amount: 1 }], money: 5000 }, { money: 3000 }, { money: 1500 }, { money: 500 }],
    list: [
      [0, 0],
      [1, 2],
      [3, 9],
      [10, 99],
    ],
  },
})

/** The list of a week, a month and all time, with ids that follow each other. `prize`: rewards of the week's list. */
const spans = (first: number, name: string, reqDesc: string, prize?: typeof SCOUT) =>
  SPANS.map(({ word, rankingType }, i) => ({ ...list(first + i, name + word, reqDesc), rankingType, ...(prize && i === 0 ? bonus(prize) : {}) }))

const WINS = '获胜%场可上榜'

export default sample('ranking', [
  { ...list(1, '五行者段位榜', ''), date: SEASONS },
  { ...list(2, '审判者段位榜', ''), date: SEASONS },
  ...spans(3, '救援', '救援%次可上榜', SCOUT),
  ...spans(6, '淘汰', '淘汰%人可上榜', WATCH),
  ...spans(9, '豪气', '豪气值达到%可上榜'),
  ...spans(12, '魅力', '魅力值达到%可上榜'),
  list(15, '通行证榜', '达到%级可上榜'),
  { ...list(16, '五行者冲星榜', ''), date: written.tilde(endOf()) },
  { ...list(17, '审判者冲星榜', ''), date: written.tilde(endOf()) },
  ...spans(18, '段位赛五行者胜场', WINS),
  ...spans(21, '段位赛审判者胜场', WINS),
  ...spans(24, '自由赛五行者胜场', WINS),
  ...spans(27, '自由赛审判者胜场', WINS),
  ...roles.rows.filter(({ isShow }) => isShow).flatMap(({ id, name }) => SPANS.map(({ letter, word }) => list(`role${id}${letter}`, `${name}${word}`, WINS))),
])
