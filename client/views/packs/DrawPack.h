#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "client/core/packs/UserPacksModel.h"
#include "client/ui/button/Button.h"

namespace quill {

class LocalizationRepository;
class LocalizedCMSText;
class PacksModel;
class TimerDisplay;

/// Packs of one kind, as a sealed parcel. It shows what DrawPack hands it and looks nothing up.
class PackTile : public Button {
public:
    static constexpr double WIDTH = 340;
    static constexpr double HEIGHT = 430;

    explicit PackTile(double scale) : scale_(scale) {}
    void postConstruct();

    /// Whose packs these are; null for a pack that is only shown.
    std::shared_ptr<UserPackGroup> group;

    void setPicture(const std::shared_ptr<platform::Image>& picture);
    void setTitle(const std::string& title, const std::string& subtitle);
    /// A flag with the number, from two packs on.
    void setQuantity(std::int32_t quantity);
    /// What is written below the seal, and the picture of a coin behind it.
    void setLine(const std::string& text, std::string_view coin = {});

private:
    using Label = std::shared_ptr<platform::Text>;

    double scale_;
    std::shared_ptr<Group> content_;
    std::shared_ptr<Group> flag_;
    std::shared_ptr<Group> line_;
    Label quantity_;
    Label title_;
    Label subtitle_;
};

/// Draws packs as the player owns them, or as somebody gives or takes them.
class DrawPack {
public:
    static constexpr double ON_SHELF = 0.7;  // of its size in the shop

    /// The picture that a tile needs, by its path below "img/", and those of all packs.
    std::string pictureOf(const std::string& packName, const std::string& version) const;
    std::vector<std::string> pictures(const std::string& version) const;

    /// Counts down to the free pack, and says what locked ones cost.
    std::shared_ptr<PackTile> buildFromObject(const std::shared_ptr<UserPackGroup>& group,
                                              const std::string& version,
                                              double scale = ON_SHELF) const;
    std::shared_ptr<PackTile> buildFromName(const std::string& packName, std::int32_t quantity,
                                            bool isTimedFree, const std::string& version,
                                            double scale = ON_SHELF) const;
    void update(const std::string& packName, std::int32_t quantity, bool isTimedFree,
                PackTile& tile, const std::string& version) const;
    void showLocked(PackTile& tile, std::int32_t price, std::string_view currency) const;

private:
    /// Again every second.
    void countDown(PackTile& tile) const;

    Inject<Drawer> drawer_;
    Inject<LocalizationRepository> words_;
    Inject<LocalizedCMSText> texts_;
    Inject<PacksModel> kinds_;
    Inject<TimerDisplay> times_;
    Inject<UserPacksModel> packs_;
    Inject<UserStoreTrackingModel> tracking_;
    Inject<platform::Tweener> tweener_;
};

}  // namespace quill
