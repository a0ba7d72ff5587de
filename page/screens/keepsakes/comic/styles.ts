/** How the comic may be drawn: the window's word for it, and the prompt's. */
export const STYLES = {
  classic: {
    label: "Classic comic",
    text: "classic full-colour American comic book: bold ink lines, flat bright colours, dramatic angles",
  },
  graphic: {
    label: "Painted graphic novel",
    text: "painted graphic novel: moody, cinematic lighting, rich painterly colour, detailed backgrounds",
  },
  manga: {
    label: "Manga",
    text: "black-and-white manga: clean ink, screentones, expressive faces, speed lines in action",
  },
  storybook: {
    label: "Kids' storybook",
    text: "warm children's storybook comic: soft watercolour, friendly faces, gentle and fun",
  },
} as const;
