#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/core/collection/UserCard.h"
#include "client/ui/Panel.h"
#include "client/ui/list/List.h"
#include "client/views/cards/HeldCard.h"

namespace quill {

class CardPool;
class DrawMiniCard;
class MiniCard;

/// The cards of a deck as a row of small ones, along the lower edge of the screen.
class MiniDeckDisplay : public Panel {
public:
    /// Where the arrows above the row begin, so that they hide nothing of their screen.
    struct Arrows {
        double back = 186;
        double on = 914;
    };
    explicit MiniDeckDisplay(std::string version) : MiniDeckDisplay(std::move(version), Arrows()) {}
    MiniDeckDisplay(std::string version, const Arrows& arrows)
        : version_(std::move(version)), arrows_(arrows) {}
    void postConstruct();

    /// One entry for each card, in their order.
    void setData(std::vector<UserCard> cards);
    void onSelect(std::function<void(const UserCard&)> selected);

    /// Null when the deck has no such card.
    std::shared_ptr<MiniCard> findItemInDeck(std::string_view card) const;
    /// The middle of the small card on the stage, or of the place to which it slides.
    platform::Point getItemGlobalPos(const MiniCard& card) const;
    /// Glides until one sees the small card, and says where its middle will be on the stage.
    platform::Point reveal(const MiniCard& card);

    /// Puts away the large card that a finger at rest, or a right click, has called up. False when
    /// there is none.
    bool cancelInspect();
    void dispose() override;

private:
    void addShroud();
    void coverScreen();
    void inspect(const MiniCard& card);

    Inject<CardPool> pool_;
    Inject<DrawMiniCard> draw_;
    std::string version_;
    Arrows arrows_;
    List<UserCard> list_;
    std::shared_ptr<platform::DisplayObject> shroud_;
    HeldCard inspected_;
};

}  // namespace quill
