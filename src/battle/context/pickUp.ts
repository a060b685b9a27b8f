import type { CombatApi } from '#battle/context/CombatApi'
import { PickItemType } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BattleBagItemOperationMode, FuiBMF, LogId, LogType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { CMD } from '#net/CMD'

const KEY = { bag: CombatDefine.BAG_TYPE_KEY, word: '钥匙', sound: SoundEnum.ShiQuYaoShi, logId: LogId.Log_1016, setMode: 'setKeyOperationMode' } as const
const ITEM = { bag: CombatDefine.BAG_TYPE_ITEM, word: '道具', sound: SoundEnum.ShiQuDaoJu, logId: LogId.Log_1017, setMode: 'setItemOperationMode' } as const

/** Asks the server for a ground item; with a full bag, lets the player choose the slot to exchange instead. */
export function pickUp(battle: typeof CombatApi, entity: CoreEntity): void {
  const me = battle.battleProxy?.getMyRoleInfo()
  const row = entity.itemComp?.typeData
  if (!me || !row) return
  const kind = row.isKey ? KEY : ITEM
  const log = (result: string) => CMD.instance.operlog(kind.logId, LogType.InBattle, row.isKey ? [result] : [result, row.id])

  const stacks = row.pickAccumulate && me.hasItemById(row.id)
  if (stacks || !me.checkBagFull(kind.bag)) {
    battle.playSound(kind.sound, { ignoreDistance: true })
    log('成功')
    battle.link.requests.pickItem(entity.key, row.id, PickItemType.pick)
    return
  }
  battle.battleProxy.pickClickEntity = entity
  GameTextTipsMgr.getInstance().createBlack(`请选择要替换的${kind.word}`, FuiBMF.ExchangePropFnt)
  const panel = battle.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)
  panel?.resetOperationMode()
  panel?.[kind.setMode](BattleBagItemOperationMode.EXCHANGE)
  log('放不下')
}
