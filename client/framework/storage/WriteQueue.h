#pragma once

#include <deque>
#include <functional>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "platform/data/Bytes.h"
#include "platform/data/Result.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Files;
class Tweener;
}  // namespace platform

namespace quill {

struct FileWriteQueueItem {
    std::string fileName;
    platform::Bytes data;
    std::function<void(const platform::Done&)> resultCallback;
};

/// Writes files in the order of asking, the first at once. A safe write takes as long as half a
/// frame, so the next ones wait for later frames.
class WriteQueue {
public:
    WriteQueue() = default;
    /// Writes what still waits.
    ~WriteQueue();

    void writeTo(platform::Files& files) { files_ = &files; }
    void add(FileWriteQueueItem item);
    /// What the file will hold; null when nothing waits for it.
    const platform::Bytes* find(std::string_view fileName) const;
    /// Forgets what waits for the file.
    void drop(std::string_view fileName);

private:
    void process();
    void rest();
    bool holdsAlready(const FileWriteQueueItem& item) const;

    Inject<platform::Tweener> tweener_;
    platform::Files* files_ = nullptr;
    std::deque<FileWriteQueueItem> waiting_;
    bool resting_ = false;
    platform::Lifetime life_;
};

}  // namespace quill
