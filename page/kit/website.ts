/** The maker's website: a setting of the build. Without it no link to one is shown. */
export const WEBSITE: string = import.meta.env.VITE_WEBSITE ?? "";
