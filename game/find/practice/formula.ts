import { beadRules } from '../../../protocol/rhymes';
import type { CatalogEntry } from '../../../protocol/records';
import { Contents, formulaCatalogId, loadCatalog, Picked, practiceParams, presentation } from '../../play/courses';
import { digitSteppers } from './digits';
import type { Practice } from './view';

/** Returns the entry's rhymes as they are used in questions. */
const rhymesOf = ({ id }: CatalogEntry) => id.slice(id.indexOf('-') + 1);

/** The groups of rhymes. Rhymes that match no other group belong to the last one. */
const groups = [
  ['direct', '直加直减', /^[+-]{1,2}(:|$)/],
  ['fiveUp', '满五加', /^\+\d=\+5/],
  ['fiveDown', '破五减', /^-\d=-5/],
  ['tenUp', '进位加', /^\+\d=\+10/],
  ['tenDown', '退位减', /^-\d=-10/],
  ['both', '齐上齐下', /^6-9:/],
  ['others', '连续进退', /^/],
] as const;
const groupOf = (entry: CatalogEntry) => groups.find(([, , test]) => test.test(rhymesOf(entry)))![0];

/** Practises the bead rhymes that the pupil has chosen. */
export function formulaPractice(): Practice {
  const p = practiceParams({ from: 'formula_1' });
  const formulas = new Contents<CatalogEntry>(async () => {
    p.from = await formulaCatalogId();
    return loadCatalog(p.from);
  });
  let group: string = groups[0][0];
  const chosen = new Picked();
  const entries = (name: string) => formulas.items.filter((entry) => groupOf(entry) === name);
  const write = () => {
    p.type = formulas.items
      .filter(({ id }) => chosen.has(id))
      .map(rhymesOf)
      .join();
  };
  const { block, prepare } = presentation(
    p,
    { times: { min: 0.01, max: 15, places: 2 }, rest: 0.01, disturbances: 5 },
    digitSteppers(p),
  );

  return {
    contents: [formulas],
    settle() {
      chosen.give(entries(group)[0]?.id);
      write();
    },
    plan: {
      title: '口诀练习',
      params: p,
      rod: {
        name: 'formulaGroupBox',
        items: groups.map(([name, text]) => ({ name, label: { text, short: true } })),
        isOn: (name) => name === group,
        press: (name) => void (group = name),
        mark: (name) => entries(name).filter(({ id }) => chosen.has(id)).length,
      },
      blocks: [
        {
          cards: {
            name: 'formulaBox',
            groups: () =>
              entries(group).length
                ? [
                    {
                      tint: 'leafTint',
                      items: entries(group).map((entry) => ({
                        name: entry.id,
                        label: entry.name ?? '',
                        example: beadRules[rhymesOf(entry)],
                      })),
                    },
                  ]
                : [],
            isOn: (name) => chosen.has(name),
            press(name) {
              chosen.press(name);
              write();
            },
            instead: formulas.instead,
          },
        },
        block,
      ],
      address: [],
      check() {
        if (!formulas.items.length) return { text: formulas.words };
        return p.type ? undefined : { text: '请选择题型！', at: 'formulaBox' };
      },
      prepare,
      messageTime: 2500,
      handsOver: true,
      round: () => ({ profile: { name: '口诀练习' } }),
    },
  };
}
