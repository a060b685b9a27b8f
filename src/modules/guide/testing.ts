/** A new player without a page. He does what the hand, the arrow and the buttons' words tell him, and nothing else. */

import { assert } from 'vitest'
import { Thumb } from '#app/battles/testing'
import type { OnlineClient } from '#app/testing'
import { pressStart, reachLoginScreen } from '#app/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { EntityType } from '#battle/define/EntityType'
import { Config } from '#common/Config'
import { DamageType, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MathUtil } from '#common/MathUtil'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { BaseGuideMediator } from '#modules/guide/BaseGuideMediator'
import { app } from '#platform/engine/App'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { Sight } from '#platform/ui/sights'
import { findSight, sightsUnder } from '#platform/ui/sights'
import type { Body } from '#server/answers'
import type { BattleHost } from '#server/battle/BattleHost'
import { battleHostOf } from '#server/battles'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { campsInOrder, tutorialNameOf } from '#session/guide/tutorials'

const HANDS = ['HandWaveCom', 'HandCom', 'HandComEx']
/** Words of buttons that lead on; the foremost is tapped. */
const WORDS = ['点击任意地方继续', '知道了', '开始教学', '开始第一局', '领取夜巡', '领取阿岳', '开始对局', '参赛', '返回']
const BUTTONS = ['hint', 'tfCount', 'btnNext', 'btnOK', 'txtClose', 'SkinHintCom', 'GetNewRoleWindow/btnClose', 'UISkin/ui/closeBtn', 'UISkin/skin/closeBtn']
/** Where the path of what a screen contains begins to name that screen: below the root and a layer. Many windows have no name, but their content has. */
const SCREEN_DEPTH = 3
const BOXES = new Map([
  [EntityType.KeyBox, '钥匙箱'],
  [EntityType.CofferBox, '玄关'],
  [EntityType.ItemBox, '道具箱'],
])
/** ms between two looks at the screen, and between two taps. */
const [GLANCE, BETWEEN_TAPS] = [100, 600]
/** ms for one step; a match with its results is one. */
const STEP_TIMEOUT_MS = 70_000
/** Number of frames of a real match, after which the server ends it. */
const MATCH_FRAMES = 40

export class Pupil {
  /** Every line that the HUD has said to him. */
  readonly heard = new Set<string>()
  /** The boxes that he could use when the HUD said that line. */
  readonly usable = new Map<string, string>()
  readonly thumb: Thumb
  private lastTap = 0
  /** The server's match. It closes its connection a few frames after its end. */
  private host: BattleHost | undefined

  constructor(
    readonly client: OnlineClient,
    readonly player: Player,
  ) {
    this.thumb = new Thumb(client.ports)
  }

