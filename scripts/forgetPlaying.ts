/**
 * Removes variables that are still set in this window from playing. Tests and benches would write to the saved players, be refused their matches, or
 * meet another server.
 */
export function forgetPlaying(): void {
  for (const name of Object.keys(process.env)) if (/^(?:VITE_|WISPWOLD_(?:PLAYERS|MAX_MATCHES)$)/.test(name)) delete process.env[name]
}
