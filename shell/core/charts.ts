// The parts of the chart library that the screens use. Import this file dynamically.
import { BarChart, PieChart } from 'echarts/charts';
import { GridComponent } from 'echarts/components';
import { use } from 'echarts/core';
import { SVGRenderer } from 'echarts/renderers';

use([BarChart, PieChart, GridComponent, SVGRenderer]);
export { init } from 'echarts/core';
