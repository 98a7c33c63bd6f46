// The phone's databases in phone mode, in a worker of their own. What was committed is still there after a reload.
import sqlite3InitModule from './index.mjs';

const databases = new Map();

/** A page that has just been left may hold the files for a moment. */
async function openFiles(sqlite, triesLeft = 40) {
  try {
    return await sqlite.installOpfsSAHPoolVfs({ name: 'phone', forceReinitIfPreviouslyFailed: true });
  } catch (error) {
    if (!triesLeft) throw error;
    await new Promise((resolve) => setTimeout(resolve, 50));
    return openFiles(sqlite, triesLeft - 1);
  }
}
const files = sqlite3InitModule().then((sqlite) => openFiles(sqlite));

const actions = {
  async open(name) {
    databases.get(name)?.close();
    databases.set(name, new (await files).OpfsSAHPoolDb(`/${name}`));
  },
  close(name) {
    databases.get(name)?.close();
    databases.delete(name);
  },
  async delete(name) {
    actions.close(name);
    (await files).unlink(`/${name}`);
  },
  run(name, statements) {
    const results = [];
    for (const [sql, bind] of statements) {
      try {
        results.push(databases.get(name).exec({ sql, bind, rowMode: 'object', returnValue: 'resultRows' }));
      } catch (error) {
        return [...results, error];
      }
    }
    return results;
  },
};

onmessage = async ({ data: [action, ...args], ports: [port] }) => {
  try {
    port.postMessage({ answer: await actions[action](...args) });
  } catch (error) {
    port.postMessage({ error });
  }
};
