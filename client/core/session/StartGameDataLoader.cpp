#include "client/core/session/StartGameDataLoader.h"

#include "client/core/content/CMSSwitcher.h"
#include "client/core/friends/FriendDataLoader.h"
#include "client/core/session/LoginSyncs.h"
#include "client/core/session/MainDataLoader.h"

namespace quill {

INJECTABLE(StartGameDataLoader)

std::vector<StartGameDataLoader::Step> StartGameDataLoader::steps() const {
    const auto doing = [](SessionStep& step) {
        return [&step](SessionStep::Callback callback) { step.execute(std::move(callback)); };
    };
    return {doing(*clientId_), doing(*rewards_), doing(*gameStarted_),
            [this](SessionStep::Callback callback) { friends_->load(std::move(callback)); },
            doing(*data_)};
}

void StartGameDataLoader::execute(SessionStep::Callback callback) {
    content_->loadLatest([this, callback = std::move(callback)](const std::string& version) {
        version.empty() ? callback(false) : next(0, callback);
    });
}

void StartGameDataLoader::next(std::size_t step, const SessionStep::Callback& callback) {
    if (step == steps().size()) return callback(true);
    steps()[step]([this, step, callback](bool success) {
        success ? next(step + 1, callback) : callback(false);
    });
}

void StartGameDataLoader::reset() {
    content_->clearLatestVersionCache();
    for (SessionStep* step :
         std::initializer_list<SessionStep*>{&*clientId_, &*rewards_, &*gameStarted_, &*data_}) {
        step->reset();
    }
}

}  // namespace quill
