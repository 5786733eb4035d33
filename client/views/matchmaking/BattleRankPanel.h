#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "client/core/decks/UserDeck.h"
#include "client/ui/Panel.h"

namespace quill {

class Amount;
class DialogPopupController;
class DrawRankBadge;
class LocalizedCMSText;
class RanksModel;
class ServerConfigData;
class UnlocksStrategy;
class UserRankModel;
class WindowController;

/// Where the player, or the chosen deck, stands on the ladder. Its place is the upper end of the
/// badge's middle line.
class BattleRankPanel : public Panel {
public:
    /// The badges and names are those of the content version.
    explicit BattleRankPanel(std::string version) : version_(std::move(version)) {}
    void postConstruct();

    /// Another deck was chosen, or it has changed; null for none.
    void show(const UserDeck* deck);

private:
    static constexpr std::int32_t NONE_YET = -99;
    static constexpr std::int32_t PALE = -1;  // the badge of who can't climb

    void showWhyNot(const std::string& text);
    void showRank(std::int32_t rank, std::int32_t points);
    void showBadge(std::int32_t rank);
    void explain();

    Inject<DialogPopupController> dialogs_;
    Inject<LocalizedCMSText> contentTexts_;
    Inject<DrawRankBadge> badges_;
    Inject<RanksModel> ranks_;
    Inject<ServerConfigData> serverConfig_;
    Inject<UnlocksStrategy> unlocks_;
    Inject<UserRankModel> rank_;
    Inject<WindowController> windows_;

    const std::string version_;
    std::optional<UserDeck> deck_;  // where each has a rank of its own
    std::int32_t shown_ = NONE_YET;
    std::shared_ptr<Group> badge_;
    std::shared_ptr<platform::Text> name_;
    std::shared_ptr<platform::Text> whyNot_;
    std::shared_ptr<Amount> points_;
};

}  // namespace quill
