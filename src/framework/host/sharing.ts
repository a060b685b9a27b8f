/** Sharing: on phones with a panel of the game, in browsers by the page around the game. */
import { MEDIATYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { ServerTime } from '#common/ServerTime'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { copyAndTell } from '#framework/ui/copyAndTell'
import { app } from '#platform/engine/App'
import { timers } from '#platform/engine/time'
import { globals } from '#platform/util/globals'

export type ShareCallback = (success: boolean) => void

/** ms for which an invitation holds. */
export const INVITE_CD_TIME = 60_000
/** After this time a share counts as done, because the page doesn't report the result. */
const PAGE_SHARE_TIME_MS = 3000
const SEPARATOR = '_sep_'

/** `image`: the path of a capture on phones, a data address in browsers. */
export function shareImage(title: string, image: string, cb?: ShareCallback | null): void {
  if (app.isNative) {
    openPanel(MEDIATYPE.IMAGE, { title, imgPath: image, cb })
    return
  }
  shareThroughPage(encodeURIComponent(inviterQuery()))
  timers.once(() => cb?.(true), PAGE_SHARE_TIME_MS)
}

export function share(title: string, desc: string, url: string, imgUrl: string, cb?: ShareCallback | null): void {
  if (app.isNative) openPanel(MEDIATYPE.WEB, { title, desc, url, imgUrl, cb })
  else shareThroughPage(inviterQuery())
}

export function shareScreenShot(title: string, desc: string, cb?: ShareCallback | null): void {
  openPanel(MEDIATYPE.SCREEN, { title, desc, cb })
}

function openPanel(shareType: MEDIATYPE, param: object): void {
  ModuleMgr.openModule(UIDefine.CommShare, false, { shareType, param })
}

/** A page that can't share leaves that to the player, who gets its address. */
function shareThroughPage(query: string): void {
  const page = globals.lookup<{ shareGame(query: string): void }>('H5API')
  if (page) page.shareGame(query)
  else copyAndTell(app.ports.page?.address, '游戏地址已复制，快去发给好友吧')
}

function inviterQuery(): string {
  return `userid=${GlobalValue.userInfo.userID}`
}

// --- invitations as one word, for links

export function encodePars(record: Record<string, unknown>): string {
  return Object.entries(record).flat().join(SEPARATOR)
}

export function decodePars(text: string): Record<string, string> {
  const items = text.split(SEPARATOR)
  const record: Record<string, string> = {}
  for (let i = 0; i + 1 < items.length; i += 2) record[items[i]] = items[i + 1]
  return record
}

export function inviteFromSociety(op: string | number, id: string | number, flag: unknown): void {
  Log.i('inviteFromSociety', encodePars({ op, id, flag, invalidTime: ServerTime.instance.getTimeStamp() + INVITE_CD_TIME }))
}