  /** `saved`: how his record differs from a new one. `before` is what he did on his last visit. */
  static async logIn(guest: 'human' | 'ghost', saved: Body = {}, before?: (player: Player, game: Game) => void): Promise<Pupil> {
    const client = await reachLoginScreen({ draw: true, server: { guest, battles: 'stepped' } })
    const { tester, server } = client
    let player: Player | undefined
    const attach = server.game.attach.bind(server.game)
    server.game.attach = (peer, guestPlayer) => {
      if (!player) {
        Object.assign(guestPlayer.userInfo, saved)
        before?.(guestPlayer, server.game)
      }
      player = guestPlayer
      attach(peer, guestPlayer)
    }
    Config.pwd ||= 'tester'
    await pressStart(tester)
    await tester.until(() => !FullViewLoading.instance)
    await pressStart(tester)
    await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.Agreement))
    assert(player, 'nobody has signed in')
    return new Pupil(client, player)
  }

  /** The step that his tutorial is at. */
  get step(): number | undefined {
    const tutorials = campsInOrder().map((camp) => MVCMgr.facade.retrieveMediator(tutorialNameOf(camp)) as BaseGuideMediator | undefined)
    return tutorials.find(Boolean)?.data.curGuideTypeData?.id
  }

  /** A failure tells where he is stuck. */
  async follow(done: () => boolean): Promise<void> {
    const { tester, ports, errors } = this.client
    const { userInfo } = GlobalValue
    let [step, end] = [this.step, ports.clock.now() + STEP_TIMEOUT_MS]
    while (!done()) {
      if (errors.length > 0) throw new AggregateError(errors.slice(0, 3), `at step ${this.step}`)
      if (step !== this.step) [step, end] = [this.step, ports.clock.now() + STEP_TIMEOUT_MS]
      assert(ports.clock.now() < end, `stuck at step ${this.step}; the screen says:\n${tester.words()}`)
      this.runMatch()
      // If he has begun as the ghost, he is taught the humans' side when he wants to play it.
      if (userInfo.isHumanLessonLeft && ModuleMgr.moduleIsOpen(UIDefine.HudMain) && !ModuleMgr.isWanted(UIDefine.HumanGoal)) {
        ModuleMgr.openModule(UIDefine.HumanGoal, false)
      }
      await this.act()
    }
    this.thumb.release()
  }

  /** Does the next thing that the tutorial asks for. */
  async act(): Promise<void> {
    const sights = sightsUnder(app.scene.root)
    const line = findSight(sights, 'words/txt')?.text
    if (line) {
      this.heard.add(line)
      this.usable.set(line, boxesInUse())
    }
    const hand = sights.filter(({ path }) => HANDS.includes(path.at(-1) ?? '') && !path.includes('runBtn')).at(-1)
    const leadsOn = (sight: Sight) => WORDS.includes(sight.text) || BUTTONS.some((names) => findSight([sight], names))
    const button = sights.filter((sight) => leadsOn(sight) && !isCovered(sight, sights)).at(-1)
    const named = sights.filter(({ text }) => text && line?.includes(`点「${text}」`)).at(-1)
    const target = button ?? hand ?? named
    const way = target ? undefined : arrow()
    if (way === undefined || !this.thumb.steer(way)) this.thumb.release()
    if (target) this.tap(target)
    await this.client.tester.wait(GLANCE)
  }

  private tap({ x, y }: Sight): void {
    const { clock, input } = this.client.ports
    const { width, height } = app.getCanvasSize()
    if (clock.now() - this.lastTap < BETWEEN_TAPS) return
    this.lastTap = clock.now()
    input.tap(x * width, y * height)
  }

  /** Ends the match soon: all humans are downed. */
  private runMatch(): void {
    this.host = battleHostOf(this.player, this.client.server.game) ?? this.host
    if (!this.host) return
    const { match } = this.host
    this.host.advance(1)
    if (match.frameId < MATCH_FRAMES || match.outcome) return
    for (const { hero } of match.campOf(RoleType.HUMAN)) match.life.damage(hero, hero.attribs.hp, DamageType.DenseFog)
  }
}

/** Whether another screen lies over its middle. `sights`: the whole screen. */
function isCovered(sight: Sight, sights: Sight[]): boolean {
  const root = FuiRoot.inst
  const hit = root.fuiHit(sight.x * root.width, sight.y * root.height)
  if (!hit || !root.touchable) return false
  const path = hit.fuiChain().map(({ name, packageItem }) => name || packageItem?.name || '')
  path.reverse()
  const isWithin = (depth: number) => sight.path.slice(0, depth).every((name, i) => name === path[i])
  const named = sight.path.findIndex((name, i) => i >= SCREEN_DEPTH - 1 && name)
  if (isWithin(named + 1 || SCREEN_DEPTH) || isWithin(sight.path.length)) return false
  return sights.map((one) => String(one.path)).lastIndexOf(String(path)) > sights.indexOf(sight)
}

function boxesInUse(): string {
  const boxes = GlobalValue.gameStart ? CombatApi.creator.getEntityList().filter(({ type, collisionComp }) => BOXES.has(type) && collisionComp?.enable) : []
  return boxes.map(({ type }) => BOXES.get(type)).join()
}

/** Direction of the arrow at the hero's feet, while it is shown. */
function arrow(): number | undefined {
  const display = GlobalValue.gameStart ? CombatApi.creator.getEntity('pointer')?.displayComp : undefined
  return display && display.alphaInt.value > 0 ? -MathUtil.deg2Rad(display.angle) - Math.PI / 2 : undefined
}
