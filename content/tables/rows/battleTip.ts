/*
 * Lists the quick chat phrases for each situation of a player and flattens them into rows. A group
 * joins a type, a channel and its phrases, and the type and the place in the group make the row's
 * id. Several groups share the same lists.
 */
import { BattleChatChannel, QuickBarrageType as Quick } from '#common/define/Enums'
import { sample } from '../sample'

/** A phrase, or one with the title of its answer button and the answer. */
type Phrase = string | [content: string, replyOper: string, replyContent: string]

const { Camp, Entire } = BattleChatChannel

const gather: Phrase = ['大家来我这里集合', '收到', '收到，马上到']
/**
 * Only the first phrase for downed players has an answer button; the others are plain strings.
 */
const rescue: Phrase = ['我倒地了，快来救我', '我来救', '坚持住，我来救你']
const greeting: Phrase = ['大家好，多多关照', '你好', '你好呀']
const standing: Phrase[] = [
  ['我找到钥匙了', '真棒', '干得漂亮'],
  '审判者在我附近，小心',
  '我来引开它',
  gather,
  ['玄关快开好了，帮我守一下', '收到', '收到，我来守着'],
]
const downed: Phrase[] = [rescue, '别过来，有埋伏', '别管我，先做正事']
const out: Phrase[] = ['靠你们了，加油', '抱歉，我先走一步']
/**
 * Town, battleground and hunting humans all use this list, so an edit here changes three groups.
 */
const toAll: Phrase[] = [greeting, '来抓我呀', '手下留情', '打得不错']
const toAllDowned: Phrase[] = ['放我一马吧', '我还会站起来的']
const toAllOut: Phrase[] = ['甘拜下风', '下一局再见']
const threats: Phrase[] = ['我看见你的灯了', '藏好了吗？我来了', '别跑，聊聊嘛', '打得不错']

/**
 * The order of phrases within a group sets their ids, while the order of the groups does not.
 */
const groups: [Quick, BattleChatChannel, Phrase[]][] = [
  [Quick.CAMP_HUMAN, Camp, standing],
  [Quick.CAMP_HUMAN_FALLDOWN, Camp, downed],
  [Quick.CAMP_HUMAN_DEAD, Camp, out],
  [Quick.CAMP_GHOST_TRANSFORM, Camp, [gather, '这边很安全', '我找到钥匙了']],
  [Quick.ENTIRE_HUMAN, Entire, toAll],
  [Quick.ENTIRE_HUMAN_FALLDOWN, Entire, toAllDowned],
  [Quick.ENTIRE_HUMAN_DEAD, Entire, toAllOut],
  [Quick.ENTIRE_GHOST, Entire, threats],
  [Quick.BATTLEGROUND_CAMP, Camp, [gather, '发现对手了', '毒雾来了，快走', '我这里有道具']],
  [Quick.BATTLEGROUND_CAMP_FALLDOWN, Camp, downed],
  [Quick.BATTLEGROUND_CAMP_DEAD, Camp, out],
  [Quick.BATTLEGROUND_ENTIRE, Entire, toAll],
  [Quick.BATTLEGROUND_ENTIRE_FALLDOWN, Entire, toAllDowned],
  [Quick.BATTLEGROUND_ENTIRE_DEAD, Entire, toAllOut],
  [Quick.HUNTING_CAMP_HUMAN, Camp, ['我藏好了', '审判者过来了，别动', '分开藏，别扎堆']],
  [Quick.HUNTING_CAMP_GHOST, Camp, [gather, '这边搜过了', '这里有点可疑']],
  [Quick.HUNTING_ENTIRE_HUMAN, Entire, toAll],
  [Quick.HUNTING_ENTIRE_GHOST, Entire, threats],
]

export default sample(
  'battleTip',
  groups.flatMap(([type, channel, phrases]) =>
    phrases.map((phrase, i) => {
      // A plain string is wrapped into a list of one, which leaves both answer fields undefined.
      const [content, replyOper, replyContent] = typeof phrase === 'string' ? [phrase] : phrase
      // The third phrase of type 2 would get 203. Ids stay unique as long as no type appears twice
      // and no group has more than 99 phrases.
      return { id: 100 * type + i + 1, type, channel, content, replyOper, replyContent }
    }),
  ),
)
