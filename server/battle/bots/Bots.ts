import type { Point } from '#server/battle/points'
import { Rule } from '#server/battle/rules/Rule'

export class Bots extends Rule {
  step(): void {}
  report(_camp: number, _pos: Point): void {}
}
