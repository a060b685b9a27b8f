/** The address of a file in a pack: that of the pack, then "#" and the range of bytes, its end not included. */
export function placeInPack(pack: string, start: number, size: number): string {
  return `${pack}#${start}-${start + size}`
}

/** The file to download, and which bytes of it are wanted; without `start` and `end` all of them. */
export function readPlace(address: string): { file: string; start?: number; end?: number } {
  const part = /#(\d+)-(\d+)$/.exec(address)
  return part ? { file: address.slice(0, part.index), start: Number(part[1]), end: Number(part[2]) } : { file: address }
}
