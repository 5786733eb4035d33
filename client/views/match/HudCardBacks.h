#pragma once

#include <string>
#include <vector>

#include "client/ui/Group.h"
#include "platform/tween/Tweener.h"

namespace quill {

/// The opponent's hand, seen from behind. Its right end stays where it is.
class HudCardBacks : public Group {
public:
    /// The pictures of all cards.
    void setPicture(std::string key) { key_ = std::move(key); }
    /// New cards come from a point of the stage, if one is given.
    void setCount(int count, const platform::Point* source = nullptr);
    int count() const { return static_cast<int>(cards_.size()); }

    /// Lets a card stand out that the opponent looks at; one at a time.
    void lift(int index);
    void lower(int index);
    void lowerAll();
    /// From where a played card comes, on the stage: the lifted one, else the first.
    platform::Rectangle played() const;

private:
    void moveHome(int index, double seconds, platform::Ease ease);
    platform::Point home(int index) const;

    Inject<platform::Tweener> tweener_;
    std::string key_;
    std::vector<std::shared_ptr<platform::Image>> cards_;
    platform::Point scale_;
    std::weak_ptr<platform::Image> lifted_;
};

}  // namespace quill
