#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "client/ui/Panel.h"

namespace quill {

class Amount;
class DialogPopupController;
class DrawRankBadge;
class LocalizedCMSText;
class NewGameSettingsModel;
class RankBadge;
class RanksModel;
class ServerConfigData;
class UnlocksStrategy;
class UserDeck;
class UserDecksModel;
class UserRankModel;
class WindowController;

/// Where the player, or the chosen deck, stands on the ladder. Its place is the upper end of the
/// badge's middle line.
class BattleRankPanel : public Panel {
public:
    /// The badges and names are those of the content version.
    explicit BattleRankPanel(std::string version) : version_(std::move(version)) {}
    void postConstruct();

    /// Another deck was chosen, or a deck has changed.
    void refresh();

private:
    static constexpr std::int32_t NONE_YET = -99;
    static constexpr std::int32_t PALE = -1;  // the badge of who can't climb

    std::shared_ptr<UserDeck> deck() const;
    void showWhyNot(const std::string& text);
    void showRank(std::int32_t rank, std::int32_t points);
    void showBadge(std::int32_t rank);
    void explain();

    Inject<DialogPopupController> dialogs_;
    Inject<LocalizedCMSText> contentTexts_;
    Inject<DrawRankBadge> badges_;
    Inject<NewGameSettingsModel> settings_;
    Inject<RanksModel> ranks_;
    Inject<ServerConfigData> serverConfig_;
    Inject<UnlocksStrategy> unlocks_;
    Inject<UserDecksModel> decks_;
    Inject<UserRankModel> rank_;
    Inject<WindowController> windows_;

    const std::string version_;
    std::int32_t shown_ = NONE_YET;
    std::shared_ptr<Group> badge_;
    std::shared_ptr<platform::Text> name_;
    std::shared_ptr<platform::Text> whyNot_;
    std::shared_ptr<Amount> points_;
};

}  // namespace quill
