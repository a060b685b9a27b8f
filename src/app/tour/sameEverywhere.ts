/** Makes runs of the client equal, on every machine. */
import { simulateNetwork } from '#app/monkey/simulatedNetwork'
import type { OnlineOptions } from '#app/testing'
import { loadAllCode } from '#app/testing'
import tables from '#content/tables/content'
import { fuiConfig } from '#platform/ui/config'
import { SeededRandom } from '#server/battle/SeededRandom'
import type { GuestKind } from '#server/guestKinds'

const TABLES = /\/config\/\w+\.bin$/

/** Options of such a client, with everything that the server and the screens may contain. */
export async function sameEverywhere(guest: GuestKind): Promise<OnlineOptions> {
  // As most players have it: some texts show the device's time.
  process.env.TZ = 'Asia/Shanghai'
  fuiConfig.skipsOptional = false
  await loadAllCode()
  seedDice()
  const readTables = await tablesOfFixedDay()
  const connect: OnlineOptions['connect'] = (ports, { game }) => {
    simulateNetwork(ports, game)
    const readBytes = ports.assets.readBytes.bind(ports.assets)
    ports.assets.readBytes = (url) => (TABLES.test(url) ? readTables() : readBytes(url))
  }
  return { draw: false, server: { guest, isBare: false }, connect }
}

/** The built ones hold dates of the week in which they were built. */
async function tablesOfFixedDay(): Promise<() => Promise<Uint8Array>> {
  const [unit] = await tables.units()
  const [{ bytes }] = (await unit.make()).assets
  return async () => Uint8Array.from(bytes as Uint8Array)
}

export function seedDice(): void {
  const dice = new SeededRandom(1)
  Math.random = () => dice.next()
}
