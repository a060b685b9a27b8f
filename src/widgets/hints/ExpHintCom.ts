/*
 * Fills two animated lines, one for the level and one for the experience, and removes itself when
 * the experience line has finished. The page chosen by `state` belongs to the same component, so a
 * later call replaces the former content.
 */
import { SoundEnum } from '#common/define/SoundEnum'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { Vec2 } from '#platform/util/geometry'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import type { ExpGain } from '#widgets/hints/hintParts'
import { placeAt, playIn, playSound } from '#widgets/hints/hintParts'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage } from '#widgets/selectPage'

/** Pages of the controller "state". */
export enum ExpHintState {
  EXP = 0,
  LEVEL = 2,
}

/** Portraits are drawn 84 wide. */
const HEAD_SCALE = 46 / 84

/** Shows that a role has gained experience or a level. */
export class ExpHintCom extends FuiComponent {
  initData(state: ExpHintState, role: RoleTypeData | null, { addExp, level }: ExpGain, point?: Vec2 | null): void {
    selectPage(this, 'state', state)
    playSound(SoundEnum.Exp_Use)
    // A level-up plays both sounds, the one for experience first.
    if (state !== ExpHintState.EXP) playSound(SoundEnum.Role_LvUp)
    placeAt(this, point)
    const portrait = role && RoleSkinConfig.inst.getTypeData(role.defaultSkin)?.smallIcon
    this.show('lvUpCom', `Lv.${level}`, portrait)
    // Both lines run in either state, but just this one ends the hint; a callback on both would
    // remove it twice.
    this.show('expCom', `+${addExp}`, portrait, () => this.removeFromParent())
  }

  private show(name: string, words: string, portrait: string | null | undefined, done?: () => void): void {
    const line = this.getChild<FuiComponent>(name)
    line.getChild('labAdd').text = words
    const head = ImageLoaderCom.inside(line.getChild('comHead'))
    head.setImageScale(HEAD_SCALE)
    // The loader is reused, so without `clear` a role that has no portrait would appear with the
    // picture of the role before.
    if (portrait) head.loadBundle('skinImg', portrait)
    else head.clear()
    playIn(line, done)
  }
}
