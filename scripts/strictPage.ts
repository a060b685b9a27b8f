import type { Plugin } from 'vite'
import { minifySync } from 'vite'

/** Many hosts forbid scripts and styles inside of a page, so the built one has its own in files. */
export function strictPage(): Plugin {
  return {
    name: 'strict-page',
    apply: 'build',
    enforce: 'post',
    generateBundle(_options, bundle) {
      const page = bundle['index.html']
      if (page?.type !== 'asset') return
      const toFile = (type: string, source: string) => `./${this.getFileName(this.emitFile({ type: 'asset', name: `page.${type}`, source }))}`
      let html = String(page.source)
      const take = (tag: string) => {
        const [whole = '', source = ''] = new RegExp(`\\s*<${tag}>([^]*?)</${tag}>`).exec(html) ?? []
        html = html.replace(whole, '')
        return source
      }
      const links = `<link rel="stylesheet" href="${toFile('css', take('style'))}"><script defer src="${toFile('js', minifySync('page.js', take('script')).code)}"></script>`
      // Before the game's own script, whose failure it reports.
      page.source = html.replace('</title>', `</title>\n    ${links}`)
    },
  }
}
