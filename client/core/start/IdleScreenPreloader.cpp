#include "client/core/start/IdleScreenPreloader.h"

#include "client/core/cards/CardImageRepository.h"
#include "client/core/cards/CardModel.h"
#include "client/core/store/StoreDataLoader.h"
#include "client/core/store/StoreModel.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/assets/ImageLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/config/Config.h"
#include "platform/tween/NextFrame.h"

namespace quill {

INJECTABLE(IdleScreenPreloader)

namespace {

/// What the player is most likely to open comes first.
constexpr const char* SHEETS[] = {
    "ui-newgame-live", "ui-rankedresults", "ui-collection",   "ui-draftLive", "ui-options",
    "ui-01",           "ui-questLog",      "ui-factionTiles", "ui-draft",     "ui-openPacksSplash"};

constexpr const char* PICTURES[] = {"background/qm_live_multiplayer_bg.jpg",
                                    "background/qm_deck_build_bg.jpg",
                                    "background/qm_async_multiplayer_bg.jpg",
                                    "background/qm_store_toc_bg.jpg",
                                    "background/qm_inventory_bg.jpg",
                                    "background/qm_quest_log_2.png",
                                    "background/qm_options_menu.png",
                                    "background/qm_friend_manager_popup.png",
                                    "background/qm_news_popup.png",
                                    "background/qm_replay_popup.png",
                                    "background/qm_credits_popup.png",
                                    "background/qm_deck_look_popup.png",
                                    "background/qm_draft_bg.jpg"};

constexpr double BEFORE_THE_FIRST = 0.3;  // seconds: the start screen itself comes first
constexpr double UNTIL_IDLE = 0.1;

}  // namespace

void IdleScreenPreloader::execute(const std::string& version, const platform::Lifetime& screen) {
    storeWait_.renew();
    run(screen, preload(version));
}

Chain<> IdleScreenPreloader::preload(std::string version) {
    co_await Pause{BEFORE_THE_FIRST};
    if (!config_->android()) co_await preloadScreens();
    co_await loadStore();
    if (!config_->android()) co_await preloadOffers(version);
    co_await preloadCards(version);
}

/// What the player has opened meanwhile comes before what they may open later.
Chain<> IdleScreenPreloader::untilIdle() {
    while (images_->inProgress() || sheets_->inProgress()) {
        co_await Pause{UNTIL_IDLE};
    }
}

Chain<> IdleScreenPreloader::preloadScreens() {
    for (const char* picture : PICTURES) co_await keepPicture(picture);
    co_await answered(
        [&](Done done) { skeletons_->preload("castle-neutral-blue", std::move(done)); });
    for (const char* sheet : SHEETS) {
        co_await untilIdle();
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
        if (!item->img.empty()) co_await keepPicture("store/" + item->img + ".png");
    }
}

/// Screens let go of their pictures, and would have to read them again.
Chain<> IdleScreenPreloader::keepPicture(std::string path) {
    co_await untilIdle();
    co_await answered([&](Done done) { images_->preloadPermanent(path, std::move(done)); });
}

Chain<> IdleScreenPreloader::preloadCards(std::string version) {
    for (const std::string& card : cards_->allBaseCardsByName(version)) {
        co_await untilIdle();
        co_await answered([&](Done done) { cardImages_->preload(card, version, std::move(done)); });
        co_await Pause{platform::NEXT_FRAME};
    }
}

}  // namespace quill
