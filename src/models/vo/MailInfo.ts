export enum MailState {
  unread = 1,
  read,
  /** Its reward is taken. */
  taken,
}

/** A mail as the server sends it. Times are in seconds. */
export interface MailRecord {
  rid: string
  state: MailState
  title: string
  content: string
  sendTime: number
  overTime: number
  /** 1: it never expires. */
  isForever?: number
  /** By kind of reward. */
  bonusInfo?: Record<string, unknown> | null
  /** `questionNaire`: the survey that it leads to. */
  misc?: { questionNaire?: number | string }
}

export interface MailInfo extends MailRecord {
  sendTimeStr: string
  overTimeStr: string
  hasBonus: boolean
  /** The sensitive words of the mail are covered already. */
  hasReplacedTitleSW?: boolean
  hasReplacedContentSW?: boolean
}
