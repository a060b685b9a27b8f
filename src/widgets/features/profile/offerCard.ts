import { ChatContentType, ChatingType, WORLD_CHAT_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ShareCard } from '#models/vo/chat'
import { askSure } from '#session/askSure'
import { CommConfig } from '#tables/readers/CommConfig'

const LEFT_COLOR = '#FFC300'

interface CardOffer {
  /** What the question calls it. */
  what: string
  /** What stands for it in the input. */
  inputText: string
  card: ShareCard
  /** The modules that close when the chat opens, and the chat's start parameters beside the channel. */
  leaves: readonly string[]
  start: object
}

/** Puts a card into the input of the world chat and leads there, if the player may share one and wants to. */
export function offerToWorldChat({ what, inputText, card, leaves, start }: CardOffer): void {
  if (!GlobalDefine.canChatShareNum()) return
  const left = Math.max(0, CommConfig.inst.shareTimes - GlobalValue.userInfo.shareTimes)
  const question = `已将${what}发送至世界频道聊天栏\n是否立即前往编辑聊天内容？\n${StringUtil.toUbbHEX(`(今日还可发送${left}次名片)`, LEFT_COLOR)}`
  askSure(question, () => {
    const line = { content: '', chatType: ChatContentType.SHARE, type: WORLD_CHAT_TYPE.all, ...card }
    MVCMgr.chatingProxy.inputCacheTxt = inputText
    MVCMgr.chatingProxy.shareContent = line
    for (const module of leaves) ModuleMgr.closeModule(module)
    ModuleMgr.openModule(UIDefine.Chating, false, { type: ChatingType.WorldChannel, ...start })
  })
}

/** `kind` is "称号" or "成就". */
export function offerCard(kind: string, name: string, card: ShareCard): void {
  const { titleID, achID, achLevel } = card
  const start = titleID ? { titleID } : { achID, achLevel }
  offerToWorldChat({ what: `${kind}名片`, inputText: `[${kind}：${name}]`, card, leaves: [UIDefine.PersonalSet, UIDefine.TitleSetting], start })
}
