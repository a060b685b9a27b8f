import { GlobalValue } from '#common/GlobalValue'
import { ObjUtil } from '#common/ObjUtil'
import type { NobleInfo } from '#models/vo/NobleInfo'
import { BaseHandler } from '#net/BaseHandler'
import type { Reply } from '#net/reply'
import { isAccepted } from '#net/reply'
import { codeShowingRefusal } from '#session/handlers/replies'
import { RankingConfig } from '#tables/readers/RankingConfig'

export interface RankEntry {
  userID: string
  uid: string
  userName: string
  sex: number
  avatar: string
  headFrameID: number
  noble?: NobleInfo
  /** The channel and the kind of account. */
  pid?: string | number
  loginType?: string | number
  score: number
  /** The place, from 1. */
  ranking: number
}

export interface OwnRankEntry extends RankEntry {
  /** Score of the last entry in the list. */
  last_score?: number
  ranks?: [count: number, maxCount: number]
  aroundArr?: RankEntry[]
}

export interface RankReply extends Reply {
  maxPage: number
  curPage: number
  ranklist: RankEntry[]
  info: OwnRankEntry
}

/** One page of a list, and the player's own entry. */
export interface RankPage extends Pick<RankReply, 'maxPage' | 'curPage' | 'ranklist' | 'info'> {
  last_score: number | undefined
  /** Number of entries, and the largest possible one. */
  count: number | undefined
  maxCount: number | undefined
}

/** Samples of replies, as the server's documentation shows them. */
const ENTRY = { userName: '', uid: '', avatar: '', sex: 0, score: 0, ranking: 0 }
const FULL_ENTRY = { ...ENTRY, headFrameID: 0 }
const samples = {
  getRanking: { code: 0, rankName: '', maxPage: 0, curPage: 0, ranklist: [FULL_ENTRY], info: { ...FULL_ENTRY, last_score: 0, ranks: [], aroundArr: [] } },
  flauntRanking: { code: 0, ranklist: [ENTRY], info: { ranking: 0, score: 0 } },
  getTopRankingUserInfo: { code: 0, userinfo: ENTRY },
}

/** The rank lists; `rankName` is a key of their table. */
export class RankHandler extends BaseHandler {
  static readonly instance = new RankHandler()
  protected override prefix = 'ranking.rankingHandler.'

  /** Pages count from 1. */
  async getRanking(rankName: string, page: number): Promise<RankPage | undefined> {
    const row = RankingConfig.inst.getTypeData(rankName)
    const reply = await this.sendAndCheck<RankReply>('getRanking', { rankName, page })
    if (reply.code) return undefined
    const { maxPage, curPage, ranklist = [] } = reply
    setRanks(ranklist, (page - 1) * (row?.pageNum || ranklist.length))
    const info = withOwnLook(reply.info)
    return { maxPage, curPage, last_score: info.last_score, count: info.ranks?.[0], maxCount: info.ranks?.[1], ranklist, info }
  }

  /** The player's entry in the last finished list. */
  async getLastRanking(rankName: string): Promise<(Reply & { info: OwnRankEntry }) | undefined> {
    // Only reports a list that the table lacks.
    RankingConfig.inst.getTypeData(rankName)
    const reply = await this.sendClientRequest('getLastRanking', { rankName })
    return isAccepted(reply) ? { ...reply, info: withOwnLook(reply.info) } : undefined
  }

  async flauntRanking(rankName: string): Promise<RankReply> {
    const reply = await this.sendAndCheck<RankReply>('flauntRanking', { rankName })
    if (!reply.code) setRanks(reply.ranklist ?? [], 0)
    return reply
  }

  getTopRankingUserInfo(rankName: string): Promise<Reply & { userinfo?: RankEntry }> {
    return this.sendAndCheck('getTopRankingUserInfo', { rankName })
  }

  async addRankingTest(rankingName: string): Promise<number> {
    return codeShowingRefusal(this.sendClientRequest('addRankingTest', { rankingName }))
  }

  private async sendAndCheck<R extends Reply>(operation: keyof typeof samples, body: object): Promise<R> {
    const reply = await this.sendClientRequest<R>(operation, body)
    if (isAccepted(reply)) ObjUtil.checkServerDataValid(operation, reply, samples[operation])
    return reply
  }
}

function setRanks(entries: RankEntry[], placesBefore: number): void {
  for (const [index, entry] of entries.entries()) entry.ranking = placesBefore + index + 1
}

/** The list has the player's name and avatar as they were at the last score. These are replaced by the present ones. */
function withOwnLook(entry: OwnRankEntry): OwnRankEntry {
  const { userID, userName, uid, avatar, headFrameID, sex, noble } = GlobalValue.userInfo
  return { ...entry, userID, userName, uid, avatar, headFrameID, sex, noble }
}
