import { TemplateView } from './template';

/** Placeholder for a kind that has nothing to show. The page skips its slots. */
export class Match extends TemplateView {
  override init(): void {}
  override layout(): void {}
  override start(): void {}
  override stop(): void {}
  override hide(): void {}
  override lockReply(): void {}
  override unlockReply(): void {}
  protected override rendering(): void {}
  protected override clearQuestion(): void {}
}
