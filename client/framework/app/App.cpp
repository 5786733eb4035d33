#include "framework/app/App.h"

#include "controller/bus/FastCommandMap.h"

namespace client {

App::App() = default;
App::~App() = default;

FastCommandMap& App::fastCommand() { return injector_.get<FastCommandMap>(); }

}  // namespace client
