/*
 * Opens one shared menu for whichever portrait was tapped and carries out the entry that is
 * chosen. A touch reaches the listener on the root before the click reaches the portrait, and the
 * code relies on this order: the touch starts to hide the menu and notes whether the coming click
 * is only meant to close it. The click then either stops there or shows the menu again for its
 * portrait. The last portrait is remembered until an entry has been chosen.
 */
import { guideClientBattle } from '#battle/context/battleKind'
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { logAction } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { BattleBaseHeroIComp } from '#battle/hud/talk/portraits/BattleBaseHeroIComp'
import { BattleHumanHeroComp } from '#battle/hud/talk/portraits/BattleHumanHeroComp'
import { LogId, RoleType, SEND_GIFT_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { RawTouch } from '#platform/engine/input'
import type { SceneNode } from '#platform/engine/SceneNode'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiObject } from '#platform/ui/FuiObject'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'
import { selectPage } from '#widgets/selectPage'

/** Pages of "c1": which entries show. */
export enum MenuMode {
  /**
   * Profile, voice and elements, for another player whose element can still be marked.
   */
  All,
  /** Profile and voice. */
  Player,
  Elements,
  /**
   * Replaces whatever mode was asked for when a spectator taps a ghost.
   */
  GhostForSpectator = 4,
}

/** Pages of "voiceState". */
enum VoiceEntry {
  /**
   * The entry names what a tap would do, so this one shows while the voice is not shielded.
   */
  Shield,
  Unshield,
  None,
}

/** By the entry's name. All other entries mark the element of their digit. */
const ENTRIES: Record<string, ((userID: string) => void) | undefined> = {
  btn0(userID) {
    logAction(LogId.Log_1117)
    const sendGiftType = GlobalValue.isAudience ? SEND_GIFT_TYPE.Audience : SEND_GIFT_TYPE.Game
    ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID, from: UIDefine.BattleModule, sendGiftType })
  },
  btn6: (userID) => CombatApi.link.requests.shieldVoice(userID, 1),
  btn7: (userID) => CombatApi.link.requests.shieldVoice(userID, 0),
}

/** The menu under a tapped portrait: the player's profile, a guess at his element, and shielding his voice. */
export class MaskUI extends FuiComponent {
  private battleHeroComp: BattleBaseHeroIComp | null = null
  private lastTouchedObj: SceneNode | null = null
  /** The finger is on the portrait whose menu was open, so its click only closes it. */
  private isClickToClose = false

  override onConstruct(): void {
    super.onConstruct()
    for (const entry of this.children) if (entry instanceof FuiButton) entry.onClick(() => this.onBtnClick(entry.name))
    // Listens on the root, because a touch anywhere outside the buttons closes the menu. The root
    // outlives this menu, so dispose has to take the listener off.
    FuiRoot.inst.node.on('touch-start', this.onTouchAnywhere, this)
    this.node.on('mouse-down', (press: RawTouch) => press.stopPropagation())
  }

  onHeroItemClick(portrait: BattleBaseHeroIComp, mode: MenuMode): void {
    if (this.isClickToClose) return
    this.battleHeroComp = portrait
    this.visible = true
    // The touch on another portrait has just started the hiding. Left running, its end would make
    // the reopened menu invisible.
    this.getTransition('t1').stop()
    this.getTransition('t0').play()
    const page = pageFor(portrait, mode)
    selectPage(this, 'c1', page)
    // Takes the page and not the mode, since the guide battle turns each mode into the elements,
    // which have no voice entry.
    selectPage(this, 'voiceState', voiceEntryFor(portrait.roleInfo.userID, page))
  }

  hideUI(forgetsTouch = true): void {
    // After a choice or a sent like, the next tap on the same portrait is to open the menu again.
    // A touch passes false, because the following touch is compared with it.
    if (forgetsTouch) this.lastTouchedObj = null
    const hiding = this.getTransition('t1')
    // A hiding that is under way isn't started afresh by further touches.
    if (!this.visible || hiding.playing) return
    hiding.play(() => {
      this.visible = false
    })
  }

  override dispose(): void {
    FuiRoot.inst.node.offOwner(this)
    super.dispose()
  }

  private onTouchAnywhere({ target }: RawTouch): void {
    // Taps on one portrait alternate: the first has a new target and gives false, so the menu
    // opens; the second has the same target and gives true, so it closes; the third finds true and
    // gives false, so it opens again.
    this.isClickToClose = target === this.lastTouchedObj && target.owner instanceof BattleBaseHeroIComp && !this.isClickToClose
    this.lastTouchedObj = target
    if (!isOnButton(target)) this.hideUI(false)
  }

  private onBtnClick(name: string): void {
    const portrait = this.battleHeroComp
    // Null after a choice, so a second tap while the menu fades out does nothing.
    if (!portrait) return
    const act = ENTRIES[name]
    if (act) act(portrait.roleInfo.userID)
    else if (portrait instanceof BattleHumanHeroComp) portrait.setSelectFiveValue(CombatDefine.FIVE_NAME[Number(name[3])])
    this.hideUI()
    this.battleHeroComp = null
  }
}

/** Every button's name has "btn" in it. A touch may begin on a part of one. */
function isOnButton(target: SceneNode): boolean {
  for (let node: SceneNode | null = target; node; node = node.parent) if (node.owner instanceof FuiObject && node.owner.name.includes('btn')) return true
  return false
}

function pageFor({ roleInfo }: BattleBaseHeroIComp, mode: MenuMode): MenuMode {
  if (GlobalValue.isAudience) return roleInfo.roleType === RoleType.GHOST ? MenuMode.GhostForSpectator : mode
  return guideClientBattle() ? MenuMode.Elements : mode
}

function voiceEntryFor(userId: string, mode: MenuMode): VoiceEntry {
  if (GlobalValue.isWeb || GlobalValue.isAudience || mode === MenuMode.Elements) return VoiceEntry.None
  // The listed ids may be numbers, so they are compared as strings. Without voice data nobody
  // counts as shielded.
  const isShielded = AgoraReMgr.instance.getMyVoiceData()?.shieldList?.some((id) => String(id) === userId)
  return isShielded ? VoiceEntry.Unshield : VoiceEntry.Shield
}

bindToBattleChild(MaskUI, 'UISkin', 'maskUI')
