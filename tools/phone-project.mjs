import { cpSync, existsSync, readFileSync, readdirSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { execute } from './lib.mjs';

/**
 * Creates an edition's Android or iPhone project in a folder and replaces the one that is there. The project is the
 * template of Capacitor's command line, adapted to the app. Returns the settings with which that command line finds it.
 */
export async function createProject(platform, environment, webDir, folder) {
  // The old project stays until the new one is complete.
  const project = `${folder}-new`;
  const isAndroid = platform === 'android';
  const config = {
    appId: environment.appId,
    appName: environment.editionName,
    webDir,
    // The oldest web view in which the whole app works. Older ones show `errorPath`.
    [platform]: { path: project, ...(isAndroid && { minWebViewVersion: 102 }) },
    plugins: { SplashScreen: { launchAutoHide: false }, Keyboard: { resize: 'none' } },
    server: {
      ...(isAndroid && { errorPath: 'assets/old-web-view.html' }),
      // Android blocks plain HTTP unless it is allowed here, and a page loaded by HTTPS can't show pictures from HTTP.
      ...(isHttp(environment) && { cleartext: true, androidScheme: 'http' }),
    },
  };
  rmSync(project, { recursive: true, force: true });
  try {
    // If "add" found the web files, it would also start Gradle on a Mac, which takes minutes.
    await capacitor(['add', platform], { ...config, webDir: 'none' });
    await capacitor(['sync', platform], config);
    if (isAndroid) adaptAndroid(project, environment);
    else adaptIphone(project, environment, findSigningTeam(folder));
    rmSync(folder, { recursive: true, force: true });
    renameSync(project, folder);
    return { ...config, [platform]: { ...config[platform], path: folder } };
  } finally {
    rmSync(project, { recursive: true, force: true });
  }
}

/** Runs Capacitor's command line with the newer Node that it needs. */
export async function capacitor(args, config = {}) {
  const { version } = JSON.parse(readFileSync('node_modules/@capacitor/android/package.json', 'utf8'));
  const packages = ['--package=node@24', `--package=@capacitor/cli@${version}`];
  const env = { ...process.env, CAPACITOR_CONFIG: JSON.stringify(config), CAP_TELEMETRY_DISABLED: '1' };
  await execute('npx', ['--yes', '--prefer-offline', ...packages, 'cap', ...args], { env });
}

/**
 * The background colour of resources/icon.png and splash.png. Android fills the space around the icon with it. The phone
 * doesn't know the app's theme when it starts, so the colour suits both.
 */
const background = '#0b6663';

const isHttp = ({ defaultServer }) => defaultServer.startsWith('http:');

function adaptAndroid(project, environment) {
  const { appVersion, defaultServer, lightThemeColor } = environment;
  const main = `${project}/app/src/main`;
  const { protocol, hostname } = new URL(defaultServer);
  const [major, minor = 0, patch = 0] = appVersion.split('.').map(Number);

  // Remove the template's pictures.
  for (const name of readdirSync(`${main}/res`)) {
    if (/^(drawable|mipmap)-.*dpi$/.test(name)) rmSync(`${main}/res/${name}`, { recursive: true });
  }
  rmSync(`${main}/res/drawable/splash.png`, { force: true });
  cpSync('resources/android', `${main}/res`, { recursive: true });
  cpSync('resources/icon.png', `${main}/res/drawable-nodpi/icon.png`);
  for (const name of ['ic_launcher', 'ic_launcher_round']) {
    edit(`${main}/res/mipmap-anydpi-v26/${name}.xml`, { '@mipmap/ic_launcher_foreground': '@drawable/app_icon' });
  }
  edit(`${main}/res/values/ic_launcher_background.xml`, { '#FFFFFF': background });
  edit(`${main}/res/values/styles.xml`, {
    // The colour behind the status bar, which older web views don't cover.
    '<item name="android:background">@null</item>': `<item name="android:background">@null</item>
        <item name="android:windowBackground">${lightThemeColor}</item>`,
    '<item name="android:background">@drawable/splash</item>': `<item name="windowSplashScreenBackground">${background}</item>
        <item name="windowSplashScreenAnimatedIcon">@drawable/app_icon</item>`,
  });

  const permission = (name, limit = '') => `<uses-permission android:name="android.permission.${name}"${limit} />`;
  // Needed to save reports on Android 8 to 10.
  const storage = ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE'].map((name) =>
    permission(name, ' android:maxSdkVersion="29"'),
  );
  // Since Android 17, an app needs it to reach a server in the local network.
  const localNetwork = isHttp(environment) ? [permission('ACCESS_LOCAL_NETWORK')] : [];
  edit(`${main}/AndroidManifest.xml`, {
    '<manifest ': '<manifest xmlns:tools="http://schemas.android.com/tools" ',
    // A backup would upload the stored password; `tools:replace` overrides the manifests of libraries. Android 10 needs
    // the legacy storage to save reports.
    'android:allowBackup="true"': `android:allowBackup="false"
        tools:replace="android:allowBackup"
        android:requestLegacyExternalStorage="true"`,
    // Only reset-password links open the app. With the whole host, web pages opened by the app could lead back to it.
    '</activity>': `    <intent-filter android:autoVerify="true">
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data
                    android:scheme="${protocol.replace(':', '')}"
                    android:host="${hostname}"
                    android:pathPrefix="/web/reset_password" />
            </intent-filter>
        </activity>`,
    '</manifest>': `    ${[...storage, ...localNetwork].join('\n    ')}
</manifest>`,
  });

  edit(`${project}/app/build.gradle`, {
    'versionCode 1\n': `versionCode ${major * 10_000 + minor * 100 + patch}\n`,
    'versionName "1.0"': `versionName "${appVersion}"`,
    // The badge plugin finds its classes by name, and minifying would rename them.
    'minifyEnabled true': 'minifyEnabled false',
    // The camera plugin asks for an older core-ktx, some of whose classes are also in Capacitor's newer core.
    "    implementation project(':capacitor-android')": `    constraints {
        implementation "androidx.core:core-ktx:\${rootProject.ext.androidxCoreVersion}"
    }
    implementation project(':capacitor-android')`,
  });
}

