#include "client/framework/app/AppUpdateSystem.h"

#include <boost/algorithm/string/predicate.hpp>

#include "platform/app/Runtime.h"

namespace quill {

INJECTABLE(AppUpdateSystem)
INJECTABLE(IClientLauncher)
INJECTABLE(NoClientLauncher)
INJECTABLE(UpdateApp)

void UpdateApp::postConstruct() { listen(UpdateEvent::UPDATE, &UpdateApp::onUpdate); }

void AppUpdateSystem::execute(const std::string&) {
    if (std::exchange(started_, true)) return;
    if (boost::icontains(runtime_->osName(), "mac")) {
        launcher_->run("bash open_launcher.sh", life_.guard([this] { runtime_->exit(); }));
    } else if (launcher_->open("windows_launcher.bat")) {
        runtime_->exit();
    }
}

}  // namespace quill
