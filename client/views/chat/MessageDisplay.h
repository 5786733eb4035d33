#pragma once

#include <string>

#include "client/core/chat/UserMessage.h"
#include "client/ui/Group.h"

namespace platform {
class Clock;
}

namespace quill {

/// A line of a chat: who says what, and when.
class MessageDisplay : public Group {
public:
    MessageDisplay(const UserMessage& message, std::string author, bool isOwn)
        : message_(message), author_(std::move(author)), isOwn_(isOwn) {}
    void postConstruct();

    /// Grey as long as the server doesn't know the message.
    void updateFaded(bool isFaded);
    /// Of the words alone, which may take several lines.
    double textHeight() const { return words_->measure().height; }

private:
    std::string timeOfDay() const;

    Inject<platform::Clock> clock_;
    UserMessage message_;
    std::string author_;
    bool isOwn_;
    std::shared_ptr<platform::Text> words_;
};

}  // namespace quill
