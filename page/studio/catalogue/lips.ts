import type { Ellipse } from "./types";

/** The lips of the first bodies, as ellipses. */
export const LIPS: Readonly<Record<string, Ellipse>> = {
  human_m_medium: [506, 168.5, 23, 8.5],
  human_m_skinny: [510.5, 163.5, 23.5, 6],
  human_m_heavyset: [511.5, 156, 24.5, 9],
  human_f: [505.5, 173.5, 22.5, 9.5],
  human_f_skinny: [509, 172, 22, 10],
  human_f_heavyset: [507, 188, 24, 11],
  elf_f_skinny: [509.5, 162, 22.5, 11],
  elf_f_medium: [511, 164, 25, 11],
  elf_f_heavyset: [514, 158, 24, 11],
  elf_m_skinny: [510.5, 150, 19.5, 6],
  elf_m_medium: [518.5, 162.5, 23.5, 9.5],
  elf_m_heavyset: [510, 152.5, 27, 8.5],
  dwarf_f_skinny: [504.5, 198.5, 32.5, 10.5],
  dwarf_f_medium: [509, 200, 34, 12],
  dwarf_f_heavyset: [516.5, 207.5, 32.5, 11.5],
  dwarf_m_skinny: [511.5, 220, 32.5, 9],
  dwarf_m_medium: [513.5, 226, 33.5, 8],
  dwarf_m_heavyset: [510, 220.5, 34, 9.5],
};
