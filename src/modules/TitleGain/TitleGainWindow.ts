/*
 * Presents newly won titles and lets the player put one on. onStartUp looks the titles up and
 * shows the first; a tap in the list plays the hiding animation and then lets showTitle fill the
 * preview with the next. curData is the title on show and the one that onEquip sends. Every way of
 * closing from within the window passes through closeModule, which blocks further taps and
 * disposes of the window when its animation has ended.
 */
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import { TitleGainListItem } from '#modules/TitleGain/TitleGainListItem'
import { isAccepted } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { TitleHandler } from '#session/handlers/TitleHandler'
import type { TitleTypeData } from '#tables/readers/TitleConfig'
import { TitleConfig } from '#tables/readers/TitleConfig'
import { nameWithDots } from '#widgets/features/profile/playerName'
import { showTitleEmblem, showTitleIcon } from '#widgets/features/profile/titlePictures'
import { removeAvatar } from '#widgets/frames/avatars'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage } from '#widgets/selectPage'

/**
 * The order of the ids is the order in the list, and the first known one is shown at the start.
 */
export interface TitleGainParams {
  data: readonly { id: number }[]
}

/** The length of the animation "hideIcon". */
const HIDE_ICON_MS = 250

/** Shows the titles that the player has just won, one at a time, with a preview of how he looks with it. */
export class TitleGainWindow extends MyModuleWindow {
  override showModal = false

  private lblTitleName!: FuiLabel
  private lstTitle!: FuiList
  private lightFxLoader!: FuiLoader
  private buttonsCom!: FuiComponent
  private txtUsername!: FuiTextField
  private avatar!: FuiComponent
  private titleIcon!: FuiComponent

  private curData: TitleTypeData | undefined = undefined

  private get emblemBox(): FuiComponent {
    // Looked up in the content, because rows of the list have a child with the same name.
    return this.getComponent('iconContainer')
  }

  protected override initComponents(): void {
    this.registerComponent('TitleGainListItem', TitleGainListItem)
  }

  protected override initEvent(): void {
    // The window decides which taps count.
    this.lstTitle.selectionMode = 'none'
    this.lstTitle.onItemClick(this.onChoice, this)
  }

  override onStartUp(params?: TitleGainParams): void {
    // flatMap drops ids that the table doesn't know, as an empty array adds nothing to the result.
    const titles = (params?.data ?? []).flatMap(({ id }) => TitleConfig.inst.getTypeData(id) ?? [])
    if (titles.length === 0) {
      ModuleMgr.closeModule(UIDefine.TitleGain)
      return
    }
    this.txtUsername.text = nameWithDots(GlobalValue.userInfo.userName)
    FrameMgr.instance.setMyFrameUi(this.avatar)
    this.lstTitle.itemRenderer = (index, item) => (item as TitleGainListItem).setData(titles[index])
    // A single title leaves nothing to choose, so the list stays empty and hidden.
    this.lstTitle.numItems = titles.length > 1 ? titles.length : 0
    this.lstTitle.visible = titles.length > 1
    // Undoes what closeModule and showWorn may have switched off.
    this.buttonsCom.touchable = this.lstTitle.touchable = true
    // Comes after numItems, because the rows and their data must exist before one can be marked.
    this.markSelected(titles[0])
    this.showTitle(titles[0])
  }

  private markSelected(title: TitleTypeData): void {
    // Compares the objects themselves, which works because the rows were given the same ones from
    // the list of titles.
    for (const item of this.lstTitle.children as TitleGainListItem[]) item.selected = item.typeData === title
  }

  private showTitle(title: TitleTypeData): void {
    const wornID = GlobalValue.userInfo.useTitle?.id
    this.curData = title
    this.lblTitleName.title = title.name
    // The entrance and the light effect start from the callback, so they don't run ahead of the
    // emblem they belong to.
    showTitleEmblem(this.emblemBox, title, '_fx', () => {
      this.getTransition('showIcon').play()
      selectPage(this, 'lightFx', title.lightFx ?? 0)
      if (title.lightFx) this.lightFxLoader.component?.getTransition('t0').play()
    })
    showTitleIcon(this.titleIcon, title.resId)
    // Two separate questions: is this title worn, and is any worn? With title 7 on, a new title 12
    // answers no and yes; with none on, both are no.
    selectPage(this.buttonsCom, 'equipped', title.id === wornID)
    selectPage(this.buttonsCom, 'btnType', !!wornID)
  }

  private onChoice({ typeData, selected }: TitleGainListItem): void {
    // A tap on the title already shown does nothing, and neither does one during an animation, so
    // two changes can't overlap.
    if (selected || ['showIcon', 'hideIcon'].some((name) => this.getTransition(name).playing)) return
    this.markSelected(typeData)
    this.getTransition('hideIcon').play()
    // The old emblem needs this time to disappear; filling the preview at once would swap the
    // title in plain view.
    this.scheduleOnce(() => this.showTitle(typeData), HIDE_ICON_MS)
  }

  @Click('btnClose')
  onCloseClick(): void {
    // A second tap must not start the closing animation again.
    if (!this.getTransition('close').playing) this.closeModule()
  }

  @Click('btnGoto')
  onGoto(): void {
    if (this.getTransition('close').playing) return
    this.closeModule()
    ModuleMgr.openModule(UIDefine.PersonalSet, false, { showTitleGuide: true })
  }

  @Click('btnEquip')
  onEquip(): void {
    if (!this.curData) return
    // Shown as worn before the server has answered, with the list blocked so that the title can't
    // change meanwhile. A refusal takes both back; after a success the list stays blocked.
    this.showWorn(true)
    TitleHandler.instance.setTitle(this.curData.id, (reply) => {
      const isDone = isAccepted(reply)
      if (isDone) Toasts.show('成功佩戴称号')
      // The player may have closed the window before the answer came. The toast still appears, but
      // the window's own parts are no longer touched.
      if (this.isDisposed) return
      if (isDone) this.getTransition('equip').play()
      else this.showWorn(false)
    })
  }

  private showWorn(isWorn: boolean): void {
    selectPage(this.buttonsCom, 'equipped', isWorn)
    this.lstTitle.touchable = !isWorn
  }

  /** The module closes with its only window. */
  closeModule(): void {
    // The window stays visible until the animation ends, so its buttons and list are switched off
    // first.
    this.buttonsCom.touchable = this.lstTitle.touchable = false
    this.getTransition('close').play(() => this.dispose())
  }

  override onHide(): void {
    super.onHide()
    // Hiding clears the emblem's picture, but only while the window still exists, since the box is
    // looked up in its content.
    if (!this.isDisposed) ImageLoaderCom.inside(this.emblemBox).clear()
  }

  override dispose(): void {
    // The avatar is removed before the base class disposes of the window that holds it.
    removeAvatar(this.avatar)
    super.dispose()
  }
}
