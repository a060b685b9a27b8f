/** Requests that change what others see of the player. */
import type { DISPLAY_TYPE, HIDE_TYPE } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import type { Reply } from '#net/reply'
import { askPlayer } from '#session/handlers/player/ask'
import type { Callback, CodeCallback } from '#session/handlers/replies'
import { passCode, passReply, withMessage, withoutMessage } from '#session/handlers/replies'

export function changeUserInfo(fields: object, callback?: Callback): void {
  // True once each field has its new value in `userInfo`, and at once if `fields` is empty. The
  // comparison is by identity, so it suits plain values: an equal but different object would never
  // match.
  const isDone = () => Object.entries(fields).every(([name, value]) => Reflect.get(GlobalValue.userInfo, name) === value)
  const answered = (reply: Reply) => {
    // Only the log depends on success. The caller gets the reply either way.
    if (!reply.code) Log.i('PlayerHandler', '修改用户信息成功')
    passReply(callback, reply)
  }
  askPlayer('changeUserInfo', fields, answered, isDone)
}

/** Code 2: the name contains forbidden words, which are in `result`. */
export function changeUserName(userName: string, itemRid?: string | null, callback?: Callback): void {
  // The same operation as `changeUserInfo`, but without `isDone`. The item's id is left out when
  // empty, rather than sent as null.
  askPlayer('changeUserInfo', itemRid ? { userName, itemRid } : { userName }, withoutMessage(callback))
}

export function cmdChangeAvatar(url: string, callback?: Callback): void {
  askPlayer('changeAvatar', { url }, withMessage(callback))
}

export function setDisplayType(displayType: DISPLAY_TYPE, callback?: CodeCallback): void {
  // Done as soon as `userInfo` holds the requested type.
  askPlayer('setDisplayType', { displayType }, passCode(callback), () => GlobalValue.userInfo.displayType === displayType)
}

/** `value` 1 hides that sign of being a VIP, 0 shows it. */
export function nobleSet(type: HIDE_TYPE, value: number, callback?: CodeCallback): void {
  askPlayer('nobleSet', { type, value }, passCode(callback))
}
