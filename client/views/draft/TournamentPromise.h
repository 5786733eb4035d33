#pragma once

#include <memory>
#include <string>

#include "client/ui/Panel.h"
#include "client/views/cards/HeldCard.h"

namespace quill {

class CardPool;
class Countdown;
class DraftGroupsModel;
class DrawPack;
class LocalizedCMSText;
class PackTile;
class TimerDisplay;
class TournamentEventsModel;
class UserCastlesModel;
class UserDraftModel;

/// How long the tournament of these days lasts and, in place of a run, the present for those who
/// win enough in it. It lies at the upper left of its screen.
class TournamentPromise : public Panel {
public:
    explicit TournamentPromise(std::string version) : version_(std::move(version)) {}
    void postConstruct();

    bool hasPresent() const;

private:
    void addTime();
    /// Anew when another event has begun.
    void showReward();
    void addPresent();
    void checkReward();

    Inject<CardPool> cards_;
    Inject<DraftGroupsModel> groups_;
    Inject<DrawPack> packs_;
    Inject<LocalizedCMSText> texts_;
    Inject<TimerDisplay> times_;
    Inject<TournamentEventsModel> events_;
    Inject<UserCastlesModel> castles_;
    Inject<UserDraftModel> draft_;

    std::string version_;
    std::shared_ptr<Countdown> time_;
    std::shared_ptr<Group> reward_;
    std::string promised_;  // the present that one sees
    std::shared_ptr<platform::Text> rewardTitle_;
    std::shared_ptr<platform::Text> rewardCount_;
    std::shared_ptr<PackTile> pack_;
    HeldCard card_;
};

}  // namespace quill
