/** Makes runs of the client equal, on every machine. */
import { simulateNetwork } from '#app/monkey/simulatedNetwork'
import type { OnlineOptions } from '#app/testing'
import { loadAllCode } from '#app/testing'
import { fuiConfig } from '#platform/ui/config'
import { SeededRandom } from '#server/battle/SeededRandom'
import type { GuestKind } from '#server/guestKinds'

/** Options of such a client, with everything that the server and the screens may contain. */
export async function sameEverywhere(guest: GuestKind): Promise<OnlineOptions> {
  // As most players have it: some texts show the device's time.
  process.env.TZ = 'Asia/Shanghai'
  fuiConfig.skipsOptional = false
  await loadAllCode()
  seedDice()
  return { draw: false, server: { guest, isBare: false }, connect: (ports, { game }) => void simulateNetwork(ports, game) }
}

export function seedDice(): void {
  const dice = new SeededRandom(1)
  Math.random = () => dice.next()
}
