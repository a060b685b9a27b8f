/*
 * Gathers battle settings under their names and turns each name into a row id. Numbers go to
 * `v_number` and the rest to `v_list`, so a row fills just one of the two.
 */
import { sample } from '../sample'
import { humanLines } from './music'

/** ms */
const times = {
  likeShowTime: 5000,
  replyLikeShowTime: 5000,
  chatCd: 2000,
  useStickerCd: 3000,
  useSprayPaintCd: 10_000,
  surrenderContinueTime: 20_000,
  delayThreshold: 100,
  delayDistance: 30_000,
}

/** By sex; the sounds are in the order of the phrases. */
const voices = { 1: humanLines, 2: humanLines }

/**
 * All three sound entries share one object, so a change to `voices` reaches each of them.
 */
const lists = {
  likeContent: ['干得漂亮！', '就靠你了！'],
  thankContent: ['多谢搭救！', '灯又亮了！'],
  thank2Content: ['不客气！', '一起加油！'],
  likeSound: voices,
  thankSound: voices,
  thank2Sound: voices,
}

export default sample('battleMisc', [
  ...Object.entries(times).map(([id, v_number]) => ({ id, v_number })),
  ...Object.entries(lists).map(([id, v_list]) => ({ id, v_list })),
])
