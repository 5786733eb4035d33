#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <string>

#include "client/controller/DialogPopupController.h"
#include "client/core/account/User.h"
#include "client/core/chat/ChatLine.h"
#include "client/core/chat/UserChatModel.h"
#include "client/core/chat/UserMessage.h"
#include "client/core/friends/FriendsEvent.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/framework/assets/FontStrategy.h"
#include "client/framework/input/ICustomTextInput.h"
#include "client/ui/Group.h"
#include "client/ui/TextField.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/ui/list/Scroller.h"
#include "client/views/popups/SpecialPopupView.h"
#include "client/views/screens/MaudsBox.h"
#include "platform/display/Filter.h"
#include "platform/tween/Clock.h"
#include "wire/VerifyInput.h"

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

/// What the player and a friend have written to each other, and a place to write on. It is opened
/// with the friend's "id" and "name".
class MessagesPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void onFriends();
    void addField(Group& page);
    /// Blanks alone are none.
    bool hasMessage() const { return !VerifyName::trimmed(field_->text()).empty(); }
    void submit();
    void updateButton();

    void refresh();
    /// Shows the latest messages, the oldest of them first; true when the player wrote the last.
    bool showLines(const std::vector<UserMessagePtr>& messages);
    std::shared_ptr<MessageDisplay> makeLine(const UserMessagePtr& message);
    void markAsRead(const std::vector<UserMessagePtr>& messages);

    Inject<MarkChatAsRead> reading_;
    Inject<SendChatMessage> sending_;
    Inject<User> user_;
    Inject<UserChatModel> chats_;
    Inject<UserFriendsModel> friends_;
    std::string friend_;  // their id
    std::shared_ptr<Scroller> list_;
    std::shared_ptr<Group> nothing_;  // stands there until something is written
    std::shared_ptr<Group> column_;
    std::map<std::string, std::shared_ptr<MessageDisplay>> lines_;  // by sender and guid
    std::shared_ptr<TextField> field_;
    std::shared_ptr<BitmapTextButton> sendButton_;
};

INJECTABLE(MessageDisplay)
INJECTABLE(MessagesPopup)

namespace {

constexpr double SIZE = 22;
constexpr double LEFT = 14;
constexpr double LONGEST_NAME = 180;  // or the words would reach the time
constexpr double WORDS_WIDTH = 550;
constexpr double BAR_WIDTH = 810;
constexpr double BAR_RISE = 11;
constexpr double TIME_WIDTH = 60;
constexpr double TIME_END = 794;
constexpr std::uint32_t TIME_COLOR = 0xA9C4EC;

struct Colors {
    std::uint32_t name;
    std::uint32_t words;
};
constexpr Colors OWN{0xFFDC02, 0xFFFFFF};
constexpr Colors OTHERS{0xFF8A00, 0xFFEEBD};

/// A message is one line; somebody else's client may not know that.
std::string onOneLine(std::string text) {
    std::ranges::replace_if(
        text, [](char c) { return c >= 0 && c < ' '; }, ' ');
    return text;
}

constexpr std::size_t MOST_LINES = 50;
constexpr std::int32_t LONGEST_MESSAGE = 1024;
constexpr double GAP = 20;
constexpr double LIST_WIDTH = 812;

}  // namespace

void MessageDisplay::postConstruct() {
    TextStyle style = {
        .size = SIZE, .align = platform::TextAlign::LEFT, .font = FontStrategy::MAIN};
    const Colors& colors = isOwn_ ? OWN : OTHERS;
    style.color = colors.name;
    const auto name = addText(author_ + " - ", LEFT, 0, style);
    name->setWidest(LONGEST_NAME);
    style.color = colors.words;
    style.width = WORDS_WIDTH;
    words_ = addText(onOneLine(message_.message), LEFT + name->measure().width, 0, style);
    addText(timeOfDay(), TIME_END - TIME_WIDTH, 1,
            {.size = 20,
             .color = TIME_COLOR,
             .align = platform::TextAlign::RIGHT,
             .width = TIME_WIDTH});
    if (!isOwn_) {
        const auto bar = drawer_->box("chatBar", BAR_WIDTH, textHeight() + 21, 20);
        bar->setY(-BAR_RISE);
        addChildAt(bar, 0);
    }
}

std::string MessageDisplay::timeOfDay() const {
    constexpr std::int64_t DAY = 24 * 60;
    const std::int64_t minutes =
        std::int64_t(message_.timestamp) / 60 - clock_->timeZoneOffset() + DAY;
    return fmt::format("{}:{:02}", minutes % DAY / 60, minutes % 60);
}

void MessageDisplay::updateFaded(bool isFaded) {
    if (isFaded == (filter() != nullptr)) return;
    std::shared_ptr<platform::ColorFilter> grey;
    if (isFaded) {
        grey = std::make_shared<platform::ColorFilter>();
        grey->adjustSaturation(-1);
        grey->adjustBrightness(-0.15);
    }
    setFilter(grey);
}

