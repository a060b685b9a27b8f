import { above } from '#common/above'
import { FUNCTION_SWITCH, GmTap, PenaltyNotice } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { showAlert } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { SocketListener } from '#net/PomeloBase'
import { tagged } from '#platform/ui/text/Tagged'
import { topAlert } from '#session/alerts'

interface FunctionSwitch {
  ids: FUNCTION_SWITCH[]
  /** 1: off. */
  type: number
  /** 0: in China, 1: elsewhere. */
  nationalType: number
}

/** Chat lines that a manager hides or shows. The lists are parallel. Without `times` all public lines of those players are meant. */
interface HiddenChat {
  ids: string[]
  types?: string[]
  times?: string[]
  flag: string
}

interface ChatLine {
  userID?: unknown
  sendId?: unknown
  createTime?: unknown
  hide?: number
}

const REASON_COLOR = '#FF7074'

/** `hide` of a chat line by the push's flag: 0 shown, 1 shown to its sender only, 2 to nobody. */
const HIDE_STATES: Readonly<Record<string, number | undefined>> = { 1: 1, 2: 2, 3: 0 }

/** A player's lines by the push's type: 1 world, 2 private, 3 room. */
const linesByType: Readonly<Record<string, ((userID: string) => ChatLine[]) | undefined>> = {
  1: (id) => filterBySender(id, 'userID', MVCMgr.chatingProxy.worldDataList),
  2: (id) => filterBySender(id, 'sendId', MVCMgr.chatingProxy.findChatUserList(id)?.record ?? []),
  3: (id) => filterBySender(id, 'userID', MVCMgr.chatingProxy.roomDataList),
}

/** Listeners for actions of game managers, by the name of the push. */
export const gmPushes: Record<string, SocketListener> = {
  msgWarning({ reason }: { reason?: string }) {
    const text = tagged`您因"${StringUtil.toUbbHEX(reason, REASON_COLOR)}"\n受到系统警告\n请认真游戏,如继续恶劣行为可能导致封号`
    topAlert(text, () => {})
  },

  msgGag({ gagEndTime }: { gagEndTime: number }) {
    if (Number(gagEndTime) === 0) return showGagEnd()
    ModuleMgr.openModule(UIDefine.GmModule, false, { userInfo: GlobalValue.userInfo, type: GmTap.sealOrBanUserTap, subIdx: PenaltyNotice.Gagged })
    above.AgoraReMgr?.instance.closeMicrophone()
    MVCMgr.facade.sendNotification(MainNotes.USER_GAG)
  },

  msgGMFunctionSwitch(body: FunctionSwitch) {
    const { inChina, gmFunctionSwitch } = GlobalValue.userInfo
    if (Number(body.nationalType) !== (Number(inChina) === 1 ? 0 : 1)) return
    const ids = body.ids.map(Number)
    const state = Number(body.type)
    for (const id of ids) gmFunctionSwitch[id] = state
    if (state === 1 && ids.includes(FUNCTION_SWITCH.CHAT)) {
      MVCMgr.chatingProxy.delAllChat()
      ModuleMgr.closeModule(UIDefine.Chating)
    }
    MVCMgr.facade.sendNotification(MainNotes.GM_FUNCTION_SWITCH, body)
  },

  msgGMChat(body: HiddenChat) {
    const hide = HIDE_STATES[body.flag]
    if (hide !== undefined) for (const line of findLines(body)) line.hide = hide
    for (const note of [MainNotes.CHATING_WORLD_CHAT, MainNotes.CHATING_ROOM_CHAT, MainNotes.CHATING_PRIVATE_CHAT]) MVCMgr.facade.sendNotification(note)
  },
}

function showGagEnd(): void {
  if (GlobalValue.isInBattle) {
    Toasts.show('您的账号已解除禁言')
    return
  }
  ModuleMgr.closeModule(UIDefine.GmModule)
  showAlert('您的账号已解除禁言\n请遵守游戏规则，共创良好游戏环境')
}

function findLines({ ids, types, times }: HiddenChat): ChatLine[] {
  if (times) return ids.flatMap((id, at) => linesByType[types?.[at] ?? '']?.(id).filter((line) => Number(line.createTime) === Number(times[at])) ?? [])
  const { worldDataList, roomDataList } = MVCMgr.chatingProxy
  return ids.flatMap((id) => filterBySender(id, 'userID', [...worldDataList, ...roomDataList])).filter((line) => line.createTime)
}

function filterBySender(id: string, sender: 'userID' | 'sendId', lines: readonly ChatLine[]): ChatLine[] {
  return lines.filter((line) => String(line[sender]) === String(id))
}
