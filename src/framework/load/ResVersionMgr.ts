/** Which version of a file the resource hosts have; it goes along in the address, so that no cache gives an older one. */
export class ResVersionMgr {
  static readonly MAIN_VERSION = '101'
  static readonly instance = new ResVersionMgr()

  private m_pDic = new Map<string, string | number>()

  init(versions: Record<string, string | number>): void {
    this.m_pDic = new Map(Object.entries(versions))
  }

  getVersion(path: string | null | undefined): string {
    if (!path) return ''
    return `${this.m_pDic.get(withSlashes(path)) ?? ''}${ResVersionMgr.MAIN_VERSION}`
  }

  getVersionedURL(url: string): string {
    const [, path, query] = /^([^?]*)\??(.*)$/s.exec(withSlashes(url)) as RegExpExecArray
    const version = `ver=${this.getVersion(path)}`
    const others = query.split('&').filter((part) => part)
    const at = others.findIndex((part) => part.startsWith('ver='))
    if (at < 0) others.push(version)
    else others[at] = version
    return `${path}?${others.join('&')}`
  }
}

function withSlashes(path: string): string {
  return path.replaceAll('\\', '/')
}
