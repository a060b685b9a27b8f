/** The first visit of a new player, from the login screen to his first rewards. */
import { expect, it } from 'vitest'
import { reachLoginScreen } from '#app/testing'
import { sameEverywhere } from '#app/tour/sameEverywhere'
import type { Step } from '#app/tour/together/StepNotes'
import { StepNotes } from '#app/tour/together/StepNotes'
import { GameModeID } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { takeRewards } from '#modules/ItemGain/testing'
import { updateUser } from '#server/belongings'
import { modeRecord } from '#server/guestKinds'

/**
 * Popups that `closePopup` looks for once the player has the stars for more modes.
 */
const UNLOCKS = [UIDefine.TrainingActivation, UIDefine.CustomActiavtion]

it('the first visit', async () => {
  // The own `storage` comes after the spread and replaces any that the shared settings bring, as a
  // whole and not key by key.
  const client = await reachLoginScreen({ ...(await sameEverywhere('plain')), storage: { loginTime: '0' } })
  const { tester, server, errors } = client
  const notes = new StepNotes(tester)
  notes.isLobbyShown = true
  // A function, because the user's id is not there before the login. It must not be called in the
  // steps ahead of that.
  const player = () => server.game.findPlayer(GlobalValue.userInfo.userID)!
  const closePopup: Step = [
    'close the popup',
    async () => {
      // Closes whichever of the two is open and passes if neither is, so the step can be repeated
      // for popups that follow each other.
      for (const id of UNLOCKS) if (ModuleMgr.moduleIsOpen(id)) ModuleMgr.closeModule(id)
      await tester.wait(2000)
    },
  ]
  const text = await notes.take([
    ['the login screen', () => tester.wait(1000)],
    'btnCloseWeb',
    'comClick',
    'btnCheck',
    'comClick',
    [
      'the second press',
      async () => {
        // A tap made while the loading view is still up might not reach the button beneath it.
        await tester.until(() => !FullViewLoading.instance)
        await tester.tap('comClick')
        // Both conditions count: the button may already be there while the loading view still
        // covers it.
        await tester.until(() => tester.sees('btnStartGame') && !FullViewLoading.instance)
      },
    ],
    'btnMail',
    'MailListItem',
    'btnReceive',
    ['take the reward', () => takeRewards(tester)],
    [
      'close the mails, and open the login rewards',
      async () => {
        ModuleMgr.closeModule(UIDefine.Mail)
        ModuleMgr.openModule(UIDefine.SevenDaysLogin)
        await tester.wait(1000)
      },
    ],
    [
      'close them with enough stars for all modes',
      async () => {
        // Comes before the close, so the stars are already there when the lobby returns and the
        // popups can follow.
        updateUser(player(), { modeData: { [GameModeID.free]: modeRecord(50, 50) } }, server.game)
        ModuleMgr.closeModule(UIDefine.SevenDaysLogin)
        await tester.wait(2000)
      },
    ],
    closePopup,
    closePopup,
    closePopup,
  ])
  await expect(text).toMatchFileSnapshot('records/first visit.txt')
  // Checked last, so it covers the errors gathered during all the steps.
  expect(errors).toEqual([])
})
