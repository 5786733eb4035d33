#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/BusListener.h"

namespace quill {

class CMSLoader;
class CMSSwitcher;

/// Brings some content version into memory, however long that takes: the latest that is known, if
/// only from an earlier run.
class LoadLatestCMSAvailable : public BusListener {
public:
    using Callback = std::function<void(const std::string& version)>;

    /// Whoever calls while a load runs is served by that one.
    void execute(Callback callback, double timeout);

private:
    void ask(double timeout);
    void loadLatestKnown();
    void load(const std::string& version);
    void finish(const std::string& version);

    Inject<CMSLoader> loader_;
    Inject<CMSSwitcher> versions_;
    std::vector<Callback> waiting_;
    bool loading_ = false;
};

}  // namespace quill
