import {
  byFamily,
  courseBooks,
  CourseTypes,
  levelRod,
  Picked,
  practiceParams,
  presentation,
  type Course,
} from '../../play/courses';
import type { Practice } from './view';

const TIP_TIME = 2500;

/** Practises the questions of a course's level. */
export function levelPractice(course: Course, open: (course: Course) => void): Practice {
  const p = practiceParams({ from: course.id, levelId: course.levels });
  const types = new CourseTypes(course);
  const chosen = new Picked();
  const offered = () => types.of(p.levelId);
  const write = () => {
    p.type = offered()
      .filter(({ name }) => chosen.has(name))
      .map(({ name }) => name)
      .join();
  };
  /** Removes chosen types that the current level doesn't have, and keeps at least one selected. */
  const settle = () => {
    const names = offered().map(({ name }) => name);
    for (const name of chosen) if (!names.includes(name)) chosen.delete(name);
    chosen.give(names[0]);
    write();
  };
  const { block, prepare } = presentation(p, { times: { min: 0.1 }, rest: 0, disturbances: 2 });

  return {
    contents: [types],
    settle,
    plan: {
      title: '等级练习',
      params: p,
      books: courseBooks(course, open),
      rod: levelRod(course, p, settle),
      sample: () => types.sampleOf(p.levelId, (name) => chosen.has(name)),
      blocks: [
        {
          cards: {
            name: 'levelTypeBox',
            groups: () => byFamily(offered()),
            isOn: (name) => chosen.has(name),
            press(name) {
              chosen.press(name);
              write();
            },
            instead: types.instead,
          },
        },
        block,
      ],
      address: [],
      check() {
        if (!types.items.length) return { text: types.words };
        return p.type ? undefined : { text: '请选择题型！', at: 'levelTypeBox' };
      },
      prepare,
      messageTime: TIP_TIME,
      handsOver: true,
      round: () => ({ profile: { name: '等级练习' } }),
    },
  };
}
