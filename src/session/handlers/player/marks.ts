/** Marks for what the player has seen, and rewards for it. */
import { askPlayer } from '#session/handlers/player/ask'
import type { Callback, CodeCallback } from '#session/handlers/replies'
import { passCode, withMessage } from '#session/handlers/replies'

/** `type`: 1 fans, 2 follows, 3 likes. */
export function resetNewLabel(callback?: Callback, type?: number): void {
  askPlayer('resetNewLabel', type ? { type } : null, withMessage(callback))
}

export function finishResetDanAnimation(): void {
  askPlayer('finishResetDanAnimation', null, withMessage())
}

/** Marks the announcement as read. */
export function readVersion(): void {
  askPlayer('readVersion', null, withMessage())
}

/** The server counts from 1. */
function setFlag(operation: string, index: number, value: number, callback?: Callback): void {
  askPlayer(operation, { index: index + 1, value }, withMessage(callback))
}

/** A flag of `FrontIndexDefine`, for good. */
export function setFrontIndex(index: number, value: number, callback?: Callback): void {
  setFlag('setFrontIndex', index, value, callback)
}

/** A flag of `FrontIndexDefine`, for today. */
export function setFrontDayIndex(index: number, value: number, callback?: Callback): void {
  setFlag('setFrontDayIndex', index, value, callback)
}

export function setRedIndex(index: number, value: number, callback?: Callback): void {
  setFlag('setRedIndex', index, value, callback)
}

export function mobileBindingReward(callback?: CodeCallback): void {
  askPlayer('mobileBindingReward', null, passCode(callback))
}

export function rewardGuideHandle(id: number, callback?: CodeCallback): void {
  askPlayer('rewardGuideHandle', { oper: 'getBonus', args: { id } }, passCode(callback))
}

export function townWikiHandle(oper: 'setIndex' | 'getBonus' | 'getBonusFlag', args: { id?: number | string }, callback?: CodeCallback): void {
  askPlayer('townWikiHandle', { oper, args }, passCode(callback))
}
