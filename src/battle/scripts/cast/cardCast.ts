/*
 * Runs a skill button with two stages, the second of which plays a drawn card. Each update
 * compares the skill's status with the one remembered from the update before. Leaving status 0
 * starts the drawing animation, then the card is looked up through the second skill's effects, and
 * once the drawing time is over its icon and tip go on the button. A press in the second stage
 * obeys the same time and then a condition that depends on the card's type. Status 0 or a cooldown
 * forgets the card.
 */
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { refuse } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { playSound } from '#battle/context/sounds'
import { BaseCastOutData } from '#battle/define/BaseCastOutData'
import type { Id } from '#battle/define/snapshot'
import { isFindable } from '#battle/scripts/aimTargets'
import { BaseCast } from '#battle/scripts/cast/BaseCast'
import { passedTime } from '#common/BattleTime'
import { BundleDefine, CSV_STATUS_TYPE } from '#common/define/Enums'
import { listOf } from '#tables/listOf'
import { EffectConfig } from '#tables/readers/EffectConfig'
import { EffectSuffixConfig } from '#tables/readers/EffectSuffixConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

enum CardType {
  repeatItem = 1,
  cleanse = 3,
  reveal = 6,
}

interface Card {
  type: CardType
  skillId: number
}

interface CardParam {
  pokerList: Record<Id, Card | undefined>
  effect_id: number
}

/** Length of the animation of drawing a card. */
const DRAW_MS = 1600

/** In the first stage the server draws a card. The second stage shows that card and plays it. */
class Cast_1018 extends BaseCast<CardParam> {
  private stage = 0
  private card: Card | undefined
  /**
   * The passedTime() from which the card may be shown and played; -1 means that no drawing has to
   * be waited for.
   */
  private drawnAt = -1
  private shownItemId = 0
  private animation: AniDbSkin | null = null

  override initData(...data: Parameters<BaseCast<CardParam>['initData']>): void {
    super.initData(...data)
    // A button set up in the middle of the second stage must not play the drawing again, so the
    // current status counts as already seen.
    this.stage = this.m_pInfo.status
  }

  override OnEcsUpdate(elapsed: number): void {
    super.OnEcsUpdate(elapsed)
    const { status, isCd } = this.m_pInfo
    if (status === 0 || isCd) this.forgetCard()
    else if (!this.card) this.takeCard()
    else if (passedTime() >= this.drawnAt) this.showCard(this.card)
    // Stays last, because takeCard recognises the start of the second stage by the old value, 0.
    this.stage = status
  }

  override destory(): void {
    this.freeAnimation()
    super.destory()
  }

  protected override cast(): void {
    // The time is checked first, so a press during the drawing does nothing and shows no toast.
    // Outside status 1 the press goes straight to the base class.
    if (this.m_pInfo.status !== 1 || (passedTime() >= this.drawnAt && this.canPlayCard())) super.cast()
  }

  private get secondStage(): BattleSkillInfo | undefined {
    return this.m_pEntity?.skillComp?.getSkillInfo(this.m_pInfo.skillTypeData.nextSkillIdList?.[0])
  }

  private canPlayCard(): boolean {
    switch (this.card?.type) {
      case CardType.repeatItem:
        return !!this.secondStage?.lastUseItemId || refuse('尚未使用过道具，请稍后使用')
      case CardType.cleanse:
        return (
          this.m_pEntity?.statusComp?.hasStatusByStausType(CSV_STATUS_TYPE.STATUS_TYPE_ATTACK_BUFF) || refuse('身上没有被审判者击中产生的负面状态，无需使用')
        )
      case CardType.reveal:
        return CombatApi.creator.getRoleEntitysByDiffCamp(this.m_pEntity?.camp ?? 0).some(isFindable) || refuse('对手当前隐匿踪迹，无法看到')
      default:
        return true
    }
  }

  private forgetCard(): void {
    this.card = undefined
    this.iconData = null
    this.tipsSkillId = 0
    this.drawnAt = -1
    this.setOutData(BaseCastOutData.itemIcon, null)
    this.freeAnimation()
  }

  private takeCard(): void {
    if (this.stage === 0) this.playDrawing()
    // Effects that are no key of pokerList give undefined and are passed over: with effects 5 and
    // 7 and a card under 7, that card is taken. If none fits yet, the next update tries again,
    // without a second animation.
    for (const drawn of listOf(this.secondStage?.handleEffects)) this.card ??= this.m_pParam?.pokerList[drawn]
  }

  private showCard({ type, skillId }: Card): void {
    const itemId = type === CardType.repeatItem ? (this.secondStage?.lastUseItemId ?? 0) : 0
    // The icon is set for a new item, or when forgetCard has cleared it; shownItemId survives
    // forgetCard, so the number alone wouldn't tell.
    if (itemId > 0 && (itemId !== this.shownItemId || !this.getOutData(BaseCastOutData.itemIcon))) {
      this.setOutData(BaseCastOutData.itemIcon, { bundle: BundleDefine.ITEM_ICON, url: ItemConfig.inst.getTypeData(itemId)?.battleBagIcon ?? '' })
      this.shownItemId = itemId
    }
    this.tipsSkillId = skillId
    this.iconData ??= { bundle: BundleDefine.SKILL, url: SkillConfig.inst.getTypeData(skillId)?.icon ?? '' }
  }

  private playDrawing(): void {
    // Set before the early return, so the card waits even if there is no animation to show. A
    // drawing begun at 5000 ends at 6600.
    this.drawnAt = passedTime() + DRAW_MS
    this.freeAnimation()
    const row = EffectConfig.inst.getTypeData(this.m_pParam?.effect_id, false)
    const hero = this.m_pEntity
    if (!row || !hero?.isRole()) return
    const owner = CombatApi.battleProxy.getRoleInfo(hero.ownerBattleUserId)
    const { useCustomize, roleSkinTypeData } = hero.attributeComp
    const suffix = EffectSuffixConfig.inst.getCustomizeSuffix(owner?.useCustomize, useCustomize, roleSkinTypeData, row.bundleName, row.url, true)
    this.animation = DBParser.instance.getDbSkin(row.bundleName, row.url + suffix, { useInBattle: true })
    if (this.animation) {
      this.animation.show()
      this.animation.play('newAnimation')
      this.m_pBaseItem?.addChild(this.animation).setPosition(55, 50)
    }
    for (const sound of [row.startSound, row.endSound]) if (sound) playSound(sound, { source: hero })
  }

  private freeAnimation(): void {
    this.animation?.removeFromParent()
    this.animation?.free()
    this.animation = null
  }
}

registerScripts({ Cast_1018 })
