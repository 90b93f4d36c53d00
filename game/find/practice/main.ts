import { stage } from '../../../engine';
import { $_GET } from '../../kit/records';
import { courses, type Course } from '../../play/courses';
import { startGame } from '../../ui';
import { formulaPractice } from './formula';
import { levelPractice } from './level';
import { pronePractice } from './prone';
import { PracticeView } from './view';

const levels = new Map<Course, PracticeView>();

/** Returns a course's screen, which is created only once. */
function levelScreen(course: Course): PracticeView {
  const open = (next: Course) => {
    levels.get(course)!.remove();
    stage.views.add(levelScreen(next));
  };
  if (!levels.has(course)) levels.set(course, new PracticeView(levelPractice(course, open)));
  return levels.get(course)!;
}

void startGame({
  preload: ['bg/meadow'],
  later: ['bg/night'],
  async first() {
    const { type = '' } = $_GET;
    if (type === 'formula') return new PracticeView(formulaPractice());
    if (type === 'prone') return new PracticeView(pronePractice());
    if (type === 'plus' || type === 'multiply' || type === 'divide') {
      // The app's own tiles don't open these, so the other practices don't load them.
      const { settingsScreens } = await import('../../play/calculation-settings/screens');
      return new settingsScreens[type]();
    }
    return levelScreen(courses.find(({ id }) => id === type) ?? courses[0]);
  },
});
