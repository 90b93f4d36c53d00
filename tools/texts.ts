// Finds the Chinese texts in the code. Every text for pupils is written in Chinese and translated when it is shown.
import { readFileSync } from 'node:fs';
import path from 'node:path';
import ts from 'typescript';
import { parse } from 'vue/compiler-sfc';
import { listBelow, root } from './run';

const CHINESE = /\p{Script=Han}/u;

export interface FoundText {
  /** File and line, for example "shell/core/notice.ts:12". */
  at: string;
  /** The text. Parts that are inserted at run time are replaced by NUL. */
  text: string;
}

/**
 * Comment that excludes texts which pupils don't see. It applies to its own line and the next, to the statement below
 * it, or, at the top of a file, to the whole file.
 */
const MARK = /(?:\/\/|\/\*|<!--) *not translated\b/;

function collect(code: string, file: string, line: number, found: FoundText[]): void {
  const source = ts.createSourceFile('x.ts', code, ts.ScriptTarget.Latest, true, ts.ScriptKind.TS);
  const lines = code.split('\n');
  if (MARK.test(lines.slice(0, 3).join('\n'))) return;
  const add = (node: ts.Node, text: string) => {
    const { line: own } = source.getLineAndCharacterOfPosition(node.getStart());
    if (CHINESE.test(text) && !MARK.test(`${lines[own - 1] ?? ''}\n${lines[own] ?? ''}`))
      found.push({ at: `${file}:${line + own}`, text });
  };
  const visit = (node: ts.Node): void => {
    if (ts.isStatement(node) && MARK.test(code.slice(node.getFullStart(), node.getStart()))) return;
    if (ts.isCallExpression(node) && /^console\./.test(node.expression.getText())) return;
    if (
      ts.isTypeNode(node) ||
      (ts.isPropertyName(node) && ts.isPropertyAssignment(node.parent) && node.parent.name === node)
    )
      return;
    if (ts.isStringLiteral(node) || ts.isNoSubstitutionTemplateLiteral(node)) add(node, node.text);
    if (ts.isTemplateExpression(node))
      add(node, node.head.text + node.templateSpans.map((span) => `\0${span.literal.text}`).join(''));
    ts.forEachChild(node, visit);
  };
  visit(source);
}

interface TemplateNode {
  type: number;
  content?: string | TemplateNode;
  loc: { start: { line: number }; source: string };
  children?: TemplateNode[];
  props?: (TemplateNode & { name: string; value?: TemplateNode; exp?: TemplateNode })[];
}

function collectTemplate(node: TemplateNode, file: string, found: FoundText[]): void {
  const { line } = node.loc.start;
  const at = `${file}:${line}`;
  // Checks texts, interpolations, and attributes with plain or computed values.
  if (node.type === 2 && CHINESE.test(String(node.content))) found.push({ at, text: String(node.content).trim() });
  if (node.type === 5) collect(`(${(node.content as TemplateNode).loc.source})`, file, line, found);
  for (const prop of node.props ?? []) {
    if (prop.value && CHINESE.test(String(prop.value.content))) found.push({ at, text: String(prop.value.content) });
    if (prop.exp) collect(`(${prop.exp.loc.source})`, file, prop.loc.start.line, found);
  }
  for (const child of node.children ?? []) collectTemplate(child, file, found);
}

/** Returns all texts in the files of these folders, except tests. */
export function findTexts(folders: readonly string[], skip: (file: string) => boolean = () => false): FoundText[] {
  const found: FoundText[] = [];
  for (const folder of folders) {
    for (const name of listBelow(path.join(root, folder))) {
      const file = path.posix.join(folder, name);
      if (!/\.(ts|vue)$/.test(file) || /\.(test|d)\.ts$/.test(file) || skip(file)) continue;
      const code = readFileSync(path.join(root, file), 'utf8');
      if (!CHINESE.test(code)) continue;
      if (file.endsWith('.ts')) {
        collect(code, file, 1, found);
        continue;
      }
      const { script, scriptSetup, template } = parse(code).descriptor;
      for (const block of [script, scriptSetup]) if (block) collect(block.content, file, block.loc.start.line, found);
      if (template?.ast) collectTemplate(template.ast, file, found);
    }
  }
  return found;
}
