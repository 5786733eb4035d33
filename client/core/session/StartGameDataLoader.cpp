#include "client/core/session/StartGameDataLoader.h"

#include "client/core/content/CMSSwitcher.h"
#include "client/core/session/LoginSyncs.h"
#include "client/core/session/MainDataLoader.h"

namespace quill {

INJECTABLE(StartGameDataLoader)

std::vector<SessionStep*> StartGameDataLoader::steps() const {
    return {clientId_.get(), rewards_.get(), gameStarted_.get(), data_.get()};
}

void StartGameDataLoader::execute(SessionStep::Callback callback) {
    content_->loadLatest([this, callback = std::move(callback)](const std::string& version) {
        version.empty() ? callback(false) : next(0, callback);
    });
}

void StartGameDataLoader::next(std::size_t step, const SessionStep::Callback& callback) {
    if (step == steps().size()) return callback(true);
    steps()[step]->execute([this, step, callback](bool success) {
        success ? next(step + 1, callback) : callback(false);
    });
}

void StartGameDataLoader::reset() {
    content_->clearLatestVersionCache();
    for (SessionStep* step : steps()) step->reset();
}

}  // namespace quill
