// @vitest-environment jsdom
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { expect, test, vi } from 'vitest';
import { environment } from '../src/environments/tirelda';
import { capacitor, createProject } from './phone-project.mjs';

// On a busy computer, each project takes more than a minute.
vi.setConfig({ testTimeout: 5 * 60_000 });

const folder = 'test-results/phone';
const read = (file: string) => readFileSync(`${folder}/${file}`, 'utf8');
const write = (file: string, text: string) => {
  mkdirSync(dirname(`${folder}/${file}`), { recursive: true });
  writeFileSync(`${folder}/${file}`, text);
};

// Without a network npm would retry for more than a minute.
process.env['npm_config_fetch_retries'] = '1';
const failure = await capacitor(['--version']).catch((error: Error) => error);
if (failure)
  console.warn(`The projects for phones are not checked: no command line to create them. ${failure.message}`);

/** Creates the project; throws when one of its XML files, property lists among them, is malformed. */
async function create(platform: 'android' | 'ios'): Promise<void> {
  write('web/index.html', '<html><head></head></html>');
  const settings = await createProject(platform, environment, `${folder}/web`, `${folder}/${platform}`);
  await capacitor(['copy', platform], settings);
  const files = readdirSync(`${folder}/${platform}`, { recursive: true, encoding: 'utf8' });
  for (const file of files) {
    if (/\.(xml|plist|storyboard|entitlements|xcprivacy)$/.test(file)) parse(`${platform}/${file}`);
  }
}

function parse(file: string): Document {
  const document = new DOMParser().parseFromString(read(file), 'application/xml');
  const error = document.querySelector('parsererror');
  if (error) throw new Error(`${file}: ${error.textContent}`);
  return document;
}

test.skipIf(failure)('an Android project has the id, name and reset-password link of its edition', async () => {
  await create('android');
  const link = parse('android/app/src/main/AndroidManifest.xml').querySelector('data')!;
  expect(Object.fromEntries([...link.attributes].map(({ name, value }) => [name, value]))).toEqual({
    'android:scheme': 'https',
    'android:host': 'tirelda.example',
    'android:pathPrefix': '/web/reset_password',
  });
  const name = parse('android/app/src/main/res/values/strings.xml').querySelector('[name="app_name"]')!;
  expect(name.textContent).toBe('Tirelda');
  expect(read('android/app/build.gradle')).toContain('applicationId "example.tirelda.app"');
  // Capacitor opens this page in web views that are too old for the app.
  const { server } = JSON.parse(read('android/app/src/main/assets/capacitor.config.json'));
  expect(readFileSync(`src/${server.errorPath}`, 'utf8')).toContain('WebView');
});

test.skipIf(failure)(
  'an iPhone project has the id, name and link of its edition, texts in both languages, and keeps its signing team',
  async () => {
    const xcode = 'ios/App/App.xcodeproj/project.pbxproj';
    write(xcode, 'DEVELOPMENT_TEAM = ABCDE12345;');
    await create('ios');

    const keys = [...parse('ios/App/App/Info.plist').querySelectorAll('key')];
    const info = Object.fromEntries(keys.map((key) => [key.textContent, key.nextElementSibling!.textContent]));
    expect(info['CFBundleDisplayName']).toBe('Tirelda');
    const { strings } = JSON.parse(read('ios/App/App/InfoPlist.xcstrings'));
    for (const use of ['Camera', 'PhotoLibrary', 'PhotoLibraryAdd']) {
      const { es, en } = strings[`NS${use}UsageDescription`].localizations;
      expect([info[`NS${use}UsageDescription`], en.stringUnit.value]).toEqual([
        es.stringUnit.value,
        expect.any(String),
      ]);
    }
    const domain = parse('ios/App/App/App.entitlements').querySelector('string')!;
    expect(domain.textContent).toBe('applinks:tirelda.example');

    const objects = parseXcode(read(xcode));
    const targets = Object.values(objects).filter(({ buildSettings }) => buildSettings?.['INFOPLIST_FILE']);
    expect(targets.map(({ name, buildSettings }) => ({ name, ...buildSettings }))).toMatchObject([
      { name: 'Debug', PRODUCT_BUNDLE_IDENTIFIER: 'example.tirelda.app', DEVELOPMENT_TEAM: 'ABCDE12345' },
      { name: 'Release', DEVELOPMENT_TEAM: 'ABCDE12345', CODE_SIGN_ENTITLEMENTS: 'App/App.entitlements' },
    ]);
    const resources = Object.values(objects).find(({ isa }) => isa === 'PBXResourcesBuildPhase')!;
    const files = resources.files!.map((id) => objects[objects[id].fileRef!].path);
    expect(files).toEqual(expect.arrayContaining(['PrivacyInfo.xcprivacy', 'InfoPlist.xcstrings']));
  },
);

interface XcodeObject {
  isa: string;
  name?: string;
  path?: string;
  fileRef?: string;
  files?: string[];
  buildSettings?: Record<string, string>;
}

/** Parses Xcode's project file, an old-style property list that differs from JSON only in its punctuation. */
function parseXcode(text: string): Record<string, XcodeObject> {
  const punctuation: Record<string, string> = { '(': '[', ')': ']', '=': ':', ';': ',' };
  const tokens = text.match(/"(?:\\.|[^"\\])*"|\/\/.*|\/\*.*?\*\/|[{}()=;,]|[^\s{}()=;,"]+/g)!;
  const json = tokens
    .filter((token) => !/^\/[/*]/.test(token))
    .map((token) => punctuation[token] ?? (/^["{},]/.test(token) ? token : JSON.stringify(token)))
    .join('');
  return JSON.parse(json.replace(/,(?=[\]}])/g, '')).objects;
}
