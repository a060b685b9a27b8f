/*
 * Serves three measures with one window: a warning, a kick and the dismissal of a room. The start
 * parameters select an entry of a table, which supplies the wording, the reasons, the question and
 * the command. The button then checks the reason, asks and sends.
 */
import { GmMeasure, GmTap, GmType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import type { UIInputText } from '#framework/ui/UIInputText'
import type { GmParams } from '#modules/GmModule/GmWindow'
import { GmWindow } from '#modules/GmModule/GmWindow'
import type { Target } from '#modules/GmModule/tools/measures'
import { confirmMeasure, fillReasons, hasText, targetOf } from '#modules/GmModule/tools/measures'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComboBox } from '#platform/ui/FuiComboBox'
import type { Tagged, TextValue } from '#platform/ui/text/Tagged'
import { tagged } from '#platform/ui/text/Tagged'
import { GMHandler } from '#session/handlers/GMHandler'
import { selectPage } from '#widgets/selectPage'

interface Page {
  word: string
  reasons: GmType
  question(name: Tagged): TextValue
  send(target: Target, reason: string): void
}

/**
 * The record type demands an entry for each measure, so a new one can't be added to the enum
 * without its wording and command here.
 */
const PAGES: Readonly<Record<GmMeasure, Page>> = {
  [GmMeasure.Warn]: {
    word: '警告',
    reasons: GmType.GM_WARN,
    question: (name) => tagged`是否警告${name}`,
    send: ({ userID, tipOffRid }, reason) => GMHandler.instance.cmdWarningUser(userID, reason, tipOffRid),
  },
  [GmMeasure.Kick]: {
    word: '踢出',
    reasons: GmType.GM_KICK_GAME,
    question: (name) => tagged`是否将${name}踢出游戏`,
    send: ({ userID, tipOffRid }, reason) => GMHandler.instance.cmdKickUser(userID, reason, tipOffRid),
  },
  [GmMeasure.Dismiss]: {
    word: '解散',
    reasons: GmType.GM_JIANSAN,
    // A dismissal concerns the room and not a player, so neither the question nor the command uses
    // the name or the userID.
    question: () => '是否解散该房间',
    send: ({ tipOffRid }, reason) => GMHandler.instance.cmdDismissBattleRoom(reason, tipOffRid),
  },
}

/** The measures that need nothing but a reason. */
export class GmWarnWin extends GmWindow {
  private warnCombo!: FuiComboBox
  private btnWarn!: FuiButton
  declare private page: Page
  declare private reason: UIInputText

  override onStartUp(params: GmParams): void {
    super.onStartUp(params)
    // The tap for a dismissal decides alone, whatever subIdx says. For other taps subIdx is the
    // measure, and a warning is the default.
    const measure: GmMeasure = params.type === GmTap.dismissRoomTap ? GmMeasure.Dismiss : (params.subIdx ?? GmMeasure.Warn)
    this.page = PAGES[measure]
    const { word, reasons } = this.page
    this.reason = fillReasons(this.warnCombo, reasons)
    this.reason.promptTextBak = `请输入${word}原因`
    // The measure's number is also the page number of both controllers, so the enum and the pages
    // in the package must keep the same order.
    selectPage(this, 'typeC', measure)
    selectPage(this.btnWarn, 'c1', measure)
    if (this.windowFrame?.title) this.windowFrame.title = word
  }

  @Click('btnWarn')
  onWarn(): void {
    // These functions are called apart from their page, which works because the table's functions
    // don't use "this".
    const { word, question, send } = this.page
    const target = targetOf(this.params)
    // Read at the press, so the text that was checked is the one that is sent after the question.
    const reason = this.reason.text
    if (hasText(this.reason, `请输入${word}原因`)) confirmMeasure(question(target.name), () => send(target, reason))
  }
}
