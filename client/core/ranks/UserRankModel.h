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

    std::int32_t getRank() const { return rank_; }
    std::int32_t getPoints() const { return points_; }
    std::int32_t getHighestBadgeLevel() const { return highest_; }
    bool isLoaded() const { return isLoaded_; }

    void setRank(std::int32_t rank) { rank_ = rank; }
    void setHighestBadgeLevel(std::int32_t rank) { highest_ = rank; }
    /// The whole record, as the server sends it.
    void setData(const wire::UserRank& rank);
    void reset();

private:
    void setFromEndOfMatch(const wire::MatchRedeemed& result);

    std::int32_t rank_ = 0;
    std::int32_t points_ = 0;
    std::int32_t highest_ = 0;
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
