/**
 * The database's shape, as the steps that lead to it. A step that has gone out never changes:
 * a new shape is a new step at the end, and every database takes the steps it still lacks.
 */
export const MIGRATIONS = [
  `
  CREATE TABLE accounts (
    id TEXT PRIMARY KEY,
    email TEXT NOT NULL UNIQUE,
    username TEXT NOT NULL UNIQUE COLLATE NOCASE,
    password TEXT NOT NULL,
    created INTEGER NOT NULL
  );

  CREATE TABLE tokens (
    hash TEXT PRIMARY KEY,
    account TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
    device TEXT NOT NULL,
    used INTEGER NOT NULL
  );
  CREATE INDEX tokens_by_account ON tokens (account);

  CREATE TABLE reset_codes (
    account TEXT PRIMARY KEY REFERENCES accounts ON DELETE CASCADE,
    hash TEXT NOT NULL,
    until INTEGER NOT NULL,
    tries INTEGER NOT NULL DEFAULT 0
  );

  -- A deleted campaign keeps its row, so that its revisions never count from the start again.
  CREATE TABLE campaigns (
    account TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
    uid TEXT NOT NULL,
    rev INTEGER NOT NULL,
    saved INTEGER NOT NULL,
    deleted INTEGER NOT NULL DEFAULT 0,
    PRIMARY KEY (account, uid)
  );

  -- Texts are kept packed with gzip, as they came.
  CREATE TABLE revisions (
    account TEXT NOT NULL,
    uid TEXT NOT NULL,
    rev INTEGER NOT NULL,
    saved INTEGER NOT NULL,
    packed BLOB NOT NULL,
    PRIMARY KEY (account, uid, rev),
    FOREIGN KEY (account, uid) REFERENCES campaigns ON DELETE CASCADE
  );

  -- No tie to campaigns: a campaign's chapters arrive before its first upload.
  CREATE TABLE chapters (
    account TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
    uid TEXT NOT NULL,
    name TEXT NOT NULL,
    packed BLOB NOT NULL,
    PRIMARY KEY (account, uid, name)
  );

  CREATE TABLE reports (
    id INTEGER PRIMARY KEY,
    account TEXT REFERENCES accounts ON DELETE SET NULL,
    at INTEGER NOT NULL,
    unread INTEGER NOT NULL DEFAULT 1,
    kind TEXT NOT NULL,
    importance INTEGER,
    summary TEXT NOT NULL,
    name TEXT NOT NULL,
    version TEXT NOT NULL,
    text TEXT NOT NULL
  );
  CREATE INDEX reports_by_account ON reports (account);
  `,
  `
  CREATE TABLE friendships (
    asker TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
    asked TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
    at INTEGER NOT NULL,
    accepted INTEGER NOT NULL DEFAULT 0,
    PRIMARY KEY (asker, asked)
  );
  CREATE INDEX friendships_by_asked ON friendships (asked);

  CREATE TABLE invites (
    inviter TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
    invited TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
    code TEXT NOT NULL,
    campaign TEXT NOT NULL,
    at INTEGER NOT NULL,
    PRIMARY KEY (inviter, invited)
  );
  CREATE INDEX invites_by_invited ON invites (invited);

  -- When an open page of the account was last heard.
  CREATE TABLE presence (
    account TEXT PRIMARY KEY REFERENCES accounts ON DELETE CASCADE,
    seen INTEGER NOT NULL
  );

  -- Days are counted from 1970. "visiting" are the minutes at a friend's table.
  CREATE TABLE playtime (
    account TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
    day INTEGER NOT NULL,
    minutes INTEGER NOT NULL,
    visiting INTEGER NOT NULL,
    said INTEGER NOT NULL,
    last INTEGER NOT NULL,
    PRIMARY KEY (account, day)
  );
  `,
  `
  CREATE TABLE polls (
    id INTEGER PRIMARY KEY,
    author TEXT REFERENCES accounts ON DELETE SET NULL,
    at INTEGER NOT NULL,
    question TEXT NOT NULL,
    details TEXT NOT NULL,
    -- The choices' texts as JSON: they never change once somebody could vote.
    options TEXT NOT NULL,
    closed INTEGER NOT NULL DEFAULT 0
  );

  CREATE TABLE votes (
    poll INTEGER NOT NULL REFERENCES polls ON DELETE CASCADE,
    account TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
    at INTEGER NOT NULL,
    choice INTEGER NOT NULL,
    suggestion TEXT NOT NULL,
    PRIMARY KEY (poll, account)
  );
  CREATE INDEX votes_by_choice ON votes (poll, choice);
  CREATE INDEX votes_by_account ON votes (account);
  CREATE INDEX suggestions ON votes (poll, at) WHERE suggestion <> '';

  -- What the Game Master wrote, in sums. Days are counted from 1970, costs in dollars.
  CREATE TABLE answers (
    account TEXT NOT NULL,
    day INTEGER NOT NULL,
    model TEXT NOT NULL,
    replies INTEGER NOT NULL,
    cost REAL NOT NULL,
    last INTEGER NOT NULL,
    PRIMARY KEY (account, day, model)
  ) WITHOUT ROWID;
  CREATE INDEX answers_by_day ON answers (day, model, replies);

  -- What was paid stays paid when a player goes; whose it was is forgotten.
  CREATE TRIGGER answers_of_the_gone AFTER DELETE ON accounts BEGIN
    INSERT INTO answers SELECT '', day, model, replies, cost, 0 FROM answers WHERE account = old.id
      ON CONFLICT DO UPDATE SET replies = replies + excluded.replies, cost = cost + excluded.cost;
    DELETE FROM answers WHERE account = old.id;
  END;
  `,
];
