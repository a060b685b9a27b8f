import { AlertBtnType, FUNCTION_SWITCH, GmTap } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { SocketListener } from '#net/PomeloBase'
import { escapeMarkup } from '#platform/ui/text/markup'

interface FunctionSwitch {
  ids: FUNCTION_SWITCH[]
  /** 1: off. */
  type: number
  /** 0: in China, 1: elsewhere. */
  nationalType: number
}

/** Chat lines that a manager has judged: parallel lists of texts. Without `times`, all that those players said in public. */
interface JudgedChat {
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

/** What a player has said, by the push's type: in the world, in private, in the room. */
const linesOf: Readonly<Record<string, ((userID: string) => ChatLine[]) | undefined>> = {
  1: (id) => saidBy(id, 'userID', MVCMgr.chatingProxy.worldDataList),
  2: (id) => saidBy(id, 'sendId', MVCMgr.chatingProxy.findChatUserList(id)?.record ?? []),
  3: (id) => saidBy(id, 'userID', MVCMgr.chatingProxy.roomDataList),
}

/** What game managers do to a player, by the name of the push. */
export const gmPushes: Record<string, SocketListener> = {
  msgWarning({ reason }: { reason?: string }) {
    const text = `您因"${StringUtil.toUbbHEX(escapeMarkup(reason ?? ''), REASON_COLOR)}"\n受到系统警告\n请认真游戏,如继续恶劣行为可能导致封号`
    GameTextTipsMgr.getInstance().createAlert(text, AlertBtnType.SURE)
  },

  msgGag({ gagEndTime }: { gagEndTime: number }) {
    if (Number(gagEndTime) === 0) return liftGag()
    ModuleMgr.openModule(UIDefine.GmModule, false, { userInfo: GlobalValue.userInfo, type: GmTap.sealOrBanUserTap, subIdx: 2 })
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

  msgGMChat(body: JudgedChat) {
    const hide = HIDE_STATES[body.flag]
    if (hide !== undefined) for (const line of judgedLines(body)) line.hide = hide
    for (const note of [MainNotes.CHATING_WORLD_CHAT, MainNotes.CHATING_ROOM_CHAT, MainNotes.CHATING_PRIVATE_CHAT]) MVCMgr.facade.sendNotification(note)
  },
}

function liftGag(): void {
  const tips = GameTextTipsMgr.getInstance()
  if (GlobalValue.isInBattle) {
    tips.createBlack('您的账号已解除禁言')
    return
  }
  ModuleMgr.closeModule(UIDefine.GmModule)
  tips.createAlert('您的账号已解除禁言\n请遵守游戏规则，共创良好游戏环境', AlertBtnType.SURE)
}

function judgedLines({ ids, types, times }: JudgedChat): ChatLine[] {
  if (times) return ids.flatMap((id, at) => linesOf[types?.[at] ?? '']?.(id).filter((line) => Number(line.createTime) === Number(times[at])) ?? [])
  const { worldDataList, roomDataList } = MVCMgr.chatingProxy
  return ids.flatMap((id) => saidBy(id, 'userID', [...worldDataList, ...roomDataList])).filter((line) => line.createTime)
}

function saidBy(id: string, sender: 'userID' | 'sendId', lines: readonly ChatLine[]): ChatLine[] {
  return lines.filter((line) => String(line[sender]) === String(id))
}
