import { runnerImport } from 'vite'

// The client finds its features by patterns that only its bundler knows.
await runnerImport('./tests/bench/readTemplates.ts', { configFile: false })