function adaptIphone(project, environment, signingTeam) {
  const app = `${project}/App/App`;
  const xcode = `${project}/App/App.xcodeproj/project.pbxproj`;

  replacePictures(`${app}/Assets.xcassets/AppIcon.appiconset`, 'resources/icon.png');
  replacePictures(`${app}/Assets.xcassets/Splash.imageset`, 'resources/splash.png');
  cpSync('resources/ios', app, { recursive: true });
  edit(`${app}/App.entitlements`, { HOST: new URL(environment.defaultServer).hostname });

  // iOS kills an app that opens the camera or the photos without a reason in Info.plist.
  const { strings } = JSON.parse(readFileSync(`${app}/InfoPlist.xcstrings`, 'utf8'));
  const texts = Object.entries(strings).map(
    ([key, { localizations }]) => `<key>${key}</key>\n\t<string>${localizations.es.stringUnit.value}</string>`,
  );
  const anyServer = '<key>NSAppTransportSecurity</key>\n\t<dict><key>NSAllowsArbitraryLoads</key><true/></dict>';
  // Shows the saved reports in the "Files" app, which needs both keys.
  const files = ['UIFileSharingEnabled', 'LSSupportsOpeningDocumentsInPlace'].map((key) => `<key>${key}</key><true/>`);
  const entries = [...texts, ...files, ...(isHttp(environment) ? [anyServer] : [])];
  edit(`${app}/Info.plist`, {
    '<string>en</string>': '<string>es</string>',
    '\n</dict>\n</plist>': `\n\t${entries.join('\n\t')}\n</dict>\n</plist>`,
  });

  addResource(xcode, 'PrivacyInfo.xcprivacy', 'text.xml', 'E1');
  addResource(xcode, 'InfoPlist.xcstrings', 'text.json.xcstrings', 'E2');
  const team = signingTeam ? ` DEVELOPMENT_TEAM = ${signingTeam};` : '';
  edit(xcode, {
    'developmentRegion = en;': 'developmentRegion = es;',
    'knownRegions = (': 'knownRegions = ( es,',
    'MARKETING_VERSION = 1.0;': `MARKETING_VERSION = ${environment.appVersion};`,
    // The oldest iOS that Angular builds for.
    'IPHONEOS_DEPLOYMENT_TARGET = 16.0;': 'IPHONEOS_DEPLOYMENT_TARGET = 16.4;',
    'CODE_SIGN_STYLE = Automatic;': `CODE_SIGN_STYLE = Automatic;${team}`,
    // Only release builds open links, because a free Apple account can't sign the entitlement.
    'SWIFT_ACTIVE_COMPILATION_CONDITIONS = "";':
      'SWIFT_ACTIVE_COMPILATION_CONDITIONS = ""; CODE_SIGN_ENTITLEMENTS = App/App.entitlements;',
  });
}

function replacePictures(folder, picture) {
  const names = readdirSync(folder).filter((name) => name.endsWith('.png'));
  for (const name of names) cpSync(picture, `${folder}/${name}`);
}

/** Adds a file beside Info.plist to the app's resources. */
function addResource(xcode, name, type, id) {
  const [file, entry] = [`${id}F`, `${id}B`].map((start) => start.padEnd(24, '0'));
  edit(xcode, {
    '/* Begin PBXFileReference section */': `/* Begin PBXFileReference section */
		${file} = {isa = PBXFileReference; lastKnownFileType = ${type}; path = ${name}; sourceTree = "<group>"; };`,
    '/* Begin PBXBuildFile section */': `/* Begin PBXBuildFile section */
		${entry} = {isa = PBXBuildFile; fileRef = ${file}; };`,
    '/* Info.plist */,': `/* Info.plist */, ${file},`,
    '/* config.xml in Resources */,': `/* config.xml in Resources */, ${entry},`,
  });
}

/** The signing team that was chosen in Xcode, if any. */
function findSigningTeam(folder) {
  const xcode = `${folder}/App/App.xcodeproj/project.pbxproj`;
  return existsSync(xcode) ? readFileSync(xcode, 'utf8').match(/DEVELOPMENT_TEAM = (\w+);/)?.[1] : undefined;
}

/** Replaces texts in a file of the template. Throws when one is missing, as a newer template may need other changes. */
function edit(file, changes) {
  let text = readFileSync(file, 'utf8');
  for (const [old, replacement] of Object.entries(changes)) {
    if (!text.includes(old)) {
      throw new Error(
        `${file} no longer has "${old.trim()}": Capacitor's template has changed, and tools/phone-project.mjs must follow.`,
      );
    }
    text = text.replaceAll(old, () => replacement);
  }
  writeFileSync(file, text);
}
