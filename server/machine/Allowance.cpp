/*
 * Keeps for each name the time at which all its charges are paid off. Charging moves that time
 * ahead, and wait tells how far it lies beyond the credit.
 */
#include "server/machine/Allowance.h"

#include <arpa/inet.h>

#include <algorithm>
#include <iterator>

#include "platform/tween/Clock.h"

namespace server {

double Allowance::now() const { return clock_.seconds(); }

void Allowance::charge(const std::string& who, double seconds) {
    if (paidOffAt_.size() >= manyEntries_) forgetWhoHasPaid();
    double& paidOff = paidOffAt_[who];
    // With a credit of 2 and a longest wait of 60, a charge of 5 to somebody without debts leads
    // to now + 5, a wait of 3. Debts end at now + 62, whatever is charged.
    paidOff = std::min(std::max(paidOff, now()) + seconds, now() + credit_ + longestWait_);
}

double Allowance::wait(const std::string& who) const {
    const auto found = paidOffAt_.find(who);
    return found == paidOffAt_.end() ? 0 : std::max(0.0, found->second - now() - credit_);
}

void Allowance::forgetWhoHasPaid() {
    std::erase_if(paidOffAt_, [this](const auto& entry) { return entry.second <= now(); });
    // Grows with those who still owe, so that a full table isn't searched at every charge.
    manyEntries_ = 1000 + 2 * paidOffAt_.size();
}

std::string addressOf(std::string_view peer) {
    const std::string address(peer.substr(0, peer.rfind(':')));
    in6_addr bytes;
    if (inet_pton(AF_INET6, address.c_str(), &bytes) != 1) return address;
    // An IPv4 address in IPv6 form counts as the same as the plain one.
    if (IN6_IS_ADDR_V4MAPPED(&bytes)) return address.substr(address.rfind(':') + 1);
    // The rest is anybody's choice at home.
    std::fill(std::begin(bytes.s6_addr) + 8, std::end(bytes.s6_addr), 0);
    char home[INET6_ADDRSTRLEN];
    return inet_ntop(AF_INET6, &bytes, home, sizeof(home));
}

}  // namespace server
