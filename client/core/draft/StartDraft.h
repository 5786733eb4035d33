#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "client/controller/BusDispatcher.h"
#include "wire/messages/Tournaments.h"

namespace quill {

class AnalyticsController;
class CMSSwitcher;
class DialogPopupController;
class DraftGroupsModel;
class GetAnyItemPrice;
class MetaGameConfig;
class NewGameSettingsModel;
class SocketMetaGameRequestManager;
class TournamentMode;
class TournamentModesModel;
class UserDraftModel;

/// What it costs to enter the tournament of these days.
class DraftPrice {
public:
    void postConstruct();

    /// Null for a tournament that is of no kind.
    const TournamentMode* mode(const std::string& version) const;
    /// How often the player may enter without paying.
    std::int32_t freeEntries() const;
    /// Whether the player needn't pay this time.
    bool isFreeEntry(const std::string& version) const;
    std::int32_t cardPoints(const std::string& version) const;
    std::int32_t silver(const std::string& version) const;

private:
    Inject<DraftGroupsModel> groups_;
    Inject<GetAnyItemPrice> prices_;
    Inject<MetaGameConfig> config_;
    Inject<TournamentModesModel> modes_;
};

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
