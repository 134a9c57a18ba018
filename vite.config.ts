import { defineConfig } from 'vite';

export default defineConfig({
  // The page may lie in any folder of a server.
  base: './',
  // `keepNames` keeps the names of classes, because error messages contain them.
  build: {
    // The licences of the bundled packages, which ask to be passed on with them.
    license: { fileName: 'licenses.md' },
    target: ['es2022', 'safari16'],
    chunkSizeWarningLimit: 2000,
    rolldownOptions: {
      output: { keepNames: true },
    },
  },
  clearScreen: false,
  server: { host: '127.0.0.1' },
});
