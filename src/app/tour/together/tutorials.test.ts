/** What a beginner's two tutorials tell him and show him, and the way from one to the other. */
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
  // Keeps the server's other options and changes only how battles run. A plain spread of the
  // options would have replaced the server's settings as a whole.
  const client = await reachLoginScreen({ ...options, server: { ...server, battles: 'stepped' } })
  const { tester, errors } = client
  Config.pwd ||= 'tester'
  await pressStart(tester)
  await tester.until(() => !FullViewLoading.instance)
  const notes = new StepNotes(tester)
  // Can't be made before the first step has signed in, as it needs the player on the server. The
  // steps that follow touch it only when they run, so 'sign in' has to stay first.
  let pupil: Pupil
  // The words alone aren't enough: the loading screen must be gone too, so that a step doesn't end
  // while it still covers the scene.
  const follow = (words: string): Step => [`do as told up to "${words}"`, () => pupil.follow(() => tester.words().includes(words) && !FullViewLoading.instance)]
  const text = await notes.take([
    [
      'sign in',
      async () => {
        await pressStart(tester)
        await tester.until(() => !!GlobalValue.userInfo)
        pupil = new Pupil(client, client.server.game.findPlayer(GlobalValue.userInfo.userID)!)
        // Signing in is done when the pupil has a first step to follow.
        await tester.until(() => pupil.step !== undefined)
      },
    ],
    follow('萤谷的夜'),
    follow('拖动摇杆'),
    follow('跑到下一个光圈'),
    follow('走到钥匙箱旁'),
    ...['把它捡起来', '点「开启」', '队友倒地了', '去搜索一下', '是一盏聚光灯', '按下聚光灯', '开始第一局'].map(follow),
    ['the first tutorial ends', () => pupil.follow(() => pupil.player.userInfo.guide.isOver)],
    ...['飘到光圈里', '追上前面的五行者', '点「处决」', '点「冲撞」', '先点「潜行」', '悄悄靠近', '轮到她了'].map(follow),
    [
      'the second tutorial ends',
      async () => {
        // Two waits in this order: first the guide is over and asks for nothing more, then the
        // reward is offered.
        await pupil.follow(() => pupil.player.userInfo.guideG.isOver && pupil.step === undefined)
        await pupil.follow(() => tester.words().includes('收下'))
      },
    ],
    ['take the reward', () => pupil.follow(() => tester.words().includes('以后再说'))],
    'exitBtn',
    'sureBtn',
  ])
  await expect(text).toMatchFileSnapshot('records/tutorials.txt')
  expect(errors).toEqual([])
})
