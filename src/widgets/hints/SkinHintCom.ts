/*
 * Presents a new skin with its figure, names, fanfare and voice, and lets the player use or share
 * it. `initData` stores the skin first, because the figure, the role's pictures and the page of
 * "stateC" are all derived from it. That page is worked out again whenever the player's data
 * changes, and set directly when the server accepts a tap on the button. Closing stops the voice,
 * ends the queue turn and notifies the rest of the client.
 */
import { above } from '#common/above'
import { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { SoundEnum } from '#common/define/SoundEnum'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { isAccepted } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { sharePicture } from '#widgets/capture/CaptureUtil'
import { playedByCode } from '#widgets/effects'
import { CardHintCom } from '#widgets/hints/CardHintCom'
import { playIn, playSound } from '#widgets/hints/hintParts'
import { showPicture, TOP_LEFT } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

/** Pages of "stateC". */
enum BattleState {
  NO_ROLE,
  CAN_USE,
  IN_USE,
}

/** The skin's voice starts this long after the fanfare. */
const VOICE_DELAY_MS = 100

/** Shows a new role or skin of the player. */
export class SkinHintCom extends CardHintCom {
  private skin!: RoleSkinTypeData
  private figure: AniDbSkin | null = null

  override onConstruct(): void {
    super.onConstruct()
    playedByCode(this.skinCom.getChild<FuiComponent>('hasBattleCom').getTransition('t0'))
    this.skinCom.getChild('btnBattle').onClick(this.use, this)
    this.skinCom.getChild('shareBtn').onClick(this.share, this)
  }

  /** `days`: for how long the player has the skin, if it is limited. */
  initData(skinId: number, days = 0, cookie?: number): void {
    // The ID must have a row in the table; `HintMgr.showSkinHint` checks that beforehand.
    const skin = RoleSkinConfig.inst.getTypeData(skinId)!
    this.skin = skin
    this.open(cookie)
    const txtDay = this.skinCom.getChild('txtDay')
    // With 3 days the label reads '3天'; with 0 or less it is hidden and emptied, since the last
    // skin may have left a text.
    txtDay.visible = days > 0
    txtDay.text = days > 0 ? `${days}天` : ''
    this.skinCom.getChild('nameCom').text = skin.name
    this.showFigure()
    if (skin.roleTypeData) this.showRole(skin.roleTypeData)
    playSound(SoundEnum.Character_Got)
    this.updateUserData()
    above.SkinSoundMgr?.inst.playSound(skin.id, VOICE_DELAY_MS)
  }

  updateUserData(): void {
    selectPage(this.skinCom, 'stateC', this.battleState)
  }

  private get battleState(): BattleState {
    // Without the role, the page is NO_ROLE. A skin is IN_USE only if its role is the last human
    // or ghost played: if that entry already says 10102 while `useSkinID` is still 10101, skin
    // 10102 counts as used. For any other role the result is CAN_USE, even if `useSkinID` matches.
    const { id, roleID } = this.skin
    const role = MVCMgr.roleProxy.getRoleInfo(roleID)
    if (!role?.hasRole) return BattleState.NO_ROLE
    const { lastHumanId, lastGhostId } = GlobalValue.userInfo
    const used = [lastHumanId, lastGhostId].find((one) => one?.roleID === roleID)
    // The account's data can contain the new skin earlier than the role's data.
    return used && [role.useSkinID, used.skinID].includes(id) ? BattleState.IN_USE : BattleState.CAN_USE
  }

  private showFigure(): void {
    // The figure before is given back even if the new skin has none; then the field becomes null
    // and the place stays empty.
    this.figure?.free()
    this.figure = DBParser.instance.getDbSkin('db', `skin${this.skin.id}`)
    if (!this.figure) return
    this.figure.show()
    this.figure.play()
    this.skinCom.getChildByPath('skinDBCom/dbCom').addChild(this.figure)
  }

  private showRole(role: RoleTypeData): void {
    const nameCom = this.skinCom.getChild<FuiComponent>('nameCom')
    // The conditions serve as pages: 'type' separates human roles from the others, 'showSkinC' a
    // role's default skin from its additional ones.
    selectPage(nameCom, 'type', role.type !== RoleType.HUMAN)
    selectPage(this.skinCom, 'showSkinC', this.skin.id !== role.defaultSkin)
    // Role 101 of type 1 gets the pictures 'bg_1' and '101_n'.
    for (const [box, picture] of Object.entries({ bgBox: `bg_${role.type}`, nameBox: `${role.id}_n` })) {
      showPicture(nameCom.getChild(box), 'roleRecommDesc', picture, TOP_LEFT)
    }
  }

  private use(event: FuiEvent): void {
    // Otherwise the tap could also reach the card, whose own handler closes it.
    event.stopPropagation()
    // Kept for the callback, which compares it with the field to notice that the hint has moved
    // on.
    const skin = this.skin
    PlayerHandler.instance.setUseRole(skin.roleID, skin.id, (code) => {
      // Meanwhile the hint can already show the next skin.
      if (!isAccepted(code) || skin !== this.skin) return
      selectPage(this.skinCom, 'stateC', BattleState.IN_USE)
      playIn(this.skinCom.getChild('hasBattleCom'))
    })
  }

  private share(): void {
    sharePicture(this.skinCom, (result) => Log.i('SkinHintCom', 'shareImage', result))
  }

  protected override close(): void {
    // Read before `super.close` ends the turn: the next hint in the queue may then replace
    // `this.skin`, and the notification would name the wrong one.
    const skinId = this.skin.id
    above.SkinSoundMgr?.inst.stopSound()
    super.close()
    MVCMgr.facade.sendNotification(MainNotes.SKIN_HINT_CLOSE, { skinId })
  }

  override dispose(): void {
    // A hint that is disposed while open doesn't pass through `close`, so the voice has to be
    // stopped here as well.
    above.SkinSoundMgr?.inst.stopSound()
    // The figure goes back before its parent is disposed, as it came from `DBParser` and isn't
    // owned by this hint.
    this.figure?.free()
    this.figure = null
    super.dispose()
  }
}
