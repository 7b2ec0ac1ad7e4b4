// Creates the Android or iPhone project of an edition: `npm run phone -- android tirelda`.
import { readFileSync, writeFileSync } from 'node:fs';
import { install, main, run } from './lib.mjs';

const projects = { android: 'the folder "android" in Android Studio', ios: '"ios/App/App.xcodeproj" in Xcode' };
const { configurations } = JSON.parse(readFileSync('angular.json', 'utf8')).projects.app.architect.build;
const editions = Object.keys(configurations).filter((name) => configurations[name].fileReplacements);

main(async () => {
  const [platform, edition] = process.argv.slice(2);
  if (!(platform in projects) || !editions.includes(edition)) {
    throw new Error(`npm run phone -- <${Object.keys(projects).join('|')}> <${editions.join('|')}>`);
  }
  await install();
  const { tsImport } = await import('tsx/esm/api');
  const { environment } = await tsImport(`../src/environments/${edition}.ts`, import.meta.url);
  const { createProject } = await import('./phone-project.mjs');

  await run('npx', ['ng', 'build', '--configuration', edition]);
  const { outputPath } = configurations[edition];
  const settings = await createProject(platform, environment, outputPath.base, platform);
  // For capacitor.config.js.
  writeFileSync(`dist/${platform}.json`, JSON.stringify(settings));
  console.log(`\n${environment.editionName} is ready: open ${projects[platform]} and run it.`);
});
