/*
 * Lets the player tick reasons for reporting somebody and sends the report. onStartUp builds one
 * row per reason, and each tap on a row goes through onReason to updateChoice, which recomputes
 * the greying from all rows. The ticks live in the rows alone; tickedIds collects them whenever
 * they are needed. onSend checks them and hands the current params to send, which closes the
 * window after an accepted reply.
 */
import type { ComplainBeType, RoleType } from '#common/define/Enums'
import { ComplainType, LogId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { showAlert } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText } from '#framework/ui/UIInputText'
import { ComplainItem } from '#modules/Complain/ComplainItem'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { tagged } from '#platform/ui/text/Tagged'
import { TipOffHandler } from '#session/handlers/TipOffHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { ComplainConfig } from '#tables/readers/ComplainConfig'
import { oneLine, shortNameOf } from '#widgets/features/profile/playerName'
import { SocialDialog } from '#widgets/features/social/SocialDialog'
import { selectPage } from '#widgets/selectPage'

/**
 * Only the user's ID is required; the window copes with each of the others being left out.
 */
export interface ComplainParams {
  userID: string | number
  /** The account, for a channel that takes reports itself. */
  uid?: string
  userName?: string
  /** The reported words, the lines around them joined by "</br>", and when they were said. */
  content?: string
  context?: string
  contentTime?: number
  beType?: ComplainBeType
  /** Only in reports from the results of a battle. */
  roleType?: RoleType
  videoUrl?: string
  /** Reasons that are ticked at first. */
  defaultSel?: readonly number[]
  closeCb?: () => void
}

/**
 * Used if the configured limit is missing, zero or not a number.
 */
const DEFAULT_LIMIT = 3
const NAME_COLOR = '#EECA92'
/** Characters of the reported words that the window has room for; the report holds all of them. */
const MAX_SHOWN_LENGTH = 90
/** Up to this number of reasons there is more space between them. */
const FEW_REASONS = 4

export class ComplainWindow extends SocialDialog {
  private uiCom!: FuiComponent
  private txtContent!: FuiTextField
  private txtReason!: UIInputText
  private lstReason!: FuiList
  private btnOk!: FuiButton

  /**
   * Set by onStartUp, and compared by identity in send to recognise the opening.
   */
  declare private params: ComplainParams

  protected override initComponents(): void {
    this.registerComponent('ComplainItem', ComplainItem)
  }

  override onStartUp(params: ComplainParams): void {
    const type = GlobalValue.isInBattle ? ComplainType.IN_BATTLE : ComplainType.NOT_IN_BATTLE
    // The place decides both the list of reasons and the page that each row shows.
    const reasons = ComplainConfig.inst.getReasonList(type)
    const content = oneLine(params.content)
    const shown = StringUtil.firstChars(content, MAX_SHOWN_LENGTH)
    this.params = params
    if (this.windowFrame) this.windowFrame.title = tagged`正在举报${StringUtil.toUbbHEX(shortNameOf(params), NAME_COLOR)}`
    // The two texts differ only if something was cut off, so a short text gets no ellipsis.
    this.txtContent.text = shown === content ? content : `${shown}…`
    this.txtReason.text = ''
    selectPage(this.uiCom, 'content', !!content)

    // The list would select one row at a time; here each row ticks itself.
    this.lstReason.selectionMode = 'none'
    // Rows of an earlier opening are disposed of along with their click handlers; otherwise the
    // reasons would pile up.
    this.lstReason.removeChildren(0, -1, true)
    this.lstReason.columnGap = reasons.length <= FEW_REASONS ? 70 : 0
    for (const id of reasons) {
      const row = this.lstReason.addChild(this.createObject<ComplainItem>('ComplainItem')!)
      // The row flips its own tick on a tap, and onReason relies on finding the new state.
      row.changeStateOnClick = true
      row.setTipOffData(id, type)
      row.selected = params.defaultSel?.includes(id) ?? false
      row.onClick(() => this.onReason(row))
    }
    // Once after the loop, because the greying depends on the ticks of all rows, including those
    // from defaultSel.
    this.updateChoice()
  }

  private get rows(): readonly ComplainItem[] {
    // The cast holds because onStartUp fills the list with nothing but ComplainItem rows.
    return this.lstReason.children as ComplainItem[]
  }

  private get tickedIds(): number[] {
    return this.rows.filter((row) => row.selected).map((row) => row.complainId)
  }

  private onReason(row: ComplainItem): void {
    // A grey row was not ticked before, so the tap has just ticked it, and that is taken back
    // here.
    if (row.grayText) {
      Toasts.show('最多选择3项举报原因')
      row.selected = false
    }
    this.updateChoice()
  }

  /**
   * With a limit of 3, the third tick greys all unticked rows; removing one tick brings the count
   * to 2 and clears them all. Ticked rows stay clear, so the player can change his choice.
   */
  private updateChoice(): void {
    const count = this.tickedIds.length
    const limit = Number(CommConfig.inst.limitReasons) || DEFAULT_LIMIT
    for (const row of this.rows) row.grayedText = count >= limit && !row.selected
    this.btnOk.grayed = count === 0
  }

  @Click('btnOk')
  onSend(): void {
    // Checked here too, because updateChoice only sets the button's grey look.
    if (this.tickedIds.length === 0) Toasts.show('请至少勾选1项举报原因')
    else void this.guarded(`report ${this.params.userID} ${this.params.content}`, () => this.send(this.params))
  }

  private async send(params: ComplainParams): Promise<void> {
    const { userID, content = '', beType, context, contentTime, roleType, videoUrl } = params
    CMD.instance.operlog(LogId.Log_2312)
    // Read before the wait for the reply, so the report holds the ticks and text of this moment.
    const described = { ids: this.tickedIds, reason: this.txtReason.text }
    const reply = await TipOffHandler.instance.cmdTipOff({ beUserID: String(userID), ...described, beType, content, contentTime, context, roleType, videoUrl })
    // After a refusal the window stays open with its ticks and text.
    if (!isAccepted(reply)) return
    showAlert('您的举报已经收到，我们会尽快处理', () => {
      // By the time the alert is answered, the window may show another report, whose params are a
      // different object; that one stays open.
      if (params === this.params) this.close()
    })
  }

  @Click('btnCancle')
  onCancel(): void {
    this.close()
  }
}
