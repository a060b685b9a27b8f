/*
 * Collects the length, the reason and the contact of a gag or a seal, and sends them after a
 * question. The base class owns the form and the order of steps, while the two subclasses supply
 * the wording, the list of reasons and the command. Both texts travel in one string, which the
 * player's notice takes apart again.
 */
import { GmType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import type { UIInputText } from '#framework/ui/UIInputText'
import { PUNISHED_FOR_EVER } from '#models/isPunished'
import type { GmParams } from '#modules/GmModule/GmWindow'
import { GmWindow } from '#modules/GmModule/GmWindow'
import type { Target } from '#modules/GmModule/tools/measures'
import { confirmMeasure, fillCombo, fillReasons, hasText, targetOf } from '#modules/GmModule/tools/measures'
import type { FuiComboBox } from '#platform/ui/FuiComboBox'
import type { Tagged } from '#platform/ui/text/Tagged'
import { tagged } from '#platform/ui/text/Tagged'
import { GMHandler } from '#session/handlers/GMHandler'
import { QQGroupConfig } from '#tables/readers/QQGroupConfig'
import { selectPage } from '#widgets/selectPage'

/** By page of "btnC". */
const DAYS = [1, 7, PUNISHED_FOR_EVER]
const MAX_CONTACT_LENGTH = 15

/** A penalty that lasts: how long, why, and whom the player may ask about it. */
abstract class GmPenaltyWin extends GmWindow {
  /**
   * The form reads these while it is being filled, so a subclass must have them set before the
   * window starts up.
   */
  protected abstract readonly word: string
  protected abstract readonly reasons: GmType
  protected abstract question(name: Tagged): Tagged
  protected abstract send(target: Target, hours: number, reason: string): void

  private reseanCombo!: FuiComboBox
  private qQCombo!: FuiComboBox
  declare private reason: UIInputText
  declare private contact: UIInputText

  override onStartUp(params: GmParams): void {
    super.onStartUp(params)
    const { qqService } = QQGroupConfig.inst
    // Starts on the first page, which stands for one day.
    selectPage(this.contentPane, 'btnC', 0)
    this.reason = fillReasons(this.reseanCombo, this.reasons)
    this.reason.promptTextBak = `请输入${this.word}原因`
    // The configured number is the only choice offered, and without one the list is empty and the
    // contact must be typed. Typed text loses all that isn't a digit and is cut to the maximum
    // length.
    this.contact = fillCombo(this.qQCombo, qqService ? [qqService] : [], (typed) => typed.replace(/\D/g, '').slice(0, MAX_CONTACT_LENGTH))
    this.contact.promptTextBak = '请输入客服QQ'
  }

  @Click('btnBan')
  onBan(): void {
    // The second check runs only if the first succeeds, so one press shows one hint at most.
    if (!hasText(this.reason, `请在选项"${this.word}原因"中输入内容`) || !hasText(this.contact, '请在选项"联系客服"中输入内容')) return
    const target = targetOf(this.params)
    const days = DAYS[this.contentPane!.findController('btnC')!.selectedIndex]
    // Days become hours, so 7 is sent as 168. The value for a penalty without end is a marker and
    // must go out as it is, not multiplied by 24.
    const [hours, duration] = days === PUNISHED_FOR_EVER ? [PUNISHED_FOR_EVER, '永久'] : [days * 24, `${days}天`]
    // The reason may contain an "@" of its own, because the notice splits at the last one and a
    // typed contact has digits only.
    const reason = `${this.reason.text}@${this.contact.text}`
    confirmMeasure(tagged`${this.question(target.name)}\n${this.word}时间:${duration}`, () => this.send(target, hours, reason))
  }
}

export class GmBanSpeakWin extends GmPenaltyWin {
  protected readonly word = '禁言'
  protected readonly reasons = GmType.GM_BAN

  protected question(name: Tagged): Tagged {
    return tagged`是否限制${name}进行发言？`
  }

  protected send({ userID, tipOffRid }: Target, hours: number, reason: string): void {
    // The hours come before the reason here, but after it in the command for a seal.
    GMHandler.instance.cmdGagUser(userID, hours, reason, tipOffRid)
  }
}

export class GmSealAccountWin extends GmPenaltyWin {
  protected readonly word = '封号'
  protected readonly reasons = GmType.GM_SEAL

  protected question(name: Tagged): Tagged {
    return tagged`是否对${name}进行封号处理？`
  }

  protected send({ userID, tipOffRid }: Target, hours: number, reason: string): void {
    GMHandler.instance.cmdSealUser(userID, reason, hours, tipOffRid)
  }
}
