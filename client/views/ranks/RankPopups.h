#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class DrawRankBadge;
class LocalizedCMSText;
class RanksModel;

/// A rank: its badge on violet enamel, its name on the ribbon, and the player's stars below.
class RankPopup : public SpecialPopupView {
protected:
    void init() override;
    /// All that is added later springs up with it.
    void composeRank(std::int32_t rank, std::int32_t points);
    void setRank(std::int32_t rank);
    void setHeadline(const std::string& text);
    void appear();

    std::shared_ptr<Group> page_;
    std::shared_ptr<Group> badge_;
    std::shared_ptr<platform::Text> headline_;

private:
    Inject<DrawRankBadge> badges_;
    Inject<LocalizedCMSText> texts_;
    Inject<RanksModel> ranks_;
    std::shared_ptr<platform::Text> name_;
};

/// A ranked match has moved the player to another rank. It is opened with the server's record, as
/// "ranked".
class RankIncreasePopup : public RankPopup {
protected:
    void compose() override;

private:
    void begin();
    void flash();
    void land();
    void finish();

    std::int32_t before_ = 0;
    std::int32_t now_ = 0;
};

/// Where the player begins a new season. It is opened with the server's reward, as "reward".
class NewSeasonRankPopup : public RankPopup {
protected:
    void compose() override;
};

}  // namespace quill
