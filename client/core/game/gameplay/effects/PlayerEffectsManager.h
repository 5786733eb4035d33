#pragma once

#include <string_view>

#include "controller/bus/BusListener.h"

namespace client {

class EffectsManager;
class EffectsModel;
class GetMainBase;
class MatchModel;

/// Gives effects to players: they lie on the castle.
class PlayerEffectsManager : public BusListener {
public:
    void add(std::string_view playerId, std::string_view effectName);

private:
    Inject<EffectsManager> manager_;
    Inject<EffectsModel> effects_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchModel> match_;
};

}  // namespace client
