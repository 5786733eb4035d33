#include <memory>
#include <string>
#include <vector>

#include "client/controller/WindowController.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/packs/PacksModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/store/DailyDealsModel.h"
#include "client/core/store/StoreDataLoader.h"
#include "client/core/store/StoreItemBuyer.h"
#include "client/core/store/StoreListGenerator.h"
#include "client/core/store/StoreModel.h"
#include "client/core/store/StoreSystemEvent.h"
#include "client/core/store/TimedOffers.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/display/UIScaling.h"
#include "client/ui/Panel.h"
#include "client/ui/button/Switch.h"
#include "client/ui/list/List.h"
#include "client/ui/list/ScrollArrows.h"
#include "client/views/currencies/PointsDisplay.h"
#include "client/views/screens/MenuScreen.h"
#include "client/views/store/DrawStoreItem.h"
#include "client/views/store/StoreEventView.h"
#include "client/views/store/StoreItemSprite.h"

namespace quill {

class PackInfoView;

/// The awning of the shop: a tab for each kind of things that it sells.
class StoreTabs : public Panel {
public:
    static constexpr platform::Event<> CHOSEN{"StoreTabs.CHOSEN"};

    explicit StoreTabs(std::string version) : version_(std::move(version)) {}
    void postConstruct();

    /// What the shop shows; empty where the server names no kinds.
    const std::string& filter() const { return filter_; }

private:
    void choose(const std::string& filter);

    Inject<LocalizedCMSText> texts_;
    Inject<ServerConfigData> server_;
    const std::string version_;
    std::vector<std::pair<std::string, std::shared_ptr<Switch>>> tabs_;  // by filter
    std::string filter_;
};

/// The shop: a stall with everything that this player can buy today.
class StoreMainView : public MenuScreen {
public:
    StoreMainView();

protected:
    void init() override;
    void onContent() override;
    void compose() override;

private:
    void onStoreReady();
    void onLoadFailed();
    void addItems();
    void addHead();
    void placeArrows();
    void showItems();
    void onExpired();

    Inject<DrawStoreItem> tiles_;
    Inject<PackInfoModel> odds_;
    Inject<PlatformConstants> platform_;
    Inject<RequestNewTimedDeal> newDeal_;
    Inject<StoreDataLoader> loader_;
    Inject<StoreItemBuyer> buyer_;
    Inject<StoreListGenerator> offers_;
    Inject<WindowController> windows_;

