import { $_GET } from '../../kit/records';
import { showScreen, startGame } from '../../ui';
import { QuizRound, type QuizGame } from './round';

/** Starts a quiz game, with the paper that the shell has stored. */
export function startQuiz(game: QuizGame): Promise<void> {
  let round: QuizRound;
  const isExam = () => $_GET.mode === 'exam';
  return startGame({
    preload: [game.ground, ...(game.front ? [game.front] : []), ...(game.preload ?? [])],
    first() {
      round = showScreen(new QuizRound(game));
      if (!isExam()) round.play();
      return round;
    },
    // The paper's time begins when the pupil can see it.
    init: () => isExam() && round.play(),
  });
}
