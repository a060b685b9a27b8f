/*
 * Builds a chat line from its sender's role, state and words, and colours it by his frame. fill
 * looks up the sender and the frame, writes the words, and hands the resulting colour to
 * fillTitle, which decides how much of the sender's identity is shown. Subclasses change the line
 * through nameBeforeWords and fillTitle.
 */
import type { BattleBarrageInfo } from '#battle/comps/BattleBarrageInfo'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { NoticeItemBase } from '#battle/hud/talk/barrage/NoticeItemBase'
import type { Sender } from '#battle/hud/talk/barrage/senders'
import { elementName, isElementDeduced, seatTitle, senderOf, stateOf } from '#battle/hud/talk/barrage/senders'
import { BattleChatChannel, RoleType } from '#common/define/Enums'
import type { Color } from '#platform/util/Color'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { selectPage } from '#widgets/selectPage'

/** A line of chat, under its sender's seat and, once everybody may know it, his element. */
export class BattleNoticeItem extends NoticeItemBase {
  private defaultColor!: Color

  override onConstruct(): void {
    super.onConstruct()
    // Read before fill first recolours the text. A used notice may still have the colour of its
    // last sender's frame, so fill needs this one to go back to.
    this.defaultColor = (this.findChild('txtTitle') ?? this.getChild('txtDesc')).color
  }

  protected fill({ userID, desc }: BattleBarrageInfo): void {
    const sender = senderOf(userID)
    const frameId = CombatApi.battleProxy.getRoleInfo(userID)?.raceFrameID
    const frame = frameId ? FrameConfig.inst.getDataById(frameId) : null
    const text = this.getChild('txtDesc')
    text.color = frame?.color?.length ? frame.ccColor : this.defaultColor
    text.text = `${this.nameBeforeWords()}${stateOf(sender)}${CommStrConfig.inst.colon}${desc}`
    this.fillTitle(sender, text.color)
    // A phrase without a speed, or with speed 0, leaves the present speed.
    this.speed = this.findPhrase()?.speed || this.speed
  }

  protected nameBeforeWords(): string {
    return ''
  }

  /**
   * A ghost who writes to Entire appears only under the name of his role type, without seat or
   * element. An exposed element stands in txtProp beside the seat; one that is merely deduced is
   * appended to the seat in the title, and txtProp stays empty.
   */
  protected fillTitle(sender: Sender | undefined, color: Color): void {
    const isGhost = sender?.role.roleType === RoleType.GHOST && this.barrageInfo.channel === BattleChatChannel.Entire
    const isMarked = !isGhost && sender?.hero.isElementExposed === true
    const mark = this.getChild('txtProp')
    if (!sender) this.showTitle('', color)
    else if (isGhost) this.showTitle(sender.hero.roleTypeData.name, color)
    else this.showTitle(seatTitle(sender) + (!isMarked && isElementDeduced(sender) ? elementName(sender) : ''), color)
    mark.text = sender && isMarked ? elementName(sender) : ''
    // Without a sender the colour of index 0 is taken, though the mark has no text then.
    mark.color = CombatDefine.FIVE_COLOR[sender?.role.fiveElemId ?? 0]
    selectPage(this, 'ctrlProp', isMarked)
  }
}

bindToBattleUi(BattleNoticeItem, BATTLE_UI, 'BattleNoticeItem')
