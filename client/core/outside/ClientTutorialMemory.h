#pragma once

#include "base/Inject.h"
#include "rules/state/outside/TutorialMemory.h"

namespace quill {

class AnalyticsController;
class ILocalStorage;

/// Keeps the steps of the tutorial on the device, and reports those that tell how far players come.
class ClientTutorialMemory : public TutorialMemory {
public:
    void add(const std::string& step) override;
    bool has(const std::string& step) override;
    void report(std::string_view step, bool always, const json::object& details) override;

private:
    Inject<AnalyticsController> analytics_;
    Inject<ILocalStorage> storage_;
};

}  // namespace quill
