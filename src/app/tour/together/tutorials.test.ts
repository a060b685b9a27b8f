/** The first and the last steps of a beginner's two tutorials. */
import { expect, it } from 'vitest'
import { pressStart, reachLoginScreen } from '#app/testing'
import { sameEverywhere } from '#app/tour/sameEverywhere'
import type { Step } from '#app/tour/together/StepNotes'
import { StepNotes } from '#app/tour/together/StepNotes'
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
  const follow = (words: string): Step => [`do as told up to "${words}"`, () => pupil.follow(() => tester.words().includes(words) && !FullViewLoading.instance)]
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
    follow('萤谷的夜'),
    follow('拖动摇杆'),
    follow('跑到下一个光圈'),
    follow('走到钥匙箱旁'),
    ['the first tutorial ends', () => pupil.follow(() => pupil.player.userInfo.guide.isOver)],
    ['the second tutorial ends', () => pupil.follow(() => pupil.player.userInfo.guideG.isOver && pupil.step === undefined)],
  ])
  await expect(text).toMatchFileSnapshot('records/tutorials.txt')
  expect(errors).toEqual([])
}, 240_000)
