/*
 * Flattens the questions of both camps into rows that read like a talk: first what the player
 * asks, then each answer in its own row. The rows of one question share its title and camp.
 */
import { sample } from '../sample'

const [HUMAN, GHOST] = [1, 2]

/** The title in the tree, what the player asks, and the answers; an answer may have a picture of the package. */
type Question = [title: string, asked: string, ...answers: (string | [text: string, img: string])[]]

const questions: Record<number, Question[]> = {
  [HUMAN]: [
    ['怎样才算获胜', '五行者要怎样才能赢？', '全队合力开满三座玄关就赢了。<br>就算你已经被淘汰，也算你一份。', '一座玄关要开启三次，每次用掉一把同色的钥匙。'],
    ['钥匙在哪里', '我找不到钥匙怎么办？', '钥匙藏在钥匙箱里，前四分钟里还会出现新的。', '拖得久了还会出现万能匙，不必走近就能开启同色的玄关。'],
    [
      '倒地了怎么办',
      '我被打倒了，是不是就输了？',
      '别急，同伴可以把你救起来，每人最多两次。<br>第三次倒地会直接淘汰。',
      ['审判者按这个顺序处决，轮到你的五行时最危险：', 'order'],
    ],
    ['我是什么五行', '为什么看不到自己的五行？', '五行起初是秘密，被击倒时才会暴露。', '救人特别快或特别慢，开玄关特别快，都是线索。'],
    ['逃生门是什么', '只剩我一个人了，逃生门是什么？', '只剩最后一位五行者时，镇上会打开一道逃生门。', '谁从那里逃出去，谁就赢了，但只算他一个人赢。'],
    ['怎样甩掉审判者', '审判者追着我不放！', '按住奔跑键拉开距离，不过体力有限。', '关上门、钻过篱笆、躲进草丛，都能争取时间。'],
  ],
  [GHOST]: [
    ['审判者怎样获胜', '审判者要怎样才能赢？', '让五行者全部倒地或淘汰就赢了。<br>撑过八分钟，也算你赢。'],
    [
      '为什么不能处决',
      '他已经倒地了，为什么不能处决？',
      ['处决要按顺序来，前面的人还在，就轮不到他：', 'order'],
      '开场一分钟内，谁也不能处决。<br>同一个人第三次倒地，不论顺序都会淘汰。',
    ],
    ['怎样找到五行者', '镇子这么大，他们都躲在哪儿？', '看地上的足迹，那是他们刚刚走过的路。', '有人开启玄关时，箭头会指给你看。'],
    ['要不要守着倒地的人', '我该守在倒地的人旁边吗？', '守得太久，别处的玄关就开满了。', '记住他倒在哪里，先去玄关转一圈再回来。'],
  ],
}

/**
 * `said` starts with the player's own words, so its first line gets `qa` 1 and the answers get 2.
 * The first question has two answers and thus gives three rows. Keys of an object are strings,
 * hence `Number(type)`.
 */
const lines = Object.entries(questions).flatMap(([type, list]) =>
  list.flatMap(([question, ...said]) =>
    said.map((line, i) => {
      // Brings both forms of a line to one: a plain string stays a list of one, and a pair of text
      // and picture loses its outer list. Without a picture `img` is undefined.
      const [text, img] = [line].flat()
      return { type: Number(type), question, qa: i === 0 ? 1 : 2, text, img }
    }),
  ),
)

/**
 * Ids run on through both camps, so a line added for the humans shifts all the ghosts' ids.
 */
export default sample(
  'faq',
  lines.map((line, i) => ({ id: i + 1, ...line })),
)
