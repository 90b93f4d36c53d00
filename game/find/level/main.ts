import { courses, startLevelTest } from '../../play/courses';

void startLevelTest({ title: '级别鉴定', course: courses[0], limitUsetime: 0 });
