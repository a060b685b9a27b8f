/** The address of a file that lies in a pack: the pack's own, and after "#" the bytes from and to which it goes. */
export function placeInPack(pack: string, start: number, size: number): string {
  return `${pack}#${start}-${start + size}`
}

/** The file that has to be fetched, and which part of it was asked for; without `start` and `end` all of it. */
export function readPlace(address: string): { file: string; start?: number; end?: number } {
  const part = /#(\d+)-(\d+)$/.exec(address)
  return part ? { file: address.slice(0, part.index), start: Number(part[1]), end: Number(part[2]) } : { file: address }
}
