/*
 * Shows the "My heroes" window and carries out its two buttons. `panel` takes the rows from `all`,
 * draws a card for each, and gets the campaign's and the hero's id back from the data attributes
 * of the pressed button. Play closes the window before it changes campaign, while Bring here
 * closes it only once the copy is made, so a refusal leaves the list open. Other modules reach the
 * same functions through `TW.heroes`.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { isRemote } from "../../campaign/live/guest-view";
import { get } from "../../campaign/live/open";
import { delegate, pageClick } from "../../kit/delegate";
import { modal } from "../../kit/dialogs";
import { refuse } from "../../kit/notices";
import { empty } from "../../kit/pieces";
import { hero } from "../../rules/heroes/model";
import { switchUI } from "../../rules/party/keyboard";
import { TW } from "../../tw";
import { all, bring, mine, type OwnHero } from "./heroes";

const INTRO =
  "Every hero you play on this device, in every campaign. Play opens that hero's campaign. Bring here adds a copy to the campaign you have open: the original stays where it is.";

function buttons(one: OwnHero): Markup {
  const { campaignId, heroId, name, campaign, open, active, locked, dead } = one;
  // Both buttons carry this pair. The browser's `dataset` turns `data-camp-id` into `campId`,
  // which is why the handlers in `panel` take that name.
  const press = html`data-camp-id="${campaignId}" data-hero-id="${heroId}"`;
  // `bring` tests the open campaign, the lock and the friend's table again; here they only decide
  // whether the button is offered.
  const canCome = !open && !locked && !dead && !isRemote();
  const hint = `Copy ${name} into the campaign you have open. The original stays in ${campaign}.`;
  // "Playing now" needs both: the active hero of a campaign that isn't open still gets a Play
  // button, which opens it.
  return html`
    ${open && active ? html`<span class="muted">Playing now</span>` : html`<button type="button" class="btn small" data-act="play" ${press}>Play</button>`}
    ${canCome && html`<button type="button" class="btn small ghost" data-act="bring" ${press} title="${hint}">Bring here</button>`}`;
}

function card(one: OwnHero): Markup {
  const { name, dead, ancestry, classPath, level, hp, player, campaign, where, day, locked } = one;
  const kind = [ancestry, classPath].filter(Boolean).join(" ");
  const points = `HP ${num(hp.cur)}/${num(hp.max)}`;
  // Empty parts drop out together with their dots: a campaign "Ash" with no location on day 3
  // reads "Ash · day 3", and a day 0 isn't shown.
  const place = [campaign, where, day && `day ${day}`].filter(Boolean).join(" · ");
  const kept = html`<span class="muted" title="The host keeps this hero in this campaign"> · kept in this campaign</span>`;
  return html`
    <article class="own-hero">
      ${TW.portrait?.svg(one.portrait, 56)}
      <div>
        <h3>${name}${dead && html`<span class="bad"> · fallen</span>`}</h3>
        <p>${kind} · level ${level} · ${points}${player && ` · played by ${player}`}</p>
        <p class="muted">${place}${locked && kept}</p>
      </div>
      <div class="own-hero-buttons">${buttons(one)}</div>
    </article>`;
}

/** Opens the hero's campaign, and hands them the keyboard there. */
async function play(campaignId: string, heroId: string): Promise<void> {
  // At a friend's table the campaign is opened even when the ids agree, because the player has to
  // leave that table first.
  if (get().campaign.id !== campaignId || isRemote()) await TW.openCampaign?.(campaignId);
  // Asked again after the wait, as the campaign may not have opened. The keyboard changes hands
  // only if the wanted campaign is there and has this hero.
  if (!isRemote() && get().campaign.id === campaignId && hero(get(), heroId)) switchUI(heroId);
}

/** Every hero of the player's on this device. */
function panel(): void {
  // Read anew at each opening. The list doesn't follow changes made while the window is open.
  const heroes = all();
  modal({
    title: "My heroes",
    wide: true,
    guard: false,
    body: html`
      <p class="muted">${INTRO}</p>
      <div class="own-heroes">${heroes.length ? heroes.map(card) : empty("No heroes yet. Start a campaign to make one.")}</div>`,
    actions: [{ label: "Close" }],
    onMount(root, close) {
      delegate(root, {
        play({ campId = "", heroId = "" }) {
          close();
          void play(campId, heroId);
        },
        bring({ campId = "", heroId = "" }) {
          // `bring` refuses by throwing, so the two steps after it run only on success.
          try {
            const id = bring(campId, heroId);
            close();
            // The id of the copy in the open campaign, not the `heroId` that was pressed.
            switchUI(id);
          } catch (error) {
            refuse(error, "That hero could not be brought here.");
          }
        },
      });
    },
  });
}

const heroes = { mine, all, bring, panel };

declare module "../../tw" {
  interface Modules {
    heroes: typeof heroes;
  }
}

TW.heroes = heroes;

pageClick("data-myheroes", panel);
