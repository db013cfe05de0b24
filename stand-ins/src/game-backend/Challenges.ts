import { randomUUID } from 'node:crypto';
import { config } from '@talvino/renderer/game/config';
import { type ChallengeStatus, challengeStatus } from '@talvino/renderer/game/types';
import type { AppServer } from '../app-server/AppServer';
import { type Fields, isRecord, numberField, textField } from '../http/body';
import { HttpError } from '../http/HttpError';

const { PENDING, PLAYED, REJECTED, EXPIRED, RETURNED_CREDITS, DONE, EXPIRED_AND_ACKNOWLEDGED } =
  challengeStatus;
const LIFETIME = 7 * 24 * 60 * 60 * 1000;
const { player, enemy, tie } = config.race;
const WINNERS: unknown[] = [player, enemy, tie];

interface ChallengeRow {
  id: string;
  user_id: number;
  opponent_id: number;
  status: ChallengeStatus;
  record: string;
}

interface Move {
  by: 'user_id' | 'opponent_id';
  from: ChallengeStatus[];
}

/** Who may bring a challenge into a state, and out of which. So no bet is paid twice. */
const MOVES = new Map<unknown, Move>([
  // Who has begun the race in time may end it, as long as the sender has not got the bet back.
  [PLAYED, { by: 'opponent_id', from: [PENDING, EXPIRED, EXPIRED_AND_ACKNOWLEDGED] }],
  [REJECTED, { by: 'opponent_id', from: [PENDING] }],
  [EXPIRED_AND_ACKNOWLEDGED, { by: 'opponent_id', from: [EXPIRED] }],
  [RETURNED_CREDITS, { by: 'user_id', from: [REJECTED, EXPIRED, EXPIRED_AND_ACKNOWLEDGED] }],
  [DONE, { by: 'user_id', from: [PLAYED] }],
]);

const idOf = (side: unknown) => Number(isRecord(side) ? side.userId : undefined);

/** The other player's app shows the names, and can show nothing else. */
function readSide(fields: Fields, key: 'user' | 'opponent'): Fields {
  const side = fields[key];
  if (!isRecord(side)) throw new HttpError(400, `"${key}" must be a record.`);
  return { ...side, nameFirst: textField(side, 'nameFirst'), nameLast: textField(side, 'nameLast') };
}

/** Challenges between two players, who alone see them. */
export class Challenges {
  constructor(
    private readonly app: AppServer,
    /** While testing alone, one can be challenged by oneself in another player's name. */
    private readonly isReversible = false,
  ) {}

  create(userId: number, fields: Fields): object {
    const senderId = idOf(fields.user);
    const opponentId = this.app.users.get(idOf(fields.opponent)).id;
    if (senderId !== userId && !(this.isReversible && opponentId === userId)) {
      throw new HttpError(403, 'Challenges are sent in the own name only.');
    }
    if (senderId === opponentId) throw new HttpError(400, 'Nobody can challenge themselves.');
    const bet = numberField(fields, 'bet', 0);
    if (bet < 0) throw new HttpError(400, 'A bet cannot be negative.');
    const [user, opponent] = [readSide(fields, 'user'), readSide(fields, 'opponent')];
    const { race, viaEmail, emailId } = fields;
    const date = textField(fields, 'date') || null;
    const record = { user, opponent, bet, race, date, winner: null, viaEmail, emailId };
    const row = this.find(senderId, date) ?? this.add(senderId, opponentId, record, PENDING, Date.now());
    return show(row, userId);
  }

  /** The app sends a challenge again, under the same date, when it has not heard the answer. */
  private find(senderId: number, date: string | null): ChallengeRow | undefined {
    return this.app.store
      .prepare<unknown[], ChallengeRow>(
        "SELECT * FROM game_challenges WHERE user_id = ? AND json_extract(record, '$.date') = ?",
      )
      .get(senderId, date);
  }

  add(
    senderId: number,
    opponentId: number,
    record: object,
    status: ChallengeStatus,
    sent: number,
  ): ChallengeRow {
    return this.app.store
      .prepare<unknown[], ChallengeRow>(
        `INSERT INTO game_challenges (id, user_id, opponent_id, record, status, sent)
         VALUES (?, ?, ?, ?, ?, ?) RETURNING *`,
      )
      .get(randomUUID(), senderId, opponentId, JSON.stringify(record), status, sent)!;
  }

  list(userId: number): object[] {
    this.expire();
    return this.app.store
      .prepare<[number, number], ChallengeRow>(
        'SELECT * FROM game_challenges WHERE user_id = ? OR opponent_id = ? ORDER BY sent',
      )
      .all(userId, userId)
      .map((row) => show(row, userId));
  }

  /** The app sends the whole record, but most of it stands since the challenge was sent. */
  update(userId: number, fields: Fields): void {
    const { _id, status, winner, opponent } = fields;
    const key = textField(fields, 'key');
    this.expire();
    const row = this.app.store
      .prepare<[string], ChallengeRow>('SELECT * FROM game_challenges WHERE id = ?')
      .get(String(_id));
    const move = MOVES.get(status);
    if (!row || !move || row[move.by] !== userId) {
      throw new HttpError(403, 'Only the players of a challenge can change it, each what is theirs.');
    }
    if (status === PLAYED && !WINNERS.includes(winner)) throw new HttpError(400, 'Nobody has won like this.');
    const record = JSON.parse(row.record);
    // The app tells it again when it has not heard the answer. Another phone of the same user has another key.
    if (key && record.told?.[String(status)] === key) return;
    if (!move.from.includes(row.status)) throw new HttpError(409, 'The challenge is past that.');
    record.told = { ...record.told, [String(status)]: key };
    if (status === PLAYED) {
      record.winner = winner;
      record.opponent.racePoints = isRecord(opponent) ? opponent.racePoints : null;
    }
    this.app.store
      .prepare('UPDATE game_challenges SET status = ?, record = ? WHERE id = ?')
      .run(status, JSON.stringify(record), row.id);
  }

  private expire(): void {
    this.app.store
      .prepare('UPDATE game_challenges SET status = ? WHERE status = ? AND sent < ?')
      .run(EXPIRED, PENDING, Date.now() - LIFETIME);
  }
}

function show({ id, user_id, opponent_id, status, record }: ChallengeRow, viewerId: number): object {
  // The sender has not got the bet back yet, whatever the other one has seen.
  const isOpen = status === EXPIRED_AND_ACKNOWLEDGED && user_id === viewerId;
  return {
    ...JSON.parse(record),
    _id: id,
    _acl: { write: [user_id, opponent_id] },
    status: isOpen ? EXPIRED : status,
  };
}
