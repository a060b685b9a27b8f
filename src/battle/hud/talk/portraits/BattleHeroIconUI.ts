/*
 * Builds a row of portraits from the first usable battle data and from then on passes ticks,
 * likes, stickers and resets to them, finding a portrait by its user id. A click on a portrait
 * comes back here as an event and ends as a like that is sent, a menu that opens, or nothing. One
 * menu is shared by all portraits, and the names lie in a layer of their own, so that they can be
 * switched as a whole.
 */
import { guideClientBattle } from '#battle/context/battleKind'
import { bindToBattleChild, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { logAction } from '#battle/context/player'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { LikePush } from '#battle/define/pushes'
import type { BattleData, Id } from '#battle/define/snapshot'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { BattleLikeCom } from '#battle/hud/talk/likes/BattleLikeCom'
import { BattleBaseHeroIComp } from '#battle/hud/talk/portraits/BattleBaseHeroIComp'
import { BattleHumanHeroComp } from '#battle/hud/talk/portraits/BattleHumanHeroComp'
import type { MaskUI } from '#battle/hud/talk/portraits/MaskUI'
import { MenuMode } from '#battle/hud/talk/portraits/MaskUI'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { DebugValue } from '#common/DebugValue'
import { BattleLikeType, GameModeID, LogId, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { globals } from '#platform/util/globals'

/**
 * A role type without an entry gives undefined, and createIconUI then leaves that player out of
 * the row.
 */
const ITEMS: Partial<Record<RoleType, string>> = { [RoleType.HUMAN]: 'HumanHeroComp', [RoleType.GHOST]: 'GhostHeroComp' }
const NAME_AT = { x: 15, y: 94 }
const RIGHT_MARGIN = 22
const MENU_SHIFT = 28

/** The players' portraits along the upper edge. Other widgets use a portrait only through this class. */
export class BattleHeroIconUI extends BaseBattleUI<BattleData> {
  /**
   * In the order of the row, from left to right. Being empty also means that the row hasn't been
   * built yet.
   */
  private readonly m_pList: BattleBaseHeroIComp[] = []
  private m_pMaskUI!: MaskUI
  private nameTxtBox!: FuiComponent

  override onConstruct(): void {
    super.onConstruct()
    this.m_pMaskUI = this.getChild('maskUI')
    this.m_pMaskUI.visible = false
    this.nameTxtBox = this.addChild(new FuiComponent())
    this.on(BattleBaseHeroIComp.ON_HERO_ICON_CLICK, this.onItemClick, this)
    if (DebugValue.isDebug) globals.publish('showUsersTitle', () => CombatApi.hud(EcsDefine.HUD_HERO_ICON_UI)?.showUsersTitle())
  }

  override setData(battle: BattleData | null): void {
    super.setData(battle)
    // Later data must not build a second row. While the player's own role is still missing,
    // shownRoles gives an empty list, so the next call tries again.
    if (battle && this.m_pList.length === 0) this.createIconUI(shownRoles())
  }

  override OnEcsUpdate(): void {
    for (let i = 0; i < this.m_pList.length; i++) this.m_pList[i].ecsUpdate()
  }

  showUsersTitle(): void {
    for (const portrait of this.m_pList) portrait.showTitle()
  }

  onReconnect(): void {
    for (const portrait of this.m_pList) portrait.onReconnect()
  }

  rest(): void {
    for (const portrait of this.m_pList) portrait.restUI()
  }

  /** Invites the player to like that user. */
  openLike(userId: Id, likeType = BattleLikeType.LIKE): void {
    // An invitation to like oneself is dropped, and so is one for a ghost, since humanOf finds
    // only human portraits.
    if (!isMe(userId)) this.humanOf(userId)?.like?.setLike(likeType)
  }

  showLikeCount(like: LikePush): void {
    // A push that names no liked user, or that answers a like, adds no count to a portrait.
    if (like.likeUserID && like.likeType !== BattleLikeType.REPLY_LIKE) this.humanOf(like.likeUserID)?.showLikeCountData(like)
  }

  showSticker(userId: Id, stickerId: number): void {
    this.portraitOf(userId)?.showSticker(stickerId)
  }

  /** A record has no voices, only the moments of speaking. */
  virtuallySpeak(userId: Id, ms = 2000): void {
    this.humanOf(userId)?.virtuallySpeak(ms)
  }

  hideMenuUI(): void {
    this.m_pMaskUI.hideUI()
  }

  getCompByColor(element: number): BattleBaseHeroIComp | undefined {
    return this.m_pList.find((portrait) => portrait.roleInfo.fiveElemId === element)
  }

  /** Switches the names off or on. */
  showName(): void {
    this.nameTxtBox.visible = !this.nameTxtBox.visible
  }

  private portraitOf(userId: Id): BattleBaseHeroIComp | undefined {
    // An Id may arrive as a number, while the role keeps its userID as a string, so 1001 has to
    // become "1001" before the strict comparison.
    return this.m_pList.find((portrait) => portrait.roleInfo.userID === String(userId))
  }

  private humanOf(userId: Id): BattleHumanHeroComp | undefined {
    const portrait = this.portraitOf(userId)
    return portrait instanceof BattleHumanHeroComp ? portrait : undefined
  }

  private createIconUI(roles: BattleRoleInfo[]): void {
    let x = 0
    for (const role of roles) {
      const item = itemFor(role)
      const portrait = item && createBattleUi<BattleBaseHeroIComp>(item)
      const nameLine = portrait && createBattleUi<FuiComponent>('NameTextCom')
      // A role without an item, or one whose components can't be created, takes no space: x stays
      // where it is for the next role.
      if (!portrait || !nameLine) continue
      // The name isn't a child of its portrait, so it needs the portrait's x added: for a portrait
      // at 80 it stands at 95, 94.
      this.nameTxtBox.addChild(nameLine).setPosition(x + NAME_AT.x, NAME_AT.y)
      this.addChild(portrait).setPosition(x, 0)
      // Has to come before setData, in which a human portrait hands its name line to the rescue
      // mark.
      portrait.setNameTextCom(nameLine)
      portrait.setData(role)
      this.m_pList.push(portrait)
      x += portrait.itemWidth
    }
    this.width = x
    // Aligns the row to the right edge. With a screen 1334 wide, no padding and a row of 400, it
    // starts at 1334 - 0 - 400 - 22 = 912.
    this.x = GlobalValue.getScreenSize().width - GlobalValue.screenPaddingWidth - x - RIGHT_MARGIN
    // Both are children already. Adding them again after the portraits puts the names above the
    // portraits and the menu above the names.
    this.addChild(this.nameTxtBox)
    this.addChild(this.m_pMaskUI)
  }

  private onItemClick(event: FuiEvent): void {
    const portrait = event.detail as BattleBaseHeroIComp
    const human = portrait instanceof BattleHumanHeroComp ? portrait : null
    // Comes before any return below, so a player in control of a human leaves his current
    // operation mode even if the tap opens nothing.
    if (!GlobalValue.isAudience && CombatApi.controlEntity?.roleType === RoleType.HUMAN) CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)?.resetOperationMode()
    // In the guide battle a tap on a portrait that isn't a human's does nothing more.
    if (!human && guideClientBattle()) return
    const like = human?.like
    // A like on offer goes before the menu: the same tap sends it, and the menu opens only when
    // there is none.
    if (like?.isShowLike && like.likeFlag) this.sendLike(portrait.roleInfo, like)
    else this.openMenu(portrait, human?.fiveSelectFlag ?? false)
  }

  private sendLike({ userID }: BattleRoleInfo, like: BattleLikeCom): void {
    logAction(LogId.Log_1148)
    CombatApi.link.requests.behaviorLike(userID, like.likeType)
    like.resetLike()
    // The menu may still be open from an earlier tap.
    this.hideMenuUI()
  }

  private openMenu(portrait: BattleBaseHeroIComp, isMarkable: boolean): void {
    // Logged before the mode is known, so taps that open no menu count too.
    logAction(LogId.Log_1114)
    const mode = menuModeOf(portrait, isMarkable)
    if (mode === undefined) return
    // The menu starts a little left of its portrait but must not run past the row's right end.
    // With a row of 400 and a menu of 150, a portrait at 80 gives 52, and one at 320 gives 250
    // instead of 292.
    this.m_pMaskUI.x = Math.min(portrait.x - MENU_SHIFT, this.width - this.m_pMaskUI.width)
    this.m_pMaskUI.onHeroItemClick(portrait, mode)
  }
}

/** In a hunt the teams change sides, so everybody has the portrait of a human, even one who is hunting when the player joins. */
function itemFor({ roleType }: BattleRoleInfo): string | undefined {
  const isHunt = CombatApi.battleProxy.battleType === TypeDefine.BATTLE_TYPE_BATTLE_HUNTING
  return ITEMS[isHunt ? RoleType.HUMAN : roleType]
}

/** undefined for the player's own portrait once his element is known, because its menu would be empty. */
function menuModeOf({ isAi, roleInfo }: BattleBaseHeroIComp, isMarkable: boolean): MenuMode | undefined {
  // Checked first, so a computer player in a custom room gets the elements whether or not his
  // badge can still be marked.
  if (isAi && CombatApi.battleProxy.mode === GameModeID.customRoom) return MenuMode.Elements
  if (isMe(roleInfo.userID)) return isMarkable ? MenuMode.Elements : undefined
  return isMarkable ? MenuMode.All : MenuMode.Player
}

/** The humans and then the ghosts, or only the player's own camp, as the battle's row says; each sorted by seat. */
function shownRoles(): BattleRoleInfo[] {
  const model = CombatApi.battleProxy
  const me = model.getMyRoleInfo()
  if (!me) return []
  const campsByShowType = [[RoleType.HUMAN, RoleType.GHOST], [me.camp]]
  // 0, or no row at all, shows both camps and 1 only the player's own. Any other number finds no
  // entry and leaves the row empty.
  const camps = campsByShowType[model.instanceTypeData?.iconShowType ?? 0] ?? []
  // Sorted before the camps are joined: humans on seats 5 and 2 and a ghost on seat 1 come out as
  // 2, 5, 1.
  return camps.flatMap((camp) => model.getRolesByCamp(camp).sort((a, b) => a.index - b.index))
}

bindToBattleChild(BattleHeroIconUI, 'UISkin', 'heroIconUI')
