/** `EVENING_BATTLES=20 npx vitest run src/app/evening` plays a whole evening. */
import { expect, it } from 'vitest'
import { battleClient, countAtRest, enterBattle } from '#app/battles/testing'
import { countTextures } from '#platform/engine/render/Texture'

const BATTLES = Number(process.env.EVENING_BATTLES ?? 3)

it('further battles leave no more nodes, listeners, timers and textures than the first ones', async () => {
  const client = await battleClient({ server: { guest: 'seasoned' } })
  const play = async (camp: 'human' | 'ghost') => {
    const battle = await enterBattle({ as: camp })
    await battle.walk(0, 1000)
    await battle.leave()
    return { ...(await countAtRest(client)), textures: countTextures() }
  }
  // The first battle of each camp loads pictures that all later ones use, so it isn't counted.
  await play('human')
  const before = await play('ghost')
  let after = before
  for (let i = 2; i < BATTLES; i++) after = await play(i % 2 ? 'ghost' : 'human')
  for (const kind of Object.keys(after) as (keyof typeof after)[]) expect(after[kind], kind).toBeLessThanOrEqual(before[kind])
})
