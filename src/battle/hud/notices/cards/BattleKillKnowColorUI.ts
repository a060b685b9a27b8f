/*
 * Plays reveals one after another on a single set of children. onSetData queues a reveal and
 * starts it if the queue was empty; the end hook of its transition takes it off, sends sparks to
 * the portrait of the next element and starts the following reveal at once. The human is marked as
 * revealed when the sparks arrive, or straight away by reset. The panel removes itself when sparks
 * land and nothing is waiting.
 */
import { guideClientBattle } from '#battle/context/battleKind'
import { bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { FallKnowFive } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { Id } from '#battle/define/snapshot'
import { flySparks } from '#battle/hud/notices/pieces/flight'
import { setTexts } from '#battle/hud/notices/pieces/views'
import { BattlePlugPkgName, ELEMENTS } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { selectPage } from '#widgets/selectPage'

export interface Reveal {
  /** Element of the downed human. */
  dieColor: number
  /** Key of the human whose element follows. */
  nextUid: Id
  /** Elements that the ghost knows already. */
  konwColorList?: readonly number[]
}

/** The position of the element on a portrait. */
const BADGE = { x: 65, y: 70 }

/**
 * Elements count from 1 and the last one wraps round: with five of them, 2 gives 3 and 5 gives 1.
 */
const nextElement = (element: number) => (element % ELEMENTS.length) + 1

/**
 * A human who has no entity at that moment is passed over.
 */
export function markRevealed({ nextUid }: Reveal): void {
  const human = CombatApi.creator.getEntity(nextUid)?.attributeComp
  if (human) human.preFallDownKnowFive = FallKnowFive.knowShow
}

/** Teaches a new ghost that a downed human reveals who has the next element. */
export class BattleKillKnowColorUI extends FuiComponent {
  /** The first one is being shown. */
  private readonly waiting: Reveal[] = []
  private body!: FuiComponent
  private caption!: FuiComponent

  override onConstruct(): void {
    super.onConstruct()
    this.body = this.getChild('ui')
    this.caption = this.body.getChild('knowMC')
  }

  onSetData(reveal: Reveal): void {
    // The reveal being shown stays at the head, so a second push returns 2 and leaves the start to
    // the end hook.
    if (this.waiting.push(reveal) > 1) return
    this.prepare(reveal)
    this.caption.visible = false
    this.getTransition('t0').play(() => this.play(reveal))
  }

  /** Elements that are still waiting to be shown count as shown. */
  reset(): void {
    this.getTransition('t0').stop()
    for (const element of ELEMENTS) this.body.getTransition(`t${element}`).stop()
    // The splice empties the queue while handing over its content, so the next onSetData starts
    // afresh.
    for (const reveal of this.waiting.splice(0)) markRevealed(reveal)
    this.removeFromParent()
  }

  private prepare({ dieColor, konwColorList: known = [] }: Reveal): void {
    const [downed, next] = [CombatDefine.FIVE_NAME[dieColor], CombatDefine.FIVE_NAME[nextElement(dieColor)]]
    for (const line of ['txt1', 'txt2']) setTexts(this.caption.getChild(line), { daoTxt: downed, baoTxt: next })
    for (const element of ELEMENTS) {
      const part = (kind: string) => this.body.getChild<FuiComponent>(kind + element)
      const isKnown = known.includes(element)
      // A bar joins a known element to the one after it, if that is known too or is the downed
      // one. With 2 and 3 known and 4 downed, the bars of 2 and 3 show; the bar of 4 doesn't,
      // since 4 isn't known yet.
      const isLinked = isKnown && (known.includes(nextElement(element)) || nextElement(element) === dieColor)
      // The same children serve each reveal, so what the former one left visible is cleared first.
      part('know').visible = part('die').visible = false
      part('die').getTransition('t0').stop()
      part('bar').visible = isLinked
      selectPage(part('bar'), 'c1', isLinked)
      part('FiveComp')
        .getTransition(isKnown ? 't1' : 't0')
        .play()
    }
  }

  private play(reveal: Reveal): void {
    this.caption.visible = true
    this.caption.getTransition('t0').play()
    const transition = this.body.getTransition(`t${reveal.dieColor}`)
    transition.hook('end', () => {
      // Taken off before the flight starts, so that the flight's callback counts just the reveals
      // still to come.
      this.waiting.shift()
      this.flyToPortrait(reveal)
      const [next] = this.waiting
      if (!next) return
      this.prepare(next)
      this.play(next)
    })
    transition.play()
  }

  private flyToPortrait(reveal: Reveal): void {
    const element = nextElement(reveal.dieColor)
    const slot = this.body.getChild(`die${element}`)
    const row = CombatApi.hud(EcsDefine.HUD_HERO_ICON_UI)
    const portrait = row?.getCompByColor(element)
    // Starts from the centre of the slot; the body's offset is added because the slot's position
    // is relative to the body.
    const from = { x: this.body.x + slot.x + slot.width / 2, y: this.body.y + slot.y + slot.height / 2 }
    // Adds up the offsets of row, portrait and badge: a row at (10, 20) with a portrait at (100,
    // 0) gives (175, 90). A missing row or portrait counts as 0.
    const to = { x: BADGE.x + (row?.x ?? 0) + (portrait?.x ?? 0), y: BADGE.y + (row?.y ?? 0) + (portrait?.y ?? 0) }
    flySparks(this, element, from, to, () => {
      markRevealed(reveal)
      // The next reveal may already be playing while these sparks fly; the panel then has to stay.
      if (this.waiting.length > 0) return
      this.removeFromParent()
      if (guideClientBattle()) CombatApi.facade.sendNotification(MainNotes.GUIDE_GHOST_KNOW_FIVE_MC_COMPLETE)
    })
  }
}

bindToBattleUi(BattleKillKnowColorUI, BattlePlugPkgName.KnowFiveColor, 'KnowFiveUI')
