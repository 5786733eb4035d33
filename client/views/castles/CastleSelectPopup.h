#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/ui/list/List.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class CustomCastlesModel;
class LocalizedCMSText;
class UpdateCastle;
class UserCastlesModel;
class UserDecksModel;

/// Lets the player choose the castle of a deck, whose id is its datum `deckId`.
class CastleSelectPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    struct Castle {
        std::string name;
        std::string title;
        bool owned;
    };

    /// The player's own first, then those that are still to be found.
    std::vector<Castle> castles();
    std::shared_ptr<platform::DisplayObject> drawCastle(const Castle& castle);
    void select(const Castle& castle);

    Inject<CustomCastlesModel> all_;
    Inject<LocalizedCMSText> texts_;
    Inject<UpdateCastle> update_;
    Inject<UserCastlesModel> owned_;
    Inject<UserDecksModel> decks_;
    double nameSize_ = 22;
};

}  // namespace quill
