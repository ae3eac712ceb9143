import { runnerImport } from 'vite'

// The client finds its features by file patterns that only the bundler understands, so the bundler has to run this.
await runnerImport('./tests/bench/readTemplates.ts', { configFile: false })
