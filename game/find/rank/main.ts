import { courses } from '../../play/courses';
import { startLevelTest } from '../../play/courses/level-test';
import { RisingMode } from '../../play/courses/rising';

void startLevelTest({
  title: '段位鉴定',
  course: courses[2],
  limitUsetime: 600,
  modes: { watch: { Mode: RisingMode } },
});
