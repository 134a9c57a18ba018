import { defineConfig } from 'vite';

export default defineConfig({
  // The page may lie in any folder of a server.
  base: './',
  // Components are found by their class, and logs name them.
  build: {
    target: ['es2022', 'safari16'],
    chunkSizeWarningLimit: 2000,
    rolldownOptions: {
      output: { keepNames: true },
    },
  },
  clearScreen: false,
  server: { host: '127.0.0.1' },
});
