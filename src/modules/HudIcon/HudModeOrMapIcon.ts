/*
 * Shows one icon for the first mode or map that is `DOING` and works it out again on each
 * `USER_DATA_UPDATE`. `updateIconData` picks the entry, compares its tip with the previous one and
 * with the stored flag, and chooses the picture and the finger from that. A click works on the
 * entry kept in `current`: it either opens the reward or shows the tip and sets the flag.
 */
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { MainNotes } from '#common/define/MainNotes'
import { Log } from '#common/Log'
import { GlobalDefine } from '#framework/GlobalDefine'
import { Toasts } from '#framework/ui/Toasts'
import type { ModeOrMap } from '#modules/HudIcon/HudModeOrMapDefine'
import { HudModeOrMapDefine } from '#modules/HudIcon/HudModeOrMapDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { Tagged } from '#platform/ui/text/Tagged'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'
import { FingerTip } from '#widgets/marks/FingerTip'

/** The flag that the player has read the current tip. */
const TIP_SEEN = FrontIndexDefine.showModeOrMapAn

/** Announces the next mode or map that the player can unlock. The icon is animated while its tip is new. */
export class HudModeOrMapIcon extends BaseModuleIconMediator {
  private current: ModeOrMap | null = null
  private pictureName = ''
  private finger: FingerTip | null = null

  override checkCreateSkin(): boolean {
    return !HudModeOrMapDefine.modeOrMapEnd()
  }

  override initView(): void {
    Log.d('HudModeOrMapIcon')
    this.updateIconData()
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE]
  }

  override handleNotification(): void {
    this.updateIconData()
  }

  updateIconData(): void {
    if (HudModeOrMapDefine.modeOrMapEnd()) {
      this.removeIcon()
      return
    }
    const next = HudModeOrMapDefine.getModeOrMapData()
    // With nothing `DOING` the icon is only hidden. `current` keeps the old entry, so the next tip
    // is still compared with it.
    this.visible = next !== undefined
    if (!next) return
    const lastTip = this.current?.tipStr
    const isAnother = !!lastTip && !!next.tipStr && lastTip !== next.tipStr
    const isSeen = GlobalDefine.getFrontFlag(TIP_SEEN)
    // Example: tip A was read and B follows. The flag goes back to 0 and B gets the `Ani` picture
    // at once. On the next update the tips are equal, but the cleared flag keeps the picture
    // animated.
    if (isAnother && isSeen) PlayerHandler.instance.setFrontIndex(TIP_SEEN, 0)
    this.current = next
    this.showPicture(`${next.resName}${isAnother || !isSeen ? 'Ani' : ''}`)
    this.showFinger(next.rule !== undefined)
  }

  private showPicture(name: string): void {
    if (name === this.pictureName) return
    this.pictureName = name
    const place = this.icon?.getChild<FuiComponent>('resPos')
    if (!place) {
      console.error('HudModeOrMapIcon: there is no "resPos"')
      return
    }
    place.removeChildren(0, -1, true)
    const picture = FuiPackage.create(this.typeData.iconPkgName, name)
    if (picture) place.addChild(picture)
  }

  private showFinger(shown: boolean): void {
    const place = this.icon?.getChild<FuiComponent>('fingerBox')
    // Created when first needed, and again if the old one was disposed; otherwise the same finger
    // is hidden and shown.
    if (shown && place && (!this.finger || this.finger.isDisposed)) this.finger = FingerTip.create(place)
    if (this.finger) this.finger.visible = shown
  }

  override onIconClick(): void {
    const { tipStr, rule } = this.current ?? {}
    if (!tipStr) return
    // An entry with a reward returns here, so clicking it leaves the flag alone.
    if (rule) {
      RecommendRuleParser.parseRule(rule)
      return
    }
    if (!GlobalDefine.getFrontFlag(TIP_SEEN)) PlayerHandler.instance.setFrontIndex(TIP_SEEN, 1)
    Toasts.show(Tagged.of(tipStr))
  }
}
