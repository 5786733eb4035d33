#include "server/Allowance.h"

#include <algorithm>

#include "platform/tween/Clock.h"

namespace server {

double Allowance::now() const { return clock_.seconds(); }

void Allowance::charge(const std::string& who, double seconds) {
    if (paidOffAt_.size() >= manyEntries_) forgetWhoHasPaid();
    double& paidOff = paidOffAt_[who];
    paidOff = std::min(std::max(paidOff, now()) + seconds, now() + credit_ + longestWait_);
}

double Allowance::wait(const std::string& who) const {
    const auto found = paidOffAt_.find(who);
    return found == paidOffAt_.end() ? 0 : std::max(0.0, found->second - now() - credit_);
}

void Allowance::forgetWhoHasPaid() {
    std::erase_if(paidOffAt_, [this](const auto& entry) { return entry.second <= now(); });
    manyEntries_ = 1000 + 2 * paidOffAt_.size();
}

std::string addressOf(std::string_view peer) {
    return std::string(peer.substr(0, peer.rfind(':')));
}

}  // namespace server
