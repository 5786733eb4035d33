/*
 * Lets tiles be chosen and passes their factions on to the deck maker. tap() changes chosen_,
 * show() gives a tile the look that goes with it, and create() reads the list when the player is
 * done.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class DrawFactionTile;
class NewDeckMaker;
class TeamsModel;
class UnlocksStrategy;
class UserCardsModel;
class UserFactionsModel;

/// Lets the player choose the factions of a new deck. It covers the whole screen.
class NewDeckScreen : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;
    void goBack() override { closeFromButton(); }

private:
    // Joins a faction to its tile, so that giving up the choice can also reset the look. The tile
    // is not owned here.
    struct Choice {
        std::string faction;
        Button* tile;
    };

    void addFactions();
    std::shared_ptr<Button> drawFaction(const std::string& faction);
    void addCreation();
    void tap(const std::string& faction, Button& tile);
    void unselect(std::vector<Choice>::iterator choice);
    void show(Button& tile, bool isChosen);
    void create(bool isStandardMode);

    Inject<DrawFactionTile> drawTile_;
    Inject<NewDeckMaker> maker_;
    Inject<TeamsModel> teams_;
    Inject<UnlocksStrategy> unlocks_;
    Inject<UserCardsModel> cards_;
    Inject<UserFactionsModel> factions_;
    std::vector<Choice> chosen_;  // the oldest first
};

}  // namespace quill
