/*
 * Drives a local server from tests through PomeloScoket connections. Logging in walks through the
 * gate and the connector and leaves the lobby socket open; the battle socket is opened later, on
 * entering. The request helpers differ only in the socket and the route prefix they choose.
 * Waiting is done by handing conditions to the clock, and every socket records its events into one
 * shared list, which the push helpers read.
 */
import { PomeloScoket } from '#net/PomeloScoket'
import type { Reply } from '#net/reply'
import type { HeadlessPorts } from '#platform/headless/index'
import type { Body } from '#server/answers'
import type { LocalServer } from '#server/index'
import type { Endpoint } from '#server/Peer'
import type { Player } from '#server/Player'

type Clock = HeadlessPorts['clock']

/** For tests: a player's connections, without the client's logic. */
export class TestClient {
  player!: Player
  /** Events of both connections, in their order; a kick is "onKick". */
  readonly received: [name: string, body: Body][] = []
  private lobbySocket!: PomeloScoket
  private battleSocket!: PomeloScoket
  private readonly sockets: PomeloScoket[] = []

  private constructor(
    private readonly server: LocalServer,
    private readonly clock: Clock,
  ) {}

  /**
   * Each step feeds the next: the gate gets the uid, its second reply holds the token, and the
   * connector takes that token. The player is looked up in the server's own game, so a test can
   * inspect state there without a request.
   */
  static async logIn(server: LocalServer, clock: Clock, uid: string): Promise<TestClient> {
    const client = new TestClient(server, clock)
    const gate = await client.connect('gate')
    await client.request(gate, 'gate.gateHandler.entry', { uid })
    const { token } = await client.request(gate, 'gate.gateHandler.loginConnector')
    client.lobbySocket = await client.connect('connector')
    const { userInfo } = await client.request(client.lobbySocket, 'connector.entryHandler.entry', { token })
    client.player = server.game.findPlayer(userInfo.userID)!
    return client
  }

  lobby(route: string, body?: Body): Promise<Reply> {
    return this.request(this.lobbySocket, route, body)
  }

  area(operation: string, body?: Body): Promise<Reply> {
    return this.request(this.lobbySocket, `WispwoldArea.${operation}`, body)
  }

  matching(operation: string, body?: Body): Promise<Reply> {
    return this.request(this.lobbySocket, `WispwoldMatching.matchHandler.${operation}`, body)
  }

  battle(operation: string, body?: Body, handler = 'battleHandler'): Promise<Reply> {
    return this.request(this.battleSocket, `WispwoldBattle.${handler}.${operation}`, body)
  }

  /**
   * Has to come before battle(), because the battle socket is unset until then. A second call
   * opens another socket, which battle() uses from then on.
   */
  async enter(operation = 'entry'): Promise<Reply> {
    this.battleSocket = await this.connect('battle')
    return this.battle(operation, { userID: this.player.userID })
  }

  pushesOf(name: string): Body[] {
    return this.received.flatMap(([one, body]) => (one === name ? body : []))
  }

  /**
   * The count is the total since login, not since this call. With two such pushes received, a
   * count of 3 waits for the next one, while the default of 1 returns the latest at once.
   */
  async waitForPush(name: string, count = 1): Promise<Body> {
    await this.clock.until(() => this.pushesOf(name).length >= count)
    return this.pushesOf(name).at(-1)!
  }

  /** Until everything has arrived that was pushed to this client before, also what follows the last reply. */
  async catchUp(): Promise<void> {
    // The answer is dropped. Only the round trip on the lobby socket matters, as a connection
    // delivers in order what was sent before the reply.
    await this.area('playerHandler.getUserStatus')
  }

  stopListening(): void {
    for (const socket of this.sockets) socket.removeAllListeners()
  }

  private async request(socket: PomeloScoket, route: string, body: Body = {}): Promise<Reply> {
    let reply: Reply | undefined
    socket.Request(route, body, (answer) => {
      reply = answer
    })
    await this.clock.until(() => reply !== undefined)
    return reply as Reply
  }

  private async connect(endpoint: Endpoint): Promise<PomeloScoket> {
    const socket = new PomeloScoket()
    this.sockets.push(socket)
    // Bound before it is replaced, or the wrapper would call itself. The wrapper is in place
    // before init, so that events during connecting are recorded too.
    const emit = socket.emit.bind(socket)
    socket.emit = (name, body) => {
      this.received.push([name, body as Body])
      return emit(name, body)
    }
    let isOpen = false
    socket.init('localhost', this.server.ports[endpoint], () => {
      isOpen = true
    })
    await this.clock.until(() => isOpen)
    return socket
  }
}
