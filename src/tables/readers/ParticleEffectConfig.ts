import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Particles that an effect shows instead of a skeleton. */
export class ParticleEffectTypedata extends rowOf<'particleEffect'>() {
  id = 0
  /** 1: they turn with the effect. */
  rotationIsDir!: number
}

export class ParticleEffectConfig extends BaseConfig<ParticleEffectTypedata> {
  declare static readonly inst: ParticleEffectConfig
  protected readonly typeDataClass = ParticleEffectTypedata
}

registerTable('particleEffect', ParticleEffectConfig)
