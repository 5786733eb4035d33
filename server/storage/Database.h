#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <initializer_list>
#include <map>
#include <optional>
#include <stop_token>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "platform/data/Bytes.h"
#include "server/storage/Kept.h"

struct sqlite3;
struct sqlite3_stmt;

namespace spdlog {
class logger;
}

namespace server {

/// Bytes that are no text.
struct Blob {
    platform::BytesView bytes;
};

/// A value for one of the question marks of a statement.
using Value = std::variant<std::nullptr_t, std::int64_t, std::string_view, Blob>;

/// Null for an empty text.
inline Value orNull(std::string_view text) { return text.empty() ? Value(nullptr) : Value(text); }

class Row {
public:
    explicit Row(std::vector<std::string> columns) : columns_(std::move(columns)) {}

    /// Both are empty for null.
    const std::string& text(std::size_t column) const { return columns_[column]; }
    std::int64_t number(std::size_t column) const;

private:
    std::vector<std::string> columns_;
};

/// All that the server remembers, in one file that survives a kill at any moment. What it can't do
/// it throws as a std::runtime_error.
class Database {
public:
    /// Where the copy of the file lies that is made once a day.
    static std::filesystem::path copyOf(const std::filesystem::path& file);

    /// An empty path keeps everything in memory. The log hears of what is damaged.
    explicit Database(const std::filesystem::path& file, spdlog::logger* log = nullptr);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    /// What has changed lies in a log beside the file until it is merged: then the file alone is
    /// all that one needs, and nothing that happens to the log costs anybody anything.
    void mergeLog();
    /// How many rows have changed since the start.
    std::int64_t changes() const;
    /// While the file rests, what changes waits in the log, and nobody may merge that.
    void letFileRest(bool isResting);
    /// Writes what a resting file holds to another one, which takes the place of an older one when
    /// it is whole. That takes a second for each few hundred megabytes, so any thread may do it.
    /// Throws also when the file is damaged, or when it is told to stop.
    static void copy(const std::filesystem::path& file, const std::filesystem::path& copy,
                     std::stop_token ending);

    /// Runs one statement and returns how many rows it has changed.
    int run(std::string_view sql, std::initializer_list<Value> values = {});
    std::vector<Row> rows(std::string_view sql, std::initializer_list<Value> values = {});
    /// The first row, if there is one.
    std::optional<Row> row(std::string_view sql, std::initializer_list<Value> values = {});
    /// The first number in it, or 0.
    std::int64_t number(std::string_view sql, std::initializer_list<Value> values = {}) {
        const auto first = row(sql, values);
        return first ? first->number(0) : 0;
    }

    /// What `read` makes of each row. Those for which it throws Damaged are left out.
    template <class Read>
    auto readAll(std::string_view sql, std::initializer_list<Value> values, Read read) {
        std::vector<std::invoke_result_t<Read, const Row&>> readable;
        for (const Row& row : rows(sql, values)) {
            try {
                readable.push_back(read(row));
            } catch (const Damaged& damage) {
                report(damage);
            }
        }
        return readable;
    }
    /// The same for the first row: nothing when there is none, or it can't be read.
    template <class Read>
    auto readFirst(std::string_view sql, std::initializer_list<Value> values, Read read) {
        auto readable = readAll(sql, values, read);
        return readable.empty() ? std::nullopt : std::optional(std::move(readable.front()));
    }

    /// Either all changes that the function makes are kept, or none. Within
    /// such changes it makes a part of them that can fail alone.
    void atomically(const std::function<void()>& changes);
    /// Calls the function once all changes that are under way are kept: nobody may hear of what can
    /// still be undone. What has failed is never told.
    void afterwards(std::function<void()> tell);

private:
    class Statement;

    void mergeLogWithRoom();
    /// A file that only takes room. It goes when the disk is full, and whoever asks again can play
    /// on.
    void keepReserve() const;
    void beginAnew(const std::filesystem::path& file);
    void close();
    void report(const Damaged& damage) const;
    void undo(bool isInner);
    [[noreturn]] void fail(std::string_view what) const;

    spdlog::logger* log_;
    std::filesystem::path reserve_;  // none in memory
    sqlite3* database_ = nullptr;
    std::map<std::string, sqlite3_stmt*, std::less<>> statements_;
    bool isChanging_ = false;
    std::vector<std::function<void()>> untold_;
};

}  // namespace server
