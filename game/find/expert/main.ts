import { courses, RisingMode, startLevelTest } from '../../play/courses';

void startLevelTest({
  title: '高手鉴定',
  course: courses[1],
  limitUsetime: 600,
  modes: { watch: { Mode: RisingMode } },
});
