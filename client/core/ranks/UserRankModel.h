#pragma once

#include <cstdint>
#include <functional>

#include "base/BusListener.h"
#include "wire/messages/Match.h"
#include "wire/messages/Rewards.h"

namespace quill {

class SocketMetaGameRequestManager;

/// The player's own place on the ladder. Ranks count from 1; 0 is unknown, or none yet.
class UserRankModel : public BusListener {
public:
    void postConstruct();

    std::int32_t getRank() const { return place_.rank_live; }
    std::int32_t getPoints() const { return place_.points_live; }
    std::int32_t getHighestBadgeLevel() const { return place_.highestBadgeLevel_live; }
    bool isLoaded() const { return isLoaded_; }

    void setRank(std::int32_t rank) { place_.rank_live = rank; }
    void setHighestBadgeLevel(std::int32_t rank) { place_.highestBadgeLevel_live = rank; }
    void setData(const wire::UserRank& place);
    void reset();

private:
    void setFromEndOfMatch(const wire::MatchRedeemed& result);

    wire::UserRank place_;
    bool isLoaded_ = false;
};

/// Asks the server for the own rank.
class UserRankLoader : public BusListener {
public:
    void postConstruct();

    /// Calls back as soon as the rank is known, or can't be had.
    void load(std::function<void()> callback = {});
    void reload();
    /// A match has changed it.
    void updateForPermanentMode(std::int32_t rank, std::int32_t highest);

private:
    void onData(const wire::UserRank& rank) { rank_->setData(rank); }

    Inject<SocketMetaGameRequestManager> meta_;
    Inject<UserRankModel> rank_;
};

}  // namespace quill
