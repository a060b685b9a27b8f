/** What clients send in a battle, checked once where it enters. */
import type { ClientData } from '#battle/define/pushes'
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import type { Point } from '#server/battle/points'

const POINTS = ['pos', 'target', 'cornerPos'] as const
/** Ids come as numbers or as text. */
const NUMBERS = [
  'rad',
  'radian',
  'dir',
  'id',
  'movePathType',
  'heroUid',
  'targetHeroUid',
  'boxId',
  'itemId',
  'itemUid',
  'skillId',
  'skinId',
  'effectUid',
  'uid',
  'sourcePos',
  'targetPos',
  'channel',
  'type',
  'barrageType',
  'index',
  'x',
  'y',
  'customizeID',
  'likeType',
  'status',
  'flag',
  'frameID',
  'ping',
  'color',
  'hp',
  'statusId',
  'cnt',
  'res',
  'cmd',
] as const
/** Numbers that may come as true or false. */
const SWITCHES = ['flag', 'cmd']
const TEXTS = ['doorId', 'userID', 'shieldUserID', 'voiceType', 'desc', 'oper'] as const
/** Fields that the server passes on without reading them. */
const PASSED_ON = ['clientData'] as const
/** Characters. What is passed on ends up in snapshots, which must fit into a record's header. */
const MAX_VALUE_LENGTH = 400

type Fields<Names extends readonly string[], Value> = { [Name in Names[number]]?: Value }

export type Request = Fields<typeof POINTS, Point> & Fields<typeof NUMBERS, number> & Fields<typeof TEXTS, string> & Fields<typeof PASSED_ON, ClientData>

/** Why an operation is refused, as a text or a whole reply; nothing when it is carried out. */
// biome-ignore lint/suspicious/noConfusingVoidType: an operation may simply end
export type Refusal = string | Reply | void

export const NOT_NOW = '现在无法这样做'
export const TOO_FAR = '距离太远'
export const NO_SUCH = '目标不存在'
export const IN_USE = '正在被使用中'
export const GARBLED = '参数错误'

const isId = (value: unknown) => typeof value === 'string' || typeof value === 'number'
const isShort = (value: unknown) => JSON.stringify(value).length <= MAX_VALUE_LENGTH

/** Each gives undefined for a value that it can't take. */
const readers: [names: readonly string[], read: (value: Body) => unknown][] = [
  [POINTS, ({ x, y }) => (Number.isFinite(x) && Number.isFinite(y) ? { x, y } : undefined)],
  [NUMBERS, (value) => (isId(value) && Number.isFinite(Number(value)) ? Number(value) : undefined)],
  [TEXTS, (value) => (isId(value) && isShort(value) ? String(value) : undefined)],
  [PASSED_ON, (value) => (typeof value === 'object' && isShort(value) ? value : undefined)],
]
const readerOf = new Map(readers.flatMap(([names, read]) => names.map((name) => [name, read])))

/** null if a field has a wrong type. Fields that no rule reads are left out. */
export function readRequest(body: Body): Request | null {
  const request: Record<string, unknown> = {}
  for (const [name, value] of Object.entries(body)) {
    const read = readerOf.get(name)
    if (!read || value === null || value === undefined) continue
    request[name] = read(SWITCHES.includes(name) && typeof value === 'boolean' ? Number(value) : value)
    if (request[name] === undefined) return null
  }
  return request
}
