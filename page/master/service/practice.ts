/*
 * Plays a Game Master without any request. The last message is matched against a list of patterns,
 * the scene function that fits builds narration and an update, and both are joined into one text
 * with a fenced block, which is then handed out in small timed pieces. The campaign state is only
 * read here: a find is remembered only once its journal entry has been applied from the update.
 */
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import type { ChatRequest, ChatResult, OnText } from "./chat";
import { type Clock, realClock } from "./clock";

interface Reply {
  /** Paragraphs. */
  narration: string[];
  /**
   * Written out as JSON in the block at the end of the reply.
   */
  update: Record<string, unknown>;
}

interface Scene {
  state: CampaignState;
  where: string;
  /** The player's move, or what the app reports of a roll. */
  move: string;
}

function setScene({ state: { meta }, where }: Scene): Reply {
  return {
    narration: [
      `It is Day ${meta.day}, ${meta.time} at ${where}.`,
      ...(meta.situation ? [`Where things stand: ${meta.situation}`] : []),
      "What do you do next?",
    ],
    update: {
      options: ["Look around carefully", "Talk to the nearest person", "Rest for an hour"],
    },
  };
}

/** The journal remembers the find, so each place pays once. */
function practiceFind({ state, where, move }: Scene): Reply {
  // The key is both what is looked up and what the update writes. If the two differed, or the
  // wording changed, a place already searched would pay again.
  const key = `Practice find: ${where}`;
  const found = /success|natural 20/i.test(move);
  const again = state.journal.some(({ k }) => k === key);
  // A success at a place already searched falls through to the second reply, which spends the ten
  // minutes but carries no gold.
  if (found && !again) {
    return {
      narration: [
        "Your effort pays off. Behind a loose stone you find a pouch with three coins. An anvil has been scratched into the stone beside it.",
      ],
      update: {
        summary: "Found a practice cache",
        time: { advanceMinutes: 10 },
        gold: [{ desc: "Coins in a hidden pouch", change: 3, category: "Found", purse: "carried" }],
        journal: [{ k: key, v: "Found 3 gp beside a scratched anvil mark." }],
        options: ["Study the anvil mark", "Keep moving", "Ask around about the anvil mark"],
      },
    };
  }
  return {
    narration: [
      found
        ? "You already searched this cache. The anvil mark remains, but there are no more coins here."
        : "You search carefully, but find nothing this time.",
    ],
    update: {
      time: { advanceMinutes: 10 },
      options: ["Keep moving", "Talk to someone", "Rest for an hour"],
    },
  };
}

/**
 * Offers a roll in place of options; its result comes back as a "[ROLL RESULTS]" move, which
 * practiceFind answers.
 */
function lookAround({ where }: Scene): Reply {
  return {
    narration: [
      `You take a slow look around ${where}. Most of it is ordinary — worn boards, soot, the smell of iron — but something about the far corner snags your attention, as if it has been disturbed recently.`,
    ],
    update: { rolls: [{ label: "Investigation", skill: "Investigation", dc: 12 }] },
  };
}

function shortRest(): Reply {
  return {
    narration: [
      "You settle down for one quiet hour. This practice rest restores short-rest abilities without spending Hit Dice.",
    ],
    update: {
      summary: "Took a short rest",
      rest: "short",
      options: ["Get back to work", "Head into town", "Check your gear"],
    },
  };
}

function nodAlong({ where }: Scene): Reply {
  return {
    narration: [
      "The practice Game Master nods along. (This offline stand-in doesn't really understand you.)",
      `Around you, ${where} carries on: distant hammering, a cart creaking past, a crow watching from a fence post. What do you do?`,
    ],
    update: {
      options: ["Look around carefully", "Rest for an hour", "Talk to the nearest person"],
    },
  };
}

/** The first that fits answers; nodding fits everything else. */
const REPLIES: readonly [move: RegExp, reply: (scene: Scene) => Reply][] = [
  [/^\[(START|CONTINUE)\]/, setScene],
  [/^\[ROLL RESULTS\]/, practiceFind],
  [/look|search|examine|inspect|check|investigate/i, lookAround],
  [/rest|sleep|camp/i, shortRest],
];

/**
 * Order in the list decides: the bracketed reports of the app are tried before the loose words,
 * which could occur inside them. An empty location becomes "the road", also in the key of a find.
 */
function practiceReply(move: string, state: CampaignState): string {
  const reply = REPLIES.find(([fits]) => fits.test(move))?.[1] ?? nodAlong;
  const { narration, update } = reply({ state, move, where: state.meta.location || "the road" });
  // Without indentation JSON.stringify keeps the update on one line, since line breaks inside
  // strings are escaped.
  const block = `\`\`\`tolve-update\n${JSON.stringify(update)}\n\`\`\``;
  return [...narration, block].join("\n\n");
}

/**
 * At nine characters every 16 ms, a reply of 900 characters takes 100 pieces and about 1.6
 * seconds.
 */
const PIECE_LENGTH = 9;
const PIECE_MS = 16;

/** The practice Game Master: canned replies in the form and at the pace of real ones. */
export async function demo(
  request: ChatRequest,
  onText?: OnText,
  clock: Clock = realClock,
): Promise<ChatResult> {
  // The whole reply is settled before the first wait, so a change of campaign while it streams
  // does not alter it. Without messages the move is empty and gets the nodding reply.
  const text = practiceReply(request.messages.at(-1)?.content ?? "", get());
  // A text of 20 characters goes out as 9, 9 and 2; joined, the pieces equal the returned text.
  for (let from = 0; from < text.length; from += PIECE_LENGTH) {
    await clock.wait(PIECE_MS);
    onText?.(text.slice(from, from + PIECE_LENGTH));
  }
  return { text, usage: { in: 0, out: 0 }, practice: true };
}
