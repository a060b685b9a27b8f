/** The first and the last steps of a beginner's two tutorials. */
import { expect, it } from 'vitest'
import { pressStart, reachLoginScreen } from '#app/testing'
import type { Step } from '#app/tour/together/StepNotes'
import { StepNotes } from '#app/tour/together/StepNotes'
import { sameEverywhere } from '#app/tour/together/testing'
import { Config } from '#common/Config'
import { GlobalValue } from '#common/GlobalValue'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { Pupil } from '#modules/guide/testing'

it('tutorials', async () => {
  const { server, ...options } = await sameEverywhere('human')
  const client = await reachLoginScreen({ ...options, server: { ...server, battles: 'stepped' } })
  const { tester, errors } = client
  Config.pwd ||= 'tester'
  await pressStart(tester)
  await tester.until(() => !FullViewLoading.instance)
  const notes = new StepNotes(tester)
  let pupil: Pupil
  const follow = (steps: number): Step => [
    'do as told',
    async () => {
      let left = steps
      let step = pupil.step
      await pupil.follow(() => {
        if (pupil.step !== step) left--
        step = pupil.step
        return left <= 0
      })
    },
  ]
  const text = await notes.take([
    [
      'sign in',
      async () => {
        await pressStart(tester)
        await tester.until(() => !!GlobalValue.userInfo)
        pupil = new Pupil(client, client.server.game.findPlayer(GlobalValue.userInfo.userID)!)
        await tester.until(() => pupil.step !== undefined)
      },
    ],
    follow(1),
    follow(1),
    follow(1),
    follow(1),
    ['the first tutorial ends', () => pupil.follow(() => pupil.player.userInfo.guide.isOver)],
    ['the second tutorial ends', () => pupil.follow(() => pupil.player.userInfo.guideG.isOver && pupil.step === undefined)],
  ])
  await expect(text).toMatchFileSnapshot('records/tutorials.txt')
  expect(errors).toEqual([])
}, 240_000)
