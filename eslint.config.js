import tseslint from 'typescript-eslint';
import vue from 'eslint-plugin-vue';
import layers from './tools/layers.js';

const style = [
  {
    selector:
      'CallExpression[callee.name=/^(to|tween)$/][arguments.0.type="TSAsExpression"][arguments.0.expression.type!="TSAsExpression"]',
    message: 'Remove the cast. For `this`, write tween<Node>(this, ...).',
  },
  {
    // Error codes and similar names are exceptions, because both sides of a protocol use them.
    selector:
      ':matches(Program, ExportNamedDeclaration) > VariableDeclaration[kind="const"] > ' +
      'VariableDeclarator[id.name=/^(?!err[A-Z]|pauseMinute).*[a-z]/][init.raw=/^[0-9]/]',
    message: 'Write the names of constant numbers in capitals, like LONGEST_NAME.',
  },
];

/**
 * Forbids browser features that Chrome 92 and Safari 15.4 lack, because they would break a page, sometimes before it
 * starts. Newer functions of the language are forbidden by the types. `protocol/browser/polyfills.ts` has polyfills for the
 * ones that we need.
 */
const young = {
  selector:
    ':matches(Literal[regex.pattern=/[(][?]<[=!]/], Literal[regex.flags=/v/], StaticBlock, ' +
    'MemberExpression[object.name="AbortSignal"], Identifier[name=/^(OffscreenCanvas|CompressionStream)$/], ' +
    'CallExpression > MemberExpression.callee[property.name=/^(canParse|checkVisibility|startViewTransition|' +
    'requestIdleCallback|createConicGradient|setHTMLUnsafe|moveBefore|togglePopover)$/])',
  message: 'Chrome 92 and Safari 15.4 do not support this.',
};

export default tseslint.config(
  { ignores: ['dist/', 'dist-test/', '.cache/', 'data/', 'shots/', 'node_modules/'] },
  ...tseslint.configs.recommended,
  // These rules only run for the shell, because nothing else uses Vue. With type information they take longer than all
  // other rules together.
  ...vue.configs['flat/essential'].map((config) => ({ files: ['shell/**'], ...config })),
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: tseslint.parser } } },
  {
    plugins: { layers },
    rules: {
      'layers/one-way': 'error',
      'no-undef': 'off',
      'vue/multi-word-component-names': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'no-restricted-syntax': ['error', ...style],
    },
  },
  {
    files: ['{art,engine,game,lang,protocol,shell}/**'],
    ignores: ['**/*.test.ts'],
    rules: { 'no-restricted-syntax': ['error', ...style, young] },
  },
  {
    files: ['**/*.ts'],
    languageOptions: { parserOptions: { projectService: true } },
    rules: { '@typescript-eslint/no-unnecessary-type-assertion': 'error' },
  },
  {
    files: ['game/**/*.ts'],
    ignores: ['game/ui/**'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            { regex: '/ui/', message: "Import it from 'ui'. The build still removes what a page doesn't use." },
          ],
        },
      ],
    },
  },
);
