/*
 * Runs SQL on one SQLite connection and looks after its file, log and copy. run(), rows() and
 * row() each make a short-lived Statement, which takes a prepared one from statements_, binds the
 * values, steps through it and leaves it reset. Errors there go through fail(), which gives up the
 * reserve file when the disk is full. atomically() nests changes as savepoints, while untold_
 * holds calls from afterwards() until the outermost commit. copy() uses a connection of its own,
 * and needs the file merged and at rest.
 */
#include "server/storage/Database.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <spdlog/spdlog.h>
#include <sqlite3.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <stdexcept>
#include <utility>

#include "platform/data/Encoding.h"

namespace server {

namespace {

// For a server that was killed a moment ago and hasn't quite gone yet.
constexpr int PATIENCE_MILLISECONDS = 300;
// When there are more, SQLite merges them with the file by itself.
constexpr int PAGES_IN_LOG = 1000;
constexpr int STEPS_BETWEEN_LOOKS = 10'000;
constexpr std::uintmax_t RESERVE = 16 << 20;

/// SQLite doesn't wait for the disk where it only copies.
void waitForDisk(const std::filesystem::path& file) {
    const int opened = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
    const bool isWritten = opened >= 0 && ::fsync(opened) == 0;
    if (opened >= 0) ::close(opened);
    if (!isWritten) throw std::runtime_error(file.string() + " doesn't reach the disk");
}

/// A copy that doesn't fit would take the last room from whoever plays, until it fails.
void demandRoomForCopy(const std::filesystem::path& file) {
    if (std::filesystem::space(file).available < std::filesystem::file_size(file) + RESERVE) {
        throw std::runtime_error("the disk has too little room");
    }
}

// Returns SQLite's result code. SQLITE_STATIC keeps only a pointer to texts and blobs, so their
// bytes must live until the Statement ends and clears its bindings.
int bind(sqlite3_stmt* statement, int index, const Value& value) {
    struct Binder {
        sqlite3_stmt* statement;
        int index;

        int operator()(std::nullptr_t) const { return sqlite3_bind_null(statement, index); }
        int operator()(std::int64_t number) const {
            return sqlite3_bind_int64(statement, index, number);
        }
        int operator()(std::string_view text) const {
            // A view without data would become null.
            return sqlite3_bind_text64(statement, index, text.data() ? text.data() : "",
                                       text.size(), SQLITE_STATIC, SQLITE_UTF8);
        }
        int operator()(Blob blob) const {
            return sqlite3_bind_blob64(statement, index, blob.bytes.data(), blob.bytes.size(),
                                       SQLITE_STATIC);
        }
    };
    return std::visit(Binder{statement, index}, value);
}

/// What whoever runs the server can do about a file that is of no use any more.
std::string howToGoOn(const std::filesystem::path& file) {
    const auto copy = Database::copyOf(file);
    std::error_code error;
    const auto time = std::filesystem::last_write_time(copy, error);
    if (error) return fmt::format("Move {} away to begin without players", file.string());
    const auto day = std::chrono::floor<std::chrono::days>(std::chrono::file_clock::to_sys(time));
    const std::chrono::year_month_day date = day;
    return fmt::format(
        "{} is a copy from {}-{:02}-{:02}. Delete {} and all files whose names begin like that, "
        "and give the copy its name; or move both away to begin without players",
        copy.string(), int(date.year()), unsigned(date.month()), unsigned(date.day()),
        file.string());
}

std::string whyUseless(const std::filesystem::path& file, int error) {
    const std::string name = file.string();
    if (error == SQLITE_BUSY) return fmt::format("another server is already using {}", name);
    if (error == SQLITE_NOTADB || error == SQLITE_CORRUPT) {
        return fmt::format("{} is damaged. {}", name, howToGoOn(file));
    }
    return fmt::format("{} can't be used: {}", name, sqlite3_errstr(error));
}

}  // namespace

std::int64_t Row::number(std::size_t column) const {
    // Nothing is counted that far. A number that the disk has changed must not overflow in sums.
    constexpr std::int64_t MOST = 1LL << 53;
    // Null is an empty text and gives 0. With this limit, 2 to the power of 53, about a thousand
    // numbers still fit into a 64-bit sum.
    return std::clamp(std::int64_t(std::strtoll(columns_[column].c_str(), nullptr, 10)), -MOST,
                      MOST);
}

/// A statement with its values, ready for the next use when this one ends.
class Database::Statement {
public:
    Statement(Database& database, std::string_view sql, std::initializer_list<Value> values)
        : database_(database), statement_(prepare(sql)) {
        int index = 0;
        for (const Value& value : values) {
            if (bind(statement_, ++index, value) != SQLITE_OK) database_.fail(sql);
        }
    }
    ~Statement() {
        // row() may stop in the middle of a query, which would stay open and keep its read
        // transaction. The bindings go because they point to the caller's bytes.
        sqlite3_reset(statement_);
        sqlite3_clear_bindings(statement_);
    }
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;

    bool next() {
        const int result = sqlite3_step(statement_);
        if (result != SQLITE_ROW && result != SQLITE_DONE) database_.fail(sqlite3_sql(statement_));
        return result == SQLITE_ROW;
    }

