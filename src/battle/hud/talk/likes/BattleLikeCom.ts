import { bindToBattleChild } from '#battle/context/battleUi'
import { BattleLikeType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { now } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { SoundMgr } from '#services/sound/SoundMgr'
import { BattleMiscConfig } from '#tables/readers/BattleMiscConfig'

/** From the page of an invitation to the page of its answer. */
const ANSWER_OFFSET = 2

/** The bubble on a portrait that invites the player to like or thank that teammate. */
export class BattleLikeCom extends FuiComponent {
  /** True while the player is invited and hasn't answered. */
  likeFlag = false
  likeType = BattleLikeType.LIKE
  private m_pLikeEndTime = 0
  private page!: FuiController

  override onConstruct(): void {
    super.onConstruct()
    this.page = this.getController('c1')
  }

  get isShowLike(): boolean {
    return now() <= this.m_pLikeEndTime
  }

  setLike(likeType = BattleLikeType.LIKE): void {
    this.likeType = likeType
    this.likeFlag = true
    this.m_pLikeEndTime = now() + BattleMiscConfig.inst.likeShowTime
    this.page.selectedIndex = likeType
    // Stopped, because the end of an earlier answer would close this invitation.
    this.getTransition('t1').stop()
    this.getTransition('t0').play()
  }

  /** Called in every tick. */
  updateLikeState(): void {
    if (this.isShowLike) return
    this.likeFlag = false
    this.page.selectedIndex = 0
  }

  /** Plays the player's answer. */
  resetLike(): void {
    this.likeFlag = false
    this.m_pLikeEndTime = Number.MAX_VALUE
    this.page.selectedIndex = this.likeType + ANSWER_OFFSET
    SoundMgr.instance.playEffect(SoundEnum.LikeEffect)
    this.getTransition('t1').play(() => {
      this.m_pLikeEndTime = 0
    })
  }
}

bindToBattleChild(BattleLikeCom, 'HumanHeroComp', 'likeLoader')
