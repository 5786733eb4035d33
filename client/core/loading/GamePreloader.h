#pragma once

#include <functional>
#include <string_view>

#include "base/BusListener.h"

namespace quill {

class CardAssetsStrategy;
class Config;
class LoadFromAssetList;
class MapObjectAssetsStrategy;
class MapsModel;
class MatchModel;
struct AssetList;

/// Reads ahead what a match may show at any moment, so that it never stutters, and releases what it
/// doesn't need any more.
class GamePreloader : public BusListener {
public:
    void postConstruct();

    /// Calls back when all is there, or can't be had.
    void execute(std::function<void()> done);
    /// The same for a card that comes to the owner's hand.
    void preload(std::string_view card, std::string_view owner, std::function<void()> done);

private:
    void preloadHands();
    void disposeUnused();
    AssetList listAll() const;
    AssetList listBoard() const;
    AssetList listHands() const;

    Inject<CardAssetsStrategy> cards_;
    Inject<Config> config_;
    Inject<LoadFromAssetList> loader_;
    Inject<MapObjectAssetsStrategy> pieces_;
    Inject<MapsModel> maps_;
    Inject<MatchModel> match_;
};

}  // namespace quill