void MessagesPopup::init() {
    preloadSheet("ui-options");
    preloadBackground("background/qm_chat_window.png");
}

void MessagesPopup::compose() {
    friend_ = externalData()->text("id");
    composeWithoutBlur(Shrouds::INVISIBLE);
    const auto page = addPage();
    page->addLabel(externalData()->text("name"), 440, 68, {.size = 40});
    column_ = makeGroup();
    column_->setPivotX(LIST_WIDTH / 2);  // lists hang their items on the middle
    list_ = page->addScrolled(column_, 34, 97, LIST_WIDTH, 404);
    list_->mouseWheelSpeed = 250;
    nothing_ =
        page->addPart<MaudsBox>(440 - MaudsBox::SIZE.x / 2, 190, localeText("sendMessage.none"));
    page->addArrows(list_, {.back = {756, 50}, .on = {800, 44}, .step = 2, .rowHeight = 92});
    addField(*page);
    listen(MESSAGES_UPDATED, &MessagesPopup::refresh);
    listen(FriendsEvent::UPDATED, &MessagesPopup::onFriends);
    refresh();
    list_->scrollToEnd(false);
}

/// Nobody reads what is written to them after the friendship has ended.
void MessagesPopup::onFriends() {
    if (isClosing() || !friends_->ready() || friends_->get(friend_)) return;
    close();
    dialogs_->basic(localeText("sendMessage.noFriend", {externalData()->text("name")}));
}

void MessagesPopup::addField(Group& page) {
    const auto box = page.addBox("loginTextEntry", 36, 508, 618, 72, 25);
    field_ = page.addTextField(56, 522, 580, 44, 32);
    field_->answerFor(*box);
    field_->input().setMaxChars(LONGEST_MESSAGE);
    field_->onEnter([this](const std::string&) { submit(); });
    field_->keepFocus();
    sendButton_ =
        page.addButton("loginButton", localeText("sendMessage.button"), 660, 506,
                       {.size = 24, .sound = ClickSounds::NAVIGATE}, [this] { submit(); });
    // Whatever way letters come into the field.
    events().listen(platform::DisplayEvent::FRAME, life(), this, &MessagesPopup::updateButton);
    updateButton();
}

void MessagesPopup::updateButton() { sendButton_->setEnabled(hasMessage()); }

void MessagesPopup::submit() {
    if (!hasMessage()) return;
    const std::string text = field_->text();
    field_->input().setText({});
    updateButton();
    sending_->execute(text, friend_);
}

void MessagesPopup::refresh() {
    const bool wasAtEnd = list_->isAtEnd();
    const std::size_t before = lines_.size();
    const auto messages = chats_->getMessagesWithFriend(friend_);
    nothing_->setVisible(messages.empty());
    const bool isOwnNews = showLines(messages);
    if (before > 0 && (wasAtEnd || isOwnNews)) list_->scrollToEnd(true);
    markAsRead(messages);
}

bool MessagesPopup::showLines(const std::vector<UserMessagePtr>& messages) {
    const std::size_t first = messages.size() - std::min(messages.size(), MOST_LINES);
    auto before = std::exchange(lines_, {});
    double y = 0;
    bool isOwnNews = false;
    for (std::size_t i = first; i < messages.size(); ++i) {
        const UserMessagePtr& message = messages[i];
        const std::string key = message->sender + message->guid;
        auto& line = lines_[key];
        const auto known = before.find(key);
        if (known != before.end()) {
            line = known->second;
            before.erase(known);
        } else if (!line) {
            line = column_->add(makeLine(message));
            isOwnNews = message->sender == user_->userId();
        }
        line->setY(y);
        line->updateFaded(message->pending);
        y += line->textHeight() + GAP;
    }
    for (const auto& [key, line] : before) line->removeFromParent(true);
    list_->setLayout({.scrollY = true, .offsetY = GAP, .cellWidth = LIST_WIDTH, .cellHeight = y});
    return isOwnNews;
}

std::shared_ptr<MessageDisplay> MessagesPopup::makeLine(const UserMessagePtr& message) {
    const bool isOwn = message->sender == user_->userId();
    const auto author = friends_->get(message->sender);
    return injector_->instantiate<MessageDisplay>(*message,
                                                  isOwn    ? user_->userName()
                                                  : author ? author->name
                                                           : std::string("ERROR"),
                                                  isOwn);
}

void MessagesPopup::markAsRead(const std::vector<UserMessagePtr>& messages) {
    std::vector<std::string> unread;
    for (const UserMessagePtr& message : messages) {
        if (!message->getMarkedAsRead(user_->userId())) unread.push_back(message->guid);
    }
    reading_->execute(unread);
}

}  // namespace quill
