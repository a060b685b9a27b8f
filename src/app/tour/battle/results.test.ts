/** What a player sees from the end of a match to the lobby, with whatever it has changed there. */
import { expect, it } from 'vitest'
import type { Scene } from '#app/tour/battle/testing'
import { BATTLEGROUND, endRound, HUNT, openScene, unlockExit } from '#app/tour/battle/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { GameModeID, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { BattleOptions } from '#server/battle/testing'
import { updateRole } from '#server/belongings'

/**
 * Brings an opened scene's match to its end, or the player out of it. Each case then lets
 * passResults tap through the screens that follow and compares the notes with a record. The result
 * is awaited, so an Ending may act at once or wait for the battle in between.
 */
type Ending = (scene: Scene) => unknown

/**
 * Also serves the ghost's case, as a loss; the credits are skipped there, because `seat` is then
 * the ghost. A human player gets two credits and his first mate one.
 */
const humansWin: Ending = ({ battle: { match, seat }, mates }) => {
  for (const coffer of match.boxes.coffers.slice(0, 3)) match.boxes.setStages(coffer, 3)
  // The best one has the badge for it, and the next one hasn't.
  if (seat.roleType === RoleType.HUMAN) for (const one of [seat, seat, mates[0]]) match.mode.credit('stage', one)
}
const ghostWins: Ending = ({ battle: { match }, ghost }) => {
  for (const { hero } of match.campOf(RoleType.HUMAN)) match.life.eliminate(hero, ghost)
}
const escapes: Ending = async (scene) => {
  const { battle, mates, ghost } = scene
  const { match } = battle
  for (const { hero } of mates) match.life.eliminate(hero, ghost)
  await battle.until(() => !!match.elements.openEscapeDoor)
  await scene.stand(match.elements.openEscapeDoor!.pos)
  await battle.wait(400)
  await battle.tester.tap('commOperationBtn')
}
const leavesWhenOut: Ending = async ({ battle, mates, ghost }) => {
  // slice(1) spares the first mate, so one human is still in when the player leaves, unlike in
  // ghostWins.
  for (const { hero } of [...mates.slice(1), battle.seat]) battle.match.life.eliminate(hero, ghost)
  await battle.wait(3000)
  for (const button of ['btnExit2', 'sureBtn']) await battle.tester.tap(button)
}
const givesUp: Ending = async ({ battle }) => {
  // Moves the battle's start back by 61 seconds, without which it would be too early to give up.
  unlockExit()
  for (const button of ['settingBtn', 'btnExit', 'sureBtn']) await battle.tester.tap(button)
  await battle.until(() => ModuleMgr.moduleIsOpen(UIDefine.HudMain))
  // It says what that has cost.
  ModuleMgr.openModule(UIDefine.Credit)
  await battle.tester.until(() => battle.tester.sees('CreditMainWin'))
}

/** Another team has the best player, and wins. */
const othersWinHunt: Ending = async (scene) => {
  const { battle, mates, rivals } = scene
  const { mode } = battle.match
  // The credits fall with the index: 5 for the first rival, 4 for the next, none from the sixth
  // on. The player is in neither list and gets none.
  for (const [i, seat] of [...rivals, ...mates].entries()) for (let times = 5 - i; times > 0; times--) mode.credit('hiding', seat)
  for (let round = 1; round <= 3; round++) {
    // endRound acts on the server's mode, so the client has to reach each round before that round
    // is ended.
    await battle.until(() => CombatApi.battleProxy.huntingRoundNum === round)
    endRound(scene)
  }
}
const othersWinGround: Ending = ({ battle: { match }, rivals: [winner, ...others], mates, battle: { seat } }) => {
  match.mode.credit('down', winner)
  // Teammates of the winner are filtered out, which leaves his camp as the only one still in.
  const losers = [seat, ...mates, ...others.filter(({ camp }) => camp !== winner.camp)]
  for (const { hero } of losers) match.life.eliminate(hero, winner)
}

const RANKED = { mode: GameModeID.match5v1 }
/**
 * The key does more than name the case: it names the record file, a leading 'ghost' picks the
 * player's role, and 'human wins' and 'human escapes' are compared literally below.
 */
const ENDINGS: Record<string, [BattleOptions, Ending]> = {
  'human wins': [RANKED, humansWin],
  'human loses': [RANKED, ghostWins],
  'human escapes': [{}, escapes],
  'human is eliminated and leaves': [RANKED, leavesWhenOut],
  'human gives up': [RANKED, givesUp],
  'ghost wins': [RANKED, ghostWins],
  'ghost loses': [{}, humansWin],
  'hunt that others win': [HUNT, othersWinHunt],
  'battleground that others win': [BATTLEGROUND, othersWinGround],
  'called off': [{}, ({ battle: { host } }) => host.abort()],
}

const CLOSE_DIALOG = '$windowFrame/btnClose'
/**
 * Keyed by the button passResults is about to tap. The detours run in order before that tap, with
 * a note after each, so every dialog opened here must be closed again.
 */
const DETOURS = {
  btnNext: ['btnHelp', 'btnClose', 'btnHelp', 'btnClose'],
  btnClose: [
    // Likes one player, and opens the reports of two others.
    'human2/btnLike',
    'btnComplain',
    'human3/btnComplain',
    'ComplainItem',
    'btnCancle',
    'human4/btnComplain',
    'btnCancle',
    'btnComplain',
    'btnData',
    CLOSE_DIALOG,
    'btnWatchRecord',
    'btnCancel',
  ],
}

it.each(Object.entries(ENDINGS))('%s', async (name, [options, end]) => {
  const scene = await openScene({ as: name.startsWith('ghost') ? 'ghost' : 'human', ...options })
  const { battle, notebook } = scene
  // In one case close to the next level.
  updateRole(battle.client.player, battle.seat.roleId, { exp: name === 'human escapes' ? 1500 : 300 }, battle.client.server.game)
  await end(scene)
  await scene.passResults(name === 'human wins' ? DETOURS : {})
  await battle.quit()
  // splice(0) empties the log while returning it, and comparing whole lists shows the messages
  // when a case fails.
  expect([battle.takeErrors(), battle.client.serverLog.splice(0)]).toEqual([[], []])
  await expect(notebook.tearOut()).toMatchFileSnapshot(`records/${name}.txt`)
})