    List<const StoreItem*> list_;
    std::shared_ptr<StoreTabs> tabs_;
    std::shared_ptr<platform::Text> nothing_;  // where all is sold
    std::shared_ptr<ScrollArrows> arrows_;
};

INJECTABLE(StoreTabs)
INJECTABLE(StoreMainView)

namespace {

constexpr const char* STORE = "store";

constexpr double MIDDLE = 568;
constexpr double TAB = 142;
constexpr double TABS_Y = 60;

// Tiles are wider than their cells.
constexpr double COLUMN = 328;
constexpr double ROW = 450;
constexpr double OVERLAP = (StoreItemSprite::WIDTH - COLUMN) / 2;
constexpr platform::Point ITEMS{70 + OVERLAP, 122};
constexpr double RIBBON = 17;  // above a tile
constexpr int COLUMNS = 3;

constexpr platform::Point BANNER{328, 0};
constexpr double BACK_RISE = 13;  // into the middle of the strip
constexpr platform::Point INFO{736, -3};

}  // namespace

void StoreTabs::postConstruct() {
    const auto& filters = server_->storeFilters;
    double x = MIDDLE - TAB * double(filters.size()) / 2;
    for (const std::string& filter : filters) {
        const bool hasStar = filter == "featured";  // to the left of its name
        const std::string picture = hasStar ? "storeFilter_featured" : "storeFilter";
        const std::string name = texts_->getAndParse("storeFilter." + filter, version_);
        const auto tab = addSwitch({picture, picture + "_on"}, (hasStar ? "    " : "") + name, x,
                                   TABS_Y, {.size = 22, .sound = ClickSounds::NAVIGATE},
                                   [this, filter] { choose(filter); });
        tab->setName(name);
        tabs_.emplace_back(filter, tab);
        x += TAB;
    }
    if (!filters.empty()) choose(filters.front());
}

void StoreTabs::choose(const std::string& filter) {
    filter_ = filter;
    for (const auto& [name, tab] : tabs_) tab->setOn(name == filter);
    tell(CHOSEN);
}

StoreMainView::StoreMainView()
    : MenuScreen({.ground = "background/qm_store_toc_bg.jpg", .held = Dock::UPPER_CENTER}) {}

// --- Loading

void StoreMainView::init() {
    MenuScreen::init();
    for (const char* sheet : {"ui-01", "ui-options"}) preloadSheet(sheet);
    addLoadStep(STORE);
    listen(StoreSystemEvent::CMS_READY, &StoreMainView::onStoreReady);
    listen(StoreSystemEvent::LOAD_FAILED, &StoreMainView::onLoadFailed);
    loader_->load();
}

void StoreMainView::onLoadFailed() {
    if (!isLoaded()) abandon();
}

void StoreMainView::onContent() {
    for (const std::string& picture : tiles_->pictures(cmsVersion())) preloadIfThere(picture);
}

void StoreMainView::onStoreReady() {
    newDeal_->execute(life().guard([this](bool) { completeLoadStep(STORE); }));
}

// --- What one sees

void StoreMainView::compose() {
    MenuScreen::compose();
    backButton_->setY(backButton_->y() - BACK_RISE);
    addItems();
    nothing_ = addLabel(localeText("store.soldOut"), MIDDLE, 330, {.size = 28, .width = 560});
    tabs_ = addPart<StoreTabs>(0, 0, cmsVersion());
    tabs_->events().listen(StoreTabs::CHOSEN, life(), [this] {
        list_->resetScroll();
        showItems();
    });
    addHead();
    offers_->look(cmsVersion(), {});
    showItems();
    listen(DailyDealEvent::UPDATE, &StoreMainView::showItems);
    listen(StoreTrackingEvent::UPDATED, &StoreMainView::showItems);
    listen(StoreTrackingEvent::ITEM_EXPIRED, &StoreMainView::onExpired);
}

void StoreMainView::addItems() {
    ListLayout layout{.columns = COLUMNS,
                      .scrollY = true,
                      .paddingX = OVERLAP,
                      .paddingY = RIBBON,
                      .cellWidth = COLUMN,
                      .cellHeight = ROW};
    double x = ITEMS.x;
    double width = COLUMNS * COLUMN;
    if (!platform_->alwaysVerticalScroll()) {
        layout.rows = 1;
        layout.scrollX = true;
        layout.scrollY = false;
        layout.offsetX = std::exchange(x, 0);
        width = screen().width;
    }
    list_ = addList<const StoreItem*>(x, ITEMS.y, width, ROW, layout, tiles_->items(cmsVersion()));
    list_.onSelect([this](const StoreItem* item) { buyer_->clickItem(item->name, cmsVersion()); });
    extendToBottom(list_.view());
}

void StoreMainView::addHead() {
    addPart<StoreEventView>(BANNER.x, BANNER.y, cmsVersion());
    if (odds_->info()) {
        addButton("optionsCredits", localeText("packInfo.button"), INFO.x, INFO.y,
                  {.size = 22, .sound = ClickSounds::NAVIGATE},
                  [this] { windows_->showWindow<PackInfoView>(); });
    }
    addPart<PointsDisplay>(PointsDisplay::USUAL_PLACE.x, PointsDisplay::USUAL_PLACE.y)->setup();
    placeArrows();
    listen(UIEvent::SCALED, &StoreMainView::placeArrows);
}

void StoreMainView::placeArrows() {
    constexpr double X = 1052;
    constexpr double UP = 150;
    constexpr double DOWN = 66;  // above the lower edge
    if (arrows_) arrows_->removeFromParent(true);
    arrows_ = addArrows(list_.view(), {.back = {X, UP}, .on = {X, screen().height - DOWN}});
}

void StoreMainView::showItems() {
    auto items = offers_->look(cmsVersion(), tabs_->filter());
    nothing_->setVisible(items.empty());
    list_.setRows(std::move(items));
}

/// In a moment it is no longer offered.
void StoreMainView::onExpired() { restart(1, &StoreMainView::showItems); }

}  // namespace quill
