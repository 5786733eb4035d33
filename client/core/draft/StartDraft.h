#pragma once

#include <string>
#include <string_view>

#include "client/controller/BusDispatcher.h"
#include "wire/messages/Tournaments.h"

namespace quill {

class AnalyticsController;
class CMSSwitcher;
class DialogPopupController;
class DraftGroupsModel;
class NewGameSettingsModel;
class SocketMetaGameRequestManager;
class UserDraftModel;

/// The player has entered a tournament.
inline constexpr Event<> DRAFT_STARTED{"draftStartedFromServer"};

/// Enters a tournament. One at a time.
class StartDraft : public BusDispatcher {
public:
    // With what the player pays.
    static constexpr const char* FREE = "free";
    static constexpr const char* CARD_POINTS = "cardPoints";
    static constexpr const char* SILVER = "bitPoints";

    void postConstruct();

    /// `silver` is what the player pays of it.
    void load(const std::string& currency, bool useSilverExchange, const std::string& version,
              std::int32_t silver = 0);

private:
    void onAnswer(const platform::Message& message);
    void begin(const wire::DraftStatus& status);
    void onRefused(std::string_view error);
    Chain<> enter(std::string currency, bool useSilverExchange, std::string version);

    Inject<AnalyticsController> analytics_;
    Inject<CMSSwitcher> content_;
    Inject<DialogPopupController> dialogs_;
    Inject<DraftGroupsModel> groups_;
    Inject<NewGameSettingsModel> settings_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<UserDraftModel> draft_;
    bool isUnderWay_ = false;
};

}  // namespace quill
