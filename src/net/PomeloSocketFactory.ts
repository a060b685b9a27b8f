import { PomeloScoket } from '#net/PomeloScoket'

export class PomeloSocketFactory {
  static createPomelo(): PomeloScoket {
    console.log('PomeloSocketFactory/createPomelo/使用TCP连接')
    return new PomeloScoket()
  }
}
