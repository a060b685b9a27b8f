/*
 * Decides on every update which first-battleground hint the player sees, and remembers in local
 * storage which ones were given. The conditions come from RULES; the first five hints are pages of
 * one card, while the healing hint is written onto a bag item instead. A flag is stored as soon as
 * its hint is given, so isDue then keeps it from starting again. setData has to run first, since
 * it loads the flags and creates the card without which updates only hide.
 */
import { bindToHudKey, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { checkIsMyControlHero } from '#battle/context/player'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import {
  ATTACK_RANGE,
  Hint,
  hasSeenRescueResult,
  healItem,
  isAttackItem,
  isDown,
  isEnemyWithin,
  mayHeal,
  RULES,
} from '#battle/hud/modes/battleground/guideRules'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { BundleDefine } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { parseJson } from '#common/parseJson'
import { addPackage } from '#framework/load/bundles'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { assets } from '#platform/engine/assets/assets'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { CommConfig } from '#tables/readers/CommConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { selectPage } from '#widgets/selectPage'

const [PACKAGE, ITEM] = ['BattlegroundGuide', 'UISkin']
const STORED_AS = 'BattleIgroundGuideUI'
/**
 * Indexed by the value of Hint, so the order has to follow the enum. Hint.None is -1 and has no
 * flag.
 */
const FLAGS = ['flag0', 'flag1', 'flag2', 'flag3', 'flag4', 'flag5']
/** The hint to attack disappears after this time without an enemy in range. */
const ENEMY_GONE_MS = 5000

/** Six hints for a player's first battleground, each given once in his life. */
export class BattlegroundGuideUI extends BaseBattleUI {
  private m_pSaveData: Record<string, number> = {}
  private m_pCurSelectedIndex = Hint.None
  /**
   * Milliseconds since an enemy was last in range; counted only while the attack hint is shown.
   */
  private m_pShowTime = 0
  private card: FuiComponent | null = null
  /** The item whose slot asks the player to heal himself. That hint has no page. */
  private remedy: BagItemInfo | undefined

  override setData(): void {
    this.m_pSaveData = parseJson<Record<string, number>>(LocalStorageMgr.instance.getLocalStorage(STORED_AS)) ?? {}
    this.touchable = false
    this.hide()
    const bundle = assets.getBundle(BundleDefine.BATTLE_GROUND_GUIDE_UI)
    // A repeated setData keeps the card that already exists.
    if (bundle && !addPackage(bundle, 'fui', PACKAGE, ITEM)) this.card ??= createBattleUi<FuiComponent>(ITEM, PACKAGE)
    if (this.card) this.addChild(this.card)
  }

  useItem(itemId: number): void {
    // The rule for the attack hint never ends it, so it is ended here, by waitForEnemy, when the
    // hero is down, or by another hint.
    if (this.m_pCurSelectedIndex === Hint.Attack && isAttackItem(ItemConfig.inst.getTypeData(itemId))) this.hide()
    if (CommConfig.inst.battleGroundGuideItemList.includes(itemId)) this.endHealHint()
  }

  override OnEcsUpdate(elapsed: number): void {
    const hero = CombatApi.viewEntity
    if (!GlobalValue.gameStart || !this.card || !hero?.isRole() || !checkIsMyControlHero(hero.key)) {
      this.hide()
      return
    }
    // Done before the rules are tried, so that the rescue hint is already spent when its turn
    // comes.
    if (this.isDue(Hint.Rescue) && hasSeenRescueResult(hero)) this.markGiven(Hint.Rescue)
    for (const { hint, begins, ends } of RULES) {
      if (this.isDue(hint) && begins(hero)) this.showHint(hint)
      // Checked in the same pass as the beginning. If a downed teammate is already being helped,
      // the rescue hint is given and hidden within one update, and still counts as given.
      if (this.m_pCurSelectedIndex === hint && (isDown(hero) || ends(hero))) this.hide()
    }
    if (this.m_pCurSelectedIndex === Hint.Attack) this.waitForEnemy(hero, elapsed)
    this.updateHealHint(hero)
  }

  private waitForEnemy(hero: RoleEntity, elapsed: number): void {
    // Every sighting starts the wait anew: after 3000 ms without an enemy, one in range sets it
    // back to 0, and the full 5000 ms must pass again.
    this.m_pShowTime = isEnemyWithin(hero, ATTACK_RANGE, true) ? 0 : this.m_pShowTime + elapsed
    if (this.m_pShowTime >= ENEMY_GONE_MS) this.hide()
  }

  private updateHealHint(hero: RoleEntity): void {
    const item = mayHeal(hero) ? healItem() : undefined
    // Also true when healing is no longer advised or the item has left the bag, since item is then
    // undefined or another one. The old prompt has to be cleared before the reference to its item
    // is replaced.
    if (item !== this.remedy) this.endHealHint()
    if (!item || !this.isDue(Hint.Heal)) return
    item.usePromptDesc = `你已受伤，快使用${item.typeData?.name}`
    this.remedy = item
    this.markGiven(Hint.Heal)
    // The healing hint has no page, so the card makes way for it.
    this.hide()
  }

  private endHealHint(): void {
    if (this.remedy) this.remedy.usePromptDesc = ''
    this.remedy = undefined
  }

  private isDue(hint: Hint): boolean {
    // A flag that was never stored counts as due.
    return !this.m_pSaveData[FLAGS[hint]]
  }

  private markGiven(hint: Hint): void {
    this.m_pSaveData[FLAGS[hint]] = 1
    LocalStorageMgr.instance.setLocalStorage(STORED_AS, JSON.stringify(this.m_pSaveData))
  }

  private showHint(hint: Hint): void {
    this.markGiven(hint)
    selectPage(this.card, 'c1', hint)
    this.m_pCurSelectedIndex = hint
    this.m_pShowTime = 0
    this.visible = true
  }

  private hide(): void {
    this.m_pCurSelectedIndex = Hint.None
    this.visible = false
  }
}

bindToHudKey(BattlegroundGuideUI, EcsDefine.HUD_BATTLE_GROUND_GUIDE_UI)
