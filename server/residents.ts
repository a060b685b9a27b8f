/** Players that the server controls, so that a guest who plays alone meets others. They act only in answer to a request. */
import { GameModeID, USER_STATUS } from '#common/define/Enums'
import { DAY_MS, DAY_SECONDS } from '#common/durations'
import { seasonAt } from '#content/tables/calendar'
import { avatarOf } from '#content/tables/rows/avatar'
import type { Game } from '#server/Game'
import { isSeasoned, modeRecord, nobleRecord } from '#server/guestKinds'
import { achievementsOf } from '#server/handlers/achievementHandler'
import { newRole, newUserInfo, withRoles } from '#server/newPlayer'
import { Player } from '#server/Player'
import { isGagged } from '#server/speech'
import { rowOf } from '#server/tables'

type Row = [
  name: string,
  sex: number,
  status: USER_STATUS,
  stars: [human: number, ghost: number],
  noble: number,
  roles: [human: number, ghost: number],
  ...lines: string[],
]

const { OnlineFree: FREE, OnlineBattle: PLAYING, Offline: AWAY } = USER_STATUS
export const FIRST_ID = 9001
const YEAR = 365 * DAY_SECONDS
/** From the start of a season until residents have their best grade again. */
const CLIMB_MS = 60 * DAY_MS

/** Those who play never come, so their lines promise nothing. */
const table: readonly Row[] = [
  ['提灯的阿婆', 2, FREE, [88, 30], 5, [102, 301], '天黑了，灯点上了吗？', '倒下的人要快些扶起来。', '慢慢来，不着急。'],
  ['豆花不加糖', 2, FREE, [46, 12], 2, [115, 302], '有没有一起开宝箱的？', '钥匙的颜色要对上才行。', '好呀，邀请我吧。'],
  ['更夫老周', 1, FREE, [35, 72], 4, [105, 308], '三更了，小心火烛。', '听见心跳就该跑了。', '我在，你说。'],
  ['纸鸢飞飞', 1, FREE, [27, 8], 0, [109, 301], '今天的风正好。', '躲进草丛就看不见我啦。', '好呀，快邀请我！'],
  ['河灯三两盏', 2, FREE, [63, 41], 3, [103, 302], '桥头的水好凉。', '门关上能挡一会儿。', '嗯，听你的。'],
  ['炮仗小六', 1, FREE, [18, 22], 1, [104, 301], '谁来带我上一颗星？', '爆竹留到最后再用。', '邀请我，马上走起！'],
  ['药铺掌柜', 1, FREE, [54, 16], 6, [108, 308], '纱布管够，放心去。', '受了伤先找个角落。', '客气什么。'],
  ['夜航船', 1, PLAYING, [120, 95], 8, [112, 308], '船行夜里，不问归期。', '连胜的感觉真不错。'],
  ['霜降', 2, PLAYING, [97, 110], 7, [106, 302], '灯再亮，也有照不到的地方。', '正在追人，祝你今晚顺利。'],
  ['戏台红袖', 2, PLAYING, [76, 58], 5, [110, 301], '好戏才刚开场。', '台上走不开，心意收到了。'],
  ['石板路', 1, AWAY, [40, 33], 0, [111, 301], '明天见。'],
  ['听潮人', 2, AWAY, [12, 5], 1, [115, 302], '晚安。'],
]

/** Frames that nobles may wear; the lantern's can be drawn. */
const decorationsOf = (noble: number) => ({
  headFrameID: noble > 4 ? 103 : noble > 0 ? 102 : 1,
  chatFrameID: noble > 2 ? 202 : 201,
  // Green words don't go well with the red bubble of higher ranks.
  chatContentFrameID: noble === 2 ? 402 : 401,
})

export class Resident extends Player {
  readonly status: USER_STATUS
  private readonly lines: readonly string[]
  private nextLineIndex = 0

  constructor(userID: string, [name, sex, status, [human, ghost], noble, roleIDs, ...lines]: Row, seconds: number) {
    const roles = roleIDs.map((roleID) => ({ ...newRole(rowOf('role', roleID)!), level: Math.min(50, Math.ceil(human / 3)) }))
    const modeData = { [GameModeID.free]: modeRecord(human, ghost), [GameModeID.match5v1]: modeRecord(human >> 1, ghost >> 1) }
    const own = {
      ...withRoles(roles),
      sex,
      modeData,
      noble: nobleRecord(noble),
      ...decorationsOf(noble),
      signature: lines[0],
      avatar: avatarOf(roleIDs[human < ghost ? 1 : 0] * 100 + 1),
      achievement: achievementsOf({ 1: human * 2, 2: ghost, 3: human, 5: 8 * ghost, 6: 2 * (human + ghost) }, seconds),
      ...(noble > 3 && { useTitle: { id: human < ghost ? 2 : 1, lv: noble } }),
      charm: human * 13,
      heroism: ghost * 9,
      likeNum: human + ghost,
      fansNum: 2 * human + ghost,
    }
    super({ userInfo: { ...newUserInfo(userID, `resident${userID}`, name, seconds - YEAR), ...own, loginTime: seconds }, parts: {} })
    this.status = status
    this.lines = lines
    this.climb(1000 * seconds)
  }

  /** Residents' ranked stars follow from the date, because nothing of a resident is kept: a season halves them, and they win them back. */
  climb(time: number): void {
    const share = Math.min(1, (1 + (time - seasonAt(time).start) / CLIMB_MS) / 2)
    const ranked = this.userInfo.modeData[GameModeID.match5v1]
    Object.assign(ranked, { humanStar: Math.floor(share * ranked.hisHumanHightStar), ghostStar: Math.floor(share * ranked.hisGhostHightStar) })
  }

  /** The resident's lines, one after another. */
  nextLine(): string {
    return this.lines[this.nextLineIndex++ % this.lines.length]
  }
}

/** Whether a resident may start to talk now. One who plays only answers. */
export function isTalkative(player: Player, game: Game): player is Resident {
  const isFree = [USER_STATUS.OnlineFree, USER_STATUS.OnlineRoom].includes(game.statusOf(player))
  return player instanceof Resident && isFree && !isGagged(player, game)
}

export function isAround(player: Player, game: Game): player is Resident {
  return player instanceof Resident && game.statusOf(player) !== USER_STATUS.Offline
}

/** Whether a resident answers when he is spoken to, also while he plays. */
export function isResponsive(player: Player, game: Game): player is Resident {
  return isAround(player, game) && !isGagged(player, game)
}

/** Whether somebody has played before he came to this server, as his counts say. */
export function hasPast(player: Player): boolean {
  return player instanceof Resident || isSeasoned(player.kind)
}

export function makeResidents(seconds: number): Resident[] {
  return table.map((row, i) => new Resident(String(FIRST_ID + i), row, seconds))
}
