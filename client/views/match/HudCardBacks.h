#pragma once

#include <string>
#include <vector>

#include "client/ui/Panel.h"

namespace quill {

class CurrentPlayer;
class DrawSound;
class MatchModel;
class SpellsInHandCountStrategy;

/// The opponent's hand, seen from behind. Its right end stays where it is.
class HudCardBacks : public Panel {
public:
    /// The picture of all cards.
    explicit HudCardBacks(std::string key) : key_(std::move(key)) {}
    void postConstruct();

    /// One is being played, before the match knows.
    void removeOne() { setCount(count() - 1, nullptr); }
    /// From where a played card comes, on the stage: the lifted one, else the first.
    platform::Rectangle played() const;

private:
    void update();
    /// New cards come from a point of the stage, if one is given.
    void setCount(int count, const platform::Point* source);
    int count() const { return static_cast<int>(cards_.size()); }
    /// The opponent looks at a card, or no longer; one at a time.
    void lift(std::int32_t index);
    void lower(std::int32_t index);
    void moveHome(int index, double seconds, platform::Ease ease);
    platform::Point home(int index) const;

    Inject<CurrentPlayer> player_;
    Inject<DrawSound> drawSound_;
    Inject<MatchModel> match_;
    Inject<SpellsInHandCountStrategy> hands_;
    const std::string key_;
    std::vector<std::shared_ptr<platform::Image>> cards_;
    platform::Point scale_;
    std::weak_ptr<platform::Image> lifted_;
};

}  // namespace quill
