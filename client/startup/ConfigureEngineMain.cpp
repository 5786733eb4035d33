/*
 * Binds the IMap interface to MapController and names two board objects for self start, all while
 * ConfigureEngineMain is being constructed.
 */
#include "client/core/board/IMap.h"
#include "client/core/board/InputControl.h"
#include "client/core/board/MapController.h"
#include "client/core/board/WorldDisplay.h"
#include "client/startup/Configurations.h"

namespace quill {

ConfigureEngineMain::ConfigureEngineMain(App& app) : AppConfiguration(app) {
    injector().mapInterface<IMap, MapController>();
    selfStart<WorldDisplay>();
    selfStart<InputControl>();
}

}  // namespace quill
