/** Which rule answers which operation of the battle handler. */
import type { Match } from '#server/battle/Match'
import type { Refusal } from '#server/battle/refusals'
import { NOT_NOW } from '#server/battle/refusals'
import type { Hero, Seat } from '#server/battle/state'
import type { Request } from '#server/requests'

/** Operations of a hero who is in play, while the match runs. */
export const heroOperations = {
  startMove: ({ moves }, hero, request) => moves.start(hero, request),
  stopMove: ({ moves }, hero) => moves.stop(hero),
  updateDir: ({ moves }, hero, request) => moves.turn(hero, request),
  startRun: ({ stamina }, hero) => stamina.startRun(hero),
  stopRun: ({ stamina }, hero) => stamina.stopRun(hero),
  dive: ({ water }, hero) => water.dive(hero),
  floating: ({ water }, hero) => water.surface(hero),
  openDoor: ({ doors }, hero, request) => doors.open(hero, request),
  closeDoor: ({ doors }, hero, request) => doors.close(hero, request),
  openBox: ({ boxes }, hero, request) => boxes.open(hero, request),
  openBoxByItem: ({ boxes }, hero, request) => boxes.openFromAfar(hero, request),
  cancelOpenBox: ({ boxes }, hero, request) => boxes.cancel(hero, request),
  pickItem: ({ bags }, hero, request) => bags.pick(hero, request),
  dropItem: ({ bags }, hero, request) => bags.drop(hero, request),
  moveKey: ({ bags }, hero, request) => bags.swapKeys(hero, request),
  useItem: ({ items }, hero, request) => items.use(hero, request),
  finishEnergyStorageItem: ({ items }, hero, request) => items.release(hero, request),
  cancelUseItem: ({ items }, hero) => items.cancel(hero),
  cast: ({ skills }, hero, request) => skills.cast(hero, request),
  cancelPreCast: ({ skills }, hero, request) => skills.cancel(hero, request),
  rescue: ({ life }, hero, request) => life.rescue(hero, request),
  handleEffect: ({ placed }, hero, request) => placed.dismantle(hero, request),
  sceneHandle: ({ elements }, hero, request) => elements.handle(hero, request),
  openGongStation: ({ elements }, hero, request) => elements.approachAltar(hero, request),
  /** Spelled as clients send it. */
  useSbprayLacquer: ({ placed }, hero, request) => placed.spray(hero, request),
  pray: ({ elements }, hero, request) => elements.pray(hero, request),
  /** Always refused, because no rule of this server starts a dialogue. */
  dialogue: () => NOT_NOW,
} satisfies Record<string, (match: Match, hero: Hero, request: Request) => Refusal>

/** Operations of anybody who has a seat, at any time. */
export const playerOperations = {
  recordColor: ({ boxes }, seat, request) => boxes.remember(seat, request),
  knowFiveElem: ({ talk }, seat, request) => talk.learnElement(seat, request),
  broadcastChannel: ({ talk }, seat, request) => talk.say(seat, request),
  broadcastMinimap: ({ talk }, seat, request) => talk.signal(seat, request),
  useSticker: ({ talk }, seat, request) => talk.showSticker(seat, request),
  behaviorLike: ({ talk }, seat, request) => talk.like(seat, request),
  changeVoiceStatus: ({ talk }, seat, request) => talk.setVoice(seat, request),
  shieldVoice: ({ talk }, seat, request) => talk.shield(seat, request),
  clientCommHandle: ({ talk }, seat, request) => talk.noteSpeech(seat, request),
  ping: ({ talk }, seat, request) => talk.notePing(seat, request),
  closeAiTakeOver: ({ takeOver }, seat) => takeOver.end(seat),
} satisfies Record<string, (match: Match, seat: Seat, request: Request) => Refusal>

/** Clients send these by themselves, so they don't show that the player is active. */
const AUTOMATIC: readonly string[] = ['recordColor', 'knowFiveElem', 'ping'] satisfies (keyof typeof playerOperations)[]

export type HeroOperation = keyof typeof heroOperations
export type Operation = HeroOperation | keyof typeof playerOperations

export function isHeroOperation(operation: Operation): operation is HeroOperation {
  return operation in heroOperations
}

export function isDeliberate(operation: Operation): boolean {
  return !AUTOMATIC.includes(operation)
}
