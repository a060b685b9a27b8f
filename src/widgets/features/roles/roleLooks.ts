/** Small parts that several screens about roles show in the same way. */

import { BundleDefine } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { firstSkinOf } from '#widgets/features/roles/roleFacts'
import { FingerTip } from '#widgets/marks/FingerTip'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { showPicture } from '#widgets/pictures/showPicture'

/** The role's face in the middle of the holder, in its own size; nothing for a role that the tables lack. */
export function showPortrait(
  holder: FuiComponent,
  roleID: number | undefined,
  picture: 'smallIcon' | 'tipBigIcon' | 'tipSmallIcon' = 'smallIcon',
): ImageLoaderCom {
  const loader = ImageLoaderCom.inside(holder)
  const skin = roleID ? firstSkinOf(roleID) : null
  loader.visible = !!skin
  if (skin) loader.loadBundle(BundleDefine.SKIN_LARGE_IMG, skin[picture])
  return loader
}

export function showSkillIcon(holder: FuiComponent, skillId: number): void {
  const skill = SkillConfig.inst.getTypeData(skillId)
  if (skill) showPicture(holder, BundleDefine.SKILL, skill.icon)
}

/** The label stays hidden for what is owned for ever. */
export function showDaysLeft(label: FuiObject, days: number, unit = ''): void {
  label.visible = days > 0
  label.text = `${days}${unit}`
}

/** The packages' level font draws the "l" as "Lv.". */
export function inLevelFont(level: number): string {
  return `l${level}`
}

export function showSkinBonus(label: FuiObject, skin: RoleSkinTypeData | null): void {
  const bonus = skin?.skinProps?.[0]
  label.text = bonus ? `+${bonus[1]}` : ''
}

/** A pointing finger that moves to whichever box has asked last. */
export class SharedFinger {
  private finger: FingerTip | null = null

  /** Moves the finger into the box, if there is one, and returns it. */
  putInto(box?: FuiComponent | null): FingerTip {
    if (!this.finger || this.finger.isDisposed) this.finger = FingerTip.create()
    box?.addChild(this.finger)
    return this.finger
  }

  /** The box is shown only while it has the finger. */
  pointAt(box: FuiComponent, points: boolean): void {
    box.visible = points
    if (points) this.putInto(box)
  }
}
