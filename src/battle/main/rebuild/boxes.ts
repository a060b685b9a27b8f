import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntityType } from '#battle/define/EntityType'
import type { BoxEntry, Id } from '#battle/define/snapshot'
import type { CoreEntity, EntityWith } from '#battle/ecs/CoreEntity'
import { moveThing, placeOf, stillLasts } from '#battle/link/common'
import { resumeAction } from '#battle/main/rebuild/heroes'
import type { Entries } from '#battle/main/rebuild/reconcile'
import { forEachEntry, reconcile } from '#battle/main/rebuild/reconcile'
import { CofferBoxAniSkin } from '#battle/skins/CofferBoxAniSkin'
import { viewerHasBox } from '#battle/world/create/things'
import { battleTimeOf } from '#common/BattleTime'
import { RoleType } from '#common/define/Enums'

type Box = EntityWith<'boxComp' | 'positionComp'>

export function doBoxData(boxes: Entries<BoxEntry>): void {
  let openedFromAfar = false
  CombatApi.link.boxes.removeArrows()
  reconcile(
    boxes?.filter((entry) => entry && viewerHasBox(entry)),
    {
      // Coffers aren't included, so they are never removed.
      types: [EntityType.KeyBox, EntityType.ItemBox, EntityType.SuperKeyBox],
      keyOf: (entry) => entry.boxId,
      create: (entry) => CombatApi.creator.createrBox(entry),
      update(entity, entry) {
        if (!isBox(entity)) return
        openedFromAfar ||= Boolean(entry.isUseItemOpen)
        updateContents(entity, entry)
        restoreOpenings(entity, entry)
        restoreCount(entity, entry)
        restoreSeal(entity, entry)
      },
    },
  )
  forEachEntry(boxes, (entry) => {
    if (!viewerHasBox(entry)) forEachEntry(entry.openerIds, showOpenerAlone)
  })
  if (!openedFromAfar) endRemoteOpening()
  CombatApi.link.boxes.checkOpenBoxPrompt()
}

/** Ends an opening from afar, if its end push was missed. */
function endRemoteOpening(): void {
  const { battleProxy, sceneProxy } = CombatApi
  CombatApi.hud(EcsDefine.HUD_PROMPT_UI)?.removeInfo(CombatDefine.PROMPT_TYPE_SB_USE_SUPER_KEY)
  sceneProxy.openRemoteBoxTipAreaData = undefined
  for (const { bagDic } of battleProxy.roles) for (const item of bagDic.values()) if (item.typeData?.isSuperKey) item.useEndTime = 0
}

function isBox(entity: CoreEntity): entity is Box {
  return entity.boxComp !== undefined && entity.positionComp !== undefined
}

function updateContents(entity: Box, entry: BoxEntry): void {
  const box = entity.boxComp
  box.color = entry.color
  for (const userId of CombatApi.battleProxy.getCofferViewByBoxKey(entry.boxId)) box.setShowedFirstViewEffect(userId)
  box.showUserIDs = entry.showUserIDs?.map(String) ?? []
  if (entry.preItems) {
    box.preEndTime = battleTimeOf(entry.preItems.endTime)
    box.preItems = entry.preItems.preItem
  }
  if (!entry.pos) return
  // A coffer's move that has begun goes on, because it may be hidden until it appears at its new place.
  const isMoving = box.changePox && entity.type === EntityType.CofferBox
  box.changePox = isMoving ? placeOf(entry.pos) : null
  if (!isMoving) moveThing(entity, entry.pos)
}

function restoreOpenings(entity: Box, entry: BoxEntry): void {
  const box = entity.boxComp
  const openers = entry.openerIds?.map(String) ?? []
  box.openUserIdList = [...openers]
  box.isUseItemOpen = Boolean(entry.isUseItemOpen)
  box.progress = entry.progress ?? 0
  box.speed = entry.speed ?? 0
  const remote = box.isUseItemOpen && CombatApi.battleProxy.getRoleInfo(openers[0])
  if (remote) {
    CombatApi.hud(EcsDefine.HUD_PROMPT_UI)?.addInfo(CombatDefine.PROMPT_TYPE_SB_USE_SUPER_KEY, remote.userID)
    CombatApi.sceneProxy.createOpenRemoteBoxTipArea(CombatApi.creator.getEntity(remote.heroUid))
  }
  // A client that has just joined has no viewed role yet.
  const viewed = CombatApi.viewEntity ?? CombatApi.creator.getEntity(CombatApi.battleProxy.getMyRoleInfo()?.heroUid)
  for (const userId of openers) {
    lockFacing(userId)
    if (userId === viewed?.ownerBattleUserId) CombatApi.link.boxes.OpenBoxSpeed({ progress: 0, speed: 0, ...entry, heroUid: viewed.key }, true)
    else openBox(userId, entity)
  }
}

function lockFacing(userId: Id): void {
  CombatApi.creator.getHeroEntityByUserId(userId)?.displayComp.flagAngleBool(CombatDefine.FORBID_ANGLE_BY_OPENBOX)
}

/** Some boxes don't exist in the ghost's client. There only the opener's action is shown. */
function showOpenerAlone(userId: Id): void {
  resumeAction(userId, 'openBoxAni')
  lockFacing(userId)
}

/** Shows that another player is opening the box. */
function openBox(userId: string, box: Box): void {
  const { battleProxy, creator, controlEntity } = CombatApi
  const opener = battleProxy.getRoleInfo(userId)
  const hero = creator.getEntity(opener?.heroUid)
  if (!opener || !hero?.isRole()) return
  CombatApi.link.boxes.setOpenBoxAction(false, box.boxComp, hero.attributeComp, hero.roleActionComp)
  hero.displayComp.mustAngle = CombatMath.getNewAng(box.positionComp, hero.positionComp)
  const revealsCoffer = box.type === EntityType.CofferBox && box.boxComp.color !== opener.fiveElemId
  if (revealsCoffer && controlEntity?.roleType === RoleType.GHOST) CombatApi.link.boxes.pointTo(box)
}

function restoreCount({ boxComp, displayComp }: Box, { openedCount = 0 }: BoxEntry): void {
  boxComp.openCount = openedCount
  if (boxComp.openCount === 0 && displayComp?.content instanceof CofferBoxAniSkin) displayComp.content.showStar(0)
}

function restoreSeal(entity: Box, entry: BoxEntry): void {
  const box = entity.boxComp
  box.blockEndTime = battleTimeOf(entry.blockEndTime)
  if (!entry.blockEndTime) {
    CombatApi.creator.removeEntityByName(box.blockEntityKey)
    box.blockEntityKey = ''
    return
  }
  box.blockType = entry.blcokType ?? ''
  box.blockSourceId = entry.blockSourceId ?? 0
  if (box.blockEntityKey || !stillLasts(box.blockEndTime)) return
  CombatApi.link.effects.addBlockEffect(box, { ...entry, source: entity, isOld: true })
  CombatApi.link.boxes.blockBoxprompt(box, false)
}
