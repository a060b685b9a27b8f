import { MainNotes } from '#common/define/MainNotes'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { showAlert } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText } from '#framework/ui/UIInputText'
import type { DayFirstWin } from '#models/vo/userRecords'
import { GiftItem } from '#modules/FirstWin/child/GiftItem'
import { isAccepted } from '#net/reply'
import type { FuiList } from '#platform/ui/FuiList'
import { FirstWinHandler } from '#session/handlers/FirstWinHandler'
import { leaveMessageDefaultConfig } from '#tables/readers/leaveMessageDefaultConfig'
import { leaveMessageGiftConfig } from '#tables/readers/leaveMessageGiftConfig'
import { fillList } from '#widgets/features/offers/fillList'

const GIFT_COUNT = 6
/** A Chinese character counts as two. */
const MAX_MESSAGE_LENGTH = 20

export class FirstSendGiftWin extends MyModuleWindow {
  private txtContent!: UIInputText
  private lstGift!: FuiList
  private defaultMessage = ''
  private chosen: GiftItem | undefined = undefined
  private isSent = false

  protected override initComponents(): void {
    this.registerComponent('GiftItem', GiftItem)
  }

  protected override initView(): void {
    super.initView()
    fillList(this.lstGift, 'FirstWin/GiftItem', leaveMessageGiftConfig.inst.getRandomGifts(GIFT_COUNT), (cell: GiftItem, gift) => cell.setData(gift))
    this.lstGift.onItemClick(this.choose, this)
    this.onRand()

    const input = this.txtContent
    input.onTextChange = (text) => {
      input.text = StringUtil.subChineseStr(text, MAX_MESSAGE_LENGTH)
    }
    input.onEditingDidBegan = (text) => {
      if (text === this.defaultMessage) input.text = ''
    }
    input.onEditingDidEnded = (text) => {
      input.text = text || this.defaultMessage
    }
  }

  private choose(cell: GiftItem): void {
    this.chosen?.showChosen(false)
    this.chosen = cell
    cell.showChosen(true)
  }

  @Click('btnRand')
  onRand(): void {
    this.defaultMessage = leaveMessageDefaultConfig.inst.getRand()
    this.txtContent.text = this.defaultMessage
  }

  @Click('btnSend')
  async onSend(): Promise<void> {
    const gift = this.chosen?.itemData
    if (!gift) {
      Toasts.show('你还没选择要送的礼物哦')
      return
    }
    const words = this.txtContent.text.trim()
    if (await this.guarded('send', () => isAccepted(FirstWinHandler.instance.sendGift(gift.id, words)))) this.tellSent()
  }

  /** The gift may be accepted only after its answer was given up. */
  $USER_DATA_UPDATE({ data }: { data?: { dayFirstWin?: DayFirstWin } } = {}): void {
    if (data?.dayFirstWin?.isSend) this.tellSent()
  }

  private tellSent(): void {
    if (this.isSent) return
    this.isSent = true
    showAlert('礼物已送出，等待有缘人收到\n快去看看别人送了你什么吧', () => {
      MVCMgr.facade.sendNotification(MainNotes.FIRSTWIN_OPEN)
      this.dispose()
    })
  }

  @Click('btnClose')
  onClose(): void {
    this.dispose()
  }
}
