#pragma once

#include <string>

#include "client/ui/Panel.h"

namespace quill {

class CardAcquisitionInstructions;
class CleanupCards;
class Crafting;
class CraftingRules;
class DialogPopupController;
class FullCollectionScreenModel;
class LargeCard;
class MyCardsViewStateModel;
class UpdateCollectionScore;

/// The scribe's desk below the collection: what all cards are worth, and what the player can spend.
/// Below a card that is shown large it puts the buttons to write it and to scrape it off. It hangs
/// at the lower left corner of the screen; "ui-collection" must be loaded.
class MyCardsCraftingView : public Panel {
public:
    static constexpr platform::Event<> FOILS_SWITCHED{"MyCardsCraftingView.FOILS_SWITCHED"};

    explicit MyCardsCraftingView(std::string version) : version_(std::move(version)) {}
    void postConstruct();

    void setLargeCard(std::shared_ptr<LargeCard> large);
    /// The card was enlarged: it can be written and scraped off now, or it says where to find it.
    void showCard(const std::string& card);

private:
    struct Deal {
        std::shared_ptr<BitmapTextButton> button;
        std::shared_ptr<platform::Text> price;
    };

    void addFoils();
    void addScore();
    void addBalance(Group& group, double x, double y);
    Deal addDeal(const char* picture, const char* label, Click click);
    void updateDeals();
    void updateCleanup();
    void updateScore();
    void showFoils();
    void cleanUp();
    void onLastCardGone();

    Inject<CardAcquisitionInstructions> instructions_;
    Inject<CleanupCards> cleanup_;
    Inject<Crafting> crafting_;
    Inject<CraftingRules> rules_;
    Inject<DialogPopupController> dialogs_;
    Inject<FullCollectionScreenModel> filters_;
    Inject<MyCardsViewStateModel> view_;
    Inject<UpdateCollectionScore> scores_;
    std::string version_;
    std::string card_;  // whose deals are shown
    std::shared_ptr<LargeCard> large_;
    std::shared_ptr<Group> desk_;
    std::shared_ptr<BitmapTextButton> cleanupButton_;
    std::shared_ptr<Switch> foils_;
    std::shared_ptr<platform::Text> score_;
    Deal scrape_;
    Deal write_;
};

}  // namespace quill
