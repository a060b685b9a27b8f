/** What the client reads before anything else, besides packages and tables. */
import { rootCertificates } from 'node:tls'
import type { ContentKind, NewAsset, Unit } from '#content/build/kinds'

const json = (path: string, value: unknown): NewAsset => ({ path, kind: 'json', bytes: JSON.stringify(value) })

const bundles: Record<string, () => NewAsset[]> = {
  // Messages without a description travel as JSON, which is easier to watch.
  protos: () => [json('clientProtos', {}), json('serverProtos', {})],
  // Versions of files that players load from the web; those not named have the client's own.
  version: () => [json('version', {})],
  // Phones hand the file to their sockets, so only its address is loaded.
  pem: () => [{ path: 'cacert', kind: 'buffer', ending: 'pem', bytes: rootCertificates.join('\n'), extra: { stream: true } }],
  // The font of the interface, which packages know by the names of an older one.
  commui: () => [{ path: 'simhei', kind: 'font', extra: { family: 'Noto Sans SC' } }],
}

export default {
  units: () =>
    Object.entries(bundles).map(([bundle, make]): Unit => {
      const assets = make()
      return { name: `start/${bundle}`, bundle, inputs: assets, make: () => ({ assets }) }
    }),
} satisfies ContentKind
