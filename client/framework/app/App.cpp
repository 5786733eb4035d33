#include "client/framework/app/App.h"

namespace quill {

App::App() = default;
App::~App() = default;

FastCommandMap& App::fastCommand() { return injector_.get<FastCommandMap>(); }

}  // namespace quill
