import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatUtil } from '#battle/context/CombatUtil'
import type { DoorBanPush, DoorPush } from '#battle/define/pushes'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { EntityWith } from '#battle/ecs/CoreEntity'
import { HinderType } from '#battle/geometry/HinderType'
import { battleTimeOf, notify } from '#battle/link/common'
import { Topic } from '#battle/link/Topic'
import { DoorAniSkin } from '#battle/skins/DoorAniSkin'
import { SoundEnum } from '#common/define/SoundEnum'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CommConfig } from '#tables/readers/CommConfig'

type Door = EntityWith<'doorComp'>

/** Doors open, close and are barred. One that is out of sight changes without its animation. */
export class Doors extends Topic {
  $BATTLE_BOR_OPEN_DOOR_FINISH({ doorId }: DoorPush): void {
    const door = this.entityWith(doorId, 'doorComp')
    if (!door) return
    door.doorComp.opened = true
    CombatUtil.delDoor(door.doorComp)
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

  $BATTLE_EFFECT_OPEN_DOOR_BAN({ doorId, camp, startTime, endTime }: DoorBanPush): void {
    const door = this.entityWith(doorId, 'doorComp')
    if (!door) return
    const state = door.doorComp
    const skin = skinOf(door)
    state.forbidCamp = camp
    state.startTime = battleTimeOf(startTime)
    state.endTime = battleTimeOf(endTime)
    if (door.displayComp) door.displayComp.isLight = true
    if (state.opened || skin?.getIsOpened()) skin?.closeAni()
    shut(door)
    if (state.poly) state.poly.hinderType = HinderType.LOCK_DOOR
    state.banAudioItem?.stopAllEffect()
    state.banAudioItem = CombatApi.playSound(SoundEnum.Menjinfu, { source: door })
    if (!skin) return
    placeLock(door, skin)
    skin.playStartEffect(state.endTime, state.startTime, door.viewVisibleComp?.isInView ?? false)
  }

  /** The lock's ring stays in the scene, hidden, for the next ban. */
  $BATTLE_EFFECT_CLEAR_DOOR_BAN({ doorId }: DoorPush): void {
    const door = this.entityWith(doorId, 'doorComp')
    if (!door) return
    const state = door.doorComp
    state.forbidCamp = state.startTime = state.endTime = 0
    if (state.poly) state.poly.hinderType = HinderType.DOOR
    state.banAudioItem?.stopAllEffect()
    state.banAudioItem = null
    skinOf(door)?.playEndEffect(true)
  }
}

function shut({ doorComp }: Door): void {
  doorComp.opened = false
  doorComp.poly = CombatUtil.addDoor(doorComp)
}

function placeLock({ doorComp: { shaderInfo: outline } }: Door, skin: DoorAniSkin): void {
  skin.doorLockComp ??= createBattleUi('DoorLockCom')
  const lock = skin.doorLockComp
  if (!lock || lock.parent || !outline) return
  lock.setPosition(outline.x + outline.width / 2, outline.y + outline.height / 2)
  notify(SceneDefine.ADD_ITEM_TO_SCENE, { display: lock, layer: SceneDefine.PLAYER_FORNT_LAYER })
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
