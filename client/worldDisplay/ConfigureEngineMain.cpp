#include "core/game/gameplay/map/assets/IMap.h"
#include "framework/app/Configurations.h"
#include "worldDisplay/InputControl.h"
#include "worldDisplay/MapController.h"
#include "worldDisplay/WorldDisplay.h"

namespace client {

ConfigureEngineMain::ConfigureEngineMain(App& app) : AppConfiguration(app) {
    injector().mapInterface<IMap, MapController>();
    selfStart<WorldDisplay>();
    selfStart<InputControl>();
}

}  // namespace client
