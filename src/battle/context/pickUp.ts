import { CombatApi } from '#battle/context/CombatApi'
import { logAction } from '#battle/context/player'
import { playSound } from '#battle/context/sounds'
import { PickItemType } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BattleBagItemOperationMode, FuiBMF, LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { Toasts } from '#framework/ui/Toasts'
import { now } from '#platform/engine/time'

const KEY = { bag: CombatDefine.BAG_TYPE_KEY, word: '钥匙', sound: SoundEnum.ShiQuYaoShi, logId: LogId.Log_1016, setMode: 'setKeyOperationMode' } as const
const ITEM = { bag: CombatDefine.BAG_TYPE_ITEM, word: '道具', sound: SoundEnum.ShiQuDaoJu, logId: LogId.Log_1017, setMode: 'setItemOperationMode' } as const

/** A second tap on the same item within this time is ignored. */
const DOUBLE_TAP_MS = 300

/** Handles a tap on a ground item, in the scene or in the pick-up list. */
export function pickItem({ entity }: { entity?: CoreEntity | null }): void {
  const { hashCode, time } = CombatApi.pickItemDic
  if (!entity || (entity.hashCode === hashCode && now() - time < DOUBLE_TAP_MS)) return
  CombatApi.pickItemDic = { entity, hashCode: entity.hashCode, time: now() }
  pickUp(entity)
}

/** Asks the server for the item. If the bag is full, the player chooses the slot to exchange instead. */
function pickUp(entity: CoreEntity): void {
  const { battleProxy } = CombatApi
  const me = battleProxy?.getMyRoleInfo()
  const row = entity.itemComp?.typeData
  if (!me || !row) return
  const kind = row.isKey ? KEY : ITEM
  const log = (result: string) => logAction(kind.logId, result, ...(row.isKey ? [] : [row.id]))

  const stacks = row.pickAccumulate && me.hasItemById(row.id)
  if (stacks || !me.checkBagFull(kind.bag)) {
    playSound(kind.sound, { ignoreDistance: true })
    log('成功')
    CombatApi.link.requests.pickItem(entity.key, row.id, PickItemType.pick)
    return
  }
  battleProxy.pickClickEntity = entity
  Toasts.show(`请选择要替换的${kind.word}`, FuiBMF.ExchangePropFnt)
  const panel = CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)
  panel?.resetOperationMode()
  panel?.[kind.setMode](BattleBagItemOperationMode.EXCHANGE)
  log('放不下')
}
