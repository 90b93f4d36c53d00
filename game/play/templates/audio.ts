import type { PhoneAudio } from '../../kit/phoneAudio';

export interface QuestionAudio {
  url: string;
  loaded: boolean;
  audio?: PhoneAudio;
}

/** The spoken clips of one question, a clip for each term. */
export interface QuestionAudioSet {
  list: QuestionAudio[];
  isLoading: boolean;
  loaded: boolean;
}
