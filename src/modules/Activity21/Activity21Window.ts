/*
 * Offers two packs and plays skill videos of three roles. Choosing a pack logs its name and opens
 * a question with price and contents, and the purchase is made by the callback of that question.
 * The video buttons share playVideo, to which they pass fixed ids.
 */
import { LogId, LogType, MoneyName } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { askSure } from '#framework/ui/alerts'
import { CMD } from '#net/CMD'
import type { PackId } from '#widgets/features/activity/families/TwoPacksPage'
import { TwoPacksPage } from '#widgets/features/activity/families/TwoPacksPage'
import type { Pack } from '#widgets/features/activity/packs'
import { contentsOf } from '#widgets/features/activity/packs'
import { openSkillVideo } from '#widgets/features/activity/pageLinks'

/** Names of the packs in the log. */
const PACK_NAMES = { 1: '狩藤', 2: '筱帆、芷研' }

/** Packs with roles on trial, and videos of their skills. */
export class Activity21Window extends TwoPacksPage {
  override onStartUp(): void {
    CMD.instance.operlog(LogId.Log_3706)
    super.onStartUp()
  }

  protected offer(id: PackId, pack: Pack): void {
    // Logged before the question, so an offer that the player then declines is recorded too.
    CMD.instance.operlog(LogId.Log_3717, LogType.OutBattle, [PACK_NAMES[id]])
    askSure(`确定花费${pack.costValue}${MoneyName.emoney}购买体验包吗？\n${contentsOf(pack)}`, () => this.buy(id))
  }

  @Click('btnVideo1')
  onVideo1(): void {
    this.playVideo('狩藤', 302, 30022)
  }

  @Click('btnVideo2')
  onVideo2(): void {
    this.playVideo('筱帆', 104, 10031)
  }

  @Click('btnVideo3')
  onVideo3(): void {
    this.playVideo('芷研', 110, 11011)
  }

  /**
   * The name goes to the log alone, while the two ids pick the video; the three values have to
   * belong to the same role.
   */
  private playVideo(name: string, roleID: number, skillID: number): void {
    CMD.instance.operlog(LogId.Log_3718, LogType.OutBattle, [name])
    openSkillVideo(roleID, skillID)
  }
}
