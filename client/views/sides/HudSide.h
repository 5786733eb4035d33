#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/ui/Group.h"
#include "client/views/ViewComponent.h"

namespace quill {

class DrawCardsFromCount;
class FlipPlayerPositionStrategy;
class IsTutorialStrategy;
class MapSpritesRepository;
class MapsModel;
class MatchModel;
class MaxGoldStrategy;
class UIMap;

/// A gold coin with what a player has, can hold, and is owed.
class HudCoinIcon : public Group {
public:
    void postConstruct();

    struct Purse {
        std::int32_t gold = 0;
        std::int32_t max = 0;
        std::int32_t treasure = 0;
    };
    void show(const Purse& purse);
    /// Where flying coins land, on the stage.
    platform::Point middle() const;
    /// The treasure stands left or right of the coin.
    void placeTreasure(double x, platform::TextAlign align);

private:
    std::shared_ptr<platform::Image> coin_;
    std::shared_ptr<platform::Text> value_;
    std::shared_ptr<platform::Text> max_;
    std::shared_ptr<platform::Text> centre_;  // in place of both when there is no room for them
    std::shared_ptr<platform::Text> treasure_;
};

/// One player's side of the match: their deck, their factions and their gold.
class HudSide : public ViewComponent {
public:
    const std::string& player() const { return player_; }
    // Null until they are drawn.
    const std::shared_ptr<HudCoinIcon>& getCoin() const { return coin_; }
    const std::shared_ptr<platform::Image>& getDeckImage() const { return deck_; }

protected:
    struct Layout {
        Dock dock;
        bool isLeft;
        double deck;
        double factions;
        double coin;
        double treasure;
        platform::TextAlign treasureAlign;
    };
    explicit HudSide(const Layout& layout) : layout_(layout) {}

    void init() override;
    void compose() override;

private:
    void addDeck();
    std::string shadowKey() const;
    void updateFactions();
    const std::vector<std::string>& factions() const;
    void updateGold();
    void updateHalfCard();
    /// Whether the panel belongs to player 1 of the match.
    bool isFirst() const;

    Inject<DrawCardsFromCount> draws_;
    Inject<FlipPlayerPositionStrategy> flip_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MapSpritesRepository> shadows_;
    Inject<MapsModel> maps_;
    Inject<MatchModel> match_;
    Inject<MaxGoldStrategy> maxGold_;
    Inject<UIMap> pictures_;
    const Layout layout_;
    std::string player_;
    std::shared_ptr<platform::Image> deck_;
    std::shared_ptr<platform::Image> halfCard_;  // on the deck
    std::shared_ptr<Group> factions_;
    std::shared_ptr<HudCoinIcon> coin_;
};

/// The side of the player here.
class HudCenterLeftV2 : public HudSide {
public:
    HudCenterLeftV2();
};

/// The side of their opponent.
class HudCenterRightV2 : public HudSide {
public:
    HudCenterRightV2();
};

}  // namespace quill
