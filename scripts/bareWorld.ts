/**
 * In tests the server leaves out all fields that may be missing, and packages hold only what other people's packages hold too. A test that needs more
 * asks for it: `server: { isBare: false }`, `fuiConfig.skipsOptional = false`.
 */
import { netSettings } from '#net/netSettings'
import { fuiConfig } from '#platform/ui/config'

process.env.WISPWOLD_BARE ??= '1'
// The sample's dates don't depend on the day of the test.
process.env.WISPWOLD_DAY ??= '2026-01-15'
// Nor do the dates that players read depend on where the test runs. A test about time zones sets its own.
process.env.TZ = 'UTC'
fuiConfig.skipsOptional = true
// Nobody answers there. At the usual address there may be a local server for playing, whose pictures of players would change the records.
Object.defineProperty(netSettings, 'webResourceHost', { value: 'http://localhost:0', configurable: true })
