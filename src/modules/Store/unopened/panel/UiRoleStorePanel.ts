/*
 * Turns a page name into sorted goods, the selected goods into a role, and the role into its
 * skills. Control runs down this chain: initView refreshes the role list and selects the first
 * entry, select calls showRole, and showRole fills the skill list and calls showSkill. Taps on the
 * two lists enter the chain at showRole or showSkill. The list renderers read goods, skillIds and
 * roleId from the panel, so these must be set before a list gets its item count.
 */
import { BundleDefine } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { EquipModel } from '#models/EquipModel'
import { BundledSkillFilm } from '#modules/Store/unopened/panel/BundledSkillFilm'
import { orderBySale } from '#modules/Store/unopened/panel/plainOrders'
import type { UiRoleListItemStore } from '#modules/Store/unopened/panel/UiRoleListItemStore'
import { listenOnStoreBus } from '#modules/Store/unopened/storeBus'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { listOf } from '#tables/listOf'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { figureOf } from '#widgets/features/shop/figures/figureGoods'
import { showPicture, TOP } from '#widgets/pictures/showPicture'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'
import type { SkillIconItem } from '#widgets/skills/SkillIconItem'

const SKILLS_IN_VIEW = 5
const SCROLL_STEPS = 63
const POSTER_SCALE = 0.7

/** Lists the roles of one camp, and the skills of the selected role with descriptions and films. No page of the store shows this panel. */
export class UiRoleStorePanel extends MyFuiComponent {
  private roleList!: FuiList
  private skillList!: FuiList
  private skillPageLeft!: FuiObject
  private skillPageRight!: FuiObject
  private txtSkillDesc!: FuiObject
  private skillMovieBox!: FuiComponent
  private btnPlayMovie!: FuiComponent
  private film: BundledSkillFilm | undefined = undefined
  private pageName: string | undefined = undefined
  private goods: readonly ShopTypeData[] = []
  private roleId = 0
  private skillIds: readonly number[] = []
  private readonly stopListening = listenOnStoreBus({
    [MainNotes.ROLE_DATA_UPDATE]: () => this.refreshRoleList(),
    [MainNotes.ROLE_DATA_ADD]: () => this.refreshRoleList(),
  })

  override onConstruct(): void {
    super.onConstruct()
    this.film = new BundledSkillFilm(this.skillMovieBox)
    // A virtual list makes cells only for the rows in view and reuses them, so the renderer fills
    // each cell anew from its index.
    this.roleList.setVirtual()
    this.roleList.itemRenderer = (index, cell: UiRoleListItemStore) => cell.initView(this.goods[index])
    this.roleList.onItemClick(this.showRole, this)
    this.skillList.itemRenderer = (index, cell: SkillIconItem) => {
      cell.setData(this.skillIds[index], this.roleId)
      cell.showTips = false
    }
    this.skillList.onItemClick(this.showSkill, this)
  }

  initView(pageName?: string): void {
    // Asking for the page that is already on show keeps its list and selection.
    if (pageName === this.pageName) return
    this.pageName = pageName
    // Must come before the refresh, which reads the camp from this controller.
    if (pageName) selectPage(this, 'ctrlPage', pageName)
    // The old selection is dropped here, because its index belongs to the list of the previous
    // page.
    this.refreshRoleList(false)
    this.select(0)
  }

  private refreshRoleList(keepSelection = true): void {
    const { roleList } = this
    // Remembers the goods and not the index, since sorting again can move them: a role bought at
    // index 0 goes behind those not yet owned. This has to happen before goods is replaced below.
    const selected = keepSelection && roleList.itemAt(roleList.selectedIndex) ? this.goods[roleList.selectedIndex] : undefined
    const { allSaleHuman, allSaleGhost } = ShopConfig.inst
    // A page other than 'human' gets the ghosts.
    this.goods = orderBySale(this.getController('ctrlPage').selectedPage === 'human' ? allSaleHuman : allSaleGhost)
    roleList.numItems = this.goods.length
    if (selected) this.selectRole(selected.id)
  }

  selectRole(shopId: number): void {
    this.select(this.goods.findIndex(({ id }) => id === shopId))
  }

  private select(index: number): void {
    // Covers the -1 that findIndex gives for an unknown id, and an empty list. The selection then
    // stays as it was.
    if (!this.goods[index]) return
    this.roleList.scrollToView(index)
    // Has to be set before showRole, which reads the index back from the list.
    this.roleList.selectedIndex = index
    this.showRole()
  }

  private showRole(): void {
    const { role, skin } = figureOf(this.goods[this.roleList.selectedIndex]) ?? {}
    // Ends early if the role is already on show. A refresh of the list that selects the same role
    // again therefore keeps the chosen skill and doesn't stop its film.
    if (!role || !skin || role.id === this.roleId) return
    this.roleId = role.id
    this.skillIds = listOf(role.showSkills)
    showPicture(this.btnPlayMovie.getChild('roleImg'), BundleDefine.SKIN_LARGE_IMG, skin.bigIcon, TOP).setImageScale(POSTER_SCALE)
    // The renderer needs skillIds and roleId for the cells, which is why both are set above.
    this.skillList.numItems = this.skillIds.length
    this.skillList.selectedIndex = 0
    // Both arrows show only if there is something to scroll to: with 5 skills they are hidden,
    // with 6 they appear.
    for (const arrow of [this.skillPageLeft, this.skillPageRight]) arrow.visible = this.skillIds.length > SKILLS_IN_VIEW
    this.showSkill()
  }

  /**
   * Looked up at each use from the selected index, so the play button takes the skill that is
   * selected at the time of the tap.
   */
  private get skill() {
    return SkillConfig.inst.getTypeData(this.skillIds[this.skillList.selectedIndex], false)
  }

  private showSkill(): void {
    const { skill } = this
    // Stops the film of the skill selected before, even if the new skill has none or can't be
    // found.
    this.film?.hide()
    selectPageIfThere(this.btnPlayMovie, 'film', !!skill?.movieName)
    // Follows the same condition as the poster's page above, so a skill without a film leaves a
    // poster that takes no taps.
    this.btnPlayMovie.touchable = !!skill?.movieName
    if (!skill) return
    // The description depends on the role as well as on the skill, as it takes in what the
    // equipment model has for this role. So roleId must already be the new one.
    const desc = SkillConfig.inst.getUpgradedDesc(skill.id, EquipModel.inst.getAllDivDescMapByRole(this.roleId))
    this.txtSkillDesc.text = tagged`[color=#E3A13C]${skill.name}:[/color][color=#80A3D7]${Tagged.of(desc)}[/color]`
  }

  @Click('skillPageLeft')
  onSkillsLeft(): void {
    this.skillList.scrollPane?.scrollLeft(SCROLL_STEPS, true)
  }

  @Click('skillPageRight')
  onSkillsRight(): void {
    this.skillList.scrollPane?.scrollRight(SCROLL_STEPS, true)
  }

  @Click('btnPlayMovie')
  onPlayMovie(): void {
    if (this.skill) this.film?.play(this.skill.movieName)
  }

  /** There is no module of this name yet, so nothing happens. */
  onExit(): void {
    ModuleMgr.closeModule('notesOfSoulStore')
  }

  override dispose(): void {
    this.stopListening()
    // The film works in skillMovieBox, a part of this panel, so it is hidden before the panel
    // itself is disposed.
    this.film?.hide()
    super.dispose()
  }
}
