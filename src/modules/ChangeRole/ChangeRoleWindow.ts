/*
 * Drives the choice from opening to confirming. onStartUp clears the last choice and builds the
 * sorted list; a role, tapped or picked by default, goes through choose, which may refuse it and
 * otherwise feeds the strip of skins. The strip answers with CHANGE_SKIN_EVENT on the module's
 * bus, and the handler stores role and skin together in `choice`. Confirming reads `choice`, calls
 * the opener's callback and leaves the rest to confirmChoice.
 */
import { BundleDefine, CHANGE_ROLE_ENTRY_TYPE, LogId, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { ChangeRoleOpenParams, SkinChoice } from '#modules/ChangeRole/ChangeRoleOpenParams'
import { ChangeRoleEvent } from '#modules/ChangeRole/ChangeRoleOpenParams'
import { candidateOf, OBJECTIONS, orderFor, stateOf } from '#modules/ChangeRole/candidates'
import { ChangeRoleIcon } from '#modules/ChangeRole/child/ChangeRoleIcon'
import { ChangeRoleSkillCom } from '#modules/ChangeRole/child/ChangeRoleSkillCom'
import { ChangeRoleSkillListItem } from '#modules/ChangeRole/child/ChangeRoleSkillListItem'
import { ChangeRoleSpotLightList } from '#modules/ChangeRole/child/ChangeRoleSpotLightList'
import { ChangeSkinItem } from '#modules/ChangeRole/child/ChangeSkinItem'
import { confirmChoice } from '#modules/ChangeRole/confirm'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { AT_ORIGIN, RoleFigure } from '#widgets/features/roles/RoleFigure'
import { roleInUse } from '#widgets/features/roles/roleFacts'
import { showSkinBonus } from '#widgets/features/roles/roleLooks'
import { showPicture, TOP_LEFT } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

const { NONE, TRAINING_GYM } = CHANGE_ROLE_ENTRY_TYPE
const FIGURE_SCALE = 0.9

/** Lets the player choose a role and one of its skins: for a room, the gym, a customization or the copy of a level. */
export class ChangeRoleWindow extends MyModuleWindow {
  private bgLoader!: FuiLoader
  private roleBgImg!: FuiComponent
  private roleNameImg!: FuiComponent
  private headList!: FuiList
  private spotLightCom!: ChangeRoleSpotLightList
  private attribLabel!: FuiObject
  private tykLabel!: FuiObject
  private txtLevel!: FuiObject
  private btnSkill!: FuiButton
  private btnSure!: FuiButton
  private figure!: RoleFigure
  private skills: ChangeRoleSkillCom | null = null
  private params: ChangeRoleOpenParams = {}
  private roles: RoleTypeData[] = []
  /**
   * The role picked at opening. confirm compares with it to tell whether the player changed
   * anything.
   */
  private oldId = 0
  /**
   * Null until the strip reports a skin. Its role is also the one that the list marks.
   */
  private choice: SkinChoice | null = null

  private get entryType(): CHANGE_ROLE_ENTRY_TYPE {
    return this.params.entryType ?? NONE
  }

  private get camp(): RoleType {
    return this.params.camp || RoleType.ALL
  }

  protected override initComponents(): void {
    this.registerComponent('HeadIcon', ChangeRoleIcon)
    this.registerComponent('SkillCom', ChangeRoleSkillCom)
    this.registerComponent('SkillListItem', ChangeRoleSkillListItem)
    this.registerComponent('ChangeRoleSpotLightList', ChangeRoleSpotLightList)
    this.registerComponent('SkinItemCom', ChangeSkinItem)
  }

  protected override initView(): void {
    super.initView()
    const figureBox = this.getChildRecursive<FuiComponent>('dbBox')
    figureBox.setScale(FIGURE_SCALE, FIGURE_SCALE)
    this.figure = new RoleFigure(figureBox, AT_ORIGIN)
    // Looked up in the content, because the skins' cards have a child of that name.
    this.getComponent('bgCom').onClick(() => ModuleMgr.closeModule(UIDefine.ChangeRole))
    this.headList.itemRenderer = (index, icon) => this.itemRenderer(this.roles[index], icon)
    // A virtual list reuses its icons for other rows, so itemRenderer sets data, state and mark on
    // each call.
    this.headList.setVirtual()
    this.headList.onItemClick((icon: ChangeRoleIcon) => this.onClickItem(icon.roleTD))
  }

  protected override initEvent(): void {
    LocalEventDispatcher.getInst(UIDefine.ChangeRole).addEventListener(ChangeRoleEvent.CHANGE_SKIN_EVENT, this.onChangeRoleSkin, this)
  }

  /**
   * The listener sits on the module's bus and not on this window, so it has to be removed with the
   * same arguments that added it.
   */
  protected override removeEvent(): void {
    LocalEventDispatcher.getInst(UIDefine.ChangeRole).removeEventListener(ChangeRoleEvent.CHANGE_SKIN_EVENT, this.onChangeRoleSkin, this)
    this.figure?.free()
  }

  override onStartUp(params: ChangeRoleOpenParams = {}): void {
    this.params = params
    // A camp value below HUMAN also gets the background of HUMAN.
    this.bgLoader.url = FuiPackage.itemUrl(UIDefine.ChangeRole, `mainBg${Math.max(this.camp, RoleType.HUMAN)}`)
    // Has to come before updateRole, which picks the first role; clearing afterwards would wipe
    // that choice.
    this.clearChoice()
    this.updateRole()
  }

  /**
   * Redraws the icons, whose states are then computed anew. The order stays as it was at opening.
   */
  $USER_DATA_UPDATE(): void {
    this.headList.refresh()
  }

  $ROLE_DATA_OUTLINE(): void {
    this.headList.refresh()
  }

  // --- the roles

  private updateRole(): void {
    const { camp, entryType } = this
    const { allHumanList, allGhostList } = RoleConfig.inst
    const shown = [...allHumanList, ...allGhostList].filter(({ type }) => camp === RoleType.ALL || type === camp)
    // Each row travels with its candidate, because orderFor compares candidates while the list
    // needs the rows.
    const candidates = shown.map((role) => ({ ...candidateOf(role, camp), role })).sort(orderFor(entryType, !!this.params.desc))
    this.roles = candidates.map(({ role }) => role)
    this.headList.numItems = candidates.length

    const isGym = entryType === TRAINING_GYM
    // Outside the gym the opener's role is tried first, then the one in use, and the first that is
    // owned wins: with oldId 12 not owned and 15 in use, 15 is taken. The gym has no wish and
    // starts at the top of the list.
    const wanted = isGym ? [] : [Number(this.params.oldId), roleInUse(camp)?.roleID ?? 0]
    const ownedId = wanted.find((id) => MVCMgr.roleProxy.hasRole(id))
    // The first role of the order steps in if no wanted role is owned, or if the owned one belongs
    // to a camp that isn't listed.
    const role = this.roles.find(({ id }) => id === ownedId) ?? this.roles[0]
    // In the gym a single owned and trainable role anywhere in the list is enough. This is set
    // before the first pick, because choose enables the button again once a role is accepted.
    this.btnSure.enabled = isGym ? candidates.some((role) => role.isOwned && role.isTrainable) : candidates.length > 0
    if (!role) return
    this.oldId = role.id
    this.headList.scrollToView(this.roles.indexOf(role))
    this.onClickItem(role)
  }

  private itemRenderer(role: RoleTypeData, icon: ChangeRoleIcon): void {
    const { showLevel = false, roleGrayCb } = this.params
    const candidate = candidateOf(role, this.camp)
    // The opener's callback is asked just for owned roles outside the gym; other roles are greyed
    // by their state alone.
    const isDisabled = this.entryType !== TRAINING_GYM && candidate.isOwned && !!roleGrayCb?.(role.id)
    icon.setHeadData(role, showLevel)
    icon.setRoleState(stateOf(candidate, this.entryType), isDisabled, candidate.trialCards)
    // Compares by reference, so the strip must report the same row object that the list holds.
    icon.setSelect(role === this.choice?.roleTD)
  }

  private onClickItem(role: RoleTypeData): void {
    // The current role isn't chosen again, which would fill the strip anew and ask the opener's
    // callback once more.
    if (role !== this.choice?.roleTD) this.choose(role)
    // A tap marks the role in the list, also if it was refused.
    this.headList.selectedIndex = this.choice ? this.roles.indexOf(this.choice.roleTD) : -1
  }

  private choose(role: RoleTypeData): void {
    const candidate = candidateOf(role, this.camp)
    const objection = OBJECTIONS[stateOf(candidate, this.entryType)]
    if (objection) Toasts.show(objection)
    // A refusal leaves the previous choice in place. An objection is shown as a toast and the
    // callback isn't asked; a refusal by the callback shows nothing here. Without a callback the
    // result is undefined, which isn't false, so the role passes.
    if (objection || this.params.selRoleCb?.(role.type, String(role.id)) === false) return
    // The strip reports at once which skin is in its middle.
    this.spotLightCom.setListData(role.id)
    selectPage(this, 'campC', role.type)
    selectPage(this, 'tykC', !candidate.isOwned)
    this.tykLabel.text = '1'
    this.btnSure.enabled = true
    // Comes after setListData, whose report has already replaced `choice`, so the redraw moves the
    // mark to the new role.
    this.headList.refresh()
  }

  /**
   * Runs for the first skin of a new role as well as for another skin of the same one, so it sets
   * all that depends on either.
   */
  private onChangeRoleSkin(choice: SkinChoice): void {
    const { roleTD, skinID } = choice
    const level = MVCMgr.roleProxy.getRoleInfo(roleTD.id)?.level
    this.choice = choice
    showPicture(this.roleBgImg, BundleDefine.ROLE_RECOMM_DESC, `bg_${roleTD.type}`, TOP_LEFT)
    showPicture(this.roleNameImg, BundleDefine.ROLE_RECOMM_DESC, `${roleTD.id}_n`, TOP_LEFT)
    // Without a record, or at level 0, the text is empty instead of "Lv.0".
    this.txtLevel.text = level ? `Lv.${level}` : ''
    this.figure.show(skinID)
    selectPage(this, 'isShowSkinC', skinID !== roleTD.defaultSkin)
    showSkinBonus(this.attribLabel, RoleSkinConfig.inst.getTypeData(skinID))
  }

  /** Clears the last choice, which would be visible if the first role is refused. */
  private clearChoice(): void {
    this.choice = null
    this.figure.free()
    this.txtLevel.text = ''
    this.spotLightCom.visible = false
    for (const holder of [this.roleBgImg, this.roleNameImg]) showPicture(holder, BundleDefine.ROLE_RECOMM_DESC, null)
    selectPage(this, 'campC', this.camp)
    for (const controller of ['tykC', 'isShowSkinC']) selectPage(this, controller, 0)
  }

  // --- buttons

  @Click('btnClose')
  onCloseClick(): void {
    if (this.entryType === TRAINING_GYM) CMD.instance.operlog(LogId.Log_3513)
    ModuleMgr.closeModule(UIDefine.ChangeRole)
  }

  @Click('btnSure')
  onSureClick(): void {
    const { choice } = this
    if (choice) void this.confirm(choice)
    else Toasts.show('请选择的角色')
  }

  private async confirm({ roleTD, skinID }: SkinChoice): Promise<void> {
    const { params } = this
    // Looks for the role in use in the window's camp, then among humans, then among ghosts. Its
    // skin matters just when the opener gave no oldSkinId.
    const wornSkin = (roleInUse(this.camp) ?? roleInUse(RoleType.HUMAN) ?? roleInUse(RoleType.GHOST))?.skinID
    // Opened on role 12 with skin 3, confirming role 12 with skin 4 is a change, and confirming
    // skin 3 again is not.
    const isChange = roleTD.id !== this.oldId || skinID !== (params.oldSkinId ?? wornSkin)
    params.resultCb?.(roleTD.type, String(roleTD.id), skinID)
    // confirmChoice is asynchronous, and the window may be opened anew before it calls close. The
    // check then keeps that later opening from being closed.
    const isSameOpening = this.rememberOpening()
    const close = () => {
      if (isSameOpening()) ModuleMgr.closeModule(UIDefine.ChangeRole)
    }
    await confirmChoice(this.entryType, { roleTD, skinID, isChange }, close)
  }

  // --- the skills' popup

  @Click('btnSkill')
  onClickSkill(event: FuiEvent): void {
    // Keeps the tap from reaching onTouch, which would hide the popup again, as the button lies
    // outside it.
    event.stopPropagation()
    // A second tap closes the popup. Without a choice there is no role whose skills could be
    // shown.
    if (this.skills?.visible || !this.choice) {
      this.resetUi()
      return
    }
    const { x, y, width } = this.btnSkill
    // Created at the first use and kept; later openings fill the same popup with the current role.
    this.skills ??= this.addChild(this.createObject<ChangeRoleSkillCom>('SkillCom')!)
    this.skills.setRoleData(this.choice.roleTD)
    // Stands to the right of the button: with x 100 and width 60 it starts at x 170, 25 below the
    // button's top.
    this.skills.setPosition(x + width + 10, y + 25)
    this.skills.visible = true
  }

  @Click()
  onTouch({ pos }: FuiEvent): void {
    // A tap inside the popup leaves it open and any other hides it. Before the popup exists,
    // resetUi does nothing.
    if (!this.skills?.containsPoint(pos.x, pos.y)) this.resetUi()
  }

  resetUi(): void {
    if (this.skills) this.skills.visible = false
  }
}
