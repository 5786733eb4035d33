#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <initializer_list>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "platform/data/Bytes.h"

struct sqlite3;
struct sqlite3_stmt;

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
    /// An empty path keeps everything in memory.
    explicit Database(const std::filesystem::path& file);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    /// Runs one statement and returns how many rows it has changed.
    int run(std::string_view sql, std::initializer_list<Value> values = {});
    std::vector<Row> rows(std::string_view sql, std::initializer_list<Value> values = {});
    /// The first row, if there is one.
    std::optional<Row> row(std::string_view sql, std::initializer_list<Value> values = {});

    /// Either all changes that the function makes are kept, or none. Within
    /// such changes it makes a part of them that can fail alone.
    void atomically(const std::function<void()>& changes);
    /// Calls the function once all changes that are under way are kept: nobody may hear of what can
    /// still be undone. What has failed is never told.
    void afterwards(std::function<void()> tell);

private:
    class Statement;

    void close();
    void undo(bool isInner);
    [[noreturn]] void fail(std::string_view what) const;

    sqlite3* database_ = nullptr;
    std::map<std::string, sqlite3_stmt*, std::less<>> statements_;
    bool isChanging_ = false;
    std::vector<std::function<void()>> untold_;
};

}  // namespace server
