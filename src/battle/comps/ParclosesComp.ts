import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { RoleEntity } from '#battle/ecs/CoreEntity'

/** Alpha of a hero in a partition of his own camp. */
const OWN_ALPHA = 0.5

/** A partition: a space of its own that a skill or an item has opened for a camp. */
export interface Parclose {
  parcloseId: number
  camp: number
}

/** The partitions that the entity is in. */
export class ParclosesComp extends BaseComponent {
  static override readonly field = 'parclosesComp'

  parseredArr: readonly Parclose[] = []

  /** The partitions in the format of the server: "7_2" is partition 7 of camp 2, and ["null"] means none. */
  set parcloses(texts: readonly string[]) {
    this.parseredArr = texts[0] === 'null' ? [] : texts.map(parse)
  }

  get parseredDic(): Map<number, Parclose> {
    return new Map(this.parseredArr.map((entry) => [entry.parcloseId, entry]))
  }
}

/** `partitions`: in the format of the server. */
export function setPartitions(hero: RoleEntity, partitions: readonly string[]): void {
  const component = hero.parclosesComp ?? hero.addComponent(CombatApi.creator.getComp(ParclosesComp))
  const { alphaInt } = hero.displayComp
  component.parcloses = partitions
  if (component.parseredArr.some(({ camp }) => camp === hero.camp)) alphaInt.setFlagValue(CombatDefine.ALPHA_TYPE_PARCLOSES, OWN_ALPHA)
  else alphaInt.unflag(CombatDefine.ALPHA_TYPE_PARCLOSES)
}

function parse(text: string): Parclose {
  const [id, camp] = text.split('_')
  return { parcloseId: Number(id), camp: Number(camp) }
}
