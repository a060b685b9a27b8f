/** What clients send, checked once where it enters: answers get only the fields of the table below, with values that fit. */
import type { ClientData } from '#battle/define/pushes'
import { MicroStatus, RoleType } from '#common/define/Enums'
import type { RoomClientData } from '#models/vo/rooms'
import type { Body } from '#server/answers'
import type { Point } from '#server/battle/points'

/** Gives undefined for a value that doesn't fit. */
type Reader<Value> = (value: unknown) => Value | undefined

/** Lists and records within each other. Clients send three at most. */
const MAX_DEPTH = 6
const MAX_ENTRIES = 1000
const MAX_ID_LENGTH = 20
/** Longer texts are cut. Answers that allow fewer characters refuse them nevertheless. */
const MAX_TEXT_LENGTH = 1000
/** Characters of its JSON. Snapshots contain it, and these must fit into a record's header. */
const MAX_CLIENT_DATA_LENGTH = 400
/** Characters of the JSON of what is shown in the chat. A card with twelve pieces of equipment fits. */
export const MAX_CARD_LENGTH = 8000

const isShallow = (value: unknown, levels = MAX_DEPTH): boolean =>
  typeof value !== 'object' || value === null || (levels > 0 && Object.values(value).every((one) => isShallow(one, levels - 1)))
const isRecord = (value: unknown): value is Body => typeof value === 'object' && value !== null && !Array.isArray(value)

/** Numbers may come as text, and switches as true or false. */
const real: Reader<number> = (value) => (typeof value !== 'object' && Number.isFinite(Number(value)) ? Number(value) : undefined)
const whole: Reader<number> = (value) => (Number.isSafeInteger(real(value)) ? real(value) : undefined)
const text: Reader<string> = (value) => (typeof value === 'string' || typeof value === 'number' ? String(value).slice(0, MAX_TEXT_LENGTH) : undefined)
/** For names that are a number in some requests and a word in others. */
const word: Reader<number | string> = (value) => (Number.isFinite(value) ? (value as number) : text(value))
const point: Reader<Point> = (value) => (isRecord(value) && Number.isFinite(value.x) && Number.isFinite(value.y) ? { x: value.x, y: value.y } : undefined)
const voiceType = (value: unknown) => (['microphone', 'loudspeaker'] as const).find((one) => one === value)
const record: Reader<Request> = (value) => (isRecord(value) ? readRequest(value) : undefined)

/** For enumerations. */
function memberOf<Value extends number>(type: Record<string, Value | string>): Reader<Value> {
  return (value) => (typeof type[whole(value) ?? ''] === 'string' ? (whole(value) as Value) : undefined)
}

function either<One, Other>(one: Reader<One>, other: Reader<Other>): Reader<One | Other> {
  return (value) => one(value) ?? other(value)
}

/** All of the entries fit, or the list doesn't. */
function listOf<Value>(read: Reader<Value>): Reader<Value[]> {
  return (value) => {
    if (!Array.isArray(value) || value.length > MAX_ENTRIES) return undefined
    const list = value.flatMap((one) => read(one) ?? [])
    return list.length === value.length ? (list as Value[]) : undefined
  }
}

/** By id. */
function mapOf<Value>(read: Reader<Value>, size = MAX_ENTRIES): Reader<Record<string, Value>> {
  return (value) => {
    const entries = isRecord(value) ? Object.entries(value).map(([id, one]) => [id, read(one)] as const) : []
    const fits = isRecord(value) && entries.length <= size && entries.every(([id, one]) => id.length <= MAX_ID_LENGTH && one !== undefined)
    return fits ? (Object.fromEntries(entries) as Record<string, Value>) : undefined
  }
}

/** What is passed on to other clients as it is. `length`: characters of its JSON. */
function passedOn<Value = Body>(length: number): Reader<Value> {
  return (value) => (typeof value === 'object' && value !== null && JSON.stringify(value).length <= length ? (value as Value) : undefined)
}

