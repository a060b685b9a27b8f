/** Steps that silence roles, or let scripts act for them. */
import { heroesOf, heroOf } from '#battle/extras/guide/actors'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'
import { ON } from '#battle/extras/guide/DirectorStep'

export function setInfloorSound({ list }: DirectorStep): void {
  for (const { soundComp } of heroesOf(list)) soundComp.playInFloor = false
}

export function removeInfloorSound({ list }: DirectorStep): void {
  for (const { soundComp } of heroesOf(list)) soundComp.playInFloor = true
}

export function setOutSoundNoPlay({ list }: DirectorStep): void {
  for (const { soundComp } of heroesOf(list)) soundComp.playOutSound = false
}

/** Adds a script to the role. It gets the whole step as its record. */
export function doScript(step: DirectorStep): void {
  const scripts = heroOf(step.guideId)?.scriptComp
  if (!scripts || !step.script) return
  if (step.type !== ON) scripts.removeScript(step.script.name)
  else if (!scripts.hasScript(step.script.name)) scripts.addScript(step.script, step)
}
