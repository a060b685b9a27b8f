/*
 * Shows a hint as a picture in the box or as a package item in the loader, with a countdown on the
 * close button. Both setters go through restart, which sets the visibility and a deadline in
 * battle time, and then fill one of the two places. OnEcsUpdate compares that deadline with the
 * passed time and closes the card. Closing hides the card without removing it, so it can be filled
 * again.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { RuleHintPush } from '#battle/define/pushes'
import { IconBox } from '#battle/hud/pieces/IconBox'
import { NumberText } from '#battle/hud/pieces/NumberText'
import { passedTime } from '#common/BattleTime'
import { BattlePlugPkgName, BundleDefine, RoleType } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { NewPlayerSpecRuleConfig } from '#tables/readers/NewPlayerSpecRuleConfig'
import { SkillHintConfig } from '#tables/readers/SkillHintConfig'
import { selectPageIfThere } from '#widgets/selectPage'

const SHOWN_MS = 10_000

/** A card that warns of an enemy's skill or explains a rule. A new hint replaces the one on it. */
export class BattleSkillHintUI extends FuiComponent {
  private endTime = 0
  private picture!: IconBox
  private seconds!: NumberText

  override onConstruct(): void {
    super.onConstruct()
    this.picture = new IconBox(this.getChild('box'))
    this.seconds = new NumberText(this.getChildByPath('closeBtn/time'))
    this.getChild('closeBtn').node.on('touch-start', this.close, this)
  }

  setData(hintId: number): void {
    const hint = SkillHintConfig.inst.getTypeData(hintId, false)
    // An id without a row hides the card, even if another hint was on it.
    this.restart(!!hint)
    if (hint) this.showPicture(hint.url)
  }

  setNewPlayerRuleHint(hint: RuleHintPush): void {
    const url = NewPlayerSpecRuleConfig.inst.getTypeData(hint.id, false)?.url
    this.restart(!!url)
    // A picture takes precedence over a package item when the row has both.
    if (url?.img) this.showPicture(url.img)
    else if (url?.fui) this.showItem(url.fui, hint)
  }

  OnEcsUpdate(): void {
    if (!this.visible) return
    // A hint set at 65,000 ends at 75,000; at 66,400 there are 8,600 left, shown as 9. The card
    // closes below 0, not at 0.
    const left = this.endTime - passedTime()
    if (left < 0) this.close()
    else this.seconds.show(Math.round(left / 1000))
  }

  private restart(isShown: boolean): void {
    this.visible = isShown
    this.endTime = passedTime() + SHOWN_MS
  }

  private close(): void {
    this.picture.clear()
    this.visible = false
  }

  private showPicture(path: string): void {
    this.getChild('box').visible = true
    this.getChild('imageLoader').visible = false
    this.picture.show(BundleDefine.BATTLE_SKILL_HINT, path)
  }

  private showItem(item: string, { fiveElemId, userID }: RuleHintPush): void {
    const loader = this.getChild<FuiLoader>('imageLoader')
    // Box and loader take the same place in turn, so each way of showing hides the other.
    this.getChild('box').visible = false
    this.picture.clear()
    loader.visible = true
    loader.url = FuiPackage.has(BattlePlugPkgName.BronzeTip, item) ? FuiPackage.itemUrl(BattlePlugPkgName.BronzeTip, item) : ''
    // The pages below belong to the loaded component; without one there is nothing to set.
    if (!loader.component) return
    if (fiveElemId) selectPageIfThere(loader.component, 'box', fiveElemId)
    const player = CombatApi.battleProxy.getRoleInfo(userID)
    // A human selects the page of his own index; another role, or a player without role info,
    // selects 0.
    if (userID) selectPageIfThere(loader.component, 'role', player?.roleType === RoleType.HUMAN ? player.index : 0)
  }
}

bindToBattleUi(BattleSkillHintUI, BATTLE_UI, 'SkillHintUI')
