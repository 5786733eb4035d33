/*
 * Keeps runs in one table, with id, account and phase in columns of their own and everything else
 * as JSON. Callers get copies, and changes last only once they are passed to save().
 */
#include "server/draft/Runs.h"

#include <algorithm>

#include "platform/data/Json.h"
#include "server/storage/Database.h"

namespace server {

namespace {

// The column numbers follow the order in the SELECT statements of find() and current().
Run readRun(const Row& row) {
    Run run;
    run.id = row.number(0);
    run.account = row.text(1);
    run.phase = Run::Phase(row.number(2));
    run.load(readKeptObject(row.text(3)));
    return run;
}

}  // namespace

std::int32_t Run::wins() const { return std::int32_t(std::ranges::count(results, 1)); }

Runs::Runs(Database& database) : database_(database) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS tournament_runs (id INTEGER PRIMARY KEY, "
        "account TEXT NOT NULL, phase INTEGER NOT NULL, run TEXT NOT NULL)");
    // The 2 is the value of Run::OVER, so reordering the phases would break this index and the
    // queries below. Runs that are over may pile up for an account.
    database_.run(
        "CREATE UNIQUE INDEX IF NOT EXISTS current_run_of_account ON tournament_runs (account) "
        "WHERE phase < 2");
}

std::optional<Run> Runs::find(std::int64_t id) const {
    return database_.readFirst("SELECT id, account, phase, run FROM tournament_runs WHERE id = ?",
                               {id}, readRun);
}

std::optional<Run> Runs::current(const std::string& account) const {
    return database_.readFirst(
        "SELECT id, account, phase, run FROM tournament_runs WHERE account = ? AND phase < 2",
        {account}, readRun);
}

void Runs::add(Run& run) {
    // One that can't be read any more makes way.
    database_.run("UPDATE tournament_runs SET phase = ? WHERE account = ? AND phase < 2",
                  {std::int64_t(Run::OVER), run.account});
    database_.run("INSERT INTO tournament_runs (account, phase, run) VALUES (?, ?, ?)",
                  {run.account, std::int64_t(run.phase), platform::writeJson(run.save())});
    // The id exists only after the insert; save() needs it to find the row.
    run.id = database_.number("SELECT last_insert_rowid()");
}

void Runs::save(const Run& run) {
    // The whole run is replaced, so saving an older copy undoes later changes.
    database_.run("UPDATE tournament_runs SET phase = ?, run = ? WHERE id = ?",
                  {std::int64_t(run.phase), platform::writeJson(run.save()), run.id});
}

}  // namespace server
