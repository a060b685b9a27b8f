import type { ScoketType } from '#common/define/Enums'
import { BattlePomeloScoket } from '#net/BattlePomeloScoket'
import { PomeloScoket } from '#net/PomeloScoket'

export class PomeloSocketFactory {
  static createPomelo(): PomeloScoket {
    console.log('PomeloSocketFactory/createPomelo/使用TCP连接')
    return new PomeloScoket()
  }

  /** Host and port aren't used here: `init` gets them. */
  static createBattlePomelo(_host: string, _port: string | number, clientType?: ScoketType): BattlePomeloScoket {
    return new BattlePomeloScoket(clientType)
  }
}
