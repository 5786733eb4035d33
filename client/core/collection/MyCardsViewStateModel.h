#pragma once

#include <string_view>

#include "base/BusListener.h"

namespace quill {

class StateController;
struct StateChange;

inline constexpr Event<> MY_CARDS_VIEW_STATE_UPDATE{"myCardsViewStateUpdate"};

/// What the player does on the screen of the collection.
class MyCardsViewStateModel : public BusListener {
public:
    void postConstruct();

    static constexpr std::string_view MAIN = "main";
    static constexpr std::string_view CRAFTING = "crafting";
    static constexpr std::string_view DECK_EDIT = "deckEdit";

    std::string_view state() const { return state_; }
    /// One of the three above.
    void setState(std::string_view state);
    /// The same for a player who may be on another screen, and is led to this one.
    void open(std::string_view state);

private:
    void onDisplayed(const StateChange& change);

    Inject<StateController> states_;
    std::string_view state_ = MAIN;
    std::string_view awaited_;  // when the screen is there
};

}  // namespace quill
