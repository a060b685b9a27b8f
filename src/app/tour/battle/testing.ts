/** Plays scripted battles and writes down what the player sees after each step. */

import { expect } from 'vitest'
import type { BattleClient, TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { Clocks } from '#app/tour/battle/Clocks'
import { readBattle, readWidgets } from '#app/tour/battle/readBattle'
import { closeScreens } from '#app/tour/closeScreens'
import { Notebook } from '#app/tour/Notebook'
import { sameEverywhere, seedDice } from '#app/tour/sameEverywhere'
import { CombatApi } from '#battle/context/CombatApi'
import { finger } from '#battle/hud/controls/testing'
import { GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { Point } from '#server/battle/points'
import type { Seat } from '#server/battle/state'
import type { BattleOptions } from '#server/battle/testing'
import { STATUS } from '#server/battle/tuning'
import { updateRole, updateUser } from '#server/belongings'
import { modeRecord } from '#server/guestKinds'
import type { PlayerRecord } from '#server/Player'
import { rowOf } from '#server/tables'
import { listOf } from '#widgets/features/items/testing'

/** What is done, by the title of the note that follows. */
export type Steps = Record<string, (scene: Scene) => unknown>

const NOTICES = /^(?:noticeUI|promptUI|battleMiscUI|commui\/BlackTips)/
/** Their number shrinks when one of them goes, which is no news. */
const EQUAL_PROMPTS = /^(PromptComp.*) \(\d+\)$/
/** The row of keys; their colour is an element. */
export const KEY = 800
/** A status that slows work. */
export const CHILLED = 20_111
export const HUNT: BattleOptions = { mode: GameModeID.hunting, battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING }
export const BATTLEGROUND: BattleOptions = { mode: GameModeID.battleground, battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND }
/** Far from walls. */
export const OPEN_GROUND = { x: 1000, y: 960 }
/** Who has won several titles can look at each. */
const FURTHER_TITLE = 'BattleTitleListItem'
/** Each leads from one screen of results to the next. */
const NEXT_BUTTONS = ['LevelUpUI/bgCom', 'hint', 'tfCount', 'btnNext', 'btnOK', 'btnClose', 'backBtn']
const MAX_SCREENS = 12
/** Nobody can give up earlier. */
const EXIT_LOCK_MS = 61_000
/** Shorter than any notice. */
const NOTICE_MS = 200
/** Until a change shows. */
const SETTLE_MS = 400
/** Longer than the pauses within an animation. */
const REST_MS = 1200
/** Until the lobby has shown what is new. */
const LOBBY_MS = 3000
/** Until the battle's start has announced itself. */
const START_MS = 3000

export async function seasonedClient(): Promise<BattleClient> {
  const client = await battleClient(await sameEverywhere('seasoned'))
  renewAccount(client)
  await client.tester.wait(LOBBY_MS)
  closeScreens()
  return client
}

let account: PlayerRecord | undefined

/** Takes back what earlier cases have changed in the account, so that each can be run alone. */
function renewAccount({ player, server: { game } }: BattleClient): void {
  account ??= structuredClone(player.record)
  const { userInfo, parts } = structuredClone(account)
  const { roleData, packData: _, ...fields } = userInfo
  for (const [id, role] of Object.entries(roleData)) updateRole(player, Number(id), role as object, game)
  updateUser(player, fields, game)
  player.record.parts = parts
}

/** For the ghost, who can't eliminate anybody in the first minute. */
export const endTruce: Steps[string] = ({ battle }) => battle.match.statuses.clear(battle.seat.hero, STATUS.truce)

/** A battle in which nobody moves but the player, unless the test says so. */
export class Scene {
  private thumb: ReturnType<typeof finger> | undefined
  /** What the notices have said since the last note, by widget. They wait for each other, and each is shown only for a while. */
  private readonly notices = new Map<string, Set<string>>()
  /** Looked at as often as the notices. */
  readonly clocks = new Clocks()

  constructor(
    readonly battle: TestBattle,
    readonly notebook: Notebook,
  ) {
    this.listen()
  }

  get mates(): Seat[] {
    const { match, seat } = this.battle
    return match.campOf(seat.camp).filter((other) => other !== seat)
  }

  get rivals(): Seat[] {
    const { match, seat } = this.battle
    return match.seats.filter(({ camp }) => camp !== seat.camp)
  }

  get ghost(): Seat {
    return this.battle.match.seats.find(({ hero }) => hero.roleType === RoleType.GHOST)!
  }

  /** Puts a finger on a control, in place of the one that touched the last. */
  touch(names: string): void {
    this.lift()
    this.thumb = finger(this.battle, names)
  }

  /** 0 is to the right. */
  push(radian: number): void {
    this.thumb?.push(radian)
  }

  slideTo(names: string): void {
    this.thumb?.moveTo(names)
  }

  lift(): void {
    this.thumb?.lift()
    this.thumb = undefined
  }

  /** Puts somebody beside a place. */
  stand({ x, y }: Point, below = 60, { userID } = this.battle.seat): Promise<void> {
    return this.battle.place({ x, y: y + below }, userID)
  }

  putDown(itemId: number, color?: number): void {
    const { match, seat } = this.battle
    match.bags.putDown(match.bags.newItem(rowOf('item', itemId)!, color), seat.hero.pos)
  }

  /** The menu under a portrait; seats are counted from 0. */
  openMenu(seat: number): void {
    const { x, y } = CombatApi.hud('HUD_HERO_ICON_UI')!.getChildAt(seat)!.localToGlobal(45, 40)
    this.battle.client.ports.input.tap(x, y)
  }

  coffer(color: number) {
    return this.battle.match.boxes.coffers.find((one) => one.color === color)!
  }

  /** The first thing on the map of that kind. */
  element(type: number) {
    return this.battle.match.elements.all.find(({ row }) => row.type === type)!
  }

  /** Two hits take a hero down. */
  hit({ hero }: Seat, damage = 300): void {
    this.battle.match.life.hit(hero, damage, { caster: this.ghost.hero, cause: {}, radian: 0 })
  }

  note(title: string): void {
    const screen = readBattle(this.battle)
    for (const [name, lines] of screen) if (NOTICES.test(name)) this.hear(name, lines)
    for (const [name, heard] of this.notices) screen.set(name, [...heard])
    this.notices.clear()
    this.notebook.note(title, screen)
  }

  private hear(name: string, lines: readonly string[]): void {
    const heard = this.notices.get(name) ?? new Set()
    for (const line of lines) this.notices.set(name, heard.add(line.replace(EQUAL_PROMPTS, '$1')))
  }

  /** Lines that are there only once belong to a notice that is just coming or going. */
  private listen(before: readonly string[] = []): void {
    const { window, client } = this.battle
    if (!window) return
    this.clocks.look(window.node)
    const widgets = readWidgets(window, NOTICES)
    for (const [name, lines] of widgets) {
      this.hear(
        name,
        lines.filter((line) => before.includes(line)),
      )
    }
    client.ports.clock.setTimer(() => this.listen(widgets.flatMap(([, lines]) => lines)), NOTICE_MS)
  }

  /** Taps through the screens after a match, until the player is back in the lobby or in his room. `detours`: what he taps before that button. */
  async passResults(detours: Record<string, readonly string[]> = {}): Promise<void> {
    const { battle } = this
    const look = async (title: string) => {
      await this.rest()
      this.notebook.note(title, readBattle({ client: battle.client }))
    }
    const next = () => NEXT_BUTTONS.find((button) => battle.tester.sees(button))
    const isBack = () => !ModuleMgr.moduleIsOpen(UIDefine.BattleModule)
    let last = 'the end'
    for (let i = 0; i < MAX_SCREENS; i++) {
      await battle.until(() => !!next() || isBack())
      await look(last)
      if (battle.tester.sees(FURTHER_TITLE)) {
        await battle.tester.tap(FURTHER_TITLE)
        await look('the last title')
        // Rows have no names of their own.
        const [row] = listOf(UIDefine.BattleTitle, 'lstTitle').children
        row.name = 'first'
        await battle.tester.tap('first')
        row.name = FURTHER_TITLE
        await look('the first title again')
      }
      const button = next()
      if (!button) break
      for (const detour of detours[button] ?? []) {
        await battle.tester.tap(detour)
        await look(detour)
      }
      await battle.tester.tap(button)
      last = `after ${button}`
    }
  }

  /** Waits until nothing on the screen changes any more. */
  async rest(): Promise<void> {
    const read = () => JSON.stringify([...readBattle(this.battle)])
    for (let before = ''; before !== read(); await this.battle.wait(REST_MS)) before = read()
  }
}

export const newNotebook = () => new Notebook(NOTICES, false)

/** As if he had not played yet, for what only beginners are told. */
type SceneOptions = BattleOptions & { isBeginner?: boolean }

/** The notebook already knows the lobby. */
export async function openScene({ isBeginner, ...options }: SceneOptions): Promise<Scene> {
  const client = await seasonedClient()
  if (isBeginner) updateUser(client.player, { modeData: { [GameModeID.free]: modeRecord(0, 0) } }, client.server.game)
  seedDice()
  const notebook = newNotebook()
  notebook.note('lobby', readBattle({ client }))
  notebook.tearOut()
  const scene = new Scene(await enterBattle({ quiet: true, itemIds: [], ...options }), notebook)
  await scene.battle.wait(START_MS)
  return scene
}

export async function playScene(options: SceneOptions, steps: Steps, notesStart = false): Promise<string> {
  const scene = await openScene(options)
  scene.note('at rest')
  if (!notesStart) scene.notebook.tearOut()
  for (const [title, act] of Object.entries(steps)) {
    await act(scene)
    await scene.battle.wait(SETTLE_MS)
    scene.note(title)
  }
  await scene.battle.leave()
  expect(scene.clocks.faults).toEqual(new Set())
  return scene.notebook.tearOut()
}

/** As if the battle had begun so long ago that the player may give up. */
export function unlockExit(): void {
  CombatApi.sceneProxy.beginTime -= EXIT_LOCK_MS
}

/** The server refuses the next such request. */
export function refuse({ client }: TestBattle, route: string): void {
  client.server.game.faults.add({ at: route, reply: { code: 1, errMsg: '不行' } })
}

/** Of a hunt. */
export const endRound = ({ battle }: Scene) => (battle.match.mode as unknown as { endRound(): void }).endRound()

/** Somebody else opens a coffer, up to its next stage. */
export async function openStage(battle: TestBattle, seat: Seat, color: number): Promise<void> {
  const { match } = battle
  const coffer = match.boxes.coffers.find((one) => one.color === color)!
  match.bags.add(seat, match.bags.newItem(rowOf('item', KEY)!, color))
  match.moves.teleport(seat.hero, { x: coffer.pos.x, y: coffer.pos.y + 60 })
  match.perform(seat, 'openBox', { boxId: coffer.uid })
  const { stages } = seat
  await battle.until(() => seat.stages > stages)
}
