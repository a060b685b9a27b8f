/*
 * Shows a role's skills as icons, with the description and film of the chosen one. The start and
 * each tap on the list lead to onSelectSkillChange, which either plays the film at once or removes
 * it and shows the play button. The choice itself is kept only as the list's selected index, which
 * the skill getter looks up in the ids of the current role. The film and the pause of the music
 * last until release, which runs on hiding and on removing the events.
 */
import { BundleDefine } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { liftAlerts } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { SkillFilm } from '#modules/RoleSkillVideo/SkillFilm'
import { app } from '#platform/engine/App'
import { NetworkType } from '#platform/ports'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { SoundMgr } from '#services/sound/SoundMgr'
import { listOf } from '#tables/listOf'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { SkillTypeData } from '#tables/readers/SkillConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { defaultSkinOf, raisedSkillDesc } from '#widgets/features/roles/roleFacts'
import { showSkillIcon } from '#widgets/features/roles/roleLooks'
import { SkinBackgroundMgr } from '#widgets/frames/SkinBackgroundMgr'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPageIfThere } from '#widgets/selectPage'

export interface RoleSkillVideoOpenParams {
  roleID: number
  /** The skill that is shown first. */
  skillID?: number
}

const SCENERY = 'BgTown'

function needsDataWarning(): boolean {
  // True only on mobile data while the flag is unset. onPlay sets the flag, so the notice isn't
  // repeated while inputCacheProxy keeps it.
  return !MVCMgr.inputCacheProxy.videoWwanTip && GlobalValue.getNetworkType() === NetworkType.WWAN
}

/** Browsers of these systems play a film only from a tap. */
function waitsForTap(): boolean {
  // In the app the tap is needed for the data notice, which onPlay shows. In a browser the system
  // alone decides, whatever the network.
  return app.isNative ? needsDataWarning() : app.os === 'ios' || app.os === 'macos'
}

export class UiRoleVideoWindow extends MyModuleWindow {
  private btnPlayMovie!: FuiButton
  private skillList!: FuiList
  private skillMovieBox!: FuiComponent
  private txtSkillDesc!: FuiObject
  private film: SkillFilm | undefined = undefined
  private roleID = 0
  private skills: readonly number[] = []
  /**
   * Set only if this window paused the music, so that release doesn't resume music it never
   * stopped.
   */
  private hasPausedMusic = false

  private get skill(): SkillTypeData | null {
    // An index of -1 finds no id, so the getter gives null; an id of 0 counts as no skill too.
    const id = this.skills[this.skillList.selectedIndex]
    return id ? SkillConfig.inst.getTypeData(id) : null
  }

  protected override initView(): void {
    super.initView()
    this.film = new SkillFilm(this.skillMovieBox.node)
    // The film's box takes no taps; playing starts from the button or from a selection.
    this.skillMovieBox.touchable = false
    SkinBackgroundMgr.inst.createSkinBgRes(this.btnPlayMovie.getChild<FuiComponent>('bg'), SCENERY, SCENERY)
    this.skillList.itemRenderer = (index, row: FuiComponent) => showSkillIcon(row.getChild('iconContainer'), this.skills[index])
    this.skillList.onItemClick(this.onSelectSkillChange, this)
  }

  protected override initEvent(): void {
    // When RoleBook closes, this handler removes the film but leaves the window and the music's
    // pause alone.
    LocalEventDispatcher.getInst(UIDefine.RoleBook).addEventListener(MainNotes.MODULE_CLOSED, this.hideVideo, this)
  }

  protected override removeEvent(): void {
    LocalEventDispatcher.getInst(UIDefine.RoleBook).removeEventListener(MainNotes.MODULE_CLOSED, this.hideVideo, this)
    this.release()
  }

  override onStartUp({ roleID, skillID }: RoleSkillVideoOpenParams): void {
    const role = RoleConfig.inst.getTypeData(roleID)
    this.roleID = roleID
    this.skills = listOf(role?.showSkills)
    this.skillList.numItems = this.skills.length
    // With skills 11, 12 and 13, a skillID of 12 selects index 1, a missing one selects 0, and 99
    // gives -1, which means no skill. Number lets an id that arrives as a string match too, since
    // indexOf compares strictly. The rows are set first, so that there is one to select.
    this.skillList.selectedIndex = skillID ? this.skills.indexOf(Number(skillID)) : 0
    if (role) showPicture(this.btnPlayMovie.getChild('roleImg'), BundleDefine.SKIN_LARGE_IMG, defaultSkinOf(role).bigIcon)
    // The list's handler answers taps, so a selection made in code needs this call.
    this.onSelectSkillChange()
    if (!SoundMgr.instance.getBgSoundStorage()) return
    SoundMgr.instance.pauseMusic()
    this.hasPausedMusic = true
  }

  private onSelectSkillChange(): void {
    const skill = this.skill
    const hasFilm = !!skill?.movieName
    selectPageIfThere(this.btnPlayMovie, 'film', hasFilm)
    this.btnPlayMovie.touchable = hasFilm
    // A skill without a film shows its icon on the button instead. The checks allow for a button
    // whose layout has no such place.
    const place = this.btnPlayMovie.findChild('skillImg')
    const sign = place instanceof FuiComponent ? place.findChild<FuiComponent>('box') : null
    if (skill && sign && !hasFilm) showSkillIcon(sign, skill.id)
    if (hasFilm && !waitsForTap()) this.playMovie()
    else {
      // The film of the skill chosen before would otherwise go on beside the new description.
      this.hideVideo()
      this.btnPlayMovie.visible = true
    }
    this.txtSkillDesc.text = skill && tagged`[color=#E3A13C]${skill.name}:[/color][color=#80A3D7]${Tagged.of(raisedSkillDesc(skill.id, this.roleID))}[/color]`
  }

  @Click('btnPlayMovie')
  onPlay(): void {
    if (needsDataWarning()) {
      // From now on waitsForTap is false in the app, so later selections play at once even on
      // mobile data.
      MVCMgr.inputCacheProxy.videoWwanTip = true
      Toasts.show('正在消耗数据')
    }
    this.playMovie()
  }

  private playMovie(): void {
    if (!this.skill) return
    this.btnPlayMovie.visible = false
    this.film?.play(this.skill.movieName)
  }

  private hideVideo(): void {
    this.film?.remove()
  }

  /** A playing film lifts alerts above this screen. It isn't always there: some skills have none, and some browsers wait for a tap. */
  override onFrame(): void {
    liftAlerts()
  }

  // --- closing

  /** The film covers the game, so it closes to show the card of a new skin. */
  $SHOW_SKIN_HINT(): void {
    this.onExit()
  }

  /** Also for the notice of a gag or a seal. */
  $MODULE_OPEN_COMPLETE(id: string): void {
    if (id === UIDefine.GmModule) this.onExit()
  }

  @Click('closeBtn')
  onExit(): void {
    this.dispose()
  }

  override onHide(): void {
    this.release()
    super.onHide()
  }

  private release(): void {
    // Cleared so that a second release, such as removeEvent after onHide, doesn't resume the music
    // again.
    this.hideVideo()
    if (this.hasPausedMusic) SoundMgr.instance.resumeMusic()
    this.hasPausedMusic = false
  }
}
