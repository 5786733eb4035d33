#pragma once

#include <string>

#include "client/controller/BusDispatcher.h"

namespace quill {

class BoneAssetLoader;
class CardImageRepository;
class CardModel;
class Config;
class ImageLoader;
class StoreDataLoader;
class StoreModel;
class TextureAtlasLoader;

/// While the player looks at the start screen, reads ahead what the other screens show, one thing
/// at a time. It ends with the screen.
class IdleScreenPreloader : public BusDispatcher {
public:
    /// `version` is the content version that the screen shows.
    void execute(const std::string& version, const platform::Lifetime& screen);

private:
    Chain<> preload(std::string version);
    Chain<> untilIdle();
    Chain<> preloadScreens();
    Chain<> loadStore();
    Chain<> preloadOffers(std::string version);
    Chain<> keepPicture(std::string path);
    Chain<> preloadCards(std::string version);

    Inject<CardImageRepository> cardImages_;
    Inject<CardModel> cards_;
    Inject<Config> config_;
    Inject<ImageLoader> images_;
    Inject<BoneAssetLoader> skeletons_;
    Inject<StoreDataLoader> store_;
    Inject<StoreModel> offers_;
    Inject<TextureAtlasLoader> sheets_;
    platform::Lifetime storeWait_;
};

}  // namespace quill
