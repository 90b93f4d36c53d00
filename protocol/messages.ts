/** What the shell and a page in its frame send each other. A reply carries the request's id and an empty method. */
export interface BridgeMessage {
  method: string;
  param?: unknown;
  id: string;
}

/** Opens another game page with parameters, which that page asks for with `getParam`. */
export interface ChangeGameRequest {
  from: string;
  to: string;
  param: unknown;
}
