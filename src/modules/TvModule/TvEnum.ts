import type { TvChannel, TvOper } from '#session/handlers/AudienceTvHandler'

export const audienceTV = {
  oper1: 'getNewUserList',
  oper2: 'refresh',
  oper3: 'changeBatch',
  channel1: 'hamburger',
  channel2: 'follow',
  channel3: 'human',
  channel4: 'ghost',
  channel5: 'video',
} as const satisfies Record<string, TvOper | TvChannel | 'video'>

/** Pages of the tab controller. */
export enum TvType {
  typeWin = 1,
  typeFocus,
  typeHuman,
  typeGhost,
  typeVideo,
}

/** The `type` in `TvParams` that opens the video player. */
export const PLAY_VIDEO = 2

export function streakText(streak: number): string {
  return streak > 999 ? '999+' : String(streak)
}

/** Said at a second tap within a second. */
export const TOO_FAST = '点击太快啦，缓一缓再试哦'
