/*
 * Starts a level test with the second course, using RisingMode for watching.
 */
import { courses } from '../../play/courses';
import { startLevelTest } from '../../play/courses/level-test';
import { RisingMode } from '../../play/courses/rising';

void startLevelTest({
  title: '高手鉴定',
  course: courses[1],
  limitUsetime: 600,
  modes: { watch: { Mode: RisingMode } },
});
