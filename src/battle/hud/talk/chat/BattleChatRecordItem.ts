import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { Id } from '#battle/define/snapshot'
import { StringUtil } from '#common/StringUtil'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'

export interface AudienceLine {
  userID: Id
  userName: string
  content: string
}

/** A Chinese character takes two. */
const LINE_UNITS = 32

/** One message of the spectator room, on as many lines as it needs. */
export class BattleChatRecordItem extends FuiComponent {
  setData({ userID, userName, content }: AudienceLine): void {
    const battle = CombatApi.battleProxy
    const name = (battle.getRoleInfo(userID)?.isOver === false && battle.getRoleIndexName(userID)) || `[观众]${userName}`
    const message = breakLines(content, LINE_UNITS - StringUtil.getLength(`${name}：`))
    const title = this.getChild<FuiTextField>('title')
    title.setVar('name', name).setVar('msg', message).flushVars()
    this.height = Math.max(this.initHeight, title.height)
  }
}

/** `firstRoom`: the width that is left on the first line, after the name. */
function breakLines(text: string, firstRoom: number): string {
  let line = firstRoom > 0 ? StringUtil.subChineseStr(text, firstRoom) : ''
  const lines = [line]
  for (let rest = text.slice(line.length); rest; rest = rest.slice(line.length)) {
    line = StringUtil.subChineseStr(rest, LINE_UNITS)
    lines.push(line)
  }
  return lines.join('\n')
}

bindToBattleUi(BattleChatRecordItem, BATTLE_UI, 'ChatRecordItem')
