/*
 * Shows the reason, the end and the contact of a gag or a seal, taken from the player data in the
 * start parameters. The page number decides which of the two is read, and the stored reason is
 * split into its text and a contact. Confirming closes the window and then runs the callback of
 * whoever opened it, while the close button only closes.
 */
import { ChannelFun } from '#common/ChannelFun'
import { DateUtil } from '#common/DateUtil'
import { PenaltyNotice } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { PUNISHED_FOR_EVER } from '#models/isPunished'
import type { GmParams } from '#modules/GmModule/GmWindow'
import { GmWindow } from '#modules/GmModule/GmWindow'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { ChannelShieldConfig } from '#tables/readers/ChannelShieldConfig'
import { QQGroupConfig } from '#tables/readers/QQGroupConfig'
import { selectPage } from '#widgets/selectPage'

export const PLAYER_NOTICES: readonly number[] = [PenaltyNotice.Sealed, PenaltyNotice.Gagged]

/** The contact follows the last "@", because the reason itself may contain one. */
function splitReason(stored: string): [reason: string, contact: string] {
  // "a@b@123" gives the reason "a@b" and the contact "123". A text without "@" is all reason, with
  // an empty contact.
  const at = stored.lastIndexOf('@')
  return at < 0 ? [stored, ''] : [stored.slice(0, at), stored.slice(at + 1)]
}

function dateOf(seconds: number): string {
  return DateUtil.millisecondsToDate(seconds * 1000, 'yyyy年M月d日h时m分s秒')
}

/** Why somebody is gagged or sealed, and for how long. */
export class GmSealUserTipsWin extends GmWindow {
  private txtContent!: FuiTextField
  private txtTime!: FuiTextField
  private txtQQ!: FuiTextField

  override onStartUp(params: GmParams): void {
    super.onStartUp(params)
    const { userInfo = {}, subIdx = PenaltyNotice.LiftGag } = params
    // The pages for lifting a penalty show the same data as the pages that announce it, so each
    // pair shares one branch.
    const isSeal = subIdx === PenaltyNotice.Sealed || subIdx === PenaltyNotice.LiftSeal
    const [reason, contact] = splitReason((isSeal ? userInfo.sealReason : userInfo.gagReason) ?? '')
    // A missing or unreadable end time becomes 0, so the comparison and the date below always get
    // a number.
    const end = Number(isSeal ? userInfo.sealEndTime : userInfo.gagEndTime) || 0
    selectPage(this, 'typeC', subIdx)
    this.txtContent.text = reason
    this.txtTime.text = end === PUNISHED_FOR_EVER ? (isSeal ? '永久封号' : '永久禁言') : dateOf(end)
    // The contact from the configuration goes first. The one stored with the reason is used only
    // when none is configured.
    this.txtQQ.text = `客服QQ:${QQGroupConfig.inst.qqService || contact}`
    this.txtQQ.visible = !ChannelShieldConfig.inst.getTypeData(ChannelFun.getPidRaw(), false)?.sealQQ
  }

  /** Shown above the loading view, which a refused login leaves open. */
  override show(): void {
    super.show()
    MyLayerMgr.instance.loaderLayer.addChild(this)
  }

  @Click('btnSure')
  onSure(): void {
    // Taken out before the window closes, so that the callback doesn't depend on what closing does
    // to the window's state.
    const { callVo } = this.params
    this.close()
    callVo?.apply()
  }

  @Click('btnClose')
  onCancel(): void {
    this.close()
  }
}