    Row row() const {
        std::vector<std::string> columns(std::size_t(sqlite3_column_count(statement_)));
        for (int i = 0; i < int(columns.size()); ++i) {
            // Numbers come as text too, and null leaves the column empty. The bytes last only
            // until the next step, so they are copied.
            const void* bytes = sqlite3_column_blob(statement_, i);
            if (!bytes) continue;
            columns[i].assign(static_cast<const char*>(bytes),
                              std::size_t(sqlite3_column_bytes(statement_, i)));
        }
        return Row(std::move(columns));
    }

private:
    // Keeps what it prepares until close(). Statements with the same SQL share one sqlite3_stmt,
    // so two of them must not be alive at once. Values belong in question marks, or the map grows
    // with every new text.
    sqlite3_stmt* prepare(std::string_view sql) {
        const auto known = database_.statements_.find(sql);
        if (known != database_.statements_.end()) return known->second;
        sqlite3_stmt* statement = nullptr;
        if (sqlite3_prepare_v3(database_.database_, sql.data(), int(sql.size()),
                               SQLITE_PREPARE_PERSISTENT, &statement, nullptr) != SQLITE_OK) {
            database_.fail(sql);
        }
        return database_.statements_.emplace(sql, statement).first->second;
    }

    Database& database_;
    sqlite3_stmt* statement_;
};

Database::Database(const std::filesystem::path& file, spdlog::logger* log) : log_(log) {
    const std::string name = file.empty() ? ":memory:" : file.string();
    if (!file.empty()) reserve_ = name + "-reserve";
    // copy() needs SQLITE_OPEN_URI: without it ATTACH would take its address for a plain file
    // name.
    constexpr int HOW = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_URI;
    if (sqlite3_open_v2(name.c_str(), &database_, HOW, nullptr) != SQLITE_OK) {
        const std::string reason = sqlite3_errmsg(database_);
        sqlite3_close(database_);
        throw std::runtime_error(fmt::format("{} can't be opened: {}", name, reason));
    }
    sqlite3_busy_timeout(database_, PATIENCE_MILLISECONDS);
    try {
        // One server a file: this one holds the lock until it ends, however it ends.
        rows("PRAGMA locking_mode = EXCLUSIVE");
        rows("PRAGMA journal_mode = WAL");
        // A kill loses nothing. Only a power cut can take the last moments, and never breaks the
        // file.
        run("PRAGMA synchronous = NORMAL");
        run("PRAGMA foreign_keys = ON");
        // Takes the write lock at once, so that a second server fails here at the latest, after
        // 300 milliseconds of waiting, and not at its first change. Exclusive mode keeps the lock
        // after the COMMIT.
        run("BEGIN IMMEDIATE");
        run("COMMIT");
        mergeLogWithRoom();
    } catch (const std::runtime_error&) {
        // The code must be read before close() frees the connection. The destructor doesn't run
        // when a constructor throws, so closing is done here.
        const std::string reason = whyUseless(file, sqlite3_errcode(database_));
        close();
        throw std::runtime_error(reason);
    }
    if (!file.empty() && !row("SELECT 1 FROM sqlite_master")) beginAnew(file);
}

/// Without room it stays as it is, and everybody can at least look at what they have.
void Database::mergeLogWithRoom() {
    // DiskFull is a runtime_error too: let through, it would make the constructor refuse the file.
    try {
        mergeLog();
    } catch (const DiskFull& full) {
        if (log_) log_->error("{}", full.what());
    }
}

/// Where there is a copy, there were players.
void Database::beginAnew(const std::filesystem::path& file) {
    std::error_code error;
    if (!std::filesystem::exists(copyOf(file), error)) {
        if (log_) log_->info("{} is new, and knows no players yet", file.string());
        return;
    }
    close();
    throw std::runtime_error(
        fmt::format("{} is empty, but there were players. {}", file.string(), howToGoOn(file)));
}

std::filesystem::path Database::copyOf(const std::filesystem::path& file) {
    return file.parent_path() / (file.stem().string() + "-copy" + file.extension().string());
}

void Database::mergeLog() {
    rows("PRAGMA wal_checkpoint(TRUNCATE)");
    keepReserve();
}

void Database::keepReserve() const {
    std::error_code error;
    if (reserve_.empty() || std::filesystem::exists(reserve_, error)) return;
    // It mustn't take back the room that it has just given.
    const auto disk = std::filesystem::space(reserve_.parent_path(), error);
    if (error || disk.available < 4 * RESERVE) return;
    const int file = ::open(reserve_.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600);
    if (file < 0) return;
    // This claims real blocks; a file merely made longer could be sparse and give nothing back. A
    // partial one must go, since later calls would take it for whole.
    const bool isWhole = ::posix_fallocate(file, 0, RESERVE) == 0;
    ::close(file);
    if (!isWhole) std::filesystem::remove(reserve_, error);
}

std::int64_t Database::changes() const { return sqlite3_total_changes64(database_); }

void Database::letFileRest(bool isResting) {
    // 0 stops SQLite's own merging, but not mergeLog(): DailyCopy::look() leaves that alone while
    // a copy runs.
    sqlite3_wal_autocheckpoint(database_, isResting ? 0 : PAGES_IN_LOG);
}

void Database::copy(const std::filesystem::path& file, const std::filesystem::path& copy,
                    std::stop_token ending) {
    const std::filesystem::path unfinished = copy.string() + ".new";
    // A leftover of a killed server would make VACUUM INTO refuse, and take room that is measured
    // next.
    std::filesystem::remove(unfinished);
    demandRoomForCopy(file);
    try {
        Database reader{std::filesystem::path()};
        const auto isOver = [](void* ending) {
            return int(static_cast<std::stop_token*>(ending)->stop_requested());
        };
        // SQLite asks about every 10,000 steps of its virtual machine. A 1 interrupts the
        // statement, run() throws, and the unfinished file is removed below.
        sqlite3_progress_handler(reader.database_, STEPS_BETWEEN_LOOKS, isOver, &ending);
        // So it asks for no lock: the server holds them all.
        const std::string address = "file:" + platform::encodeUrl(file.string()) + "?immutable=1";
        // An immutable file is read without its log, so only what was merged before gets into the
        // copy, and a write to the file meanwhile could spoil it.
        reader.run("ATTACH ? AS resting", {address});
        reader.run("VACUUM resting INTO ?", {unfinished.string()});
        // The bytes must be on the disk before the name changes, or a power cut could leave a
        // broken copy in place of the old one.
        waitForDisk(unfinished);
        std::filesystem::rename(unfinished, copy);
    } catch (...) {
        std::error_code error;
        std::filesystem::remove(unfinished, error);
        throw;
    }
}

Database::~Database() { close(); }

void Database::close() {
    // sqlite3_close refuses while a prepared statement is left.
    for (const auto& [sql, statement] : statements_) sqlite3_finalize(statement);
    sqlite3_close(database_);
}

void Database::report(const Damaged& damage) const {
    if (log_) log_->error("something that was kept is damaged, and left out: {}", damage.what());
}

int Database::run(std::string_view sql, std::initializer_list<Value> values) {
    Statement statement(*this, sql, values);
    while (statement.next()) {
    }
    // This means something only after INSERT, UPDATE or DELETE: other statements leave the number
    // of the last such one.
    return sqlite3_changes(database_);
}

std::vector<Row> Database::rows(std::string_view sql, std::initializer_list<Value> values) {
    Statement statement(*this, sql, values);
    // All rows are copied before the caller sees one, so it may run the same SQL again while it
    // goes through them.
    std::vector<Row> rows;
    while (statement.next()) rows.push_back(statement.row());
    return rows;
}

std::optional<Row> Database::row(std::string_view sql, std::initializer_list<Value> values) {
    Statement statement(*this, sql, values);
    if (!statement.next()) return std::nullopt;
    return statement.row();
}

// Calls may nest. Say the outer one has queued one call, and an inner one adds a second and
// throws: untold_ shrinks from 2 to 1, and if the outer function catches the exception, its own
// changes and call go on.
void Database::atomically(const std::function<void()>& changes) {
    const bool isInner = isChanging_;
    const std::size_t untold = untold_.size();
    // Runs before isChanging_ is set, so a BEGIN that fails leaves nothing to restore. Deeper
    // levels share the savepoint's name; SQLite takes the latest one.
    run(isInner ? "SAVEPOINT inner_changes" : "BEGIN IMMEDIATE");
    isChanging_ = true;
    try {
        changes();
        run(isInner ? "RELEASE inner_changes" : "COMMIT");
    } catch (...) {
        isChanging_ = isInner;
        untold_.resize(untold);
        undo(isInner);
        throw;
    }
    if (isInner) return;
    isChanging_ = false;
    // The list is emptied first, and isChanging_ is already false, so what is called here may
    // start changes of its own.
    for (const auto& tell : std::exchange(untold_, {})) tell();
}

void Database::undo(bool isInner) {
    // Some failures have ended the transaction already.
    if (sqlite3_get_autocommit(database_)) return;
    if (!isInner) {
        run("ROLLBACK");
        return;
    }
    // ROLLBACK TO keeps the savepoint itself open; RELEASE takes it away.
    run("ROLLBACK TO inner_changes");
    run("RELEASE inner_changes");
}

void Database::afterwards(std::function<void()> tell) {
    if (!isChanging_) return tell();
    untold_.push_back(std::move(tell));
}

void Database::fail(std::string_view what) const {
    const int error = sqlite3_extended_errcode(database_);
    if (error == SQLITE_FULL || error == SQLITE_IOERR_WRITE) {
        std::error_code none;
        // Only a file that was there makes this true, so each reserve is logged once. The failed
        // statement isn't repeated; a later mergeLog() can make a new reserve.
        if (std::filesystem::remove(reserve_, none) && log_) {
            log_->error("the disk is full: players go on with what was kept in reserve");
        }
        throw DiskFull();
    }
    throw std::runtime_error(
        fmt::format("the database refuses \"{}\": {}", what, sqlite3_errmsg(database_)));
}

}  // namespace server
