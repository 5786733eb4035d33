#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/ui/Panel.h"
#include "client/ui/button/Switch.h"
#include "client/ui/list/List.h"
#include "client/views/screens/MenuScreen.h"

namespace quill {

class DrawStoreItem;
class LocalizedCMSText;
class PackInfoModel;
class PlatformConstants;
class RequestNewTimedDeal;
class ServerConfigData;
class StoreDataLoader;
class StoreItem;
class StoreItemBuyer;
class StoreListGenerator;
class WindowController;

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

}  // namespace quill
