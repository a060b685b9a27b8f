/** The versions of files on the resource hosts. They are added to addresses, so that no cache answers with an older file. */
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
