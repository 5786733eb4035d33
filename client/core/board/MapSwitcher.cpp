#include <string>

#include "base/BusListener.h"
#include "client/core/board/IMap.h"
#include "client/framework/assets/ImageLoader.h"
#include "client/framework/config/PlatformConstants.h"
#include "rules/state/match/MapsModel.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

/// Keeps the picture under the board in step with the match's map.
class MapSwitcher : public BusListener {
public:
    void postConstruct();

private:
    void onMatchUpdated();
    void load(const std::string& path);
    void onLoaded(const std::string& path);
    /// The path of the picture that the match asks for; empty without a match or its map.
    std::string wanted() const;

    Inject<MapsModel> maps_;
    Inject<MatchModel> match_;
    Inject<ImageLoader> images_;
    Inject<IMap> board_;
    Inject<PlatformConstants> platform_;
    std::string loaded_;  // the path of the picture that is shown
};

INJECTABLE(IMap)
INJECTABLE(MapSwitcher)

void MapSwitcher::postConstruct() {
    // Not GameMapEvent::UPDATED: that doesn't come when the match before was on the same map,
    // though it may have ended before the picture was there. MapsModel hears this event first.
    listen(MatchEvent::MATCH_UPDATED, &MapSwitcher::onMatchUpdated);
}

std::string MapSwitcher::wanted() const {
    const Map* map = match_->current() ? maps_->current() : nullptr;
    return map ? map->getBackgroundImage() : "";
}

void MapSwitcher::onMatchUpdated() {
    const std::string path = wanted();
    if (!path.empty() && path != loaded_) load(path);
}

void MapSwitcher::load(const std::string& path) {
    images_->preload(path, [this, path] { onLoaded(path); });
}

void MapSwitcher::onLoaded(const std::string& path) {
    // Meanwhile another match may have begun, on another map.
    if (path != wanted() || path == loaded_) return;
    if (!loaded_.empty()) images_->remove(loaded_);
    loaded_.clear();
    const auto picture = images_->get(path);
    if (!picture) return restart(0.1, &MapSwitcher::load, path);
    loaded_ = path;
    board_->loadMap(picture, !platform_->isPC());
}

}  // namespace quill
