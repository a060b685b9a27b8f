import { BaseComponent } from '#battle/ecs/BaseComponent'

/** A separate space that a skill or an item has opened for a camp. */
export interface Parclose {
  parcloseId: number
  camp: number
}

/** The partitions that the entity is in. */
export class ParclosesComp extends BaseComponent {
  static override readonly field = 'parclosesComp'

  parseredArr: readonly Parclose[] = []

  /** The partitions as the server writes them: "7_2" is partition 7 of camp 2, and ["null"] stands for none. */
  set parcloses(texts: readonly string[]) {
    this.parseredArr = texts[0] === 'null' ? [] : texts.map(parse)
  }

  get parseredDic(): Map<number, Parclose> {
    return new Map(this.parseredArr.map((entry) => [entry.parcloseId, entry]))
  }
}

function parse(text: string): Parclose {
  const [id, camp] = text.split('_')
  return { parcloseId: Number(id), camp: Number(camp) }
}
