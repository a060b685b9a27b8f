import { createBattleUi } from '#battle/context/battleUi'
import { CombatUtil } from '#battle/context/CombatUtil'
import { playSound } from '#battle/context/sounds'
import type { DoorBanPush, DoorPush } from '#battle/define/pushes'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { DoorEntry } from '#battle/define/snapshot'
import type { EntityWith } from '#battle/ecs/CoreEntity'
import { HinderType } from '#battle/geometry/HinderType'
import { notify, stillLasts } from '#battle/link/common'
import { Topic } from '#battle/link/Topic'
import { DoorAniSkin } from '#battle/skins/DoorAniSkin'
import { battleTimeOf } from '#common/BattleTime'
import { SoundEnum } from '#common/define/SoundEnum'
import { centred } from '#framework/ui/centred'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CommConfig } from '#tables/readers/CommConfig'

type Door = EntityWith<'doorComp'>

/** Doors that open, close and are barred. A door out of sight changes without an animation. */
export class Doors extends Topic {
  $BATTLE_BOR_OPEN_DOOR_FINISH({ doorId }: DoorPush): void {
    const door = this.entityWith(doorId, 'doorComp')
    if (!door) return
    open(door)
    if (isSeen(door)) skinOf(door)?.openAni()
    playNearby(door, SoundEnum.DOOR_OPEN)
  }

  $BATTLE_BRO_CLOSE_DOOR_FINISH({ doorId }: DoorPush): void {
    const door = this.entityWith(doorId, 'doorComp')
    if (!door?.doorComp.opened) return
    shut(door)
    if (isSeen(door)) skinOf(door)?.closeAni()
    playNearby(door, SoundEnum.DOOR_CLOSE)
  }

  $BATTLE_EFFECT_OPEN_DOOR_BAN(ban: DoorBanPush): void {
    const door = this.entityWith(ban.doorId, 'doorComp')
    if (!door) return
    const state = door.doorComp
    const skin = skinOf(door)
    if (door.displayComp) door.displayComp.isLight = true
    if (state.opened || skin?.getIsOpened()) skin?.closeAni()
    shut(door)
    setBan(door, ban)
    showLock(door, door.viewVisibleComp?.isInView ?? false)
    state.banAudioItem = playSound(SoundEnum.Menjinfu, { source: door, reuse: false })
  }

  /** The ring of the lock is only hidden, for the next ban. */
  $BATTLE_EFFECT_CLEAR_DOOR_BAN({ doorId }: DoorPush): void {
    const door = this.entityWith(doorId, 'doorComp')
    if (!door) return
    setBan(door, undefined)
    skinOf(door)?.playEndEffect(true)
  }

  /** Applies the state in a snapshot, without sounds. */
  restore({ id, isOpen, doorBan }: DoorEntry): void {
    const door = this.entityWith(id, 'doorComp')
    if (!door) return
    const skin = skinOf(door)
    if (isOpen && !door.doorComp.opened) {
      open(door)
      skin?.openAni()
    } else if (!isOpen && door.doorComp.opened) {
      shut(door)
      skin?.closeAni()
    }
    setBan(door, doorBan)
    if (stillLasts(door.doorComp.endTime)) showLock(door, false)
    else skin?.playEndEffect(false)
  }
}

function open({ doorComp }: Door): void {
  doorComp.opened = true
  CombatUtil.delDoor(doorComp)
}

function shut({ doorComp }: Door): void {
  doorComp.opened = false
  doorComp.poly = CombatUtil.addDoor(doorComp)
}

/** Ends the door's ban and sets the new one, if there is one. */
function setBan({ doorComp: state }: Door, ban: DoorEntry['doorBan']): void {
  state.forbidCamp = ban?.camp ?? 0
  state.startTime = ban ? battleTimeOf(ban.startTime) : 0
  state.endTime = ban ? battleTimeOf(ban.endTime) : 0
  if (state.poly) state.poly.hinderType = HinderType.DOOR
  // A dynamic sound that was only stopped would begin again when the viewer comes near.
  state.banAudioItem?.dispose()
  state.banAudioItem = null
}

/** Locks the door's obstacle and shows the countdown of its ban. `afterSwing`: the countdown appears when the closing animation is over. */
function showLock(door: Door, afterSwing: boolean): void {
  const { poly, shaderInfo: outline, startTime, endTime } = door.doorComp
  const skin = skinOf(door)
  if (poly) poly.hinderType = HinderType.LOCK_DOOR
  if (!skin) return
  skin.doorLockComp ??= createBattleUi('DoorLockCom')
  const ring = skin.doorLockComp
  if (ring && !ring.parent && outline) {
    centred(ring).setPosition(outline.x + outline.width / 2, outline.y + outline.height / 2)
    notify(SceneDefine.ADD_ITEM_TO_SCENE, { display: ring, layer: SceneDefine.PLAYER_FORNT_LAYER })
  }
  skin.playStartEffect(endTime, startTime, afterSwing)
}

function skinOf({ displayComp }: Door): DoorAniSkin | undefined {
  return displayComp?.content instanceof DoorAniSkin ? displayComp.content : undefined
}

function isSeen({ viewVisibleComp, displayComp }: Door): boolean {
  return Boolean(viewVisibleComp?.isInView || displayComp?.isLight)
}

function playNearby(door: Door, sound: SoundEnum): void {
  if (CombatUtil.disToView(door) <= CommConfig.inst.soundPxLimit) SoundMgr.instance.playEffect(sound)
}
