/*
 * Turns practice days into the options of a stacked bar chart. Labels and both series follow the
 * order of `days`, so they match by index.
 */
import type { EChartsCoreOption } from 'echarts/core';
import type { PracticeDay } from '../../../protocol/records';

const text = { color: '#4f6178', fontFamily: 'Grandstander, sans-serif', fontSize: 28 };

/** Returns a chart with a column for each day: right answers in green, with the wrong ones in red on top. */
export function trendOf(days: readonly PracticeDay[]): EChartsCoreOption {
  // The shared `stack` name puts both series in one column, the first at the bottom, and only the
  // upper one gets round corners.
  const column = (color: string, counts: number[], top: boolean) => ({
    type: 'bar',
    stack: 'day',
    data: counts,
    barMaxWidth: 44,
    itemStyle: { color, borderRadius: top ? [10, 10, 0, 0] : 0 },
    silent: true,
  });
  // The label is the day without its leading zero: "2024-03-05" gives "05", then 5.
  return {
    animationDuration: 500,
    grid: { left: 8, right: 8, top: 8, bottom: 34 },
    xAxis: {
      type: 'category',
      data: days.map(({ date }) => String(Number(date.slice(8)))),
      axisLine: { lineStyle: { color: '#c98a4b', width: 6 } },
      axisTick: { show: false },
      axisLabel: text,
    },
    yAxis: { type: 'value', show: false },
    series: [
      column(
        '#4cd964',
        days.map(({ qright }) => qright),
        false,
      ),
      column(
        '#ff3b30',
        days.map(({ qwrong }) => qwrong),
        true,
      ),
    ],
  };
}
