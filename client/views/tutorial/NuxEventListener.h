#pragma once

#include <map>
#include <memory>
#include <vector>

#include "base/BusListener.h"
#include "client/views/tutorial/NuxCommand.h"

namespace quill {

class Injector;
struct NuxNews;
struct NuxStep;

/// Wakes the steps of the tutorial when something happens that they wait for.
class NuxEventListener : public BusListener {
public:
    NuxEventListener();
    ~NuxEventListener() override;
    void postConstruct();

private:
    NuxEars ears();
    void wake(const NuxStep& step, const NuxNews& news);

    Inject<Injector> injector_;
    const std::vector<NuxStep> steps_;
    std::map<const NuxStep*, std::shared_ptr<NuxCommand>>
        commands_;  // each from its first event on
};

}  // namespace quill
