import { PUNISHED_FOR_EVER } from '#models/isPunished'
import type { Reply } from '#net/reply'
import { refuse } from '#server/answers'
import { updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

const MAX_LINE_LENGTH = 200
/** Neither a blank nor one of the characters that only join others. */
const VISIBLE = /[^\s\p{Cf}\p{Mn}]/u
const BAD_WORDS = /外挂|代练|加微信/g

/** The `result` of a refusal, by which an input marks the words; undefined for a clean text. */
export function badWordsIn(text: string, badWords = BAD_WORDS): Reply['result'] {
  const maskWords = [...text.matchAll(badWords)].map(({ 0: word, index }) => ({ pos: [index, index + word.length - 1] }))
  return maskWords.length > 0 ? [{ maskWords }] : undefined
}

/** `gagEndTime` in s, or `PUNISHED_FOR_EVER`; 0 lifts the gag. */
export function gag(player: Player, gagEndTime: number, gagReason: string, game: Game): void {
  updateUser(player, { gagEndTime, gagReason }, game)
  game.push(player, 'msgGag', { gagEndTime, gagReason })
}

export function isGagged({ userInfo: { gagEndTime } }: Player, game: Game): boolean {
  return gagEndTime === PUNISHED_FOR_EVER || gagEndTime > game.seconds
}

/** Why the player may not say this, in whichever channel. */
export function objectionTo(player: Player, content: string | undefined, game: Game): Reply | undefined {
  if (isGagged(player, game)) return refuse('你已被禁言')
  if (!content || !VISIBLE.test(content)) return refuse('发言内容不能为空')
  if (content.length > MAX_LINE_LENGTH) return refuse('发言内容过长')
  const result = badWordsIn(content)
  return result && { ...refuse('发言含有敏感词'), result }
}
