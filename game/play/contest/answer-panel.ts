import { Box, Image, NumberLabel } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { writeAnswer } from '../../../protocol/answer-text';
import { t } from '../../kit/fit';
import { Text } from '../../ui';
import { giveAbacus, placeAbacus, takeAbacus } from '../question-kinds/beads/place';
import type { Abacus } from '../../abacus/abacus';

const HEAD = 150;
const LARGEST = 260;

/** Shows the right answer when a class goes through its questions: as digits, or as beads. */
export class AnswerPanel extends Box {
  private readonly ground = new Image();
  private readonly answerTextLabel = new Text();
  private readonly questionTextNode = new NumberLabel();
  private beadNode?: Abacus;

  constructor() {
    super();
    this.answerTextLabel.set({ words: '答案', font: 'title', size: 80, color: '#6BE39B', y: 30, height: 110 });
    this.answerTextLabel.set({ align: 'center', valign: 'middle' });
    this.questionTextNode.set({ name: 'answerText', color: tokens.night.text, align: 'center', valign: 'middle' });
    this.add(this.ground, this.answerTextLabel, this.questionTextNode);
    this.set({ name: 'answerPanel', mouseEnabled: false });
    this.on('resize', this, this.lay);
  }

  init({ type, answer }: { type: 'digit' | 'bead'; answer: string }): void {
    this.clear();
    const isBead = type === 'bead';
    this.questionTextNode.set({ text: writeAnswer(answer, t), visible: !isBead });
    if (isBead) {
      this.beadNode = takeAbacus();
      this.beadNode.init(answer, { color: 'gold' });
      this.add(this.beadNode);
    }
    this.lay();
  }

  clear(): void {
    if (this.beadNode) giveAbacus(this.beadNode);
    this.beadNode = undefined;
  }

  private lay(): void {
    const { width, height, questionTextNode, beadNode } = this;
    this.ground.set({ skin: 'common/panel-night', width, height });
    this.answerTextLabel.width = width;
    const fontSize = Math.min(LARGEST, (width - 80) / (0.62 * Math.max(1, String(questionTextNode.text).length)));
    questionTextNode.set({ fontSize, width, y: HEAD, height: height - HEAD });
    const room = { x: 30, y: HEAD, width: width - 60, height: height - HEAD - 40 };
    if (beadNode) placeAbacus(beadNode, room);
  }
}
