import { ChatContentType, ChatingType, WORLD_CHAT_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import type { ShareCard } from '#models/vo/chat'
import { tagged } from '#platform/ui/text/Tagged'
import { CommConfig } from '#tables/readers/CommConfig'

const LEFT_COLOR = '#FFC300'
/** One of them has to be there when the chat closes. After a replay there is none. */
const SCREENS_BELOW = [UIDefine.HudMain, UIDefine.RoomModule, UIDefine.BattleModule]

interface CardOffer {
  /** How the question calls the card. */
  cardName: string
  /** The text that stands for the card in the input. */
  inputText: string
  card: ShareCard
  /** Modules to close when the chat opens. */
  modulesToClose: readonly string[]
  /** Start parameters of the chat, besides the channel. */
  chatParams: object
}

/** Puts a card into the input of the world chat and leads there, if the player may share one and wants to. */
export function offerToWorldChat({ cardName, inputText, card, modulesToClose, chatParams }: CardOffer): void {
  if (!GlobalDefine.canChatShareNum()) return
  const left = Math.max(0, CommConfig.inst.shareTimes - GlobalValue.userInfo.shareTimes)
  const question = tagged`已将${cardName}发送至世界频道聊天栏\n是否立即前往编辑聊天内容？\n${StringUtil.toUbbHEX(`(今日还可发送${left}次名片)`, LEFT_COLOR)}`
  askSure(question, () => {
    const line = { content: '', chatType: ChatContentType.SHARE, type: WORLD_CHAT_TYPE.all, ...card }
    Object.assign(MVCMgr.chatingProxy, { inputCacheTxt: inputText, inputAddressee: '', shareContent: line })
    if (!SCREENS_BELOW.some((module) => ModuleMgr.moduleIsOpen(module))) ModuleMgr.syncOpenModule(UIDefine.HudMain)
    for (const module of modulesToClose) ModuleMgr.syncCloseModule(module)
    ModuleMgr.syncOpenModule(UIDefine.Chating, false, { type: ChatingType.WorldChannel, ...chatParams })
  })
}

/** `kind` is "称号" or "成就". */
export function offerCard(kind: string, name: string, card: ShareCard): void {
  const { titleID, achID, achLevel } = card
  const chatParams = titleID ? { titleID } : { achID, achLevel }
  offerToWorldChat({
    cardName: `${kind}名片`,
    inputText: `[${kind}：${name}]`,
    card,
    modulesToClose: [UIDefine.PersonalSet, UIDefine.TitleSetting],
    chatParams,
  })
}
