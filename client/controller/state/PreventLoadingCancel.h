#pragma once

namespace client {

/// Raised by others while a screen change must not be cancelled.
class PreventLoadingCancel {
public:
    bool noCancel() const { return flag_; }
    void setNoCancel(bool flag) { flag_ = flag; }

private:
    bool flag_ = false;
};

}  // namespace client
