import { courses, RisingMode, startLevelTest } from '../../play/courses';

void startLevelTest({
  title: '段位鉴定',
  course: courses[2],
  limitUsetime: 600,
  modes: { watch: { Mode: RisingMode } },
});
