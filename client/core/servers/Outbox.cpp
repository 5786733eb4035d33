/*
 * Holds the unsent messages of one account in memory and writes the whole queue to storage under
 * that account's id. Call changeAccount before add, since keep writes under the owner taken up
 * last.
 */
#include "client/core/servers/Outbox.h"

#include "client/core/account/User.h"
#include "client/framework/storage/ILocalStorage.h"

namespace quill {

bool Outbox::changeAccount() {
    if (owner_ == user_->userId()) return false;
    owner_ = user_->userId();
    // Clears the memory only; what keep has stored for the former owner stays there.
    messages.clear();
    const json::value kept = storage_->getData(repo_, owner_);
    // Nothing stored leaves an empty queue, but the account has still changed.
    if (!kept.is_array()) return true;
    for (const json::value& message : kept.get_array()) {
        if (message.is_object()) messages.push_back(message.get_object());
    }
    return true;
}

void Outbox::add(json::object message) {
    messages.push_back(std::move(message));
    keep();
}

void Outbox::keep() {
    if (messages.empty()) return storage_->remove(repo_, owner_);
    storage_->setData(repo_, owner_, json::array(messages.begin(), messages.end()));
}

}  // namespace quill
