/*
 * Checks the order in which DownloadQueue starts work, with promises that the test settles by
 * hand, so no real download or timing is involved.
 */
import { expect, it } from 'vitest'
import { DownloadQueue } from '#platform/browser/DownloadQueue'

it('runs a few at a time, first what somebody waits for, and goes on after a failure', async () => {
  const lanes = new DownloadQueue(2)
  const started: string[] = []
  const ends = new Map<string, (error?: Error) => void>()
  const run = (name: string, isUrgent = false) =>
    lanes.run(name, isUrgent, () => {
      started.push(name)
      return new Promise<string>((done, failed) => ends.set(name, (error) => (error ? failed(error) : done(name))))
    })
  // Waits for a later task, so that the queue has started the next work and its entry in `ends`
  // exists.
  const end = async (name: string) => {
    ends.get(name)?.()
    await new Promise((turn) => setTimeout(turn))
  }
  const [a, , , d] = ['a', 'b', 'c', 'd', 'e'].map((name) => run(name))
  const urgent = run('now', true)
  lanes.makeUrgent('e')
  expect(started).toEqual(['a', 'b'])
  ends.get('a')?.(new Error('lost'))
  await expect(a).rejects.toThrow('lost')
  for (const name of ['b', 'now', 'e']) await end(name)
  expect([started, await urgent]).toEqual([['a', 'b', 'now', 'e', 'c', 'd'], 'now'])

  const late = run('late')
  // Here c and d hold both places, so only `late` is still waiting and fails; d finishes normally.
  lanes.failWaiting(new Error('the host is silent'))
  await expect(late).rejects.toThrow('silent')
  await end('d')
  expect(await d).toBe('d')
})