const FIELDS = {
  achID: whole,
  achLevel: whole,
  achNum: whole,
  actData: passedOn(MAX_CARD_LENGTH),
  activityID: whole,
  agreeUserID: text,
  aiLevel: whole,
  amount: whole,
  applyUserID: text,
  args: record,
  ATtaskId: whole,
  audienceUserID: text,
  batchNum: whole,
  battleType: whole,
  beInviteUserID: text,
  beKickUserID: text,
  beUserID: text,
  boxId: whole,
  buyID: whole,
  buyType: whole,
  camp: whole,
  cdkey: text,
  channel: word,
  chatType: whole,
  circleID: text,
  clientData: passedOn<ClientData & RoomClientData>(MAX_CLIENT_DATA_LENGTH),
  cmd: whole,
  cnt: whole,
  color: whole,
  combatID: whole,
  content: text,
  conveneShowType: whole,
  copyRoleID: whole,
  cornerPos: point,
  couponsMixArr: listOf(record),
  couponsRid: text,
  cureCnt: whole,
  curNum: whole,
  customizeData: mapOf(whole, 20),
  customizeID: whole,
  customizeType: whole,
  data: record,
  day: whole,
  desc: text,
  dir: real,
  displayType: whole,
  doorId: text,
  drawType: whole,
  effectUid: whole,
  equipInfoList: passedOn<Body[]>(MAX_CARD_LENGTH),
  equipList: passedOn(MAX_CARD_LENGTH),
  equipsValue: whole,
  extra: record,
  fiels: text,
  flag: whole,
  frameID: whole,
  fun: text,
  fuserID: text,
  gagHour: real,
  gagReason: text,
  giftID: whole,
  guideSeqType: whole,
  heroId: whole,
  heroUid: whole,
  hp: real,
  id: whole,
  ids: listOf(whole),
  idx: whole,
  index: whole,
  info: text,
  isBlackList: whole,
  isClose: whole,
  isOpen: whole,
  isReconnect: whole,
  itemId: whole,
  itemID: whole,
  itemList: listOf(record),
  itemRid: text,
  itemUid: whole,
  killCnt: whole,
  koCnt: whole,
  label: whole,
  latitude: real,
  leaveMessage: text,
  level: whole,
  likeType: whole,
  list: listOf(whole),
  loginCookie: text,
  longitude: real,
  loudspeaker: whole,
  mapID: whole,
  methods: text,
  microphone: whole,
  min: real,
  minStarID: whole,
  minStarIDType: whole,
  mode: whole,
  movePathType: whole,
  name: text,
  nationalType: whole,
  num: whole,
  openSafeCnt: whole,
  oper: text,
  option: whole,
  optionId: whole,
  page: whole,
  paperID: whole,
  pendingSignature: text,
  phase: whole,
  ping: real,
  pos: either(whole, point),
  priceType: text,
  productID: whole,
  progress: real,
  propelling: whole,
  qq: text,
  questionType: whole,
  rad: real,
  radian: real,
  rankName: text,
  reason: text,
  receiveUserID: text,
  recvId: text,
  res: whole,
  rid: text,
  role: whole,
  roleId: whole,
  roleID: whole,
  roleLevel: whole,
  roleType: memberOf(RoleType),
  roomID: whole,
  sdkType: whole,
  sealHour: real,
  sealReason: text,
  searchType: whole,
  seatPos: whole,
  selectEntryRole: listOf(whole),
  selectID: whole,
  selectRoleIDs: listOf(record),
  sellType: whole,
  sendId: text,
  sex: whole,
  shareType: whole,
  shieldUserID: text,
  shopID: whole,
  skillId: whole,
  skin: whole,
  skinId: whole,
  skinID: whole,
  sourcePos: whole,
  speedUpType: whole,
  status: memberOf(MicroStatus),
  statusId: whole,
  storyId: whole,
  talentId: whole,
  target: point,
  targetHeroUid: whole,
  targetId: text,
  targetPos: whole,
  targetRid: text,
  taskID: whole,
  taskId: whole,
  timeIndex: whole,
  tipOffRid: whole,
  tipType: whole,
  titleID: whole,
  titleLevel: whole,
  token: text,
  totalNum: whole,
  tryRoleID: whole,
  type: whole,
  uid: word,
  url: text,
  userID: text,
  userName: text,
  userStatusMaping: mapOf(whole),
  useType: whole,
  value: whole,
  videoID: whole,
  videoId: text,
  videoTime: whole,
  voiceType,
  winCnt: either(whole, listOf(whole)),
  x: real,
  y: real,
}

type Fields<Table> = { [Name in keyof Table]?: Table[Name] extends Reader<infer Value> ? Value : never }
export interface Request extends Fields<typeof FIELDS> {}

/** A field that doesn't fit counts as not sent. */
export function readRequest(body: Body): Request {
  const known = Object.entries(FIELDS).filter(([name]) => Object.hasOwn(body, name) && isShallow(body[name]))
  return Object.fromEntries(known.map(([name, read]) => [name, read(body[name])]).filter(([, value]) => value !== undefined))
}
