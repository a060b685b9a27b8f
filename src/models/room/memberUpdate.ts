import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import type { MemberRecord } from '#models/vo/rooms'

/** Body of the push "msgUpdateRoomUserData". */
export type MemberUpdate = MemberRecord & { titleID?: number }

type Field = keyof MemberUpdate

/** These fields get the value given here when the server sends an empty one. */
const EMPTY: Partial<MemberRecord> = {
  pauseStatus: 0,
  headFrameID: 0,
  sex: 0,
  userName: '',
  avatar: '',
  useTitle: undefined,
  roleInfo: undefined,
  itemList: undefined,
}
const TAKEN_AS_SENT: Field[] = ['noble', 'gameStatus', 'aiLevel', 'emakiFrameID', 'backgroundFrameID', 'muYanTime', 'displayType']

const SHOWN_WHEN_FILLED: Field[] = [
  'userName',
  'headFrameID',
  'avatar',
  'sex',
  'gameStatus',
  'aiLevel',
  'backgroundFrameID',
  'emakiFrameID',
  'muYanTime',
  'displayType',
]
/** Also when they are empty: a title that was taken off must not stay on the seat. */
const SHOWN_WHEN_SENT: Field[] = ['roleInfo', 'itemList', 'noble', 'titleID']

export function applyUpdate(member: RoomMemberVo, update: MemberUpdate): void {
  for (const [field, value] of Object.entries(update)) {
    if (Object.hasOwn(EMPTY, field)) Reflect.set(member, field, value || Reflect.get(EMPTY, field))
    else if (TAKEN_AS_SENT.includes(field as Field)) Reflect.set(member, field, value)
  }
}

/** Whether the seat has to be drawn again. */
export function changesLook(update: MemberUpdate): boolean {
  return SHOWN_WHEN_FILLED.some((field) => update[field]) || SHOWN_WHEN_SENT.some((field) => field in update)
}
