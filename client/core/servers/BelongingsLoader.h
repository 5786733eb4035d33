#pragma once

#include <string>

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class RemoteRequestService;

/// Asks the server anew for a part of the start data: when it is known to have changed, and quietly
/// after each break of the line, when that may be so.
class BelongingsLoader : public BusListener {
public:
    void postConstruct();
    /// Asks quietly, and later again when there is no answer.
    void refresh();

protected:
    explicit BelongingsLoader(std::string request) : request_(std::move(request)) {}

    /// Without an answer the session begins anew.
    void reload();
    /// Something has changed here: the answer that is under way is no longer of use.
    void outdate() { isOutdated_ = true; }
    virtual void ask();
    virtual void take(const json::value& reply) = 0;
    /// What was needed can't be had: the session begins anew.
    virtual void giveUp();

private:
    void forget();
    void onAnswer(const json::value& reply);
    void onFailure();

    Inject<RemoteRequestService> http_;
    std::string request_;
    bool isNeeded_ = false;
    bool isOutdated_ = false;
    platform::Lifetime attempt_;
};

}  // namespace quill
