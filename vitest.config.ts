import { defineConfig } from "vitest/config";

export default defineConfig({
  test: {
    include: ["{page,server,desktop,studio,tests/unit}/**/*.test.ts"],
    // Rules and server run without a page. A test that draws names its own:
    // "// @vitest-environment happy-dom" in its first line.
    environment: "node",
    setupFiles: ["tests/unit/set-up.ts"],
    // A busy machine needs several times what a quiet one does.
    testTimeout: 30_000,
    hookTimeout: 30_000,
  },
});
