import { Config } from '#common/Config'
import { serverAddress } from '#common/hosts'
import { parseJson } from '#common/parseJson'
import { settings } from '#common/settings'
import { web } from '#platform/net/web'
import { md5 } from '#platform/util/md5'

/** Each key is a word that was found, by the indexes of its first and last character: "3:5". */
type Findings = Record<string, unknown>

const NOTHING_FOUND = '{}'

/** Replaces forbidden words by asterisks. A web service finds them. While it can't be reached, texts stay unchanged. */
export class SensitiveWordMgr {
  private static _instance: SensitiveWordMgr | undefined

  /** By the text that was sent to the service. */
  private readonly replies = new Map<string, string>()

  static get instance(): SensitiveWordMgr {
    SensitiveWordMgr._instance ??= new SensitiveWordMgr()
    return SensitiveWordMgr._instance
  }

  /** `cache`: the text is likely to come again, as names do. */
  async replaceSensitiveWord(text: string, cache = false): Promise<string> {
    return this.replaceWord(text, await this.check(text, cache))
  }

  async isContainSensitiveWord(text: string, cache = false): Promise<boolean> {
    return Object.keys(await this.check(text, cache)).length > 0
  }

  /** Masks every occurrence of a found word, not only the one that the service has named. */
  replaceWord(text: string, findings: Findings): string {
    return Object.keys(findings).reduce((masked, key) => {
      const [start, end] = key.split(':').map(Number)
      const word = masked.slice(start, end + 1)
      return masked.replaceAll(word, '*'.repeat(word.length))
    }, text)
  }

  /** Never rejects: without a reply the text passes. `cache` stores only replies of the service, so such a text is checked again the next time. */
  async reqSerToCheck(text: string, byPinyin = true, cache = false): Promise<string> {
    const { status, text: reply } = await web.get(this.formatUrl(text, byPinyin))
    if (status < 200 || status >= 400) return NOTHING_FOUND
    if (cache) this.replies.set(text, reply)
    return reply
  }

  formatUrl(text: string, byPinyin = true): string {
    const { address, app, secret } = settings.wordService
    const host = address || serverAddress('http', Config.serverHost, Config.serverPort)
    // Half an emoji can't be encoded, so it becomes the replacement character. The digest reads it in the same way, and positions stay.
    const toCheck = encodeURIComponent(text.replace(/\p{Surrogate}/gu, '\uFFFD'))
    return `${host}/test/matchService.do?toCheck=${toCheck}&byPinyin=${byPinyin}&app=${app}&sig=${md5(secret + text)}`
  }

  private async check(text: string, cache: boolean): Promise<Findings> {
    const reply = this.replies.get(text) ?? (await this.reqSerToCheck(text, true, cache))
    const findings = parseJson<Findings>(reply)
    if (findings && !Array.isArray(findings)) return findings
    console.error('异步请求失败: ', reply)
    return {}
  }
}
