#pragma once

#include "client/core/replays/Replays.h"
#include "client/views/popups/SpecialPopupView.h"
#include "wire/messages/Match.h"

namespace quill {

class ExpMeter;
class IsTutorialStrategy;
class PlatformConstants;
class UserCurrencyModel;

/// Tells how a match has ended and what the player has earned. It is opened with the server's
/// answer, as "result", and after a replay with its "replay", a ReplayEnd.
class EndOfGamePopup : public SpecialPopupView {
public:
    void setExternalData(DataMapPtr data) override;

protected:
    void init() override;
    void compose() override;

private:
    std::string title() const;
    void addTitle();
    void addExperience();
    /// Of an end for which nobody has fought; empty for any other.
    std::string reason() const;
    std::string words() const;
    void addWords();
    /// Stars on the ladder and card points, side by side.
    void addGains();
    std::shared_ptr<platform::Image> addGain(Group& row, const char* picture, double scale,
                                             std::int32_t amount);
    void addCap(Group& row);
    void fillMeter();
    void onLevelUp();
    void finish();
    void tellHowToGoOn();

    Inject<IsTutorialStrategy> tutorial_;
    Inject<PlatformConstants> platform_;
    Inject<UserCurrencyModel> points_;
    wire::MatchRedeemed result_;
    std::optional<ReplayEnd> replay_;
    std::shared_ptr<Group> content_;
    std::shared_ptr<ExpMeter> meter_;  // null when no experience was gained
    std::shared_ptr<platform::Text> level_;
    std::shared_ptr<platform::Text> levelUp_;
};

}  // namespace quill
