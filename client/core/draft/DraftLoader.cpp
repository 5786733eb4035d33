/*
 * Fetches the player's tournament status and hands it to the run list and the draft model.
 * loadedFor_ remembers whose status was taken, so isLoaded turns false by itself when another user
 * logs in. A reset only forgets that mark; the models keep their data until the next answer.
 */
#include "client/core/draft/DraftLoader.h"

#include "client/core/account/User.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/UserDraftModel.h"
#include "client/core/notifications/NotificationsEvent.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"

namespace quill {

INJECTABLE(DraftLoader)

void DraftLoader::postConstruct() {
    listen(NotificationsEvent::MOBILE_NOTIFY_RECEIVED, &DraftLoader::loadAnew);
    // During a break of the line a result may have been said to nobody.
    listen(SERVER_CONFIG_UPDATED, &DraftLoader::renew);
    meta_->addListener(life_, this, &DraftLoader::onNextEvent);
    meta_->addListener(life_, this, &DraftLoader::onBought);
}

void DraftLoader::renew() {
    if (!isLoaded()) return;
    reset();
    loadAnew();
}

// The first test keeps a cleared mark from counting as loaded when the user id is empty too.
bool DraftLoader::isLoaded() { return !loadedFor_.empty() && loadedFor_ == user_->userId(); }

void DraftLoader::load(const std::string& version, Callback callback) {
    run(ask(version, std::move(callback)));
}

void DraftLoader::loadAnew() {
    content_->loadLatestOrFail(life_.guard([this](const std::string& version) { load(version); }));
}

Chain<> DraftLoader::ask(std::string version, Callback callback) {
    const std::string owner = user_->userId();
    const auto status = co_await meta_->ask(wire::GetDraftStatus(), withoutError);
    // The user may change while the question is out. An answer for the earlier one is dropped, and
    // the callback hears false.
    const bool isOurs = status && owner == user_->userId();
    if (isOurs) {
        loadedFor_ = owner;
        groups_->load(*status, version);
        draft_->load(*status, version);
    }
    if (callback) callback(isOurs);
}

}  // namespace quill
