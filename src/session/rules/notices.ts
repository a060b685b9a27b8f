import { ChatContentType } from '#common/define/Enums'
import type { ChatMessage } from '#models/vo/chat'

const NOTICES: readonly unknown[] = [ChatContentType.NOTICE, ChatContentType.FRIENDWIN]

/** Written by the server or by this client. Its text may have tags. */
export function isNotice({ chatType }: ChatMessage): boolean {
  return NOTICES.includes(chatType)
}

/** For lines that are pushed. The kind of a line comes from its sender's client, but only the server may send notices. */
export function withoutFalseNotice<Line extends ChatMessage>(line: Line): Line {
  if ((line.userID || line.sendId) && isNotice(line)) line.chatType = ChatContentType.MSG
  return line
}
