/**
 * Compares what every screen says, before and after each tap, with the records beside the test. `docs/architecture.md` tells how they are written
 * anew after a change that is meant to be seen.
 */

import { afterAll, beforeAll, expect, it } from 'vitest'
import { startsOf } from '#app/evening/openableModules'
import { enterLobby } from '#app/testing'
import { sameEverywhere } from '#app/tour/sameEverywhere'
import { Tour } from '#app/tour/Tour'
import { UIDefine } from '#common/define/UIDefine'
import type { Body } from '#server/answers'
import { takeAllMatches } from '#server/battle/testing'
import type { GuestKind } from '#server/guestKinds'

/** Their pages have tabs, which the tour taps anyway. */
const TABBED: string[] = [UIDefine.ActivityCenter, UIDefine.Store]

/** `change` may give the guest other belongings. */
export function tourOf(guest: GuestKind, ids: readonly string[], change?: (userInfo: Body) => void): void {
  let client: Awaited<ReturnType<typeof enterLobby>>
  let tour: Tour

  beforeAll(async () => {
    client = await enterLobby(await sameEverywhere(guest))
    // Without matches, the tour can't leave the lobby.
    takeAllMatches(client.server.game)
    change?.(client.player.userInfo)
    tour = new Tour(client)
  })
  afterAll(() => client.close())

  it.each(ids)('%s', async (id) => {
    const notes = await tour.visit(id, TABBED.includes(id) ? () => [undefined] : startsOf)
    expect(notes).not.toBe('')
    await expect(notes).toMatchFileSnapshot(`records/${id}.txt`)
    expect(client.errors.splice(0)).toEqual([])
  })
}
