/** The numbers of the rules. Times are ms, lengths scene units, rates for one second. */

export const FRAME_MS = 34

/** Rounded up, but not for a rounding error. */
export function framesOf(ms: number): number {
  return Math.ceil(ms / FRAME_MS - 1e-9)
}

export const HERO = { maxHp: 600, crawlSpeed: 50, searchScope: 150, dangerWarning: 500, maxOxygen: 100, souls: 2, radius: 10 }

export const REACH = {
  /** Added to the client's own reach, because its hero is ahead of the server's. */
  lag: 40,
  door: 140,
  /** A client whose hero is further off than this is corrected. */
  drift: 200,
}

export const RUNNING = { startCost: 50, freeRestart: 1000, drain: 50, recovery: 25 }

export const WATER = { airRecovery: 25, drowningDamage: 60 }

export const BOXES = {
  keyBoxTime: 5000,
  itemBoxTime: 4000,
  stageTime: 20_000,
  /** Percent that coffers open faster for each human who is out. */
  bonusPerLoss: 15,
  itemBoxReturn: 45_000,
}

export const ITEMS = { coolDown: 10_000, maxCharge: 10_000, recoil: 300 }

export const LIFE = { hitDamage: 300, rescueTime: 10_000, risingHp: 300, maxRescues: 2 }

export const SCENE_ELEMENTS = { handleTime: 3000, escapeTime: 6000, escapeDelay: 20_000, burning: 60_000, altarCoolDown: 30_000, blessingChance: 2 / 3 }

export const TAKE_OVER = { away: 5000, warning: 35_000, idle: 45_000 }

export const STANDARD = {
  length: 480_000,
  headStart: 20_000,
  coffersToWin: 3,
  firstKeyBoxes: 5,
  keyBoxEvery: 25_000,
  /** How many colours come mixed at a time. */
  mixing: 2,
  itemBoxes: 4,
  superKeyAt: 150_000,
}

export const BATTLEGROUND = { round: 50_000, safeRoomsAt: 15_000, fogAt: 30_000, fogDamage: 30, safeRooms: [3, 2, 1], bleeding: 30_000, itemBoxes: 18 }

export const HUNTING = {
  round: 100_000,
  headStart: 3000,
  fullView: 4000,
  fullViewEvery: 25_000,
  rising: 5000,
  scoreEvery: 10_000,
  /** From the last hider's fall to the round's end. */
  afterLast: 3000,
  itemBoxes: 6,
}

/** The skill hint stands where the minimap is explained in the first five seconds. */
export const NOVICE = { battles: 2, skillHintAt: 6000 }

/** A trial whose player has been cut off for this long is called off. */
export const TRIAL = { away: 120_000 }

export const BOTS = {
  thinkEvery: 8,
  usualLevel: 2,
  /** The humans whom a ghost meets get better one after the other, so many of his stars apart. */
  starsApart: 4,
  /** By level, from 1. */
  reaction: [900, 600, 400, 250],
  aimError: [0.5, 0.3, 0.15, 0.05],
  chasePatience: [5000, 10_000, 15_000, 20_000],
  memory: 4000,
  /** For this long a ghost hunts on before it comes back to kill whom it has just downed. Meanwhile he may be rescued. A novice is left alone for as long after his rescue. */
  mercy: 10_500,
  grassSight: 100,
  fleeWithin: 350,
  /** Nobody rescues a downed teammate while the ghost is this near to him. */
  guardedWithin: 300,
  /** Share of its range within which a bot strikes. */
  strikeAt: 0.8,
  /** Distance up to which a ghost begins a skill with a wind-up: whoever runs is still in its range at the end. */
  windUpWithin: 200,
  /** Share of the danger warning's range within which a human knows where the ghost is. */
  heartbeat: 0.7,
  /** By level: the chance to use an ability, each time that the bot thinks while it hunts or searches. */
  abilityChance: [0.12, 0.12, 0.18, 0.25],
  /** By level: how often it looks into an opening, or back to the fullest coffer. */
  guardChance: [0.5, 0.6, 0.7, 0.7],
  /** For this long, or up to twice as long, a bot starts no fight in the battleground. */
  peace: 35_000,
  /** In the battleground a bot plans to be in a safe room this long before the fog. */
  shelterEarly: 3000,
  /** With this many items a bot opens no more boxes in the battleground. */
  armedWith: 2,
  /** How many places a fleeing bot compares. */
  fleeChoices: 8,
  /** Distance up to which a bot walks to the thing that it wants to use. */
  reach: 50,
  /** A bot that gets no further than this in that time gives its goal up, and leaves it alone for a while. */
  minProgress: 20,
  stuckAfter: 2000,
  avoidTime: 8000,
}

/** Statuses that rules give by their id. Water finds its own by their client rules; skills, items and altars name theirs in their rows. */
export const STATUS = { startled: 201, afterHit: 80015, firstStage: 201001, truce: 202, noKill: 203 }
