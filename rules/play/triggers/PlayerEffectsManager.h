#pragma once

#include <string_view>

#include "base/BusListener.h"

namespace quill {

class EffectsManager;
class GetMainBase;
class MatchContent;

/// Gives effects to players: they lie on the castle.
class PlayerEffectsManager : public BusListener {
public:
    void add(std::string_view playerId, std::string_view effectName);

private:
    Inject<EffectsManager> manager_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchContent> content_;
};

}  // namespace quill
