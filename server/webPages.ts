/*
 * Answers the plain HTTP requests that the client makes beside its game connection. `answerWeb`
 * first offers a request to the film, avatar and cover handlers, then looks up method and path in
 * `pages`, reads the body and runs the function found there. Those functions never touch the
 * response: they return a value, and `send` turns it into a status and content. State such as the
 * entrance, the records and the log comes from the `game` passed in.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { settings } from '#common/settings'
import { md5 } from '#platform/util/md5'
import { answerAvatar } from '#server/avatars'
import { isForeign } from '#server/callers'
import { answerFilm } from '#server/films'
import type { Game } from '#server/Game'
import { settle } from '#server/handlers/shopHandler'
import { answerCover } from '#server/tv/covers'

interface Page {
  title: string
  content: string
}

/** Addresses of the common table name one of these: /agreement?name=privacy. */
const agreements: Record<string, Page> = {
  userAgreement: page(
    '欢迎来到萤谷小镇。在点亮第一盏灯之前，请先读一读这份约定：',
    '一、这里是试玩服务器，数据只保存在运行它的电脑上。',
    '二、试玩中的货币与道具没有任何现实价值，充值不会扣款。',
    '三、请友善待人，不要恶语相向。',
    '四、请不要使用外挂，也不要中途抛下同行的伙伴。',
  ),
  privacy: page(
    '欢迎来到萤谷小镇。我们这样对待你的信息：',
    '一、试玩服务器记录你的昵称、游戏进度、聊天、反馈与举报，以及你允许时的位置，不会把任何内容传到别处。',
    '二、你的设备上留有一个游客标记，下次来时凭它认出你。',
    '三、聊天只用于同伴之间的交流。',
    '四、停止服务器后，未写入文件的进度随之消失。',
  ),
  childrenPrivacy: page(
    '写给小镇民和他们的监护人：',
    '1.<span>儿童利益优先原则</span>',
    '未成年人请在监护人陪同下游玩，注意休息。',
    '2.<span>儿童信息的收集、使用</span>',
    '试玩服务器不要求填写姓名、年龄或任何联系方式。',
  ),
}

/**
 * Being a hoisted function declaration, it can be called by `agreements` above while the module
 * loads; a const arrow function here would throw. The texts go into the HTML unescaped, which the
 * spans of `childrenPrivacy` need.
 */
function page(title: string, ...paragraphs: string[]): Page {
  return { title, content: paragraphs.map((one) => `<p>${one}</p>`).join('') }
}

/** Bytes are sent as they are, everything else as JSON. undefined: refused; null: not found. */
type Answer = (url: URL, game: Game, body: string) => unknown

const MAX_LOG_LENGTH = 10_000

/**
 * Method, space and exact path, without the query. A record's id counts from 1, so id=1 reads
 * index 0; without an id the index is -1, which finds nothing and ends as null, a 404.
 */
const pages: Record<string, Answer> = {
  'GET /agreement': (url) => ({ result: [agreements[url.searchParams.get('name') ?? ''] ?? agreements.userAgreement] }),
  'GET /service/getDamBoard': board,
  'GET /app_remote_assets/getDamBoard.php': board,
  'GET /test/matchService.do': sensitiveWords,
  'GET /s1/paySucceed': takePayment,
  'GET /record': async ({ searchParams }, { records }) => (await records.load(searchParams.get('name') ?? ''))?.[Number(searchParams.get('id')) - 1] ?? null,
  'POST /serverApi/clientLog': (_url, game, body) => {
    game.options.log(`client: ${body.slice(0, MAX_LOG_LENGTH)}`)
    // An empty object gives a 200; returning nothing would count as refused and send a 403.
    return {}
  },
}

function board(_url: URL, { entrance }: Game): unknown {
  const closed = entrance.state === 'stopped' || entrance.state === 'maintenance'
  return { damBoardStatus: closed ? 1 : 0, pids: '', content: closed ? entrance.stopNotice : '' }
}

/**
 * `matchAll` throws without the g flag. It works on a copy of the expression, but `test` or `exec`
 * on this shared one would leave a `lastIndex` behind for the next caller.
 */
export const SENSITIVE_WORDS = /外挂|代练|笨蛋|傻瓜|混蛋|idiot/gi

/** A key "first:last" for each word that is found. Like the real service, it answers only those who know the secret. */
function sensitiveWords({ searchParams }: URL): unknown {
  const text = searchParams.get('toCheck') ?? ''
  if (searchParams.get('sig') !== md5(settings.wordService.secret + text)) return undefined
  // Positions count UTF-16 units and the last one is inclusive: 你个笨蛋 matches at index 2 with
  // length 2 and gives the key 2:3.
  return Object.fromEntries([...text.matchAll(SENSITIVE_WORDS)].map(({ 0: word, index }) => [`${index}:${index + word.length - 1}`, word]))
}

/** The fields of a payment's notice that its digest covers, in their order. */
const SIGNED = ['order_id', 'game_id', 'server_id', 'qlpid', 'uid', 'pay_way', 'amount', 'callback_info', 'order_status', 'failed_desc']
const PAID = 'S'

/** The service that has taken a payment tells which order it was for. */
function takePayment({ searchParams }: URL, game: Game): unknown {
  const { key } = settings.payTest
  const text = SIGNED.map((name) => searchParams.get(name) ?? '').join('')
  if (!key || searchParams.get('sign') !== md5(text + key)) return undefined
  if (searchParams.get('order_status') !== PAID) return { code: 0 }
  // The order's number follows the first underscore: a_42 settles 42.
  const [, buyID] = (searchParams.get('callback_info') ?? '').split('_')
  return settle(Number(buyID), game)
}

const MAX_BODY_LENGTH = 1 << 20

/** What the client fetches without a game connection. The page comes from another port, so everybody may read. */
export async function answerWeb(request: IncomingMessage, response: ServerResponse, game: Game): Promise<void> {
  const url = new URL(request.url ?? '/', 'http://local')
  const key = `${request.method} ${url.pathname}`
  response.setHeader('Access-Control-Allow-Origin', '*')
  if (request.method !== 'GET' && isForeign(request)) {
    response.writeHead(403).end()
    return
  }
  if (await answerFilm(url, request, response)) return
  if (answerAvatar(url, response) || answerCover(url, response)) return
  if (!Object.hasOwn(pages, key)) {
    response.writeHead(404).end()
    return
  }
  let body = ''
  for await (const chunk of request) {
    body += chunk
    // Checked after each chunk, so the text exceeds the limit by one chunk at most.
    if (body.length > MAX_BODY_LENGTH) {
      response.writeHead(413).end()
      return
    }
  }
  send(await pages[key](url, game, body), response)
}

function send(answer: unknown, response: ServerResponse): void {
  if (answer === undefined || answer === null) response.writeHead(answer === null ? 404 : 403).end()
  else if (answer instanceof Uint8Array) response.writeHead(200, { 'Content-Type': 'application/zip' }).end(answer)
  else response.writeHead(200, { 'Content-Type': 'application/json; charset=utf-8' }).end(JSON.stringify(answer))
}
