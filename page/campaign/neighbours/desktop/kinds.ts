/* How a request travels, and how the page sees it. */

/** The page waits for the answer. */
export interface Now<Given extends unknown[], Answer, Told = Answer> {
  kind: "now";
  /** Makes plain data of the right kind of whatever the page gave. */
  clean(...given: unknown[]): Given;
  /** The answer for anybody but the program's own page, and for a request that failed. */
  stranger: Answer;
  /** Turns the answer that stands for a failure into an exception. */
  told?(answer: Answer): Told;
  /** It never changes while the program runs, so it is asked for once. */
  isFixed?: boolean;
}

/** The page gets a promise. */
export interface Later<Given extends unknown[], Answer> {
  kind: "later";
  clean(...given: unknown[]): Given;
  /** What a stranger's promise is rejected with. */
  stranger: string;
  /** The page's third argument hears each piece of the answer that comes for its first, an id. */
  hasPieces?: boolean;
  /** Never there: it lets the types tell what comes back. */
  answer?: Answer;
}

/** Nobody answers, and a stranger isn't heard. */
export interface Notice<Given extends unknown[]> {
  kind: "notice";
  clean(...given: unknown[]): Given;
}

/** A part of an answer that isn't complete yet. */
export interface Piece {
  id: string;
  text: string;
}

/** The channel on which a request's pieces come. */
export const piecesOf = (name: string): string => `${name}.piece`;

/** The main process tells the page. */
export interface Push<News> {
  kind: "push";
  news?: News;
}

export const now = <Given extends unknown[], Answer, Told = Answer>(
  row: Omit<Now<Given, Answer, Told>, "kind">,
): Now<Given, Answer, Told> => ({ kind: "now", ...row });

export const later = <Given extends unknown[], Answer>(
  stranger: string,
  clean: (...given: unknown[]) => Given,
): Later<Given, Answer> => ({ kind: "later", stranger, clean });

export const notice = <Given extends unknown[]>(
  clean: (...given: unknown[]) => Given,
): Notice<Given> => ({ kind: "notice", clean });

export const push = <News>(): Push<News> => ({ kind: "push" });

/** The function by which the page asks. */
type Called<Row> =
  Row extends Now<infer Given, infer _Answer, infer Told>
    ? (...given: Given) => Told
    : Row extends Later<infer Given, infer Answer>
      ? (...given: Given) => Promise<Answer>
      : Row extends Notice<infer Given>
        ? (...given: Given) => void
        : Row extends Push<infer News>
          ? (listener: (news: News) => void) => void
          : never;

/** The function by which the main process answers. */
type Answering<Row> =
  Row extends Now<infer Given, infer Answer, infer _Told>
    ? (...given: Given) => Answer
    : Row extends Later<infer Given, infer Answer>
      ? (...given: Given) => Answer | Promise<Answer>
      : Row extends Notice<infer Given>
        ? (...given: Given) => void
        : never;

type Group<Name> = Name extends `${infer First}.${string}` ? First : never;

/** The page's own view of a table: "storage.keys" is the member `keys` of `storage`. */
export type Bridge<Table> = {
  [Name in keyof Table as Name extends `${string}.${string}` ? never : Name]: Called<Table[Name]>;
} & {
  [First in Group<keyof Table>]: {
    [Name in keyof Table as Name extends `${First}.${infer Member}` ? Member : never]: Called<
      Table[Name]
    >;
  };
};

export type Answers<Table> = {
  [Name in keyof Table as Table[Name] extends { kind: "push" } ? never : Name]: Answering<
    Table[Name]
  >;
};

export type Pushes<Table> = {
  [Name in keyof Table as Table[Name] extends { kind: "push" }
    ? Name
    : never]: Table[Name] extends {
    news?: infer News;
  }
    ? Exclude<News, undefined>
    : never;
};
