import { defineStore } from 'pinia';

/** Creates a store with a method `set`, which copies the fields that a record has and leaves the others unchanged. */
export const recordStore = <Name extends string, Fields extends object>(name: Name, fields: () => Fields) =>
  defineStore(name, {
    state: fields,
    actions: {
      set(record: Partial<Fields> = {}) {
        const known = Object.keys(fields()) as (keyof Fields)[];
        for (const key of known) if (record[key] !== undefined) Object.assign(this, { [key]: record[key] });
      },
    },
  });
