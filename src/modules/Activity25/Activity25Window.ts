/*
 * Builds the page of level gifts and packs. tasks() turns the arguments and the record into one
 * list of rows, free gifts first, and each row carries its own claim function: a gift is requested
 * at once, a pack first asks the player and then pays. The base class and Activity25RewardItem
 * draw the rows.
 */
import { DateUtil } from '#common/DateUtil'
import { MoneyName } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { isStillPaying, payOrOfferMore } from '#models/wallet'
import type { GiftOrPack } from '#modules/Activity25/child/Activity25RewardItem'
import { Activity25RewardItem } from '#modules/Activity25/child/Activity25RewardItem'
import type { FuiObject } from '#platform/ui/FuiObject'
import { tagged } from '#platform/ui/text/Tagged'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import { listOf } from '#tables/listOf'
import type { Pack } from '#widgets/features/activity/packs'
import { openSkillVideo } from '#widgets/features/activity/pageLinks'
import { TaskPage } from '#widgets/features/activity/TaskPage'
import { claimState } from '#widgets/features/ClaimButton'
import { AT_ORIGIN } from '#widgets/features/roles/RoleFigure'

interface LevelGifts {
  /** In seconds. */
  endTime: number
  /** By index of `freeInfo` and of `buyInfo`. */
  reward: Record<number, number | undefined>
  isBuy: Record<number, number | undefined>
}

interface LevelGiftArgs {
  freeInfo: { freeLevel: number; freeBonus?: Bonus; bonus?: Bonus; zk?: number }[]
  buyInfo: (Required<Pack> & { zk?: number })[]
}

/** Their figures are in "dbCom1" and "dbCom2"; each has a button for its video. */
const ROLES = [
  { roleID: 106, skinID: 10601 },
  { roleID: 104, skinID: 10401 },
]

/**
 * Gives empty text if the bonus holds no item, so the question in offer() can still be built.
 */
const firstName = (bonus: Bonus) => RewardUtil.analysisBonus(bonus)[0]?.itemTypeData.name ?? ''

/** Gifts by the highest role level, then packs to buy once. */
export class Activity25Window extends TaskPage<LevelGifts, LevelGiftArgs, GiftOrPack> {
  private txtYear!: FuiObject
  private txtMonth!: FuiObject
  private txtDay!: FuiObject
  private txtTime!: FuiObject

  protected override get rowItem() {
    return 'itemCom'
  }

  protected override get rowClass() {
    return Activity25RewardItem
  }

  protected override initView(): void {
    super.initView()
    // A tap on a reward shows its tips, and mustn't move the list.
    this.lstTask.scrollItemToViewOnClick = false
    // The place in ROLES gives the number in the names: the first role belongs to "btnVideo1" and
    // "dbCom1".
    for (const [i, { roleID }] of ROLES.entries()) this.getComponent(`btnVideo${i + 1}`).onClick(() => openSkillVideo(roleID))
  }

  override onStartUp(): void {
    super.onStartUp()
    for (const [i, { skinID }] of ROLES.entries()) this.showFigure(this.getChildRecursive(`dbCom${i + 1}`), skinID, AT_ORIGIN)
    this.saveSeen({ canGet: MVCMgr.activityProxy.getActivity25RecvCount() })
  }

  protected override refresh(): void {
    super.refresh()
    const { endTime } = this.record
    // The end is shown as 24:00 of the day before: an end at 0:00 on 5 May reads 4 May 24:00. The
    // end time in the player's record goes before that of the activity.
    const lastDay = DateUtil.dayBefore(endTime ? DateUtil.stampToDate(endTime) : new Date(this.typeData.endTimeMs))
    this.txtYear.text = lastDay.getFullYear()
    this.txtMonth.text = lastDay.getMonth() + 1
    this.txtDay.text = lastDay.getDate()
    this.txtTime.text = '24:00'
  }

  protected tasks(): GiftOrPack[] {
    const { reward, isBuy } = this.record
    const gifts = listOf(this.args.freeInfo).map(({ freeLevel, freeBonus, bonus, zk }, index): GiftOrPack => {
      const isReached = GlobalValue.userInfo.maxRoleLevel >= freeLevel
      return {
        zk,
        level: freeLevel,
        words: '',
        key: index,
        rewards: RewardUtil.analysisBonus(bonus ?? freeBonus) ?? [],
        state: claimState(isReached && reward?.[index], isReached),
        // The server is told a gift by its index in freeInfo, so the list must keep its order.
        claim: () => {
          this.logClaim()
          return this.send('getFreeBonus', { index })
        },
      }
    })
    // Passing false as reached keeps a pack from ever being claimable; it is bought with its own
    // button.
    const packs = listOf(this.args.buyInfo).map(
      (pack, index): GiftOrPack => ({
        zk: pack.zk,
        price: pack,
        words: '',
        rewards: RewardUtil.analysisBonus(pack.bonus),
        state: claimState(isBuy?.[index], false),
        // The promise is fulfilled as soon as offer() has asked, and doesn't wait for the
        // purchase.
        claim: async () => this.offer(pack, index),
      }),
    )
    return [...gifts, ...packs]
  }

  /**
   * The question comes only while the gifts run and no other payment is under way. A record
   * without an end time counts as ended, since 0 stands for it.
   */
  private offer(pack: Required<Pack>, index: number): void {
    const question = tagged`确定花费${pack.costValue}${MoneyName[pack.costType]}购买[color=#FFFAC4]${firstName(pack.bonus)}[/color]吗？`
    if (DateUtil.secondsLeft(this.record.endTime ?? 0) < 0) Toasts.show('活动已结束')
    else if (!isStillPaying()) askSure(question, () => payOrOfferMore(pack.costType, pack.costValue, () => this.request('buy', { index })))
  }
}
