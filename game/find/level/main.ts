import { courses } from '../../play/courses';
import { startLevelTest } from '../../play/courses/level-test';

void startLevelTest({ title: '级别鉴定', course: courses[0], limitUsetime: 0 });
