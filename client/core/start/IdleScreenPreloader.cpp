#include "client/core/start/IdleScreenPreloader.h"

#include "client/core/cards/CardImageRepository.h"
#include "client/core/cards/CardModel.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/store/StoreDataLoader.h"
#include "client/core/store/StoreModel.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/assets/ImageLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/config/Config.h"

namespace quill {

INJECTABLE(IdleScreenPreloader)

namespace {

/// What the player is most likely to open comes first.
constexpr const char* SHEETS[] = {"ui-newgame-live",    "ui-rankedresults", "ui-collection",
                                  "ui-draftLive",       "ui-options",       "ui-01",
                                  "ui-questLog",        "ui-factionTiles",  "ui-draft",
                                  "ui-openPacksSplash", "ui-openPacks2"};

constexpr const char* GROUNDS[] = {
    "background/qm_live_multiplayer_bg.jpg", "background/qm_deck_build_bg.jpg",
    "background/qm_async_multiplayer_bg.jpg", "background/qm_store_toc_bg.jpg",
    "background/qm_inventory_bg.jpg"};

}  // namespace

void IdleScreenPreloader::execute(const platform::Lifetime& screen) {
    storeWait_.renew();
    run(screen, preload());
}

Chain<> IdleScreenPreloader::preload() {
    co_await Pause{0.1};
    std::string version;
    co_await answered([&](Done done) {
        content_->loadLatestOrFail(
            [&version, done](const std::string& latest) {
                version = latest;
                done();
            },
            true);
    });
    if (version.empty()) co_return;
    if (!config_->android()) co_await preloadScreens();
    co_await loadStore();
    if (!config_->android()) co_await preloadOffers(version);
    co_await preloadCards(version);
}

Chain<> IdleScreenPreloader::preloadScreens() {
    for (const char* ground : GROUNDS) {
        co_await answered([&](Done done) { images_->preload(ground, std::move(done)); });
    }
    co_await answered(
        [&](Done done) { skeletons_->preload("castle-neutral-blue", std::move(done)); });
    for (const char* sheet : SHEETS) {
        co_await answered([&](Done done) { sheets_->preload(sheet, std::move(done)); });
    }
}

Chain<> IdleScreenPreloader::loadStore() {
    co_await answered([&](Done done) {
        for (const auto& event : {StoreSystemEvent::CMS_READY, StoreSystemEvent::LOAD_FAILED}) {
            fastBus_->listen(event, storeWait_, done);
        }
        store_->load();
    });
    storeWait_.renew();
}

Chain<> IdleScreenPreloader::preloadOffers(std::string version) {
    for (const StoreItem* item : offers_->allVisible(version)) {
        if (item->img.empty()) continue;
        co_await answered(
            [&](Done done) { images_->preload("store/" + item->img + ".png", std::move(done)); });
    }
}

Chain<> IdleScreenPreloader::preloadCards(std::string version) {
    for (const std::string& card : cards_->allBaseCardsByName(version)) {
        co_await answered([&](Done done) { cardImages_->preload(card, version, std::move(done)); });
        co_await Pause{0.01};
    }
}

}  // namespace quill
