/** The residents' videos. What players add to them is kept for the run. */

import { DAY_SECONDS } from '#common/durations'
import type { Body } from '#server/answers'
import { communityVideoPath } from '#server/films'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

/**
 * After the five fixed places, the rest of the row is its comments, as many as there are.
 */
type Row = [uploader: number, title: string, introduction: string, daysOld: number, playCount: number, ...comments: string[]]

export interface Video {
  id: number
  userID: number
  title: string
  introduction: string
  releasTime: number
  playCount: number
  gifts: number
  barrages: Body[]
}

/** The uploader is a resident's place in their table. */
const table: readonly Row[] = [
  [
    7,
    '夜航船的连胜秘诀',
    '先认清自己的五行，再去找对应的玄关。跟着这盏灯走一遍，你也能连胜。',
    1,
    326,
    '学到了！',
    '这条路线我怎么没想到',
    '灯好亮啊',
    '已经连胜三场了，来还愿',
  ],
  [8, '审判者怎样找人', '脚步声、晃动的草丛、开到一半的宝箱，都会告诉你他们在哪里。', 3, 214, '原来我是这样被发现的', '太可怕了', '下次再也不躲草丛了'],
  [9, '红袖教你唱着躲', '台步怎么走，脚步声就怎么藏。看完这一出，审判者也只能干听。', 4, 187, '唱得真好', '原来还能这样绕'],
  [2, '老周巡夜必经的路', '哪条巷子有宝箱，哪堵墙后能歇脚，打更三十年都记在这里。', 5, 96, '周叔辛苦了', '第二个路口救过我一命'],
  [5, '六枚爆竹怎样用', '开局别急着放。听到心跳再点，人刚好跑到跟前。', 5, 121, '笑出声了', '最后那一下绝了'],
  [4, '一盏灯救回三个人', '队友接连倒地，玄关只差一把钥匙。先救谁，走哪条路，都在这一局里。', 5, 143, '手心都出汗了', '最后一个也救到了'],
  [1, '豆花摊边讲五行', '金木水火土，谁生谁，谁克谁？一碗豆花的工夫就讲明白。', 6, 109, '终于听懂了', '再来一段'],
  [3, '纸鸢上看渡口夜战', '水路最窄，也最好甩掉审判者。从高处看，每一处转角都清清楚楚。', 6, 88, '转角那一下真险', '下次我也走水路'],
  [0, '阿婆带你逛萤谷', '不打架，不赶路，提着灯把小镇走一遍。新来的孩子先认认路。', 6, 158, '阿婆好！', '小镇的夜景真好看', '看完就不迷路了'],
]

const MAX_BARRAGES = 1000

/**
 * Keyed weakly by game: each game has its own videos, and they can be freed together with it.
 */
const shelves = new WeakMap<Game, Video[]>()

export function videosOf(game: Game): Video[] {
  // The first call builds the videos, later ones return the same array, so added comments stay.
  // Ids are places in the table plus one: the first row becomes video 1.
  return (
    shelves.get(game) ??
    shelves
      .set(
        game,
        table.map((row, i) => newVideo(i + 1, row, game)),
      )
      .get(game)!
  )
}

/**
 * Compared strictly, so the string "3" doesn't find video 3.
 */
export function findVideo(id: unknown, game: Game): Video | undefined {
  return videosOf(game).find((video) => video.id === id)
}

export function addBarrage(video: Video, { userID, userInfo }: Player, content: string, videoTime: number, time: number): void {
  // Groups comments in steps of 60: a videoTime of 59 gives 0, and 125 gives 2.
  const videoTimeIndex = Math.floor(videoTime / 60)
  // At the limit the oldest entry goes before the new one is added, so the list never grows beyond
  // 1000.
  if (video.barrages.length === MAX_BARRAGES) video.barrages.shift()
  video.barrages.push({ userID: Number(userID), content, videoID: video.id, videoTimeIndex, videoTime, nobleLevel: userInfo.noble?.level ?? 0, time })
}

/** The video's record for the client, with addresses that this player can reach. */
export function recordOf({ barrages, ...video }: Video, viewer: Player, game: Game): Body {
  const host = game.webAddressOf(viewer)
  const addresses = { videoUrl: host + communityVideoPath(video.id), coverPhotoUrl: `${host}/cover?id=${video.id}` }
  // The comments themselves are left out of the record; only their number is sent.
  return { ...video, ...addresses, comments: barrages.length, removeTimeLast: video.id }
}

/**
 * The age counts back from the moment of the first request. Comments are given to residents from
 * place id on: video 1 with its four comments uses places 1 to 4, and video 9 with three uses 9 to
 * 11, so the residents have to reach at least place 11.
 */
function newVideo(id: number, [uploader, title, introduction, daysOld, playCount, ...comments]: Row, game: Game): Video {
  const releasTime = game.seconds - daysOld * DAY_SECONDS
  const video = { id, userID: Number(game.residents[uploader].userID), title, introduction, releasTime, playCount, gifts: comments.length, barrages: [] }
  for (const [i, content] of comments.entries()) addBarrage(video, game.residents[id + i], content, i, releasTime)
  return video
}
