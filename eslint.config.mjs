/*
 * Exports the lint setup, with a house rule that keeps the folders of src/app in layers. The rule
 * turns both the linted file and the target of each relative import into a folder name, then
 * compares their places in `layers`: a layer may reach only the names before its own, and a folder
 * outside the list may reach any layer but no other such folder. The config blocks then switch
 * rules on by file pattern.
 */
import { dirname, relative, resolve, sep } from 'node:path';
import { fileURLToPath } from 'node:url';
import angular from 'angular-eslint';
import prettier from 'eslint-config-prettier';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

/**
 * The config's own folder anchors the paths, so the results don't depend on where the linter is
 * started.
 */
const root = dirname(fileURLToPath(import.meta.url));

/** A folder of src/app may import only from those above it in this list. No area may import from another. */
const layers = [
  'core',
  'shared',
  'form',
  'catalogue/services',
  'catalogue/checkout',
  'catalogue/cards',
  'catalogue/filter',
  'catalogue/advanced-filter',
  'catalogue/common',
  'communication/common',
  'backoffice/common',
];

/** The layer or area that a file of src/app belongs to. A `grouped` folder holds several of them. */
function folderOf(file) {
  // For example, src/app/catalogue/checkout/payment-service.ts gives 'catalogue/checkout', while
  // src/app/account/my-trips.ts gives 'account'. A path that starts with '..' lies outside src/app
  // and has no folder.
  const path = relative(resolve(root, 'src/app'), file).split(sep);
  if (path[0] === '..') return undefined;
  const grouped = ['catalogue', 'communication', 'backoffice'].includes(path[0]);
  return path.slice(0, grouped ? 2 : 1).join('/');
}

const direction = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const own = folderOf(context.filename);
    const check = (node) => {
      // An export without `from` has no source, and a dynamic import may have a computed one. Both
      // pass unchecked, as do package names, which don't start with a dot.
      const source = node.source?.value;
      if (typeof source !== 'string' || !source.startsWith('.')) return;
      const other = folderOf(resolve(dirname(context.filename), source));
      if (own === undefined || other === undefined || own === other) return;
      // The shell may load every area, but only with a dynamic import.
      if (own === 'shell' && (node.type === 'ImportExpression' || layers.includes(other))) return;
      // The rank is -1 for an area, which may import every layer. For 'shared' it is 1, so 'core'
      // at 0 passes and 'form' at 2 is reported.
      const rank = layers.indexOf(own);
      if (layers.includes(other) && (rank === -1 || layers.indexOf(other) < rank)) return;
      const place = rank === -1 ? `one of ${layers.join(', ')}` : `'${own}' or a folder above it`;
      context.report({
        node,
        message: `'${own}' may not import from '${other}'. What both need belongs in ${place}.`,
      });
    };
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    };
  },
};

/**
 * Where several blocks match a file, the later one wins, and a rule's new options replace the old
 * ones instead of adding to them. Prettier's entry stays last so that it can turn off the
 * formatting rules of the blocks before it.
 */
export default defineConfig(
  { ignores: ['dist', '.angular', 'node_modules', 'test-results', 'android', 'ios'] },
  ...tseslint.configs.recommended,
  {
    files: ['**/*.ts'],
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: root } },
    rules: { '@typescript-eslint/no-floating-promises': 'error' },
  },
  {
    files: ['src/**/*.ts'],
    extends: [...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    plugins: { house: { rules: { direction } } },
    rules: {
      'house/direction': 'error',
      'no-restricted-syntax': [
        'error',
        {
          selector: "CallExpression[callee.property.name='present'][callee.object.name!='toast']",
          message: "Open it with 'openDialog'.",
        },
      ],
      // Ionic's main entry would add the controls of all pages to the first load.
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: '@ionic/angular',
              allowTypeImports: true,
              message: "Import from its own entries, as '@ionic/angular/ion-button'.",
            },
            {
              name: '@ionic/angular/ion-searchbar',
              allowTypeImports: true,
              message: "It speaks only English to screen readers; ours is 'shared/fields/search-bar'.",
            },
            {
              name: '@ionic/angular/ion-tabs',
              message: "It adds every control of the app to the first load; use 'shell/tabs'.",
            },
          ],
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
  },
  { files: ['**/*.cjs', 'capacitor.config.js'], rules: { '@typescript-eslint/no-require-imports': 'off' } },
  {
    files: ['e2e/*.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: "CallExpression[callee.property.name='waitForTimeout']",
          message:
            'Wait for what a user would see. To check that nothing happens, use `arrive`, `settle` or `stopClock`.',
        },
      ],
    },
  },
  prettier,
);
