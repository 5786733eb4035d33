/*
 * Spreads file writes over time so that they don't hold up a frame. add() and the timer both lead
 * to process(), which works from the front of waiting_ until a real write sets resting_.
 */
#include "client/framework/storage/WriteQueue.h"

#include <algorithm>

#include "platform/files/Files.h"
#include "platform/tween/Tweener.h"

namespace quill {

namespace {

// Longer than one frame at 60 a second, which lasts about 0.0167.
constexpr double REST = 0.02;  // seconds: at most one write in a frame

}  // namespace

WriteQueue::~WriteQueue() {
    // Goes from oldest to newest, so the last data for a file wins; callbacks aren't called here.
    for (const auto& item : waiting_) (void)files_->write(item.fileName, item.data);
}

void WriteQueue::add(FileWriteQueueItem item) {
    waiting_.push_back(std::move(item));
    process();
}

const platform::Bytes* WriteQueue::find(std::string_view fileName) const {
    // Searched from the back, as a file may wait twice and the newer data counts.
    const auto last = std::find_if(waiting_.rbegin(), waiting_.rend(),
                                   [&](const auto& item) { return item.fileName == fileName; });
    return last == waiting_.rend() ? nullptr : &last->data;
}

void WriteQueue::drop(std::string_view fileName) {
    std::erase_if(waiting_, [&](const auto& item) { return item.fileName == fileName; });
}

void WriteQueue::process() {
    while (!resting_ && !waiting_.empty()) {
        const FileWriteQueueItem item = std::move(waiting_.front());
        waiting_.pop_front();
        auto result = platform::done();
        // With a unchanged and b and c new, one pass answers a and writes b; c waits for the
        // timer.
        if (!holdsAlready(item)) {
            rest();
            result = files_->write(item.fileName, item.data);
        }
        if (item.resultCallback) item.resultCallback(result);
    }
}

void WriteQueue::rest() {
    resting_ = true;
    tweener_->timer(REST, life_, [this] {
        resting_ = false;
        process();
    });
}

// A login stores a dozen values, of which one or two are new.
bool WriteQueue::holdsAlready(const FileWriteQueueItem& item) const {
    // A file that can't be read counts as different and is written.
    const auto old = files_->read(item.fileName);
    return old && *old == item.data;
}

}  // namespace quill
