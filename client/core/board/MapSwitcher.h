#pragma once

#include <string>

#include "base/BusListener.h"

namespace quill {

class IMap;
class ImageLoader;
class MapsModel;
class MatchModel;
class PlatformConstants;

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

}  // namespace quill
