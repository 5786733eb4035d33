#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class SortCards;

/// Shows what is in a deck. It is opened with the UserDeck, as "deck".
class DeckLookPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    Inject<SortCards> order_;
};

}  // namespace quill
