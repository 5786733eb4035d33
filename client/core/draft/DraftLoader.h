#pragma once

#include <functional>
#include <string>

#include "client/controller/BusDispatcher.h"
#include "wire/messages/Store.h"
#include "wire/messages/Tournaments.h"

namespace quill {

class CMSSwitcher;
class DraftGroupsModel;
class SocketMetaGameRequestManager;
class User;
class UserDraftModel;

/// Asks the server how the player's tournament stands.
class DraftLoader : public BusDispatcher {
public:
    void postConstruct();

    using Callback = std::function<void(bool success)>;
    /// `version` is a content version that is loaded.
    void load(const std::string& version, Callback callback = {});
    /// The same with the latest content.
    void loadAnew();
    /// Whether it is known for whoever is logged in.
    bool isLoaded();
    /// Things have changed: the next screen that needs them asks again.
    void reset() { loadedFor_.clear(); }

private:
    void renew();
    /// The one before is over, and with it the player's run.
    void onNextEvent(const wire::TournamentEvent&) { renew(); }
    /// It may have been another entry.
    void onBought(const wire::ItemBought&) { reset(); }
    Chain<> ask(std::string version, Callback callback);

    Inject<CMSSwitcher> content_;
    Inject<DraftGroupsModel> groups_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<User> user_;
    Inject<UserDraftModel> draft_;
    std::string loadedFor_;  // the user's id
};

}  // namespace quill
