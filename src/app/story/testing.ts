import { it } from 'vitest'

type Chapter = () => Promise<void>

/**
 * An `it` for cases that go on where the one before has stopped, with what the player has got or done by then. One that
 * runs alone plays those before it first.
 */
export function storyOf(): (name: string, chapter: Chapter, timeout?: number) => void {
  const chapters: Chapter[] = []
  let played = 0
  return (name, chapter, timeout) => {
    const index = chapters.push(chapter) - 1
    const play: Chapter = async () => {
      while (played < index) await chapters[played++]()
      played = index + 1
      await chapter()
    }
    it(name, play, timeout)
  }
}
