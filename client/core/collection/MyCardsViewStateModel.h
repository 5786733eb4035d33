#pragma once

#include <string_view>

#include "base/BusListener.h"

namespace quill {

inline constexpr Event<> MY_CARDS_VIEW_STATE_UPDATE{"myCardsViewStateUpdate"};

/// What the player does on the screen of the collection.
class MyCardsViewStateModel : public BusListener {
public:
    static constexpr std::string_view MAIN = "main";
    static constexpr std::string_view CRAFTING = "crafting";
    static constexpr std::string_view DECK_EDIT = "deckEdit";

    std::string_view state() const { return state_; }
    /// One of the three above.
    void setState(std::string_view state);

private:
    std::string_view state_ = MAIN;
};

}  // namespace quill
